/*
 * Shows scenes with pictures from several folders and asks PictureGroups which files were still
 * read while a scene was running. A scene change calls beginScene first, then fills the new scene
 * and draws it once. After that waitsFor puts up one picture and returns the files that were late
 * for it.
 */
#include "SceneFixture.h"

#include "platform/render/PictureGroups.h"

#include <chrono>
#include <thread>

class PictureGroupsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        for (const char *name : {"Item/Ice/whole.png", "Item/Ice/parts/piece.png", "Item/Stone/stone.png",
                                 "Effect/a.png", "Effect/b.png", "Effect/far/c.png"})
            writePicture(name, 20, 20, Red);
        draw();
        PictureGroups::takeLate();
    }
    void enterScene(const char *picture) {
        PictureGroups::beginScene();
        scene = Scene::create();
        if (picture) put(picture, {50, 50});
        director.runScene(scene);
        draw();
    }
    // Files that a picture of the running scene has to wait for.
    std::vector<std::string> waitsFor(const char *picture) {
        // Taking the list also empties it, so earlier reads don't count for this picture.
        PictureGroups::takeLate();
        scene->removeAllChildren();
        put(picture, {50, 50});
        draw();
        // The picture must show in this very draw; a late file is waited for, not left out.
        expect(50, 50, Red, picture);
        return PictureGroups::takeLate();
    }
    using Names = std::vector<std::string>;
};

TEST_F(PictureGroupsTest, OnePictureBringsItsFolderBeforeTheSceneIsShown) {
    enterScene("Item/Ice/whole.png");
    EXPECT_EQ(waitsFor("Item/Ice/parts/piece.png"), Names());
    EXPECT_EQ(waitsFor("Item/Stone/stone.png"), Names{"Item/Stone/stone.png"});
    // b.png comes along from the same folder, but far/c.png doesn't, unlike the parts folder below
    // Item/Ice.
    EXPECT_EQ(waitsFor("Effect/a.png"), (Names{"Effect/a.png", "Effect/b.png"}));
    EXPECT_EQ(waitsFor("Effect/b.png"), Names());
}

TEST_F(PictureGroupsTest, WhatTheNextSceneDoesntUseIsLetGo) {
    enterScene("Item/Ice/whole.png");
    // Being used by two scenes in a row must not keep the group once the third does without it.
    enterScene("Item/Ice/whole.png");
    enterScene("Item/Stone/stone.png");
    EXPECT_EQ(waitsFor("Item/Ice/whole.png"), (Names{"Item/Ice/parts/piece.png", "Item/Ice/whole.png"}));
}

TEST_F(PictureGroupsTest, ReadingAheadHoldsNoFrameUp) {
    enterScene(nullptr);
    PictureGroups::readAhead("Item/Ice/");
    // Gives the reading at least a second, but goes on as soon as the piece is there.
    for (int i = 0; i < 200 && !TextureCache::get("Item/Ice/parts/piece.png"); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        draw();
    }
    draw();
    EXPECT_EQ(PictureGroups::takeLate(), Names());
    EXPECT_EQ(waitsFor("Item/Ice/whole.png"), Names());
}

// Pages that are added later leave the earlier ones as they are.
TEST_F(PictureGroupsTest, ManyPagesShareADraw) {
    for (int i = 0; i < 40; ++i) writePicture("Big/" + std::to_string(i) + ".png", 500, 500, Color(i * 6, 200, 0));
    enterScene(nullptr);
    for (int i = 0; i < 40; ++i) {
        // At this scale 500 pixels become 2, so the pictures stand side by side, with centres from
        // 10 to 88.
        put("Big/" + std::to_string(i) + ".png", {float(i) * 2 + 10, 50})->setScale(0.004f);
        // Draws with 1, 11, 21 and 31 pictures, so later pages arrive when earlier ones are
        // already in use.
        if (i % 10 == 0) draw();
    }
    draw();
    EXPECT_EQ(screen->drawCalls(), 1);
    for (int i = 0; i < 40; ++i) expect(i * 2 + 10, 50, Color(i * 6, 200, 0), std::to_string(i).c_str());
}
