/*
 * Turns picture frames, which are rectangles of texture pixels, into quads in node space for the
 * renderer. The setters that change a Sprite's picture end in setSpriteFrame(), which stores the
 * frame and takes over its size; getQuad() then works out the corners from the frame, the flips
 * and the shown colour, and draw() sends them off. NineSlice looks its frame up once in init() and
 * cuts it into nine quads at draw time, fitted to the content size of the moment.
 */
#include "platform/scene/Sprite.h"

#include <algorithm>

namespace {
// A node-space rectangle that shows a rectangle of texture pixels.
Quad makeQuad(const Rect &place, const Rect &pixels, Size texture, Color color) {
    // Texture coordinates are fractions of the texture: pixels 64 to 128 of a width of 256 give u
    // 0.25 to 0.5. The smaller v goes to the upper corners, which keeps the picture upright.
    const float left = pixels.x / texture.width, right = pixels.right() / texture.width;
    const float first = pixels.y / texture.height, last = pixels.top() / texture.height; // rows run down
    return {{place.x, place.top(), 0, color, left, first},
            {place.x, place.y, 0, color, left, last},
            {place.right(), place.top(), 0, color, right, first},
            {place.right(), place.y, 0, color, right, last}};
}

// The displayed opacity replaces the alpha of the node's colour, which has no effect here.
Color shownColor(const Node &node) {
    Color color = node.getDisplayedColor();
    color.a = static_cast<std::uint8_t>(node.getDisplayedOpacity());
    return color;
}
} // namespace

Sprite::Sprite() { setAnchorPoint({0.5f, 0.5f}); }
bool Sprite::init() { return true; }
bool Sprite::init(std::string_view name) { return setSpriteFrame(name); }

bool Sprite::init(SpriteFrame *frame) {
    if (!frame) return false;
    setSpriteFrame(frame);
    return true;
}

Sprite *Sprite::create() { return createRef<Sprite>(); }
Sprite *Sprite::create(std::string_view name) { return createRef<Sprite>(name); }
Sprite *Sprite::createWithFrame(SpriteFrame *frame) { return createRef<Sprite>(frame); }

Sprite *Sprite::createWithTexture(Texture *texture) {
    if (!texture) return nullptr;
    const Size size = texture->getContentSize();
    return createWithTexture(texture, {0, 0, size.width, size.height});
}

Sprite *Sprite::createWithTexture(Texture *texture, Rect pixels) {
    return createWithFrame(SpriteFrame::create(texture, pixels));
}

// Null empties the sprite but leaves its content size as it was. The size is the frame's original
// one, which may be larger than the pixels it holds; getQuad() places them inside it.
void Sprite::setSpriteFrame(SpriteFrame *frame) {
    frame_ = frame;
    if (frame) setContentSize(frame->getOriginalSize());
}

bool Sprite::setSpriteFrame(std::string_view name) {
    SpriteFrame *frame = FrameCache::find(name);
    if (frame) setSpriteFrame(frame);
    return frame != nullptr;
}

void Sprite::setTexture(Texture *texture) {
    if (!texture) return setSpriteFrame(static_cast<SpriteFrame *>(nullptr));
    const Size size = texture->getContentSize();
    setSpriteFrame(SpriteFrame::create(texture, {0, 0, size.width, size.height}));
}

void Sprite::setTextureRect(Rect pixels) {
    if (frame_) setSpriteFrame(SpriteFrame::create(frame_->getTexture(), pixels));
}

void Sprite::setFlippedX(bool on) { flipX_ = on; }
void Sprite::setFlippedY(bool on) { flipY_ = on; }

// Works in quad_ and returns a reference to it, so the next call overwrites what an earlier one
// returned.
const Quad &Sprite::getQuad() const {
    if (!frame_) return quad_ = {};
    const Rect pixels = frame_->getRect();
    const Size full = frame_->getOriginalSize();
    Vec2 corner = frame_->getOffset();
    // Mirrors the place within the full size: pixels 60 wide at 10 in a full width of 100 move to
    // 100 - 10 - 60 = 30. The swaps further down mirror the picture itself; a frame with uneven
    // margins needs both.
    if (flipX_) corner.x = full.width - corner.x - pixels.width;
    if (flipY_) corner.y = full.height - corner.y - pixels.height;
    quad_ = makeQuad({corner.x, corner.y, pixels.width, pixels.height}, pixels, frame_->getTexture()->getContentSize(),
                     shownColor(*this));
    if (flipX_) {
        std::swap(quad_.topLeft.u, quad_.topRight.u);
        std::swap(quad_.bottomLeft.u, quad_.bottomRight.u);
    }
    if (flipY_) {
        std::swap(quad_.topLeft.v, quad_.bottomLeft.v);
        std::swap(quad_.topRight.v, quad_.bottomRight.v);
    }
    return quad_;
}

void Sprite::draw(Renderer &renderer, const Transform &transform) {
    if (!frame_ || getDisplayedOpacity() == 0) return;
    renderer.drawQuads(frame_->getTexture(), blend_, &getQuad(), 1, transform, program_,
                       program_ ? uniforms() : nullptr);
}

std::string Sprite::describe() const { return frame_ ? "Sprite " + frame_->getName() : "Sprite"; }

NineSlice::NineSlice() { setAnchorPoint({0.5f, 0.5f}); }
NineSlice *NineSlice::create(std::string_view name, Rect middle) { return createRef<NineSlice>(name, middle); }

bool NineSlice::init(std::string_view name, Rect middle) {
    frame_ = FrameCache::find(name);
    if (!frame_) return false;
    const Rect whole = frame_->getRect();
    const bool given = middle.width > 0 && middle.height > 0;
    // Both sides must be above zero for the given middle to count. Otherwise a 30 by 30 picture
    // gets {10, 10, 10, 10}.
    middle_ = given ? middle : Rect{whole.width / 3, whole.height / 3, whole.width / 3, whole.height / 3};
    setContentSize({whole.width, whole.height});
    return true;
}

void NineSlice::draw(Renderer &renderer, const Transform &transform) {
    const Rect whole = frame_->getRect();
    const Size size = getContentSize();
    // Where the four lines lie, in the picture (running down) and in the node (running up). Corners shrink
    // together when there is no room for them.
    const float px[4] = {0, middle_.x, middle_.right(), whole.width};
    const float py[4] = {0, middle_.y, middle_.top(), whole.height};
    // The share of their own size that the corners get. With 30 pixels, a middle of 10 and a node
    // 10 wide, fitX is 10 / 20 = 0.5 and x becomes 0, 5, 5, 10, which leaves the middle no width.
    // The lower bound of 1 avoids a division by zero when the middle takes up the whole picture.
    const float fitX = std::min(1.0f, size.width / std::max(1.0f, whole.width - middle_.width));
    const float fitY = std::min(1.0f, size.height / std::max(1.0f, whole.height - middle_.height));
    const float x[4] = {0, px[1] * fitX, size.width - (px[3] - px[2]) * fitX, size.width};
    const float y[4] = {size.height, size.height - py[1] * fitY, (py[3] - py[2]) * fitY, 0};
    const Color color = shownColor(*this);
    // A middle that is shorter than its picture shows a part of it: squeezed, it would blur.
    const auto span = [](const float *line, int i, float shown) {
        // Cuts from both ends alike: a middle from 10 to 20 that is shown 4 wide uses 13 to 17.
        // The outer parts, i of 0 and 2, keep their whole length.
        const float length = line[i + 1] - line[i], used = i == 1 ? std::clamp(shown, 0.0f, length) : length;
        return std::pair(line[i] + (length - used) / 2, used);
    };
    Quad quads[9];
    for (int i = 0; i < 9; ++i) {
        // c counts columns from the left, r rows from the top. As y runs up, the lower edge of a
        // row is y[r + 1].
        const int c = i % 3, r = i / 3;
        const Rect place{x[c], y[r + 1], x[c + 1] - x[c], y[r] - y[r + 1]};
        const auto [left, width] = span(px, c, place.width);
        const auto [top, height] = span(py, r, place.height);
        quads[i] = makeQuad(place, {whole.x + left, whole.y + top, width, height},
                            frame_->getTexture()->getContentSize(), color);
    }
    renderer.drawQuads(frame_->getTexture(), BlendFunc::Normal, quads, 9, transform);
}

std::string NineSlice::describe() const { return "NineSlice " + frame_->getName(); }
