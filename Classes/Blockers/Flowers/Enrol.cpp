/*
 * Makes the flower blockers known to the rest of the game through shared tables, keyed by item
 * type. The pool learns which class to create, the board how to hit and draw a flower, and the
 * scene how to show one as a goal.
 */
#include "Blockers/Enrol.h"

#include "App/ItemTypes.h"
#include "Blockers/Flowers/ChangingColorFlowerItem.h"
#include "Blockers/Flowers/LargeFlowerItem.h"
#include "Blockers/Flowers/PumpkinItem.h"
#include "Board/BoardEnrolment.h"
#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"
#include "Engine/Show.h"
#include "Scene/SceneEnrolment.h"

namespace {

constexpr float IconSize = 120; // as other goals' pictures

// Wraps a fully coloured flower in a node of the icon's size, since the flower itself is only a
// cell wide. Null when the code makes no flower.
Node *flowerIcon(int code) {
    ChangingColorFlower *flower = ChangingColorFlower::create(code, FlowerPetals::Count);
    if (!flower) return nullptr;
    Node *icon = Node::create();
    icon->setContentSize({IconSize, IconSize});
    icon->setAnchorPoint({0.5f, 0.5f});
    icon->setCascadeOpacityEnabled(true);
    flower->setPosition(icon->getContentSize().half());
    fitWidth(flower, IconSize);
    icon->addChild(flower);
    return icon;
}

} // namespace

void enrolFlowers() {
    ItemPool::enrol<PumpkinItem>(PumpkinType);
    ItemPool::enrol<ChangingColorFlowerItem>(FlowerType);
    ItemPool::enrol<LargeFlowerItem>(LargeFlowerType);
    BoardHooks::ask(BoardMoment::FallHeld, LargeFlowerItem::isBlooming);
    // An item that turns out to be no such flower takes no time.
    boardEnrolment().planeHits[FlowerType] = [](BaseItem &item) {
        auto *flower = dynamic_cast<ChangingColorFlowerItem *>(&item);
        return flower ? flower->onPowerSpoonUse() : 0;
    };
    // A thrown flower is drawn at level 0, with its petals still white.
    boardEnrolment().thrownPictures[FlowerType] = [](int code) { return ChangingColorFlower::create(code, 0); };
    sceneEnrolment().flowerIcon = flowerIcon;
}
