#include "platform/app/Director.h"
#include "platform/render/Renderer.h"
#include "platform/render/Texture.h"
#include "platform/scene/Layer.h"

namespace {

Texture *whitePixel() {
    static const RefPtr<Texture> &texture = *new RefPtr<Texture>(Texture::create(1, 1, {255, 255, 255, 255}));
    return texture;
}

} // namespace

ColorLayer *ColorLayer::create(Color color) { return create(color, Director::instance().getWinSize()); }
ColorLayer *ColorLayer::create(Color color, Size size) { return createRef<ColorLayer>(color, size); }

bool ColorLayer::init(Color color, Size size) {
    setContentSize(size);
    setColor(color);
    setOpacity(color.a);
    return Layer::init();
}

void ColorLayer::draw(Renderer &renderer, const Transform &transform) {
    if (getDisplayedOpacity() == 0) return;
    const auto [width, height] = getContentSize();
    Color color = getDisplayedColor();
    color.a = static_cast<std::uint8_t>(getDisplayedOpacity());
    const Quad quad{{0, height, 0, color, 0, 0},
                    {0, 0, 0, color, 0, 1},
                    {width, height, 0, color, 1, 0},
                    {width, 0, 0, color, 1, 1}};
    renderer.drawQuads(whitePixel(), BlendFunc::Normal, &quad, 1, transform);
}
