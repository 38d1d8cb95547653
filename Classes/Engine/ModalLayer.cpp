/*
 * Runs the life of a modal window. buildWindow() sets up a mask with a frame above it, and the
 * frame holds the content. On entering, the content is measured and the frame scaled and shifted
 * to fit a short screen, which leaves the content's own scale free for the opening zoom. leave()
 * fades the mask and removes the layer a little later; onExit() resets this so that the window can
 * be shown again.
 */
#include "Engine/ModalLayer.h"

#include "App/ActionExtension.h"
#include "platform/app/Director.h"
#include "platform/scene/Label.h"
#include "platform/scene/ScrollView.h"
#include "platform/scene/Sprite.h"

#include <algorithm>

namespace {

constexpr float MaskTime = 0.1f;
constexpr int LeaveTag = 7001;
constexpr float PhoneHeight = 1280; // windows are drawn for it: what is still taller is mere light

// Starts at 0 and only widens, so it always takes in the middle: low <= 0 <= high.
struct Span {
    float low = 0, high = 0;
    void add(const Rect &box, const Transform &place) {
        // Any corner may end up lowest or highest once the box is rotated or flipped, so all four
        // are tried.
        for (const Vec2 corner :
             {Vec2(box.x, box.y), Vec2(box.right(), box.y), Vec2(box.x, box.top()), Vec2(box.right(), box.top())}) {
            const float y = place.apply(corner).y;
            low = std::min(low, y);
            high = std::max(high, y);
        }
    }
};

// Boards are centred by wide transparent borders.
Rect seenPart(const Sprite &picture) {
    const Size size = picture.getContentSize();
    Texture *texture = picture.getTexture();
    // Blank rows are counted over a whole texture, so they say nothing about a sprite that shows
    // another size than that; its full box is used.
    if (!texture || texture->getContentSize() != size) return {0, 0, size.width, size.height};
    const auto [above, below] = texture->findBlankRows();
    // A picture 1000 high with 100 blank rows above and 150 below gives a box from 150 with height
    // 750.
    return {0, float(below), size.width, size.height - float(above + below)};
}

// From the foot to the top of all that is to be seen, now or later.
void measure(const Node &node, const Transform &parent, float screen, Span &span) {
    const Transform here = parent * node.getNodeToParentTransform();
    const Size size = node.getContentSize();
    const auto *picture = dynamic_cast<const Sprite *>(&node);
    const bool scrolls = dynamic_cast<const ScrollView *>(&node);
    if (picture || scrolls || dynamic_cast<const NineSlice *>(&node) || dynamic_cast<const Label *>(&node)) {
        Span own;
        own.add({0, 0, size.width, size.height}, here);
        // Blank rows matter once the box reaches past half the screen from the middle, so smaller
        // pictures skip the search.
        if (picture && std::max(own.high, -own.low) > screen / 2) {
            own = {};
            own.add(seenPart(*picture), here);
        }
        span = {std::min(span.low, own.low), std::max(span.high, own.high)};
    }
    if (scrolls) return; // it hides the rest
    for (const auto &child : node.getChildren()) measure(*child, here, screen, span);
}

} // namespace

bool ModalLayer::init() {
    setTouchEnabled(true);
    return Layer::init();
}

// The events must not call a layer that is gone.
ModalLayer::~ModalLayer() { Director::instance().events().ignoreAll(this); }

void ModalLayer::buildWindow() {
    const Size screen = Director::instance().getVisibleSize();
    setAnchorPoint({0.5f, 0.5f});
    setPosition(screen.half()); // of the origin: content lies about the middle
    mask_ = ColorLayer::create(Color::Black, screen);
    mask_->setPosition(-screen.half());
    addChild(mask_);
    frame_ = Node::create();
    addChild(frame_);
    content_ = Node::create();
    frame_->addChild(content_);
    setKeyEnabled(true);
}

void ModalLayer::onEnter() {
    Layer::onEnter();
    // A plain layer that never called buildWindow() has nothing to fit.
    if (!content_) return;
    Director::instance().touches().cancelFingers(); // what a second finger holds below would open another window
    if (!content_->getParent()) frame_->addChild(content_); // it is shown again
    fitContent();
}

void ModalLayer::fitContent() {
    const float screen = Director::instance().getVisibleSize().height;
    if (screen >= PhoneHeight) return;
    Span span;
    // Measured from an identity transform at the content's children, so the content's own zoom
    // does not count.
    for (const auto &part : content_->getChildren()) measure(*part, {}, screen, span);
    const float low = std::max(span.low, -PhoneHeight / 2), high = std::min(span.high, PhoneHeight / 2);
    // Never above 1. On a screen 1000 high, content from -640 to 560 is 1200 high and gets 1000 /
    // 1200 = 0.83.
    const float scale = screen / std::max(screen, high - low);
    frame_->setScale(scale);
    // No further from the middle than it must be.
    frame_->setPosition(0, std::min(std::max(0.0f, -screen / 2 - low * scale), screen / 2 - high * scale));
}

// Undoes the shift and scale of the frame; a zoom of the content itself is not taken into account.
Vec2 ModalLayer::toContent(Vec2 place) const { return (place - frame_->getPosition()) / frame_->getScale(); }

void ModalLayer::fadeMaskIn(int opacity, float delay) {
    mask_->setOpacity(0);
    mask_->runAction(act::sequence({act::wait(delay), act::fadeTo(MaskTime, opacity)}));
}

void ModalLayer::zoomContentIn() {
    content_->setVisible(true);
    content_->setScale(0.8f);
    content_->runAction(ActionExtension::actionZoomInWithEase(0.1f, 0.1f, 1.02f, 2.5f));
}

void ModalLayer::onKeyReleased(KeyEvent &event) {
    if (event.key != Key::Back) return;
    // Stopped even while the window closes, so that the key does not reach what lies below.
    event.stopPropagation();
    if (!leaving_) onBackPressed();
}

bool ModalLayer::leave() {
    if (leaving_ || !getParent()) return false;
    leaving_ = true;
    mask_->stopAllActions(); // it may still be coming
    mask_->runAction(act::fadeOut(LeaveTime));
    // The tag lets onExit() find this action. The wait is as long as the mask's fade.
    runAction(act::sequence({act::wait(LeaveTime), act::removeSelf()}), LeaveTag);
    return true;
}

void ModalLayer::onExit() {
    // If the layer is taken away before the wait ends, a removal left over would close it again
    // when it is next shown.
    stopActionByTag(LeaveTag);
    leaving_ = false; // it may be shown again
    Layer::onExit();
}
