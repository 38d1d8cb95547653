/*
 * Draws a flat rectangle of the node's content size as one quad without a texture.
 */
#include "platform/app/Director.h"
#include "platform/render/Renderer.h"
#include "platform/scene/Layer.h"

ColorLayer *ColorLayer::create(Color color) { return create(color, Director::instance().getWinSize()); }
ColorLayer *ColorLayer::create(Color color, Size size) { return createRef<ColorLayer>(color, size); }

bool ColorLayer::init(Color color, Size size) {
    setContentSize(size);
    setColor(color);
    // The alpha is kept as opacity, because draw() overwrites color.a with the displayed opacity.
    setOpacity(color.a);
    return Layer::init();
}

void ColorLayer::draw(Renderer &renderer, const Transform &transform) {
    if (getDisplayedOpacity() == 0) return;
    const auto [width, height] = getContentSize();
    Color color = getDisplayedColor();
    color.a = static_cast<std::uint8_t>(getDisplayedOpacity());
    // y runs up and v runs down, so the top corners have v 0.
    const Quad quad{{0, height, 0, color, 0, 0},
                    {0, 0, 0, color, 0, 1},
                    {width, height, 0, color, 1, 0},
                    {width, 0, 0, color, 1, 1}};
    renderer.drawQuads(nullptr, BlendFunc::Normal, &quad, 1, transform);
}
