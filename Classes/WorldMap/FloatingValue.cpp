/*
 * Shows a short text, with or without an icon, that rises, fades and then removes itself from the
 * scene.
 */
#include "WorldMap/FloatingValue.h"

#include "App/Utils.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"

namespace {

constexpr TextStyle ValueText{60, Color::White, {73, 95, 168, 255}, 4, -2, 0, true};
constexpr float IconRaise = 6, IconSize = 60;
constexpr Vec2 Rise{0, 30};

} // namespace

// A negative number brings its own sign, and zero gets none.
std::string signedNumber(int amount) { return (amount > 0 ? "+" : "") + num2str(amount); }

void floatValue(Vec2 place, const std::string &text, Sprite *icon, int z) {
    Node *node = Node::create();
    node->setPosition(place);
    // Without this the fade of the node would not reach the label and the icon.
    node->setCascadeOpacityEnabled(true);
    const Label *label = addText(node, text, {}, ValueText);
    if (icon) {
        icon->setAnchorPoint({0, 0.5f});
        fitWidth(icon, IconSize);
        // The icon is anchored at its left edge, so beside a label 80 wide it starts at x = 40.
        icon->setPosition(label ? label->getContentSize().width / 2 : 0, IconRaise);
        node->addChild(icon);
    }
    // The fade starts after 0.5 seconds and ends with the rise at 0.8; only then is the node
    // removed.
    node->runAction(
        act::sequence({act::together({act::moveBy(0.8f, Rise), act::sequence({act::wait(0.5f), act::fadeOut(0.3f)})}),
                       act::removeSelf()}));
    showOnScene(node, z);
}
