/*
 * Builds and takes down the scene around each render test. SetUp makes a picture folder, empties
 * the caches that tests share and gives the one Director the renderer that makeRenderer() picks.
 * ScreenTest opens a window once per suite and lends its renderer to every test in it.
 */
#include "SceneFixture.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>

void SceneTest::SetUp() {
    // The process id keeps test programs that run side by side out of each other's pictures.
    folder = testing::TempDir() + "plume_render_" + std::to_string(getpid()) + "/";
    std::filesystem::create_directories(folder);
    Files::setAssetsDir(folder);
    TextureCache::clear();
    FrameCache::clear();
    director.reset();
    director.setDesignSize({100, 100});
    director.setFrameSize({100, 100});
    director.setRenderer(makeRenderer());
    scene = Scene::create();
    director.runScene(scene);
    step(0);
}

void SceneTest::TearDown() {
    scene = nullptr;
    director.reset();
    // The Director outlives the fixture and its counting renderer, so it mustn't keep the pointer.
    director.setRenderer(nullptr);
    Files::setBlind(false);
    std::filesystem::remove_all(folder);
}

void SceneTest::writePicture(const std::string &name, int width, int height, Color color) const {
    std::vector<std::uint8_t> rgba;
    for (int i = 0; i < width * height; ++i) rgba.insert(rgba.end(), {color.r, color.g, color.b, color.a});
    std::filesystem::create_directories(std::filesystem::path(folder + name).parent_path());
    ASSERT_TRUE(savePng(folder + name, width, height, rgba));
}

std::unique_ptr<Window> ScreenTest::window;
Renderer *ScreenTest::screen = nullptr;

void ScreenTest::SetUpTestSuite() {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    window = Window::open("test", {100, 100});
    // Kept because TearDown clears the Director's renderer after each test; makeRenderer() brings
    // this one back.
    screen = Director::instance().renderer();
}

void ScreenTest::SetUp() {
    ASSERT_NE(window, nullptr);
    SceneTest::SetUp();
}

Sprite *ScreenTest::put(const std::string &name, Vec2 at, Node *parent) {
    Sprite *sprite = Sprite::create(name);
    sprite->setPosition(at);
    (parent ? parent : scene.get())->addChild(sprite);
    return sprite;
}

void ScreenTest::draw() {
    step();
    pixels = screen->readPixels();
}

void ScreenTest::expect(int x, int y, Color color, const char *what) const {
    // Rows run from the top: (20, 60) is in row 39, at byte (39 * 100 + 20) * 4 = 15680.
    const std::uint8_t *p = &pixels[std::size_t((99 - y) * 100 + x) * 4];
    EXPECT_NEAR(p[0], color.r, 3) << what;
    EXPECT_NEAR(p[1], color.g, 3) << what;
    EXPECT_NEAR(p[2], color.b, 3) << what;
}
