/*
 * Builds one page that tries the platform's scene code piece by piece: nodes, labels, blending,
 * clipping, particles, skeletons, scrolling and touch. Each helper takes the middle of its own
 * area and places everything relative to it, so an area can be moved by changing one point in
 * enginePage(). After that the page runs by itself through endless actions, apart from the scroll
 * view and the touch pad, which wait for fingers.
 */
#include "gallery/Page.h"

#include "platform/base/Files.h"
#include "platform/scene/Clipping.h"
#include "platform/scene/Layer.h"
#include "platform/scene/ParticleSystem.h"
#include "platform/scene/ScrollView.h"
#include "platform/skeleton/Armature.h"

namespace {

constexpr Color Night{44, 40, 84, 255};

void nodes(Node *page, Vec2 place) {
    title(page, "Nodes", place + Vec2(0, 90));
    Node *hub = put(page, Sprite::create(Pieces[4]), place);
    if (!hub) return;
    hub->setScale(0.55f);
    hub->runAction(act::repeatForever(act::rotateBy(6, 360)));
    for (int i = 0; i < 4; ++i) { // two behind the hub, two before it
        // An arm is an empty node in the hub's middle, turned by 0, 90, 180 or 270 degrees. The
        // moon sits 105 up its arm, so the turning hub carries it round in a circle.
        Node *arm = put(hub, Node::create(), hub->getContentSize().half(), i < 2 ? -1 : 1);
        arm->setRotation(float(i) * 90);
        Node *moon = put(arm, Sprite::create(Pieces[i]), {0, 105});
        moon->setScale(0.7f);
        moon->setOpacity(i % 2 ? 130 : 255);
        // The hub turns 60 degrees a second and the moon -120 within it, so on the screen the moon
        // spins at -60, against the hub.
        moon->runAction(act::repeatForever(act::rotateBy(3, -360)));
    }
}

void labels(Node *page, Vec2 place) {
    title(page, "Labels", place + Vec2(0, 90));
    put(page, Utility::createLabel({Font, 44, 5}, "Outline", Color::White, Green), place + Vec2(0, 45));
    Label *shadow = Label::create({Font, 34}, "Shadow");
    shadow->setTextColor({255, 214, 77});
    shadow->enableShadow({60, 30, 20, 200}, {3, -4});
    put(page, shadow, place + Vec2(-65, -5));
    Label *tight = Label::create({Font, 34}, "Tight");
    tight->setAdditionalKerning(-2);
    put(page, tight, place + Vec2(70, -5));
    Label *box = Label::create({Font, 20}, "A fixed box breaks its lines and centres them.");
    box->setTextColor(Brown);
    box->setDimensions(230, 60);
    box->setAlignment(HAlign::Centre, VAlign::Centre);
    put(page, box, place + Vec2(0, -55));
}

void blending(Node *page, Vec2 place) {
    title(page, "Blending: over, light", place + Vec2(0, 90));
    Node *ground = put(page, ColorLayer::create(Night, {290, 140}), place - Vec2(145, 75));
    for (int i = 0; i < 6; ++i) {
        // The index runs 0, 2, 4 and again 0, 2, 4: the same three pieces for each way of
        // blending. The first three stand at x 45, 80 and 115, the others at 170, 205 and 240,
        // close enough to overlap within their group.
        Sprite *piece = Sprite::create(Pieces[i % 3 * 2]);
        if (!piece) return;
        piece->setScale(0.6f);
        piece->setOpacity(200);
        if (i >= 3) piece->setBlendFunc(BlendFunc::Additive);
        put(ground, piece, {float(i < 3 ? 45 : 65) + float(i) * 35, i % 3 == 1 ? 85.0f : 55.0f});
    }
}

Node *stripes() {
    Node *all = Node::create();
    // For odd negative numbers i % 2 is -1, which also counts as true, so the colours alternate
    // across zero. The stripes reach from -120 to 120.
    for (int i = -6; i < 6; ++i)
        put(all, ColorLayer::create(i % 2 ? Color{255, 120, 150} : Color{255, 235, 190}, {20, 150}),
            {float(i) * 20, -75});
    // Two stripes are 40 wide, so the instant jump back by 40 can't be seen. Even when shifted
    // they reach from -80 to 160 and still fill a window from -65 to 65.
    all->runAction(act::repeatForever(act::sequence({act::moveBy(1, {40, 0}), act::moveBy(0, {-40, 0})})));
    return all;
}

void clipping(Node *page, Vec2 place) {
    title(page, "Clipping: by a picture, its rest, a shape", place + Vec2(0, 90));
    for (int i = 0; i < 3; ++i) {
        const Vec2 at = place + Vec2(float(i - 1) * 150, 0);
        Node *stencil =
            i < 2 ? static_cast<Node *>(Sprite::create(Pieces[3])) : Polygon::create({{-60, -50}, {60, -50}, {0, 65}});
        ClippingNode *window = ClippingNode::create(stencil);
        // The middle one shows the stripes where the picture is not. The frame below is what
        // bounds it, for that remainder would otherwise spread over all the stripes.
        window->setInverted(i == 1);
        window->setAlphaThreshold(0.5f);
        put(window, stripes(), {0, 0});
        ClippingRect *frame = ClippingRect::create({130, 130});
        // The frame counts from its corner and the window from its middle, hence the shift by 65
        // here and back again in the next line.
        put(frame, window, {65, 65});
        put(page, frame, at - Vec2(65, 65));
    }
}

void particles(Node *page, Vec2 place) {
    title(page, "Particles", place + Vec2(0, 90));
    ParticleSystem *stars = ParticleSystem::create("Effect/StarParticle.plist");
    put(page, stars, place - Vec2(60, 0));
    // A hop that goes nowhere by itself; the action below carries the stars 120 across and back.
    // Both take 1.2 s a stretch, so there is one hop to each crossing.
    stars->runAction(act::repeatForever(act::jumpBy(1.2f, {0, 0}, 50, 1)));
    stars->runAction(act::repeatForever(act::sequence({act::moveBy(1.2f, {120, 0}), act::moveBy(1.2f, {-120, 0})})));
}

// Both families play their tables; the second is found by name.
constexpr char Dancers[] = R"([{"armature": "dancers",
    "bones": [{"name": "left", "x": -45}, {"name": "right", "x": 45}],
    "slots": [{"name": "a", "bone": "left", "picture": "Item/Target/item_1.png"},
              {"name": "b", "bone": "right", "picture": "Item/Target/item_5.png"}],
    "animations": {"dance": {
        "bones": {"left": {"move": [[0, 0, 0, "out"], [0.3, 0, 40, "in"], [0.6, 0, 0], [1.2, 0, 0]]},
                  "right": {"move": [[0, 0, 0], [0.6, 0, 0, "out"], [0.9, 0, 40, "in"], [1.2, 0, 0]],
                            "rotate": [[0, 0], [0.6, 0, "smooth"], [1.2, 360]]}}}}}])";

void animations(Node *page, Vec2 place) {
    title(page, "Skeleton", place + Vec2(-115, 90));
    if (Skeleton *bird = Skeleton::create("Character/plume.json", "Character/plume.atlas", 0.5f)) {
        bird->play(0, "cheer", true);
        put(page, bird, place - Vec2(115, 90));
    }
    title(page, "Armature", place + Vec2(115, 90));
    const std::string file = Files::writableDir() + "dancers.json";
    // The table goes through a real file because addFile() takes a path. It has to be added before
    // an armature can be created by its name.
    Files::writeSafely(file, Dancers);
    Armature::addFile(file);
    if (Armature *dancers = Armature::create("dancers")) {
        dancers->setScale(0.7f);
        // The loop lasts 1.2 s: the left one hops in the first 0.6 s, the right one in the second,
        // turning once as it does.
        dancers->play("dance", true);
        put(page, dancers, place + Vec2(115, -20));
    }
}

void scrolling(Node *page, Vec2 place) {
    title(page, "Scroll view: drag it", place + Vec2(0, 90));
    ScrollView *view = ScrollView::create({300, 150});
    view->setDirection(ScrollView::Direction::Horizontal);
    // Four times as wide as the view but just as high, so there is something to drag in one
    // direction only. Twelve pieces 100 apart, from 50 to 1150, fill it.
    view->setInnerSize({1200, 150});
    put(view, ColorLayer::create({255, 246, 220}, {1200, 150}), {0, 0});
    for (int i = 0; i < 12; ++i) {
        Node *piece = put(view, Sprite::create(Pieces[i % 6]), {float(i) * 100 + 50, 85});
        if (piece) piece->setScale(0.7f);
        put(view, Utility::createLabel({Font, 24, 2}, std::to_string(i + 1), Color::White, Brown),
            {float(i) * 100 + 50, 25});
    }
    put(page, view, place - Vec2(150, 80));
}

// A piece follows each finger.
class Pad : public ColorLayer {
public:
    static Pad *create(Size size) { return createRef<Pad>(size); }
    bool init(Size size) {
        setTouchEnabled(true);
        return ColorLayer::init(Night, size);
    }
    bool onTouchBegan(const Touch &touch) override {
        const Vec2 place = convertToNodeSpace(touch.getLocation());
        const Size size = getContentSize();
        // Taken in the pad's own space, hence from zero. A touch outside is refused.
        if (!Rect{0, 0, size.width, size.height}.contains(place)) return false;
        Node *piece = put(this, Sprite::create(Pieces[touch.id % 6]), place);
        if (!piece) return false;
        // The finger's id is the tag by which the move and the end find this piece again, so
        // several fingers don't mix.
        piece->setTag(touch.id);
        piece->setScale(0);
        piece->runAction(act::easeBackOut(act::scaleTo(0.3f, 0.8f)));
        return true;
    }
    void onTouchMoved(const Touch &touch) override {
        if (Node *piece = getChildByTag(touch.id)) piece->setPosition(convertToNodeSpace(touch.getLocation()));
    }
    void onTouchEnded(const Touch &touch) override {
        Node *piece = getChildByTag(touch.id);
        if (!piece) return;
        // The piece takes another 0.5 s to fade. Without its tag it can't be mistaken for the
        // piece of a new touch that gets the same id meanwhile.
        piece->setTag(InvalidTag);
        piece->runAction(act::sequence({act::fadeOut(0.5f), act::removeSelf()}));
    }
};

} // namespace

void enginePage(Node *page) {
    Node *ground = ColorLayer::create({120, 190, 205});
    // Laid first, behind the rest, and centred on the page's middle at 640: a layer 1600 high
    // starts at -160 and so covers what a taller screen has beyond the page.
    put(page, ground, {0, 640 - ground->getContentSize().height / 2});
    nodes(page, {190, 1130});
    labels(page, {530, 1130});
    blending(page, {190, 890});
    particles(page, {530, 890});
    clipping(page, {360, 650});
    animations(page, {360, 410});
    scrolling(page, {190, 150});
    title(page, "Touch: several fingers", {530, 240});
    put(page, Pad::create({300, 150}), {380, 70});
}
