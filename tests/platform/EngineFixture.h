/*
 * Gives engine tests a director in a known state and a way to record what happens. SetUp and
 * TearDown both reset the shared director, so a test does not inherit the scene of the one before.
 * A test moves time with step, lets callbacks write to log and compares the log as one string.
 */
#pragma once

#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/scene/Layer.h"

#include <gtest/gtest.h>

// A running, empty scene and no renderer.
class EngineTest : public testing::Test {
protected:
    void SetUp() override {
        director.reset();
        director.setDesignSize({720, 1280});
        scene = Scene::create();
        director.runScene(scene);
        step(0);
    }
    void TearDown() override {
        scene = nullptr;
        director.reset();
    }
    void step(float dt = 0.1f) { director.step(dt); }
    void steps(int count, float dt = 0.1f) {
        while (count-- > 0) step(dt);
    }
    template <class T = Node> RefPtr<T> add(int z = 0, Node *parent = nullptr) {
        const RefPtr<T> node = T::create();
        (parent ? parent : scene.get())->addChild(node, z);
        return node;
    }
    std::function<void()> note(std::string text) {
        return [this, text] { log.push_back(text); };
    }
    // What was noted since the last ask, with blanks between.
    std::string noted() {
        std::string all;
        // The exchange empties log before the joining: entries a and b give "a b", and asking
        // again gives an empty string.
        for (const std::string &text : std::exchange(log, {})) all += (all.empty() ? "" : " ") + text;
        return all;
    }

    Director &director = Director::instance();
    RefPtr<Scene> scene;
    std::vector<std::string> log;
};
