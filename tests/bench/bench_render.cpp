/*
 * Measures frames of 720 by 1280 drawn through a Renderer: particles, a nine by nine board and
 * thousands of moving sprites. Each benchmark builds its content before the timed loop, then
 * visits it between beginFrame and endFrame, after a step of time where something moves. Textures
 * are filled in memory, so only the labels need a file, the font.
 */
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/render/Renderer.h"
#include "platform/scene/Label.h"
#include "platform/scene/Layer.h"
#include "platform/scene/ParticleSystem.h"
#include "platform/scene/Sprite.h"

#include <benchmark/benchmark.h>

namespace {
constexpr const char *Font = "/usr/share/fonts/opentype/dosis/Dosis-Bold.otf";

Texture *picture(int side) {
    // Four bytes a pixel, all 255, give opaque white. The cast comes first so that the product is
    // computed as size_t.
    return Texture::create(side, side, std::vector<std::uint8_t>(static_cast<std::size_t>(side) * side * 4, 255));
}

// At most 0.2 ms for 1,000 live particles, drawing included.
void particles(benchmark::State &state) {
    Renderer renderer;
    const RefPtr<ParticleSystem> system = ParticleSystem::createWithTotalParticles(1000);
    system->setTexture(picture(64));
    system->setEmitterMode(static_cast<int>(state.range(0)));
    // A life of a million seconds and, below, an emission rate of zero keep the same 1,000
    // particles throughout; the check after the loop fails the run if the count has changed.
    system->setLife(1e6f);
    system->setStartSize(20);
    system->setSpeed(0.001f);
    system->setStartRadius(10);
    system->setAngleVar(180);
    system->setStartSpin(10);
    system->setEndSpin(90);
    system->setPosition(360, 640);
    system->addParticles(1000);
    system->setEmissionRate(0);
    for (auto _ : state) {
        system->update(1 / 60.0f);
        renderer.beginFrame({720, 1280}, {720, 1280});
        system->visit(renderer, {});
        renderer.endFrame();
    }
    if (system->getParticleCount() != 1000) state.SkipWithError("particles died");
    AutoreleasePool::drain();
}
BENCHMARK(particles)->Arg(ParticleSystem::Gravity)->Arg(ParticleSystem::Radius)->Unit(benchmark::kMicrosecond);

// A full board, each piece with a glow and a number: at most 1 ms before the GL driver.
void board(benchmark::State &state) {
    Renderer renderer;
    const RefPtr<Scene> scene = Scene::create();
    RefPtr<Texture> pieces[6];
    for (auto &piece : pieces) piece = picture(148);
    const RefPtr<Texture> light = picture(64);
    for (int i = 0; i < 81; ++i) {
        Sprite *piece = Sprite::createWithTexture(pieces[i % 6]);
        // Half of 148 is 74, the distance between cells, so pieces touch without overlapping.
        piece->setScale(0.5f);
        piece->setPosition(64 + static_cast<float>(i % 9) * 74, 300 + static_cast<float>(i / 9) * 74);
        Sprite *glow = Sprite::createWithTexture(light);
        // Glow and piece differ in texture and blending, and neighbours in the piece's texture, so
        // the renderer has to cope with constant changes of state.
        glow->setBlendFunc(BlendFunc::Additive);
        piece->addChild(glow);
        // A label that can't be made is left out, and the board then has less to draw.
        if (Label *number = Label::create({Font, 24, 2}, std::to_string(i))) piece->addChild(number);
        scene->addChild(piece);
    }
    for (auto _ : state) {
        renderer.beginFrame({720, 1280}, {720, 1280});
        scene->visit(renderer, {});
        renderer.endFrame();
    }
    state.counters["draws"] = renderer.drawCalls();
    AutoreleasePool::drain();
}
BENCHMARK(board)->Unit(benchmark::kMicrosecond);

// What a single sprite costs, many times over: each moves, all are wholly on the screen.
void sprites(benchmark::State &state) {
    constexpr int Count = 8000;
    Renderer renderer;
    const RefPtr<Scene> scene = Scene::create();
    const RefPtr<Texture> piece = picture(40);
    for (int i = 0; i < Count; ++i) {
        Sprite *sprite = Sprite::createWithTexture(piece);
        // A grid of 100 by 80: the last sprite is at 634, 988, well inside the screen.
        sprite->setPosition(40 + static_cast<float>(i % 100) * 6, 40 + static_cast<float>(i / 100) * 12);
        // 100 units in a million seconds: every sprite gets a new position each frame, yet none
        // comes near the edge.
        sprite->runAction(act::moveBy(1e6f, {100, 0}));
        scene->addChild(sprite);
    }
    // The scene has to be the running one for step to advance its actions; reset at the end gives
    // it up again.
    Director::instance().runScene(scene);
    for (auto _ : state) {
        Director::instance().step(1 / 60.0f);
        renderer.beginFrame({720, 1280}, {720, 1280});
        scene->visit(renderer, {});
        renderer.endFrame();
    }
    Director::instance().reset();
}
BENCHMARK(sprites)->Unit(benchmark::kMicrosecond);
} // namespace

BENCHMARK_MAIN();
