/*
 * Gives a test a running scene, pictures without files and a simulated finger. The constructor
 * sets the stage on the shared Director and caches, and the destructor takes it down. Time and
 * input reach the scene through director.step(): run() passes frames, while touch() and back()
 * post an event and step by 0 to deliver it.
 */
#pragma once

#include "App/GameFixture.h"
#include "App/LocalizationModel.h"
#include "platform/action/Actions.h"
#include "platform/render/Texture.h"
#include "platform/scene/Layer.h"

// A running scene, pictures of plain colour and the game's font; time goes by in frames.
class ToolkitTest : public GameTest {
protected:
    ToolkitTest() {
        // The caches are shared between tests, so whatever an earlier one left has to go.
        FrameCache::clear();
        TextureCache::clear();
        std::filesystem::create_directories(folder / "assets/fonts");
        // The link has to exist before init() below sets up the font.
        std::filesystem::create_symlink("/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf",
                                        folder / "assets/fonts/Vo-Loyola.otf");
        LocalizationModel::instance()->init(); // the font
        director.setDesignSize({720, 1280});
        scene = Scene::create();
        director.runScene(scene);
        director.step(0);
    }
    ~ToolkitTest() override {
        scene = nullptr;
        director.reset();
        FrameCache::clear();
        TextureCache::clear();
    }

    static void picture(const std::string &name, int width, int height) {
        // Four bytes of 255 per pixel make opaque white. The picture is then registered under its
        // name both as texture and as frame.
        Texture *texture =
            Texture::create(width, height, std::vector<std::uint8_t>(std::size_t(width * height * 4), 255));
        TextureCache::add(name, texture);
        FrameCache::add(name, SpriteFrame::create(texture, {0, 0, float(width), float(height)}));
    }

    // New actions start in the frame after theirs, so the first frame is an empty one.
    void run(float seconds) {
        constexpr float frame = 1.0f / 64;
        director.step(0);
        // 0.3 seconds become 19 full frames and one of 0.003125; the 1e-4 keeps a rounding
        // remainder from adding another frame.
        for (float left = seconds; left > 1e-4f; left -= frame) {
            Clock::advance(double(std::min(left, frame)));
            director.step(std::min(left, frame));
        }
    }

    using Phase = TouchDispatcher::Phase;
    void touch(Phase phase, Vec2 place, int finger = 0) {
        director.touches().post(phase, finger, place);
        director.step(0);
    }
    void tap(Vec2 place) {
        touch(Phase::Began, place);
        touch(Phase::Ended, place);
    }
    void back() {
        director.touches().postKeyReleased(Key::Back);
        director.step(0);
    }
    template <class T> RefPtr<T> show(T *node, Vec2 place = {360, 640}, int z = 0) {
        // Held first, so the node stays alive for the test even after it leaves the scene.
        const RefPtr<T> held = node;
        node->setPosition(place);
        scene->addChild(node, z);
        return held;
    }

    Director &director = Director::instance();
    RefPtr<Scene> scene;
};
