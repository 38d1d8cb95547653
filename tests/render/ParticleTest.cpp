/*
 * Drives particle systems by single updates or whole frames and checks how many particles live,
 * where they are, and how emitters share the quads of a batch. Places are read from the quads, so
 * an update has to come first, or updateWithNoTime where no time may pass. Tests that need an
 * exact number of particles set the rate to 0 and call addParticles.
 */
#include "SceneFixture.h"

#include "platform/base/Containers.h"
#include "platform/scene/ParticleBatchNode.h"

#include <cmath>

namespace {
struct Emitter : ParticleSystem {
    using ParticleSystem::quads;
    // The middle between two opposite corners is the particle's place, however it is turned. An
    // empty quad gives (0, 0), which the test for ghosts relies on.
    Vec2 centre(int slot = 0) {
        const Quad &quad = quads()[slot];
        return Vec2(quad.bottomLeft.x + quad.topRight.x, quad.bottomLeft.y + quad.topRight.y) / 2;
    }
};

void expectNear(Vec2 is, Vec2 expected, const char *what) { EXPECT_LT(is.distance(expected), 1e-3f) << what; }
} // namespace

class ParticleTest : public SceneTest {
protected:
    // Ten particles a second that live one, for ever.
    static Emitter *emitter(int total = 10) {
        Emitter *made = createRef<Emitter>(total);
        made->setLife(1);
        made->setEmissionRate(10);
        made->setDuration(-1);
        made->setStartSize(2);
        made->setEndSize(-1);
        return made;
    }
};

TEST_F(ParticleTest, EmissionFollowsItsRates) {
    struct Case {
        const char *what;
        float life, rate, duration, override, perFrame;
        int afterOne, afterThree; // steps of 0.11 s
    };
    // The capacity is ten. At 10 a second, 0.11 s make 1.1 particles, so one is out after the
    // first step and three after 0.33 s. At 100 a second the first step would make 11, which the
    // capacity cuts to ten. With an infinite rate the update must still come to an end.
    const Case cases[] = {
        {"by rate", 1, 10, -1, 0, 0, 1, 3},
        {"no time to emit: the first step only", 1, 100, 0, 0, 0, 10, 10},
        {"override releases all", 1, 10, -1, 32767, 0, 10, 10},
        {"one a frame", 1, 10, -1, 0, 1, 1, 3},
        {"neither acts without a rate", 1, 0, -1, 32767, 5, 0, 0},
        {"no life: all come, none stays", 0, INFINITY, -1, 0, 0, 0, 0},
    };
    for (const Case &c : cases) {
        ParticleSystem *system = emitter();
        system->setLife(c.life);
        system->setEmissionRate(c.rate);
        system->setDuration(c.duration);
        system->setEmissionRateOverride(c.override);
        system->setEmitCountPerFrame(c.perFrame);
        system->update(0.11f);
        EXPECT_EQ(system->getParticleCount(), c.afterOne) << c.what;
        system->update(0.11f);
        system->update(0.11f);
        EXPECT_EQ(system->getParticleCount(), c.afterThree) << c.what;
    }
}

TEST_F(ParticleTest, OddCapacitiesAreHarmless) {
    // Empty settings give a system without room for a single particle. It exists all the same and
    // must stand updates, even one of no time, whereas a negative total gives no system.
    ParticleSystem *none = ParticleSystem::create(Dictionary::create());
    ASSERT_NE(none, nullptr);
    none->update(0);
    none->update(1);
    EXPECT_EQ(none->getParticleCount(), 0);
    EXPECT_EQ(ParticleSystem::createWithTotalParticles(-1), nullptr);

    ParticleSystem *shrunk = emitter();
    shrunk->setEmissionRateOverride(32767);
    shrunk->update(0.1f);
    // All ten places are taken by now, so shrinking has to drop living particles. With room for
    // twenty, the override fills up the rest again.
    shrunk->setTotalParticles(3);
    shrunk->update(0.1f);
    shrunk->update(0.1f);
    EXPECT_EQ(shrunk->getParticleCount(), 3);
    shrunk->setTotalParticles(20);
    shrunk->update(0.1f);
    shrunk->update(0.1f);
    EXPECT_EQ(shrunk->getParticleCount(), 20);
}

TEST_F(ParticleTest, TheDeadLeaveAndTheLastTakesTheEmitterAlong) {
    ParticleSystem *system = emitter();
    system->setAutoRemoveOnFinish(true);
    scene->addChild(system);
    // Counted while this system is on the list, so exactly one fewer is expected at the end.
    const auto registered = ParticleSystem::getAllCustomParticleSystems().size();
    system->pauseEmissions();
    steps(0.2f);
    EXPECT_EQ(system->getParticleCount(), 0);
    system->resumeEmissions();
    steps(0.5f);
    EXPECT_GT(system->getParticleCount(), 3);
    // No new particles come, but the living ones run out their time: some are left after 0.3 s,
    // none after a further second, as they live for one.
    system->stopSystem();
    steps(0.3f);
    EXPECT_GT(system->getParticleCount(), 0);
    steps(1);
    // The emitter may be destroyed by now, so only the scene and the list are asked.
    EXPECT_EQ(scene->getChildrenCount(), 0);
    EXPECT_EQ(ParticleSystem::getAllCustomParticleSystems().size(), registered - 1);
}

TEST_F(ParticleTest, MovesByItsForces) {
    struct Case {
        const char *what;
        std::function<void(Emitter &)> set;
        Vec2 place; // after two steps of half a second
    };
    const Case cases[] = {
        {"thrown up against gravity",
         [](Emitter &e) {
             // Speed changes before place in each step: 10 falls to 8 and adds 4, then falls to 6
             // and adds 3, which makes 7.
             e.setAngle(90);
             e.setSpeed(10);
             e.setGravity({0, -4});
         },
         {0, 7}},
        {"mirrored",
         [](Emitter &e) {
             // The angle is still 0, so the flip turns the whole flight round, from 10 to -10.
             e.setSpeed(10);
             e.setYCoordFlipped(-1);
         },
         {-10, 0}},
        {"pushed out",
         [](Emitter &e) {
             // Starting at 5, the push outwards gives a speed of 2 and then 4, so the particle
             // gets to 6 and then 8.
             e.setSourcePosition({0, 5});
             e.setRadialAccel(4);
         },
         {0, 8}},
        {"round the centre",
         [](Emitter &e) {
             e.setEmitterMode(ParticleSystem::Radius);
             e.setStartRadius(10);
             // Here -1 means that the radius stays as it began. The particle starts at (-10, 0),
             // and 90 degrees in one second bring it to (0, -10).
             e.setEndRadius(-1);
             e.setRotatePerSecond(90);
         },
         {0, -10}},
        {"into the centre",
         [](Emitter &e) {
             e.setEmitterMode(ParticleSystem::Radius);
             // The radius shrinks to 0 over a life of two seconds, so after one second half of the
             // 10 is left.
             e.setStartRadius(10);
         },
         {-5, 0}},
    };
    for (const Case &c : cases) {
        Emitter *system = emitter();
        system->setEmissionRate(0);
        // The two steps take a full second, which a particle with the helper's life of 1 might not
        // outlast.
        system->setLife(2);
        c.set(*system);
        system->addParticles(1);
        system->update(0.5f);
        system->update(0.5f);
        expectNear(system->centre(), c.place, c.what);
    }
}

TEST_F(ParticleTest, TurnsClockwise) {
    Emitter *system = emitter();
    system->setEmissionRate(0);
    system->setStartSpin(90);
    // Start and end are equal, so the turn doesn't depend on the particle's age. At size 2 the
    // corner goes from (-1, 1) to (1, 1).
    system->setEndSpin(90);
    system->addParticles(1);
    system->updateWithNoTime();
    const Vertex &corner = system->quads()[0].topLeft;
    expectNear({corner.x, corner.y}, {1, 1}, "the top left is now at the top right");
}

TEST_F(ParticleTest, PositionTypesSayWhatParticlesStayWith) {
    // The parent moves by 5 and the emitter by 20 inside it. A free particle stays behind in the
    // world by 25, a relative one stays with the parent and is 20 behind, and a grouped one moves
    // along with the emitter.
    const std::pair<int, Vec2> cases[] = {
        {ParticleSystem::Free, {-25, 0}}, {ParticleSystem::Relative, {-20, 0}}, {ParticleSystem::Grouped, {0, 0}}};
    for (const auto &[type, place] : cases) {
        Node *parent = Node::create();
        Emitter *system = emitter();
        scene->addChild(parent);
        parent->addChild(system);
        system->setEmissionRate(0);
        system->setPositionType(type);
        system->addParticles(1);
        parent->setPosition(5, 0);
        system->setPosition(20, 0);
        system->updateWithNoTime();
        expectNear(system->centre(), place, "seen from the emitter");
    }
}

TEST_F(ParticleTest, BatchKeepsItsEmittersInOrder) {
    ParticleBatchNode *batch =
        ParticleBatchNode::createWithTexture(Texture::create(4, 4, std::vector<std::uint8_t>(64, 255)), 10);
    const RefPtr<Emitter> first = emitter(5), above = emitter(4), second = emitter(3);
    batch->addChild(first, 0);
    batch->addChild(above, 1);
    batch->addChild(second, 0);
    // The emitters need 5 + 4 + 3 = 12 quads, more than the 10 the batch was made for, so it has
    // to grow. With z 0, second goes in right after first and pushes above from 5 to 8.
    EXPECT_EQ(batch->getAtlasCapacity(), 12);
    EXPECT_EQ(second->getAtlasIndex(), 5);
    EXPECT_EQ(above->getAtlasIndex(), 8);
    above->addParticles(1);
    above->updateWithNoTime();
    const Vec2 place = above->centre();
    batch->removeChild(second);
    EXPECT_EQ(above->getAtlasIndex(), 5);
    // The quads of above must move down together with its index, or it would now read quads that
    // belonged to second.
    EXPECT_EQ(above->centre(), place);
    EXPECT_EQ(batch->getAtlasCount(), 9);
    second->update(0.5f); // draws by itself again
    EXPECT_GT(second->getParticleCount(), 0);
}

TEST_F(ParticleTest, TheDeadLeaveNoGhostsInABatch) {
    ParticleBatchNode *batch =
        ParticleBatchNode::createWithTexture(Texture::create(4, 4, std::vector<std::uint8_t>(64, 255)), 10);
    Emitter *system = emitter(8);
    system->setEmissionRate(0);
    // Living particles are kept away from (0, 0), so that they can't be taken for empty quads.
    system->setSourcePosition({50, 50});
    batch->addChild(system);
    system->setLife(0.5f);
    system->addParticles(4);
    // A new life counts only for particles added from here on. The first four die within the 0.7
    // s, and the two behind them stay.
    system->setLife(5);
    system->addParticles(2);
    system->update(0.1f);
    system->update(0.6f);
    ASSERT_EQ(system->getParticleCount(), 2);
    int shown = 0;
    // The first update filled six quads. With two particles left, the other four must be emptied
    // again, or the dead would still be drawn.
    for (int i = 0; i < 8; ++i) shown += system->centre(i) != Vec2();
    EXPECT_EQ(shown, 2);
}

TEST_F(ParticleTest, EmbeddedPictureIsDecodedOnce) {
    const char *picture = "H4sIAAAAAAACA+sM8HPn5ZLiYmBg4PX0cAkC0sxAzMjBBiSlH4hsAVJ8ni6OIRVzkn+cP/"
                          "BBvo1R7Rnr70SdeA6gDIOnq5/LOqeEJgDqC1eKRwAAAA==";
    Dictionary *settings = Dictionary::create();
    for (const auto &[key, value] : {std::pair("maxParticles", "4"), std::pair("particleLifespan", "1"),
                                     std::pair("textureFileName", "none.png"), std::pair("textureImageData", picture)})
        settings->setText(key, value);
    // The file named in the settings doesn't exist, so the picture has to come from the embedded
    // data, and both systems must share one texture.
    ParticleSystem *one = ParticleSystem::create(settings), *two = ParticleSystem::create(settings);
    ASSERT_NE(one, nullptr);
    ASSERT_NE(one->getTexture(), nullptr);
    EXPECT_EQ(one->getTexture()->getPixelsWide(), 3);
    EXPECT_EQ(one->getTexture(), two->getTexture());
    settings->setText("textureFileName", "other.png");
    settings->setText("textureImageData", "H4sIrubbish");
    EXPECT_EQ(ParticleSystem::create(settings), nullptr);
    settings->setText("textureImageData", "");
    EXPECT_NE(ParticleSystem::create(settings), nullptr);
    settings->setText("emitterType", "2");
    EXPECT_EQ(ParticleSystem::create(settings), nullptr);
}
