/*
 * Supplies the drawing half of the director: setRenderer stores drawScene as the function that
 * step calls while a renderer is set. Without a scene the frame is still begun and ended.
 */
#include "platform/app/Director.h"
#include "platform/render/PictureGroups.h"
#include "platform/render/Renderer.h"
#include "platform/scene/Layer.h"

namespace {

void drawScene(Renderer &renderer, Scene *scene) {
    const Director &director = Director::instance();
    PictureGroups::beforeDrawing(renderer, scene);
    renderer.beginFrame(director.getWinSize(), director.getFrameSize());
    if (scene) scene->visit(renderer, Transform());
    renderer.endFrame();
}

} // namespace

void Director::setRenderer(Renderer *renderer) {
    renderer_ = renderer;
    draw_ = drawScene;
}
