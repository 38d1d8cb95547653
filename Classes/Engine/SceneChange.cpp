/*
 * Lays a half-transparent black layer over the next scene, which fades within a quarter of a
 * second and removes itself, then hands the scene to the director; null skips the shade but is
 * still passed on.
 */
#include "Engine/SceneChange.h"

#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/scene/Layer.h"

namespace {

constexpr Color Shade{0, 0, 0, 128};
constexpr float ShadeTime = 0.25f;
constexpr int ShadeZ = 1000; // above every window

} // namespace

void changeScene(Scene *scene) {
    if (scene) {
        ColorLayer *shade = ColorLayer::create(Shade);
        scene->addChild(shade, ShadeZ);
        shade->runAction(act::sequence({act::fadeOut(ShadeTime), act::removeSelf()}));
    }
    Director::instance().replaceScene(scene);
}
