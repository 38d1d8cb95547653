/*
 * Here the behaviour shared by items is tested: picture names, covers and prisons that give back
 * what they hide, large items made of several parts, and the mask that follows a moving picture.
 * Small subclasses supply the missing overrides and open protected state, so that the base classes
 * can be used without a real item. The tests put these items on a board, trigger one step and read
 * the cells back. Large items need their parts in place before initLargeItemContent joins them.
 */
#include "Board/BoardFixture.h"

#include "App/ItemCodes.h"
#include "Board/ItemPool.h"
#include "Items/CoverOthersBaseItem.h"
#include "Items/ImprisonBaseItem.h"
#include "Items/ItemSpawnerMask.h"
#include "Items/LargeItem.h"
#include "Items/NormalItem.h"
#include "Tiles/BaseTile.h"

namespace {

// Any item that does no more than its base.
template <class Base> class Plain : public Base {
public:
    static Plain *create(int code) { return createRef<Plain>(code); }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
};

class Cover : public Plain<CoverOthersBaseItem> {
public:
    Cover(BaseItem *hidden) { bottomItem_ = hidden; }
};

// hide sets the hidden item and its code together, since both describe the same item. Disposal
// goes straight to the animation of the last level, which frees it.
class Prison : public ImprisonBaseItem {
public:
    static Prison *create(int code) { return createRef<Prison>(code); }
    void hide(BaseItem *item) {
        bottomItem_ = item;
        bottomCode_ = item->getItemCode();
    }
    void disposeItem(Ref *) override { disposeLevelOneAnimation(true); }
};

class Basket : public Plain<LargeItem> {
public:
    // The offsets count from the main part to the right and downward, so a basket whose main part
    // is at {1, 1} ends at {2, 2}.
    std::vector<Vec2> getItemRelativePosition() const override { return {{0, 0}, {1, 0}, {0, 1}, {1, 1}}; }
};

class Freed : public Plain<BaseItem> {
public:
    // Keeping the reasons in a list lets a test see a second or a wrong call, which a flag would
    // hide.
    std::vector<FreedFrom> freed;
    void onFreed(FreedFrom from) override { freed.push_back(from); }
};

// Plain's create would build a Plain and not the derived T, so the object is made here. The pool
// takes over the reference from new, so a parent or a RefPtr must take hold of the item before the
// pool lets it go.
template <class T> T *made(int code) {
    T *item = new T();
    AutoreleasePool::add(item);
    item->init(code);
    return item;
}

} // namespace

TEST(ItemPictures, FollowTheCode) {
    // The number in a picture's name doesn't follow from the code by one formula: 3 gives item_3,
    // but 48 gives item_8, 60 gives item_61 and 114 gives item_4.
    const std::pair<int, const char *> pictures[] = {
        {3, "item_3.png"},
        {48, "Item/item_8.png"},
        {60, "item_61.png"},
        {114, "item_4.png"},
        {203, "Item/Bubble/paopaotang_yellow_0.png"},
        {230, "Item/Bubble/qipao.png"},
        {325, "Item/CandyBag/bag_5.png"},
        {1111, ""},
        {7500, "Item/Pumpkin/PumpkinPotFull.png"},
        {8000, ".png"},
        {10085, "item_85.png"},
        {10118, "Item/BoostItem/boostItem_Spine/cuangtianhou-animation_0.png"},
        {10172, "Item/HardCookie/hard_cookie_2.png"},
    };
    for (const auto &[code, name] : pictures) EXPECT_EQ(BaseItem::getResouceName(code), name) << code;
    EXPECT_EQ(BaseItem::getTargetResouce(3), "Item/Target/item_3.png");
    // Not every target has a picture of its own in the Target folder: 7 falls back to the item's
    // picture.
    EXPECT_EQ(BaseItem::getTargetResouce(7), "Item/item_7.png");
    EXPECT_EQ(BaseItem::getTargetResouce(10113), "Item/Target/icon_goal_effect4.png");
}

using Items = BoardFixture;

TEST_F(Items, CoverGivesItsItemBackAndWakesIt) {
    start("12/21");
    Freed *hidden = made<Freed>(20);
    board().addChild(hidden);
    const RefPtr<Cover> cover = new Cover(hidden);
    // The object starts with one reference from new and the RefPtr adds a second. Dropping the
    // first leaves the RefPtr as owner; releasing before it took hold would destroy the cover.
    cover->release();
    cover->init(20);
    board().changeItem(0, 1, cover);
    cover->displayBottomItem();
    EXPECT_EQ(board().getItem(0, 1), hidden);
    EXPECT_EQ(hidden->getPosition(), cellCorner({0, 1}));
    // The whole list is compared, so the item must be woken exactly once and told that a cover had
    // held it.
    EXPECT_EQ(hidden->freed, std::vector{BaseItem::FreedFrom::Cover});
}

TEST_F(Items, PrisonOpensWithoutItsPictures) {
    start("12/21");
    // The prison takes this item's place on the tile, so the test holds a reference of its own
    // until the item is given back.
    const RefPtr<BaseItem> inside = board().getItem(0, 1);
    Prison *prison = Prison::create(251);
    prison->hide(inside);
    prison->setPosition(cellCorner({0, 1}));
    board().addChild(prison);
    board().getTile(0, 1)->attachItem(prison);
    EXPECT_TRUE(prison->canBeCoverage());
    const RefPtr<Prison> held = prison;
    prison->disposeItem(nullptr);
    // The item is back in its cell at once, before time passes. The prison's node may stay until
    // its animation is over.
    EXPECT_EQ(board().getItem(0, 1), inside);
    run(0.5f);
    EXPECT_EQ(held->getParent(), nullptr);
}

TEST_F(Items, WhatCanBeImprisoned) {
    start("12/21/(20).");
    EXPECT_TRUE(ImprisonBaseItem::canBeImprisioned(0, 0));
    EXPECT_TRUE(ImprisonBaseItem::canBeImprisioned(1, 2)); // empty
    EXPECT_FALSE(ImprisonBaseItem::canBeImprisioned(9, 0));
    board().changeItem(0, 0, made<Basket>(12000));
    // A part of a large item can't be imprisoned, although an ordinary piece in the same cell
    // could be a moment ago.
    EXPECT_FALSE(ImprisonBaseItem::canBeImprisioned(0, 0));
}

// Lays the four parts of one basket over the middle of a 4 by 4 board. They are still separate
// items then: a test that needs them joined calls initLargeItemContent itself.
class LargeItems : public BoardFixture {
protected:
    void SetUp() override {
        start("1212/2121/1212/2121");
        for (Vec2 cell : {Vec2(1, 1), Vec2(2, 1), Vec2(1, 2), Vec2(2, 2)})
            board().changeItem(int(cell.x), int(cell.y), made<Basket>(BasketCode));
    }
    Basket *part(int x, int y) { return dynamic_cast<Basket *>(board().getItem(x, y)); }
    static constexpr int BasketCode = 12440;
};

TEST_F(LargeItems, PartsShareOneMainPart) {
    ASSERT_EQ(itemCode2ItemType(BasketCode), 159);
    ASSERT_TRUE(LargeItem::initLargeItemContent(nullptr));
    EXPECT_TRUE(part(1, 1)->getIsWorkingItem());
    EXPECT_EQ(part(2, 2)->getMainPart(), part(1, 1));
    // The flag is set on one part and read from another, so it has to be kept for the large item
    // as a whole.
    part(2, 1)->setShockedByStorm(true);
    EXPECT_TRUE(part(1, 2)->getShockedByStorm());
    EXPECT_EQ(part(2, 2)->getLargeItemCoveredTilePos(), (std::vector<Vec2>{{1, 1}, {2, 1}, {1, 2}, {2, 2}}));
    const Node *container = board().getContainer();
    const Vec2 middle = container->convertToNodeSpace(part(1, 1)->getLargeItemCenterWorldPoint());
    EXPECT_LT(middle.distance(cellCorner({2, 1})), 0.01f); // where the four cells meet
}

TEST_F(LargeItems, OneClearingReachesThemOnce) {
    ASSERT_TRUE(LargeItem::initLargeItemContent(nullptr));
    std::vector<Vec2> cells{{0, 0}, {2, 1}, {1, 1}, {3, 3}, {2, 2}};
    // The first part met in the list, {2, 1}, stands for the whole basket and stays. The later
    // ones, {1, 1} and {2, 2}, are taken out and returned in their order, while ordinary cells are
    // left alone.
    EXPECT_EQ(LargeItem::removeInvalidDisposePoints(cells, false, nullptr), (std::vector<Vec2>{{1, 1}, {2, 2}}));
    EXPECT_EQ(cells, (std::vector<Vec2>{{0, 0}, {2, 1}, {3, 3}}));
}

TEST_F(LargeItems, BrokenShapeIsReported) {
    // An ordinary piece in the lower right cell leaves three parts of four, which can't be joined.
    board().changeItem(2, 2, NormalItem::create(1));
    EXPECT_FALSE(LargeItem::initLargeItemContent(nullptr));
}

TEST_F(LargeItems, LeaveAllTheirCells) {
    ASSERT_TRUE(LargeItem::initLargeItemContent(nullptr));
    const RefPtr<Basket> main = part(1, 1);
    main->disattachLargeItem();
    // One call on the main part empties all four cells. The node itself is removed by the test
    // afterwards, and the pieces above can then fall into the gap.
    EXPECT_EQ(rows(), "1212/2..1/1..2/2121");
    main->removeFromParent();
    EXPECT_TRUE(settle());
}

TEST_F(Items, MaskTellsWhenThePictureHasArrived) {
    ItemSpawnerMask *mask = ItemSpawnerMask::create(2); // upward
    // Without a picture there is nothing to arrive, even though this position is the later target.
    EXPECT_FALSE(mask->updateItemPos({0, 50}));
    mask->beginWithItem(Node::create(), {0, 0}, {0, 50});
    EXPECT_FALSE(mask->updateItemPos({0, 48}));
    // Half a unit short counts as arrived and two units don't. A position beyond the target counts
    // too, since a fast picture may jump past it between two frames.
    EXPECT_TRUE(mask->updateItemPos({0, 49.5f}));
    EXPECT_TRUE(mask->updateItemPos({0, 60}));
}
