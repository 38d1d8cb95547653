/*
 * Checks the node tree: where nodes come to lie, how opacity and colour pass down, in which order
 * nodes draw, and how the tree bears being changed. Positions are worked out by hand and compared
 * in world space, through the chain of parents and back. Drawing and hooks are followed through
 * the fixture's log. The last test alters the tree from inside the enter and exit hooks, while the
 * tree is walking its children.
 */
#include "EngineFixture.h"

#include <cmath>

class NodeTest : public EngineTest {};

// Evaluates point once and allows for rounding in the turns and scales.
#define EXPECT_AT(point, x_, y_)                                                                                       \
    {                                                                                                                  \
        const Vec2 at_ = point;                                                                                        \
        EXPECT_NEAR(at_.x, x_, 1e-3);                                                                                  \
        EXPECT_NEAR(at_.y, y_, 1e-3);                                                                                  \
    }

// Where the corner (0, 0) and the corner (100, 50) of a node at (200, 300) come to lie.
TEST_F(NodeTest, PlacedByAnchorOrOrigin) {
    const struct {
        const char *what;
        Vec2 anchor;
        bool byOrigin;
        float scale, rotation;
        // The world positions of those two corners. The names fit the node's own space: after a
        // turn, low may lie above or to the right of high.
        Vec2 low, high;
    } cases[] = {
        {"plain", {0, 0}, false, 1, 0, {200, 300}, {300, 350}},
        {"middle", {0.5f, 0.5f}, false, 1, 0, {150, 275}, {250, 325}},
        {"middle, doubled", {0.5f, 0.5f}, false, 2, 0, {100, 250}, {300, 350}},
        {"clockwise", {0, 0}, false, 1, 90, {200, 300}, {250, 200}},
        {"layer", {0.5f, 0.5f}, true, 1, 0, {200, 300}, {300, 350}},
        {"layer scales about its anchor", {0.5f, 0.5f}, true, 2, 0, {150, 275}, {350, 375}},
        {"layer turns about its anchor", {0.5f, 0.5f}, true, 1, 180, {300, 350}, {200, 300}},
    };
    for (const auto &row : cases) {
        SCOPED_TRACE(row.what);
        // Without a parent, world space and the space of the position are the same, so the
        // bounding box can be checked against the same numbers. For "middle, doubled" the anchor
        // (50, 25) lies at (200, 300), and the corner is twice that away, at (100, 250). Placed by
        // origin and doubled, the anchor stays at (250, 325) and the corner goes to (150, 275).
        const RefPtr<Node> node = Node::create(); // outside a scene
        node->setContentSize({100, 50});
        node->setAnchorPoint(row.anchor);
        node->setPlacedByOrigin(row.byOrigin);
        node->setPosition(200, 300);
        node->setScale(row.scale);
        node->setRotation(row.rotation);
        EXPECT_AT(node->convertToWorldSpace({0, 0}), row.low.x, row.low.y);
        EXPECT_AT(node->convertToWorldSpace({100, 50}), row.high.x, row.high.y);
        EXPECT_AT(node->convertToNodeSpace(row.high), 100, 50);
        // The box is upright, so a turned node needs the smaller and the larger of the two
        // corners: turned by 90, it reaches from y 200 to 300.
        EXPECT_NEAR(node->getBoundingBox().x, std::min(row.low.x, row.high.x), 1e-3);
        EXPECT_NEAR(node->getBoundingBox().top(), std::max(row.low.y, row.high.y), 1e-3);
    }
    const RefPtr<Layer> layer = Layer::create();
    // A layer takes the design size set by the fixture, and its position places its lower left
    // corner.
    EXPECT_EQ(layer->getContentSize(), Size(720, 1280));
    layer->setPosition(10, 20);
    EXPECT_AT(layer->convertToWorldSpace({0, 0}), 10, 20);
}

TEST_F(NodeTest, ConversionsThroughParents) {
    const RefPtr<Node> grandparent = Node::create(), parent = Node::create(), child = Node::create();
    grandparent->addChild(parent);
    parent->addChild(child);
    grandparent->setPosition(100, 0);
    grandparent->setScale(2);
    parent->setRotation(90);
    parent->setPosition(10, 10);
    child->setContentSize({10, 10});
    child->setAnchorPoint({0.5f, 0.5f});
    child->setPosition(5, 0);
    // The child's anchor is (5, 0) in its parent. Turned clockwise that is (0, -5), moved by (10,
    // 10) it is (10, 5), and doubled and moved by 100 it is (120, 10). The way back ends at (5,
    // 5), the anchor in the child's own box of 10 by 10.
    EXPECT_AT(child->convertToWorldSpaceAR({0, 0}), 120, 10);
    EXPECT_AT(child->convertToNodeSpace({120, 10}), 5, 5);
}

TEST_F(NodeTest, LooksReachChildrenOnlyWhereSwitchedOn) {
    const RefPtr<Node> parent = add(), child = add(0, parent), grandchild = add(0, child);
    parent->setOpacity(128);
    parent->setColor({255, 0, 0});
    EXPECT_EQ(child->getDisplayedOpacity(), 255);
    parent->setCascadeOpacityEnabled(true);
    child->setOpacity(128);
    // 128 * 128 / 255 is about 64. The switch on the parent reaches its children and no further:
    // the grandchild stays at 255 until the child is switched on as well.
    EXPECT_EQ(child->getDisplayedOpacity(), 64);
    EXPECT_EQ(grandchild->getDisplayedOpacity(), 255);
    child->setCascadeOpacityEnabled(true);
    // What is passed on is the displayed opacity, so the share of the grandparent is already in
    // it.
    EXPECT_EQ(grandchild->getDisplayedOpacity(), 64);
    EXPECT_EQ(child->getDisplayedColor(), Color::White);
    parent->setCascadeColorEnabled(true);
    EXPECT_EQ(child->getDisplayedColor(), (Color{255, 0, 0}));
    child->removeFromParent();
    // Leaving the parent has to work out the looks anew, which brings back the child's own values.
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
    EXPECT_EQ(child->getDisplayedColor(), Color::White);
    // Values beyond the range are cut to 255.
    parent->setOpacity(999);
    EXPECT_EQ(parent->getOpacity(), 255);
}

TEST_F(NodeTest, DrawsByZThenByArrival) {
    struct Drawn : Node {
        static Drawn *create() { return createRef<Drawn>(); }
        void draw(Renderer &, const Transform &map) override {
            // The number is the x the node was drawn at. Nodes sit 1 to the right of their parent,
            // so the root logs 1 and its children log 2.
            log->push_back(getName() + std::to_string(static_cast<int>(map.tx)));
        }
        std::vector<std::string> *log;
    };
    const auto make = [&](const char *name, int z, Node *parent) {
        const RefPtr<Drawn> node = add<Drawn>(z, parent);
        node->setName(name);
        node->log = &log;
        node->setPosition(1, 0);
        return node;
    };
    const RefPtr<Drawn> root = make("root", 0, scene);
    // A very large z still has to sort last, so the order of arrival must not spill over into it.
    make("far", 1 << 30, root);
    const RefPtr<Drawn> a = make("a", 1, root);
    make("b", 1, root);
    make("under", -1, root);
    make("gone", 3, root)->setVisible(false);
    const auto draw = [&] {
        alignas(8) static char unused[8]; // nobody touches the renderer here
        scene->visit(reinterpret_cast<Renderer &>(unused), Transform());
        return noted();
    };
    // Children with a negative z are drawn before their parent, the others after it, and the
    // hidden one not at all.
    EXPECT_EQ(draw(), "under2 root1 a2 b2 far2");
    // The same z again still counts as a new arrival, so a now comes after b.
    root->reorderChild(a, 1);
    EXPECT_EQ(draw(), "under2 root1 b2 a2 far2");
    a->setLocalZOrder(-5);
    EXPECT_EQ(draw(), "a2 under2 root1 b2 far2");
}

TEST_F(NodeTest, ChildrenByTagAndName) {
    const RefPtr<Node> parent = Node::create(), child = Node::create();
    parent->addChild(child, 3, 7);
    parent->addChild(Node::create(), 0, "name");
    // Null is ignored, and so is adding a node to its own descendant below. The count further
    // down, 1 after the removal, shows that nothing came in.
    parent->addChild(nullptr);
    child->addChild(parent); // would be a circle
    EXPECT_EQ(parent->getParent(), nullptr);
    EXPECT_EQ(parent->getChildByTag(7), child);
    EXPECT_EQ(parent->getChildByTag(8), nullptr);
    ASSERT_NE(parent->getChildByName("name"), nullptr);
    parent->removeChildByName("name");
    EXPECT_EQ(parent->getChildrenCount(), 1);
    const RefPtr<Node> other = Node::create();
    // The child still has a parent, so adding it elsewhere takes it out of there first.
    other->addChild(child); // moves, and keeps its tag and z
    EXPECT_EQ(parent->getChildrenCount(), 0);
    EXPECT_EQ(other->getChildByTag(7), child);
    EXPECT_EQ(child->getLocalZOrder(), 3);
}

TEST_F(NodeTest, HooksMayChangeTheTree) {
    struct Hooked : Node {
        static Hooked *create() { return createRef<Hooked>(); }
        void onEnter() override {
            // The node is entered before the hook runs, so the hook sees it in its final state.
            Node::onEnter();
            if (entered) entered();
        }
        void onExit() override {
            Node::onExit();
            if (exited) exited();
        }
        std::function<void()> entered, exited;
    };
    const RefPtr<Node> parent = Node::create();
    const RefPtr<Hooked> first = add<Hooked>(0, parent), second = add<Hooked>(0, parent),
                         third = add<Hooked>(0, parent);
    // Runs while the parent is still going through its children. The second is removed before its
    // turn and must not be entered; the new one must end up running like the rest.
    first->entered = [&] {
        second->removeFromParent();
        add(0, parent);
    };
    second->entered = note("wrong");
    third->entered = note("third");
    scene->addChild(parent);
    EXPECT_EQ(noted(), "third");
    // First, third and the one added by the hook.
    EXPECT_EQ(parent->getChildrenCount(), 3);
    for (const RefPtr<Node> &child : parent->getChildren()) EXPECT_TRUE(child->isRunning());
    // Both hooks work against the removal in progress: one removes a child that is already being
    // removed, the other takes the parent out of the scene. The parent lives on through the
    // reference held by this test.
    first->exited = [&] { first->removeFromParent(); };
    third->exited = [&] { parent->removeFromParent(); };
    parent->removeAllChildren();
    EXPECT_EQ(parent->getChildrenCount(), 0);
    EXPECT_EQ(parent->getParent(), nullptr);
}
