/*
 * Plays sounds that it writes itself and checks the numbers Audio hands out, where -1 means that
 * nothing plays. Each test picks SDL's driver through the environment before it calls Audio::open,
 * and TearDown closes the audio again, even where opening failed.
 */
#include "SceneFixture.h"

#include "platform/audio/Audio.h"

#include <cstdlib>

class AudioTest : public SceneTest {
protected:
    void SetUp() override {
        SceneTest::SetUp();
        // A second of silence; the player goes by the content, not by the name.
        const std::string samples(44100, '\x80');
        // The header contains zero bytes, at which a plain C string would end, so its length of 44
        // is given.
        const std::string beep =
            std::string("RIFF\x68\xac\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x44\xac\0\0\x44\xac\0\0\1\0\x08\0data\x44\xac\0\0",
                        44) +
            samples;
        write("beep.ogg", beep);
        write("tune.ogg", beep + samples + samples); // so long that it is streamed
    }
    void TearDown() override {
        Audio::close();
        SceneTest::TearDown();
    }
};

TEST_F(AudioTest, HarmlessWithoutADevice) {
    setenv("SDL_AUDIODRIVER", "none of that name", 1);
    EXPECT_FALSE(Audio::open());
    EXPECT_EQ(Audio::play("beep.mp3"), -1);
    Audio::preload("beep.mp3");
    Audio::stop(1);
    Audio::pauseAll();
}

TEST_F(AudioTest, SoundsAreReadAheadWhileOthersPlay) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    for (int i = 0; i < 20; ++i) write(std::to_string(i) + ".ogg", *Files::read("beep.ogg"));
    for (const bool all : {true, false}) {
        ASSERT_TRUE(Audio::open());
        for (int i = 0; i < 20; ++i) Audio::preload(std::to_string(i) + ".mp3");
        Audio::preload("none.mp3");
        // Playing runs against the order of the preloading, so a sound may be wanted before it is
        // ready. The second round plays nothing and closes at once.
        for (int i = 19; all && i >= 0; --i) EXPECT_GT(Audio::play(std::to_string(i) + ".mp3"), 0);
        Audio::close(); // perhaps in the middle
    }
}

TEST_F(AudioTest, NamesInMp3PlayWhatIsStored) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_TRUE(Audio::open());
    const int first = Audio::play("beep.mp3", true), second = Audio::play("beep.mp3");
    EXPECT_GE(first, 1);
    EXPECT_EQ(second, first + 1);
    EXPECT_EQ(Audio::play("none.mp3"), -1);
    Audio::stop(first);
    Audio::stop(first); // again, and what never was
    Audio::stop(999);
    // The one-second sound of second still plays, so 31 endless ones fill the 32 channels.
    for (int i = 0; i < 31; ++i) EXPECT_GT(Audio::play("beep.mp3", true), 0) << i;
    EXPECT_EQ(Audio::play("beep.mp3"), -1); // every channel is busy
    const int tune = Audio::play("tune.mp3", true);
    EXPECT_GT(tune, 0); // but music has its own
    Audio::stop(tune);
    // A stopped number isn't handed out again.
    EXPECT_GT(Audio::play("tune.mp3", true), tune);
}
