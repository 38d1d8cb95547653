/*
 * Writes small pictures, then looks them up, decodes or loads them and checks what comes back. A
 * frame of a loaded sheet goes before a file of the same name. Found and missing files are both
 * remembered by TextureCache, so a file has to be written before its name is first asked for, or
 * the cache must be cleared.
 */
#include "SceneFixture.h"

#include "platform/scene/Sprite.h"

class PictureTest : public SceneTest {};

TEST_F(PictureTest, OneLookUpTakesFramesThenFilesThenNothing) {
    writePicture("sheet.png", 8, 4, Color::White);
    writePicture("both.png", 5, 5, Color::White);
    write("sheet.plist", "<plist><dict><key>texture</key><string>sheet.png</string><key>frames</key><dict>"
                         "<key>both.png</key><dict><key>x</key><integer>2</integer><key>y</key><integer>1</integer>"
                         "<key>width</key><integer>4</integer><key>height</key><integer>2</integer>"
                         "<key>offsetX</key><integer>3</integer><key>offsetY</key><integer>1</integer>"
                         "<key>fullWidth</key><integer>10</integer><key>fullHeight</key><integer>6</integer></dict>"
                         "</dict></dict></plist>");
    EXPECT_EQ(Sprite::create("both.png")->getContentSize(), Size(5, 5));
    ASSERT_TRUE(FrameCache::loadSheet("sheet.plist"));
    // The same name found the file of 5 by 5 before; now the frame wins.
    const Sprite *trimmed = Sprite::create("both.png");
    EXPECT_EQ(trimmed->getContentSize(), Size(10, 6));
    // The trimmed 4 by 2 pixels sit at (3, 1) inside the full 10 by 6. In the sheet of 8 by 4 they
    // begin at (2, 1), hence u = 2/8 and v = 1/4.
    const Quad &quad = trimmed->getQuad();
    EXPECT_EQ(Vec2(quad.bottomLeft.x, quad.bottomLeft.y), Vec2(3, 1));
    EXPECT_EQ(Vec2(quad.topLeft.u, quad.topLeft.v), Vec2(0.25f, 0.25f));
    EXPECT_EQ(Sprite::create("none.png"), nullptr);
    EXPECT_FALSE(FrameCache::loadSheet("none.plist"));
}

TEST_F(PictureTest, BlindSeesNoPictureAndSightComesBack) {
    writePicture("a.png", 2, 2, Color::White);
    ASSERT_NE(Sprite::create("a.png"), nullptr);
    Files::setBlind(true);
    EXPECT_EQ(Sprite::create("a.png"), nullptr);
    // The failed look-up while blind must not be remembered as a missing file.
    Files::setBlind(false);
    EXPECT_NE(Sprite::create("a.png"), nullptr);
}

TEST_F(PictureTest, MissingIsRememberedUntilTheCacheIsCleared) {
    EXPECT_EQ(TextureCache::load("late.png"), nullptr);
    writePicture("late.png", 2, 2, Color::White);
    EXPECT_EQ(TextureCache::load("late.png"), nullptr);
    TextureCache::clear();
    EXPECT_NE(TextureCache::load("late.png"), nullptr);
}

// Unpacking a file that is cut short may never end.
TEST_F(PictureTest, ADamagedFileIsNoPicture) {
    writePicture("whole.png", 40, 30, Color::White);
    const std::string whole = *Files::read("whole.png");
    ASSERT_EQ(imageSize(whole), std::pair(40, 30));
    // Both calls must refuse each shorter piece, the empty one included, even where the size could
    // already be read from the beginning.
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_FALSE(imageSize(whole.substr(0, length)) || decodeImage(whole.substr(0, length))) << length;
    std::string changed = whole;
    // One flipped bit leaves the length as it was, so only a check of the contents can find it.
    changed[whole.size() / 2] ^= 1;
    EXPECT_FALSE(decodeImage(changed));
    write("broken.png", changed);
    EXPECT_EQ(Sprite::create("broken.png"), nullptr);
}

TEST_F(PictureTest, AsynchronousLoadAlwaysCallsBackOnALaterFrame) {
    writePicture("a.png", 3, 2, Color::White);
    for (const char *name : {"a.png", "a.png", "none.png"}) { // fresh, cached, missing
        int calls = 0;
        Texture *got = nullptr;
        TextureCache::loadAsync(name, [&](Texture *texture) {
            ++calls;
            got = texture;
        });
        // Even when the answer is already known, the callback may not run inside loadAsync.
        EXPECT_EQ(calls, 0);
        step();
        step();
        EXPECT_EQ(calls, 1);
        // For none.png both sides are nullptr, so there it is the count that proves the callback
        // came.
        EXPECT_EQ(got, TextureCache::load(name));
    }
}

TEST_F(PictureTest, TransparentPixelsTakeTheNearestColour) {
    Image image{3, 2, std::vector<std::uint8_t>(24)};
    image.rgba[8] = 200; // the first row's last pixel
    image.rgba[11] = 255;
    // Six pixels of four bytes, of which only pixel 2 is opaque. The others take its red of 200
    // but keep alpha 0, so they stay invisible and only lend their colour when neighbouring pixels
    // are blended.
    bleedEdges(image);
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(image.rgba[i * 4], 200) << i;
        EXPECT_EQ(image.rgba[i * 4 + 3], i == 2 ? 255 : 0) << i;
    }
}
