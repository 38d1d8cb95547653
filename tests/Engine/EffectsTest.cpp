/*
 * Checks the visual effects: grid warps, particle bursts, star tails, squeezed pieces, shader
 * sprites and hint bubbles. The fixture has helpers that write small plist files, and the tests
 * load these, let time pass and look at the nodes or numbers that result. Several lengths given to
 * run() are chosen to end just before or just after a change, so altering the duration of an
 * effect shifts what they see.
 */
#include "Engine/BatchParticle.h"
#include "Engine/CloudBackground.h"
#include "Engine/ParticleManager.h"
#include "Engine/ParticleSystemExt.h"
#include "Engine/ShaderSprites.h"
#include "Engine/ShapeChange.h"
#include "Engine/StreakSprite.h"
#include "Engine/ToolkitFixture.h"
#include "Engine/WrapSprite.h"

namespace {

class EffectsTest : public ToolkitTest {
protected:
    static std::string plist(const std::string &content) { return "<plist><dict>" + content + "</dict></plist>"; }
    static std::string number(const std::string &key, float value) {
        return "<key>" + key + "</key><real>" + std::to_string(value) + "</real>";
    }
    // Emission for 0.05 seconds plus a life of 0.5 means that an effect is over after about 0.55
    // seconds.
    void particles(const std::string &file, float life = 0.5f) {
        writeAsset(file, plist(number("maxParticles", 10) + number("duration", 0.05f) +
                               number("particleLifespan", life) + number("startParticleSize", 8)));
    }
    // Key frames of a grid whose corners all lie at the frame's number.
    void warp(const std::string &file, std::initializer_list<int> keys, int side = 7, int missing = 0) {
        // The side counts corners, not cells: 7 by 7 corners with two coordinates each make 98
        // numbers, which fit a grid of 6 by 6 cells. A value for missing leaves that many numbers
        // off the end.
        std::string text;
        for (const int key : keys) {
            std::string data;
            for (int i = 0; i < side * side * 2 - missing; ++i) data += (i ? "," : "") + std::to_string(key);
            text += "<key>" + std::to_string(key) + "</key><dict>" + number("width", float(side)) +
                    number("height", float(side)) + "<key>data</key><string>" + data + "</string></dict>";
        }
        writeAsset(file, plist(text));
    }
};

} // namespace

TEST_F(EffectsTest, WarpsGetFramesBetweenTheirKeys) {
    warp("a.plist", {0, 1, 2});
    warp("b.plist", {0, 1, 2, 3});
    GridAnimationManager *warps = GridAnimationManager::instance();
    EXPECT_TRUE(warps->addGridAnimationInfo("A", "a.plist"));
    EXPECT_TRUE(warps->addGridAnimationInfo("A", "b.plist")) << "the first one stays";
    const auto &frames = warps->getMatrixArray("A");
    // Three keys give five frames, one halfway between each pair of neighbours, so frame i lies at
    // i / 2. The four keys of b.plist would have given more.
    ASSERT_EQ(frames.size(), 5u);
    for (int i = 0; i < 5; ++i) EXPECT_EQ(frames[std::size_t(i)].at(6, 6), Vec2(float(i) / 2, float(i) / 2));

    picture("bag.png", 100, 100);
    const auto bag = show(WrapSprite::create("bag.png", {6, 6}, {105, 105}));
    RefPtr<GridWrapAction> action = GridWrapAction::create("A", {});
    EXPECT_FLOAT_EQ(action->getDuration(), 0.125f);
    bag->runAction(action);
    run(0.2f);
    // The action is over after 0.125 seconds, and the grid keeps the last frame, where every
    // corner is at (2, 2).
    EXPECT_EQ(bag->getNormalizedVertexMatrix().at(3, 3), Vec2(2, 2));
    EXPECT_FALSE(GridWrapAction::create("unknown", {}));
}

TEST_F(EffectsTest, BrokenWarpsAreRefused) {
    // Each file written here breaks one rule: keys without a gap, starting at 0, at least two of
    // them, 7 corners a side, and all 98 numbers present.
    warp("gap.plist", {0, 2});
    warp("late.plist", {1, 2});
    warp("single.plist", {0});
    warp("small.plist", {0, 1}, 6);
    warp("short.plist", {0, 1}, 7, 1);
    for (const char *file :
         {"gap.plist", "late.plist", "single.plist", "small.plist", "short.plist", "missing.plist"}) {
        EXPECT_FALSE(GridAnimationManager::instance()->addGridAnimationInfo(file, file)) << file;
        // A refused file must not leave its name behind.
        EXPECT_FALSE(GridAnimationManager::instance()->contain(file)) << file;
    }
}

TEST_F(EffectsTest, WarpedCornersLieInTheWorld) {
    GridData *grid = GridData::create({6, 6}, {105, 105});
    grid->setScreenPos({100, 200});
    grid->updateVertexes();
    EXPECT_EQ(grid->getVertex({6, 6}), Vec2(205, 305));
    EXPECT_FALSE(GridData::create({0, 6}, {105, 105}));
}

TEST_F(EffectsTest, OneKindOfEffectStartsOnlySoOften) {
    ParticleManager *particles = ParticleManager::getInstance();
    const auto refused = [&] { return particles->checkReachedMaxLimitNumInDuration("x", 10, 1000); };
    // With a limit of 10, eleven calls pass before the first refusal.
    for (int i = 0; i < 11; ++i) {
        EXPECT_FALSE(refused()) << i;
        Clock::advance(0.010);
    }
    EXPECT_TRUE(refused());
    Clock::advance(0.892); // 1002 ms after the first
    // Only the first call is older than 1000 ms by now, which frees one place. The refusal before
    // took none, or this call would fail too.
    EXPECT_FALSE(refused());
    EXPECT_TRUE(refused());
    EXPECT_FALSE(particles->checkReachedMaxLimitNumInDuration("y", 10, 1000));
}

TEST_F(EffectsTest, ClearedPiecesShareAFileAndDifferInPicture) {
    EXPECT_FALSE(ParticleManager::getInstance()->getParticleObject("Effect/none.plist"));
    particles("Effect/NormalDisposeRed.plist");
    picture("Effect/NormalDispose_4.png", 8, 8);
    const auto *effect = ParticleManager::getInstance()->getNormalItemDisposeParticle(4);
    ASSERT_TRUE(effect);
    EXPECT_EQ(effect->getTexture(), TextureCache::load("Effect/NormalDispose_4.png"));
    EXPECT_FALSE(ParticleManager::getInstance()->getNormalItemDisposeParticle(5));
}

TEST_F(EffectsTest, ParticlesPlayTheirTilesByTheSlotsClock) {
    particles("film.plist", 10);
    const auto effect = show(ParticleSystemExt::create("film.plist"));
    const auto tileAt = [&](float seconds) {
        effect->setFrameTile(4, 4, 0.06f);
        effect->addParticles(1);
        effect->update(seconds);
        Quad quad;
        effect->updateParticleFrame(quad, 0);
        // Turns the corner of the quad back into a tile number: column from u, row from v, both in
        // quarters and rounded.
        return int(quad.topLeft.u * 4 + 0.5f) + 4 * int(quad.topLeft.v * 4 + 0.5f);
    };
    // 0.33 / 0.06 is 5.5, so tile 5 is showing; 0.97 / 0.06 is 16.2, which wraps to tile 0. The
    // time starts anew for the second call, otherwise 1.30 seconds would give tile 5 again.
    EXPECT_EQ(tileAt(0.33f), 5);
    EXPECT_EQ(tileAt(0.97f), 0) << "round again";
    effect->setFrameTile(4, 4, 0);
    Quad quad;
    effect->updateParticleFrame(quad, 0);
    EXPECT_EQ(quad.bottomRight.u, 0.25f) << "no time: the first tile";
    effect->setTotalParticles(50); // more slots than before
    effect->addParticles(50);
    effect->update(0.01f);
}

TEST_F(EffectsTest, ABurstReplacesTheOneBefore) {
    particles("bits.plist");
    picture("sheet.png", 16, 16);
    picture("a", 16, 16);
    picture("b", 16, 16);
    const auto burst =
        show(BatchParticle::create("sheet.plist", "sheet.png", {"bits.plist"}, {"a", "none", "b"}, {74, 74}, 1));
    burst->beginEmitAllParticles();
    burst->beginEmitAllParticles();
    ASSERT_EQ(burst->getChildrenCount(), 1);
    const RefPtr<Node> container = burst->getChildren().at(0);
    // The name without a picture is left out, so two of the three effects exist.
    ASSERT_EQ(container->getChildrenCount(), 2);
    for (const auto &effect : container->getChildren()) EXPECT_LE(std::abs(effect->getPositionX()), 74);
    run(0.7f);
    EXPECT_EQ(container->getChildrenCount(), 0) << "each leaves when it is done";
    EXPECT_FALSE(BatchParticle::create("sheet.plist", "sheet.png", {}, {"a"}, {74, 74}, 1));
}

TEST_F(EffectsTest, StarsDragATailInTheirParentsSpace) {
    particles("Effect/StarParticle.plist");
    picture("head.png", 100, 100);
    picture("tail.png", 8, 8);
    RefPtr<StreakSprite> star = StreakSprite::create("head.png", "tail.png", {0.5f, 0.5f}, 0.3f, 1, 30);
    star->setPosition({10, 10});
    EXPECT_EQ(star->getTail()->getParent(), nullptr);
    scene->addChild(star, 4);
    star->setPosition({20, 30});
    // The tail becomes a sibling of the star once the star has a parent, one layer lower, so both
    // use the same coordinates.
    EXPECT_EQ(star->getTail()->getParent(), scene.get());
    EXPECT_EQ(star->getTail()->getLocalZOrder(), 3);
    EXPECT_EQ(star->getTail()->getPosition(), Vec2(20, 30));
    star->onArrive();
    EXPECT_FALSE(star->getPicture()->isVisible());
    star->removeFromParent();
    // The star can only die when the test lets go of it and the pool has been drained, and the
    // tail leaves the scene with it.
    star = nullptr;
    AutoreleasePool::drain();
    EXPECT_EQ(scene->getChildrenCount(), 0) << "the tail goes with the star";

    const auto sparkling = [] {
        return StreakSprite::create("", "tail.png", {}, 0.3f, 3, 30)->getSparkles() != nullptr;
    };
    // The star above was the first, so these ten bring the count to eleven and use up the limit.
    for (int i = 2; i <= 11; ++i) EXPECT_TRUE(sparkling()) << i;
    EXPECT_FALSE(sparkling()) << "the twelfth within a second";
}

TEST_F(EffectsTest, SqueezedPiecesStayUprightAndVanish) {
    picture("piece.png", 100, 100);
    const auto change = show(ShapeChange::create("piece.png", 2, true));
    change->playShapeChangeAnimation();
    run(0.15f);
    const Node *outer = change->getChildren().at(0), *inner = outer->getChildren().at(0);
    // The two turns cancel out, so the picture stays upright while the outer node squeezes it
    // along a diagonal.
    EXPECT_EQ(inner->getRotation(), -45);
    EXPECT_EQ(outer->getRotation(), 45);
    run(0.14f);
    EXPECT_EQ(outer->getScaleX(), 0);
    EXPECT_FALSE(ShapeChange::create("none.png", 2, true));
}

TEST_F(EffectsTest, ShaderSprites) {
    picture("piece.png", 10, 10);
    HsvSprite *sprite = ShaderSpriteCreator<HsvSprite>::createSprite("piece.png");
    ASSERT_TRUE(sprite);
    sprite->setContrast(3);
    // This replaces the whole set of parameters, so the contrast of 3 isn't kept.
    sprite->set(HsvParameter{0, 1, 1.5f});
    EXPECT_EQ(sprite->getContrast(), 0);
    EXPECT_FALSE(ShaderSpriteCreator<HsvSprite>::createSprite("none.png"));
    PoolShaderSprite *pool = PoolShaderSprite::create("piece.png");
    pool->setTime(8.3f);
    pool->update(0.1f);
    // 8.3 + 0.1 is 8.4, and the time has wrapped at about 8.3776, which leaves 0.0224.
    EXPECT_NEAR(pool->getTime(), 0.0224f, 1e-4f);
}

TEST_F(EffectsTest, HintBubbleLeavesOnceAndTellsSo) {
    EXPECT_FALSE(CloudBackground::create("Hello", 1, true)) << "without pictures";
    for (const char *name : {"1", "2", "3", "4", "5", "shadow", "arrow"})
        picture(std::string("UI/CloudBackground/cloud_bg_") + name + ".png", 50, 50);
    listen("event_cloud_exit_end");
    const auto leaving = show(CloudBackground::create("Hello", 1, true));
    const auto staying = show(CloudBackground::create("Hello", 1, true));
    staying->setIgnoreExitEvent();
    run(1);
    tap({360, 640}); // neither claimed nor a reason to go
    // Posted twice, yet the end may be announced just once. The bubble that ignores the event must
    // stay silent too, or there would be two entries.
    director.events().post("event_cloud_exit");
    director.events().post("event_cloud_exit");
    run(1.25f);
    EXPECT_EQ(takeEvents(), std::vector<std::string>{"event_cloud_exit_end"});
    run(0.6f);
    EXPECT_EQ(leaving->getParent(), nullptr);
    EXPECT_EQ(staying->getParent(), scene.get());

    const auto pages = show(CloudBackground::create("Hello", 1, true));
    pages->setAutoPlayExit(true);
    run(2.5f);
    EXPECT_EQ(pages->getContentLayer()->getOpacity(), 255);
    run(0.4f);
    EXPECT_EQ(pages->getContentLayer()->getParent(), nullptr) << "no text left to show";
}
