#include "SceneFixture.h"

#include <unistd.h>

#include <filesystem>

void SceneTest::SetUp() {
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
    director.setRenderer(nullptr);
    Files::setBlind(false);
    std::filesystem::remove_all(folder);
}

void SceneTest::writePicture(const std::string &name, int width, int height, Color color) const {
    std::vector<std::uint8_t> rgba;
    for (int i = 0; i < width * height; ++i) rgba.insert(rgba.end(), {color.r, color.g, color.b, color.a});
    ASSERT_TRUE(savePng(folder + name, width, height, rgba));
}
