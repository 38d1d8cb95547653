/*
 * Runs a basket of oranges over four or six cells, in which one main part holds the count and the
 * pictures and the other cells pass their hits to it. A hit drops an orange for show and for the
 * goal, then lowers the count; at zero the basket leaves the board and its tray flies off.
 * remaining_ decides when the basket is empty, while shown_ only drives the picture. With a
 * DemoBoard the same show runs without scores, goal or rustling.
 */
#include "Blockers/Baskets/FruitBasketItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Blockers/Baskets/OrangeFlight.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Board/LevelStage.h"
#include "Engine/EngineEnrolment.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

constexpr int Orange = 108, ShownOranges = 8, LoudFrom = 4;
constexpr float IconWidth = 62.9f, EmptySeconds = 0.36f, GoneAfter = 0.1f;
constexpr Pose BasketPose{{72.5f, -78}, 0.48f};
constexpr Vec2 TrayPlace{74, -6};
constexpr int IconZ = 200, LeavingZ = 9, FlyingTrayZ = 2;
const std::string Folder = "Item/FruitBasket/HomeBoard/";

struct Kind {
    int code, oranges;
    std::vector<Vec2> cells;
};
const Kind Kinds[] = {
    {105, 8, {{0, 0}, {0, 1}, {1, 0}, {1, 1}}},
    {106, 14, {{0, 0}, {0, 1}, {1, 0}, {1, 1}, {0, 2}, {1, 2}}},
    {107, 14, {{0, 0}, {0, 1}, {1, 0}, {1, 1}, {2, 0}, {2, 1}}},
};

// An unknown code falls back to the last kind, so callers get a list of cells and a count in any
// case.
const Kind &kindOf(int code) {
    const Kind *found = std::ranges::find(Kinds, code, &Kind::code);
    return found == std::end(Kinds) ? Kinds[2] : *found;
}

// In the basket's skeleton, by how many are left below.
struct OrangePlace {
    Vec2 at;
    float turn;
};
// The index is shown_ after it was lowered: the first orange from a full basket takes place 8 - 1
// = 7, the last visible one place 0.
constexpr OrangePlace Oranges[ShownOranges] = {
    {{83, 105}, 35},  {{-63, 109}, -2}, {{8, 151}, 20}, {{91, 172}, 1},
    {{-86, 173}, 29}, {{-4, 216}, 10},  {{76, 255}, 0}, {{-72, 245}, -28},
};

} // namespace

FruitBasketItem &FruitBasketItem::whole() {
    // The main part itself has no main part, so it falls through to *this.
    auto *main = dynamic_cast<FruitBasketItem *>(getMainPart());
    return main ? *main : *this;
}

bool FruitBasketItem::reset(int code) {
    // The type is checked first, so a foreign code is refused before the base class changes
    // anything.
    if (itemCode2ItemType(code) != FruitBasketType || !BasketItem::reset(code)) return false;
    remaining_ = kindOf(code).oranges;
    return true;
}

std::vector<Vec2> FruitBasketItem::getItemRelativePosition() const { return kindOf(itemCode_).cells; }

int FruitBasketItem::getExtraScore(const ParseScore &score) const {
    return score.getFruitBasketItemAddedScore(remaining_);
}

void FruitBasketItem::initContent(Vec2 relative, LargeItem *mainPart) {
    BasketItem::initContent(relative, mainPart);
    // Only the main part gets a skeleton and a shown_ above 0; the other cells must reach both
    // through whole().
    if (mainPart) return;
    basket_ = addSkeleton(this, Folder + "chengzi", BasketPose);
    if (basket_) basket_->setCascadeOpacityEnabled(true);
    shown_ = ShownOranges;
}

void FruitBasketItem::onItemTouched() {
    FruitBasketItem &basket = whole();
    if (basket.shown_ > 0) basket.showOranges("juzi");
}

void FruitBasketItem::showOranges(const char *moving) {
    // Clips are numbered from full to nearly empty: 8 shown gives 1, 7 gives 2, 1 gives 8. With
    // none shown it would ask for 9, so callers check shown_ first.
    const std::string stage = num2str(ShownOranges + 1 - shown_);
    play(basket_, moving + stage);
    if (basket_) basket_->queue(0, "juzi_jingtaitu" + stage, false);
}

float FruitBasketItem::shocked(Ref *cause, DemoBoard *demo) {
    FruitBasketItem &basket = whole();
    // An emptied basket may still be hit while it is leaving; this keeps it from scoring and
    // leaving twice.
    if (basket.remaining_ < 1) return 0;
    const auto *match = tile_ ? dynamic_cast<MatchPattern *>(cause) : nullptr;
    // Any cause but a match, or a cell without a tile, yields a way of (0, 0), which still counts
    // as a way.
    const std::optional<Vec2> way = match ? wayToMatch(*match) : Vec2();
    if (way) {
        basket.dropOneContent(*way, demo);
        basket.rustle(cause, demo);
    }
    // Lowered only after the drop and the rustle, so the choice of sound sees the count before
    // this hit: 5 is still loud, 4 is not.
    const int left = basket.remaining_ - 1;
    // getExtraScore goes by remaining_, so this must come before the new count is stored. The main
    // part's count decides; the struck cell just takes a copy.
    if (!demo) addScoreForSpecialItem(&basket);
    remaining_ = basket.remaining_ = left;
    if (left > 0) return 0;
    if (!demo) addScoreForSpecialItem(&basket); // more for the empty one
    if (demo)
        basket.leaveBoard(EmptySeconds);
    else
        ItemDisposeHelper::getInstance()->insert(
            0, [self = RefPtr<FruitBasketItem>(&basket)] { self->playBasketDisappearAnimation(); });
    return EmptySeconds;
}

void FruitBasketItem::shakeBasket(Vec2 from, Vec2 to, Ref *cause, DemoBoard *demo) {
    // The way points from the struck cell to the match, as in wayToMatch: from (3, 2) to (4, 2)
    // gives (-1, 0). remaining_ isn't touched here.
    whole().dropOneContent(from - to, demo);
    whole().rustle(cause, demo);
}

int FruitBasketItem::getShockedTimesByStormInGuideBoard(const DemoBoard *demo, int color) const {
    const Board *board = Board::instance();
    if (!demo || !board || !tile_) return 0;
    return int(std::ranges::count_if(NearOffsets, [&](Vec2 offset) {
        const BaseItem *item = board->getItem(tile_->getPoint() + offset);
        return item && item->getColor() == color;
    }));
}

void FruitBasketItem::rustle(Ref *cause, const DemoBoard *demo) {
    // One match can strike several cells with the same cause, and should rustle once. As
    // lastCause_ holds a reference, a later cause can't turn up at the same address. A null cause
    // isn't filtered.
    if (cause && lastCause_ == cause) return;
    lastCause_ = cause;
    if (demo) return;
    SoundModel::instance()->playEffectWithNumLimit(
        remaining_ > LoudFrom ? "Music/Effect/fruit_basket_more.mp3" : "Music/Effect/fruit_basket_less.mp3", 3, 100);
}

void FruitBasketItem::dropOneContent(Vec2 way, DemoBoard *demo) {
    // A basket of 14 shows 8, so hits 1 to 8 bring this from 7 down to 0 and the other six stay at
    // 0, all leaving from place 0.
    shown_ = std::max(0, shown_ - 1);
    if (shown_ > 0) {
        showOranges("juzi");
        SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/CandyBagReady.mp3", 100);
    } else if (!tray_) {
        if (basket_) basket_->setVisible(false);
        tray_ = addPicture(this, Folder + "tuopan.png", TrayPlace);
        if (tray_) tray_->setScale(BasketPose.scale);
    }

    // Counted at once; what flies is for show.
    const int goal = demo ? -1 : WinConditionManager::instance()->matchTarget(TargetData::Item, Orange, 1);
    if (const auto &countUnits = engineEnrolment().countUnits; goal >= 0 && countUnits) countUnits(1);
    Node *parent = demo ? demo->getBoardNode() : LevelStage::instance().getNode();
    if (!parent) return;
    RefPtr<Node> icon = Sprite::create(getTargetResouce(Orange));
    if (!icon) icon = Node::create(); // the goal counts all the same
    const OrangePlace &place = Oranges[shown_];
    // Skeleton units become node units through the pose: place 7 gives 72.5 - 72 * 0.48 = 37.94
    // and -78 + 245 * 0.48 = 39.6, then world, then parent.
    icon->setPosition(parent->convertToNodeSpace(convertToWorldSpace(BasketPose.at + place.at * BasketPose.scale)));
    icon->setRotation(place.turn);
    fitWidth(icon, IconWidth);
    parent->addChild(icon, IconZ);
    // Without a goal, as on a demo board, the orange just scatters and needs no shadow.
    if (goal < 0) return void(icon->runAction(orangeScatters(way)));

    icon->runAction(orangeFlies(*icon, goal));
    Sprite *shadow = addPicture(parent, Folder + "juziyinying.png", icon->getPosition(), IconZ - 1);
    if (!shadow) return;
    shadow->setVisible(false);
    shadow->setScale(0.4f);
    shadow->setRotation(place.turn);
    shadow->runAction(orangeShadowFlies(*shadow, icon->getContentSize().width, goal));
}

void FruitBasketItem::playBasketDisappearAnimation() {
    setLocalZOrder(LeavingZ);
    // flyTrayAway reads tile_ and this node's place, so it runs while the basket is still
    // attached.
    flyTrayAway();
    disattachLargeItem();
    ItemDisposeHelper::getInstance()->insert(GoneAfter, [self = RefPtr<FruitBasketItem>(this)] {
        self->removeFromParent();
        Board *board = Board::instance();
        // A board at rest is set dropping so that the freed cells can fill; in any other state it
        // is left to go on.
        if (board && board->getStateMachine()->getCurState() == StateStable)
            board->getStateMachine()->setState(StateDrop);
    });
}

void FruitBasketItem::flyTrayAway() {
    Node *scene = LevelStage::instance().getNode();
    // A copy in the scene does the flying, because tray_ goes with the basket after 0.1 seconds
    // while the flight lasts 1.7.
    Sprite *tray =
        tray_ ? addPicture(scene, Folder + "tuopan.png", LevelStage::inScene(this, TrayPlace), FlyingTrayZ) : nullptr;
    if (!tray) return;
    tray_->setVisible(false);
    const float scale = tray_->getScale(), large = scale * 1.2f;
    tray->setScale(scale);
    addPicture(tray, Folder + "tuopanyinying.png", {240, 80}, -1);

    const Vec2 cell = tile_ ? tile_->getPoint() : Vec2();
    // Columns and rows above 4 curve back towards lower numbers, the others towards higher: cell
    // (6, 2) gives (-CellSize, CellSize).
    const Vec2 end(cell.x > 4 ? -CellSize : CellSize, cell.y > 4 ? -CellSize : CellSize), start = tray->getPosition();
    tray->runAction(act::sequence({
        act::cardinalSplineTo(
            0.3f,
            {start, start + Vec2(end.x * 0.25f, end.y * 0.1f), start + Vec2(end.x * 0.9f, end.y * 0.75f), start + end},
            0.1f),
        act::wait(0.4f),
        act::moveBy(1, {1500, 200}),
        act::removeSelf(),
    }));
    // Runs beside the flight and adds up to the same 1.7 seconds, so the squash ends as the tray
    // is removed.
    tray->runAction(act::sequence({
        act::wait(0.2f),
        act::scaleTo(0.15f, large * 1.2f, large * 0.8f),
        act::scaleTo(0.15f, large * 0.9f, large * 1.1f),
        act::easeBounceOut(act::scaleTo(0.2f, large)),
        act::scaleTo(1, large, large * 0.6f),
    }));
}
