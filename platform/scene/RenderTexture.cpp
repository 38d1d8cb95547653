/*
 * Pairs a blank texture with a child sprite that shows it, and has the renderer draw a node tree
 * into that texture on request.
 */
#include "platform/scene/RenderTexture.h"

#include "platform/app/Director.h"
#include "platform/render/Renderer.h"

RenderTexture *RenderTexture::create(int width, int height) {
    if (width <= 0 || height <= 0) return nullptr;
    // The zeroed bytes start the picture transparent; widening before the multiplication keeps
    // large sizes from overflowing int.
    Texture *texture =
        Texture::create(width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4));
    RenderTexture *made = createRef<RenderTexture>();
    made->setContentSize(texture->getContentSize());
    made->sprite_ = Sprite::createWithTexture(texture);
    made->sprite_->setAnchorPoint({0, 0});
    made->addChild(made->sprite_);
    return made;
}

void RenderTexture::capture(Node *node, Color clear) {
    if (Renderer *renderer = Director::instance().renderer()) renderer->renderTo(sprite_->getTexture(), node, clear);
}
