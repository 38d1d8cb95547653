#pragma once

#include "platform/app/Director.h"
#include "platform/app/Window.h"
#include "platform/base/Files.h"
#include "platform/render/Renderer.h"
#include "platform/render/Texture.h"
#include "platform/scene/Layer.h"
#include "platform/scene/Sprite.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

inline constexpr const char *TestFont = "/usr/share/fonts/opentype/dosis/Dosis-Bold.otf";

// A running scene of 100 x 100 over a folder of its own for pictures. Counts draws without a screen.
class SceneTest : public testing::Test {
protected:
    void SetUp() override;
    void TearDown() override;
    void write(const std::string &name, std::string_view bytes) const { Files::writeSafely(folder + name, bytes); }
    // A picture of one colour.
    void writePicture(const std::string &name, int width, int height, Color color) const;
    void step(float dt = 1 / 60.0f) { director.step(dt); }
    void steps(float seconds) {
        for (float t = 0; t < seconds; t += 1 / 60.0f) step();
    }
    virtual Renderer *makeRenderer() { return &counting; }

    Director &director = Director::instance();
    RefPtr<Scene> scene;
    std::string folder;
    Renderer counting;
};

// Draws with a real context and looks at the pixels.
class ScreenTest : public SceneTest {
protected:
    static void SetUpTestSuite();
    static void TearDownTestSuite() { window.reset(); }
    void SetUp() override;
    Renderer *makeRenderer() override { return screen; }
    Sprite *put(const std::string &name, Vec2 at, Node *parent = nullptr);
    void draw();
    void expect(int x, int y, Color color, const char *what = "") const; // y up
    static constexpr Color Red{255, 0, 0}, Dark{0, 0, 0};
    static std::unique_ptr<Window> window;
    static Renderer *screen;
    std::vector<std::uint8_t> pixels;
};
