#pragma once

#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/render/Renderer.h"
#include "platform/render/Texture.h"
#include "platform/scene/Layer.h"

#include <gtest/gtest.h>

#include <string>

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
