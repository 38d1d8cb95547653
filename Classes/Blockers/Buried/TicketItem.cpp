/*
 * Counts the wafers over a ticket and frees it when the last one goes. Each updateContent call
 * takes one off the count; the last call clears what lies on the ticket, scores it and asks for a
 * goal. With a goal, a copy in the scene does the flying while the ticket itself soon leaves the
 * board, and the goal is told when the copy arrives. Without one, the ticket leaves at once.
 */
#include "Blockers/Buried/TicketItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Blockers/Buried/Uncover.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/CollectedItemData.h"
#include "Engine/Show.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

constexpr int FlightZ = 201;
constexpr float FoundTime = 0.6f;

// Long side first: both ways to lie share their pictures.
std::string picture(const TicketRuleData &ticket, const char *ending) {
    // A ticket of 1 by 2 and one of 2 by 1 both give "21".
    const auto [small, large] = std::minmax({ticket.getTicketWidth(), ticket.getTicketHeigth()});
    return "Item/Treasure/home_treasure/" + num2str(large) + num2str(small) + ending;
}

Sprite *addTicketPicture(Node *parent, const TicketRuleData &ticket, const char *ending) {
    Sprite *sprite = addPicture(parent, picture(ticket, ending), {});
    if (!sprite) return nullptr;
    sprite->setScale(0.5f);
    sprite->setRotation(ticket.getTicketRotateAngle());
    sprite->setFlippedY(ticket.getTicketRotateAngle() != 0);
    return sprite;
}

Action *turns(std::initializer_list<std::pair<float, float>> steps) {
    std::vector<Action *> actions;
    for (const auto &[time, degrees] : steps) actions.push_back(act::rotateBy(time, degrees));
    return act::sequence(actions);
}

} // namespace

int TicketItem::getItemCode() const { return TicketCode; }

// Fails for id 0, a level without tickets, an unknown id, or a ticket with no wafer on it, which
// no updateContent call could ever free.
bool TicketItem::init(int id, int) {
    const TicketRule *rule = BoardPlayModel::instance()->getTicketRule();
    if (id == 0 || !rule) return false;
    const auto &all = rule->getTicketData();
    const auto found = std::ranges::find(all, id, &TicketRuleData::getTicketID);
    if (found == all.end()) return false;
    data_ = *found;
    const Matrix<int> &ids = rule->getTicketMatrix(), &wafers = rule->getWaferMatrix();
    // A cell counts once, whatever its wafer value: a ticket of 2 by 3 with wafers on four cells
    // starts at 4.
    for (int x = 0; x < ids.columns(); ++x)
        for (int y = 0; y < ids.rows(); ++y) wafers_ += ids.at(x, y) == id && wafers.at(x, y) != 0;
    addTicketPicture(this, data_, ".png");
    return wafers_ > 0;
}

float TicketItem::updateContent() {
    // Calls after the last wafer take the count below zero and return here, so a ticket is freed
    // once.
    if (--wafers_ != 0) return 0;
    const RefPtr<TicketItem> alive = this;
    const float time = startClearTicket();
    const int goal = WinConditionManager::instance()->matchTarget(TargetData::Item, TicketCode, 1);
    if (goal >= 0) {
        SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/collect_flower_1-2.mp3", 100);
        fly(goal);
    } else if (Board *board = Board::instance()) {
        board->removeTicketItems(this);
    }
    // The wait lasts at least 0.6 s but leaves out the flight, which runs on by itself.
    return std::max(time, FoundTime);
}

float TicketItem::startClearTicket() {
    if (TicketRule *rule = BoardPlayModel::instance()->getTicketRule()) rule->collectTicket(getTicketID());
    if (const ParseScore *score = BoardPlayModel::instance()->getScoreParser()) score->handlerSpecialItem(this);
    // The second test is true for a tile whose droppable item has its key point on another tile,
    // that is, for the outer cells of a larger item. An empty tile gives false.
    return clearAboveFind(
        getBoardPos(), getWidth(), getHeight(),
        [](const Board &board, int x, int y) { return board.getWaferItem(x, y) != nullptr; },
        [](const BaseTile &tile) {
            const auto *item = dynamic_cast<DroppableItem *>(tile.getItem());
            return item && item->getKeyPoint() != tile.getPoint();
        });
}

Node *TicketItem::getNewSprite() const {
    Node *scene = LevelStage::instance().getNode();
    if (!scene) return nullptr;
    Node *copy = Node::create();
    addTicketPicture(copy, data_, ".png");
    if (Sprite *light = addTicketPicture(copy, data_, "_light.png")) {
        light->setOpacity(0);
        light->setName("light");
    }
    copy->setPosition(LevelStage::inScene(this, {}));
    scene->addChild(copy, FlightZ);
    return copy;
}

void TicketItem::fly(int goal) {
    const RefPtr<CollectedItemData> record =
        CollectedItemData::create(1, 1, 0, TicketCode, 0, CollectedItemData::GoalsOwn);
    // Holding a reference keeps the ticket alive until it is taken off the board, 0.12 s into the
    // flight.
    const auto leave = [self = RefPtr<TicketItem>(this)] {
        SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/collect_flower_1-1.mp3", 100);
        if (Board *board = Board::instance()) board->removeTicketItems(self);
    };
    LevelStage &stage = LevelStage::instance();
    Node *copy = getNewSprite();
    // Without a scene there is no flight, but the ticket still leaves and the goal still gets its
    // count.
    if (!copy) {
        leave();
        return stage.onItemCollected(goal, record);
    }
    const Vec2 end = copy->getParent()->convertToNodeSpace(stage.getGoalWorldPosition(goal)),
               from = copy->getPosition();
    // Both paths bend to the left. From x 100 to 500 the control points lie at x 20 and 220; from
    // 500 to 100 they lie at 180 and -20.
    const float left = from.x < end.x ? 80 : 120, middleX = (end.x + from.x) / 2, middleY = (end.y + from.y) / 2;
    const BezierPath path = from.x < end.x ? BezierPath{end, {from.x - left, middleY}, {middleX - left, end.y}}
                                           : BezierPath{end, {middleX - left, end.y}, {end.x - left, middleY}};
    if (Node *light = copy->getChildByName("light"))
        light->runAction(act::sequence({act::wait(0.12f), act::fadeTo(0.1f, 255), act::fadeOut(0.4f)}));
    // For 0.12 s the ticket itself is seen shrinking; then it leaves and the hidden copy appears
    // in the same step.
    copy->setVisible(false);
    runAction(act::scaleTo(0.12f, 0.7f));
    // The wobble cancels out: the turns 30, -54, 42 and -18 add up to 0, and scaling by 1.25 and
    // then 0.8 gives 1 again. Turns and scaling both take 0.6 s, so they end together. The goal is
    // told after 0.12 + 0.6 + 0.1 + 1 = 1.82 s.
    copy->runAction(act::sequence({
        act::wait(0.12f),
        act::call(leave),
        act::show(),
        act::together({act::sequence({act::scaleBy(0.3f, 1.25f, 1.25f), act::scaleBy(0.3f, 0.8f, 0.8f)}),
                       turns({{0.1f, 30}, {0.2f, -54}, {0.2f, 42}, {0.1f, -18}})}),
        act::wait(0.1f),
        act::together({act::bezierTo(1, path), act::sequence({act::scaleBy(0.2f, 1.2f, 1.2f), act::scaleTo(0.8f, 0)}),
                       turns({{0.2f, 60}, {0.8f, -90}})}),
        act::call([record, goal] { LevelStage::instance().onItemCollected(goal, record); }),
        act::removeSelf(),
    }));
}
