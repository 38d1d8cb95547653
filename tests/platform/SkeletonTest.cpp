/*
 * Checks skeletons read from JSON: bone positions over time, the order of animation events and
 * ends, armatures found by name, and what is drawn. The fixture writes a small figure to a
 * temporary directory and puts its pictures into the texture cache, so no image files are needed.
 * Tests play animations on numbered tracks, step the director, and then ask for bone positions or
 * read the log that both listeners fill.
 */
#include "EngineFixture.h"

#include "platform/base/Files.h"
#include "platform/render/Texture.h"
#include "platform/skeleton/Armature.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

class SkeletonTest : public EngineTest {
protected:
    void SetUp() override {
        EngineTest::SetUp();
        dir = fs::temp_directory_path() / ("engine-skeleton-" + std::to_string(::getpid()));
        fs::create_directories(dir);
        Files::setAssetsDir(dir);
        // 10 by 20 pixels of four bytes make the 800 bytes.
        for (const char *name : {"hand.png", "red.png", "fist.png"})
            TextureCache::add(name, Texture::create(10, 20, std::vector<std::uint8_t>(800, 255)));
        std::ofstream(dir / "bad.json") << "{";
        // The stream is closed at the end of the statement, so the file is complete before it is
        // read. The slot "lost" names a bone that does not exist, which must not stop the loading.
        // "lift" gives no duration and lasts until its last key at 0.5.
        std::ofstream(dir / "man.json") << R"({"armature": "man",
            "bones": [{"name": "root", "x": 100}, {"name": "arm", "parent": "root", "x": 10, "rotation": 90},
                      {"name": "tip", "parent": "arm", "x": 5}],
            "slots": [{"name": "hand", "bone": "root", "picture": "hand.png"},
                      {"name": "lost", "bone": "none", "picture": "hand.png"}],
            "skins": {"red": {"hand": "red.png"}},
            "animations": {
              "still": {"duration": 0}, "hardly": {"duration": 1e-6},
              "wave": {"duration": 1, "events": [[0, "start"], [0.5, "clap"], [1, "last"]],
                       "bones": {"arm": {"move": [[0, 0, 0], [1, 10, 0]]},
                                 "root": {"scale": [[0, 1, 1, "step"], [0.5, 2, 1]]}}},
              "lift": {"bones": {"arm": {"move": [[0, 0, 50], [0.5, 0, 60]]}}}
            }})";
        man = Skeleton::create("man.json", "");
        // If this fails, the test body does not run, so the tests may use man without asking.
        ASSERT_NE(man, nullptr);
        scene->addChild(man);
        man->setEventListener([this](int, const std::string &name) { log.push_back(name); });
        man->setEndListener(
            [this](int track, const std::string &name) { log.push_back(name + "-end" + std::to_string(track)); });
    }
    void TearDown() override {
        // The figure goes before the director is reset, and the directory goes last.
        man = nullptr;
        EngineTest::TearDown();
        fs::remove_all(dir);
    }
    fs::path dir;
    RefPtr<Skeleton> man;
};

#define EXPECT_BONE(bone, x_, y_)                                                                                      \
    {                                                                                                                  \
        const Vec2 at_ = man->bonePosition(bone);                                                                      \
        EXPECT_NEAR(at_.x, x_, 1e-3);                                                                                  \
        EXPECT_NEAR(at_.y, y_, 1e-3);                                                                                  \
    }

TEST_F(SkeletonTest, MissingAndBrokenFilesGiveNull) {
    EXPECT_EQ(Skeleton::create("none.json", ""), nullptr);
    EXPECT_EQ(Skeleton::create("bad.json", ""), nullptr);
    EXPECT_EQ(Skeleton::create("man.json", "none.atlas"), nullptr);
    // The figure was loaded in SetUp, yet while files cannot be read another create gives null.
    // The switch is shared, so it is set back at once.
    Files::setBlind(true);
    EXPECT_EQ(Skeleton::create("man.json", ""), nullptr);
    Files::setBlind(false);
    // Loading the same files again gives the same data object.
    EXPECT_EQ(SkeletonData::load("man.json", ""), SkeletonData::load("man.json", ""));
}

TEST_F(SkeletonTest, BonesFollowTheirTimeline) {
    // The arm lies at 100 + 10 = 110. It is turned by 90, so the tip's 5 along x points down.
    EXPECT_BONE("tip", 110, -5); // clockwise
    EXPECT_FALSE(man->play(0, "unknown", true));
    EXPECT_TRUE(man->play(0, "wave", false));
    step(0.25f);
    // A quarter of the way to 10 adds 2.5.
    EXPECT_BONE("arm", 112.5f, 0);
    step(0.25f);
    // The arm is now at 10 + 5 = 15 from the root, and the doubled scale makes it 30. At the end
    // it is 20, doubled to 40, hence 140.
    EXPECT_BONE("arm", 130, 0); // the root's scale steps up
    step(5);
    EXPECT_BONE("arm", 140, 0); // holds its last pose
    EXPECT_EQ(man->currentAnimation(), "wave");
    man->clearTracks();
    step();
    // Clearing the tracks stops the animation but leaves the bones where they are; the setup pose
    // has to be asked for.
    EXPECT_BONE("arm", 140, 0);
    EXPECT_EQ(man->currentAnimation(), "");
    man->setToSetupPose();
    EXPECT_BONE("arm", 110, 0);
    EXPECT_EQ(man->bonePosition("none"), Vec2());
}

TEST_F(SkeletonTest, HigherTracksWin) {
    man->play(1, "lift", true);
    man->play(0, "wave", true);
    step(0.25f);
    // Both animations move the arm. The higher track replaces the move of the lower one, or x
    // would be 112.5. The number decides, not the order of the play calls.
    EXPECT_BONE("arm", 110, 55);
    man->clearTrack(1);
    // Seen without another step.
    EXPECT_BONE("arm", 112.5f, 0);
}

// Frames of 0.25 s.
TEST_F(SkeletonTest, EventsAndEnds) {
    const struct {
        const char *what;
        std::function<void()> start;
        // What is logged in each frame. An event at time 0 comes with the first frame. A loop that
        // comes round logs its last event, its end and its new start in one frame.
        std::vector<std::string> frames;
    } cases[] = {
        {"once", [&] { man->play(0, "wave", false); }, {"start", "clap", "", "last wave-end0", "", ""}},
        {"a loop ends each time round",
         [&] { man->play(0, "wave", true); },
         {"start", "clap", "", "last wave-end0 start", "", "clap", "", "last wave-end0 start"}},
        {"queued after one",
         [&] {
             man->play(0, "lift", false);
             // An unknown animation is left out of the queue, so "wave" follows "lift" directly.
             man->queue(0, "unknown", false);
             man->queue(0, "wave", false);
         },
         {"", "lift-end0 start", "", "clap", "", "last wave-end0"}},
        {"queued after a loop and a delay",
         [&] {
             man->play(0, "lift", true);
             // Something queued ends the loop after its current round, at 0.5. The second "lift"
             // ends at 1.0, and the delay of 0.25 puts the start of "wave" in frame 5.
             man->queue(0, "lift", false);
             man->queue(0, "wave", true, 0.25f);
         },
         {"", "lift-end0", "", "lift-end0", "start"}},
        {"an empty track takes the queued at once", [&] { man->queue(0, "wave", false); }, {"start", "clap"}},
        {"without length", [&] { man->play(0, "still", true); }, {"still-end0", "", ""}},
        {"with hardly any", [&] { man->play(0, "hardly", true); }, {"hardly-end0", "", ""}},
        {"faster",
         [&] {
             // 0.25 s at four times the speed is the full length of "wave", so one frame brings
             // all its events in order.
             man->setTimeScale(4);
             man->play(3, "wave", false);
         },
         {"start clap last wave-end3", ""}},
    };
    for (const auto &row : cases) {
        row.start();
        for (const std::string &frame : row.frames) {
            step(0.25f);
            EXPECT_EQ(noted(), frame) << row.what;
        }
        // The rows share one figure, so the tracks and the speed are put back for the next.
        man->clearTracks();
        man->setTimeScale(1);
    }
}

TEST_F(SkeletonTest, ListenersMayDoAnything) {
    // Starts another animation, or takes the figure out of the scene, from within its own end
    // call. The fixture's reference keeps the figure alive after that.
    man->setEndListener([&](int, const std::string &name) {
        log.push_back(name);
        if (name == "lift")
            man->play(0, "wave", false);
        else
            man->removeFromParent();
    });
    man->play(0, "lift", false);
    step(0.5f);
    step(0.25f);
    EXPECT_EQ(noted(), "lift start");
    step(1);
    EXPECT_EQ(noted(), "clap last wave");
    scene->addChild(man); // moves again after coming back
    man->setEventListener([&](int, const std::string &event) {
        log.push_back(event);
        man->clearTracks(); // the rest of this frame's news is void
    });
    man->play(0, "wave", false);
    // Two seconds would cover the whole animation, but clearing the tracks at "start" drops the
    // later events and the end.
    step(2);
    EXPECT_EQ(noted(), "start");
}

TEST_F(SkeletonTest, ArmaturesByName) {
    std::ofstream(dir / "two.ExportJson") << R"([{"armature": "a", "animations": {"x": {}, "y": {}},
        "bones": [{"name": "root", "x": 100}], "slots": [{"name": "s", "bone": "root", "picture": "hand.png"}]},
        {"armature": "unseen", "bones": [{"name": "root"}]}])";
    EXPECT_EQ(Armature::create("a"), nullptr);
    EXPECT_FALSE(Armature::addFile("none.ExportJson"));
    EXPECT_TRUE(Armature::addFile("two.ExportJson"));
    // Adding the same file again counts as success.
    EXPECT_TRUE(Armature::addFile("two.ExportJson"));
    // This one has a bone but no slots, and create gives null.
    EXPECT_EQ(Armature::create("unseen"), nullptr);
    const RefPtr<Armature> armature = Armature::create("a");
    ASSERT_NE(armature, nullptr);
    EXPECT_EQ(armature->getContentSize(), Size(10, 20));
    // The picture is 10 by 20 with its middle on the bone, so the bone lies at (5, 10). The 100
    // from the file no longer shows.
    EXPECT_EQ(armature->bonePosition("root"), Vec2(5, 10)); // its box begins at the corner
    EXPECT_TRUE(armature->play("y"));
    // A failed play leaves the current movement as it is.
    EXPECT_FALSE(armature->play("none"));
    EXPECT_EQ(armature->currentMovement(), "y");
}

TEST_F(SkeletonTest, DrawsItsPictures) {
    Renderer renderer; // counts without a screen
    const auto quads = [&] {
        renderer.beginFrame({720, 1280}, {720, 1280});
        scene->visit(renderer, Transform());
        renderer.endFrame();
        return renderer.quadCount();
    };
    // Two slots, one quad: the slot without a bone is not drawn.
    EXPECT_EQ(quads(), 1);
    EXPECT_FALSE(man->setSkin("none"));
    EXPECT_TRUE(man->setSkin("red"));
    // The skin swaps the picture in the slot and does not add one.
    EXPECT_EQ(quads(), 1);
    man->setOpacity(0);
    EXPECT_EQ(quads(), 0);
}
