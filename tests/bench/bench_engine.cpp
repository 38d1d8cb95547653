#include "Engine/ParticleSystemExt.h"
#include "gallery/Gallery.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/scene/Layer.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {

constexpr float Frame = 1.0f / 60;
constexpr int MostDraws = 15;

// A thousand live particles that are born, age and die, as plain squares or with a film each: at most 0.2 ms a frame.
void particles(benchmark::State &state) {
    const RefPtr<ParticleSystemExt> effect = new ParticleSystemExt;
    effect->release();
    effect->initWithTotalParticles(1000);
    effect->setTexture(Texture::create(64, 64, std::vector<std::uint8_t>(64 * 64 * 4, 255)));
    if (state.range(0)) effect->setFrameTile(4, 4, 0.06f);
    effect->setLife(1);
    effect->setLifeVar(0.2f);
    effect->setDuration(-1);
    effect->setStartSize(20);
    effect->setEndSize(5);
    effect->setSpeed(100);
    effect->setAngleVar(180);
    effect->setEndSpin(360);
    effect->setGravity({0, -300});
    effect->setEmissionRate(1e6f); // whoever dies is replaced at once
    effect->update(Frame);
    for (auto _ : state) effect->update(Frame);
    if (effect->getParticleCount() < 950) state.SkipWithError("too few particles alive");
    AutoreleasePool::drain();
}
BENCHMARK(particles)->Arg(false)->Arg(true)->Unit(benchmark::kMicrosecond);

// A window of 40 children over a picture. Needs the Resources folder beside the program.
void popup(benchmark::State &state) {
    Files::setAssetsDir((std::filesystem::read_symlink("/proc/self/exe").parent_path() / "Resources").string());
    Files::setWritableDir((std::filesystem::temp_directory_path() / "plumegrove-bench").string());
    Director &director = Director::instance();
    Scene *page = makeGallery("window");
    if (!page) return state.SkipWithError("no Resources");
    director.runScene(page);
    for (int i = 0; i < 60; ++i) director.step(Frame);
    Renderer renderer;
    for (auto _ : state) {
        renderer.beginFrame({720, 1280}, {720, 1280});
        director.getRunningScene()->visit(renderer, {});
        renderer.endFrame();
    }
    state.counters["draws"] = renderer.drawCalls();
    if (renderer.drawCalls() > MostDraws) state.SkipWithError("too many draws");
    director.reset();
}
BENCHMARK(popup)->Unit(benchmark::kMicrosecond);

} // namespace

BENCHMARK_MAIN();
