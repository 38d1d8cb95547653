/*
 * Builds the node that shows one kind of goal. create leads to init, which hands the goal's kind
 * and code to createContent; that picks itemPicture, floorPicture, a fixed picture or a moving
 * display. A null from any of these travels back up and makes init fail, so a node that exists has
 * content. init then takes over the content's size and puts the content in its middle.
 */
#include "Scene/GameTargetNode.h"

#include "App/ItemCodes.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Scene/GoalDisplays.h"
#include "Scene/SceneEnrolment.h"

#include <algorithm>

namespace {

// Rows are compared by plain equality, so this value keeps a column out of the search: {400, Any}
// is found by its code alone, {Any, 29} by its type alone.
constexpr int Any = -2; // no code and no type
constexpr char TreasurePicture[] = "Item/Treasure/target/gingerbreader_target.png";
constexpr int MapLayer = 2;
constexpr int JamSauceType = 88, JamSauceCode = 880;
constexpr int PictureOnBoard[] = {95, 100}, Pictureless[] = {MonsterType, 36, 71}; // item types

// Sheets that hold goal pictures; the first row whose code or item type fits.
struct SheetRow {
    int code, type;
    const char *sheet;
};
// One fitting column is enough, even where both are filled in, so a new row placed higher up can
// take codes away from the rows below it.
constexpr SheetRow Sheets[] = {
    {Any, 47, "Item/splitCandy/splitItem.plist"},
    {Any, 55, "Item/PotionBottle/potionBottle.plist"},
    {Any, 56, "Item/PotionBottle/potionBottle.plist"},
    {BubbleCode, BubbleGumType, "Item/bubbleRes.plist"},
    {Any, IcedBubbleGumType, "Item/bubbleRes.plist"},
    {Any, 43, "Item/bubbleRes.plist"},
    {PearCode, TreeType, "Item/pearTree/PearTreeItems.plist"},
    {400, Any, "Item/FrozenCoin/FrozenCoin.plist"},
    {370, Any, "Item/FrozenStar/FrozenStar.plist"},
    {Any, 29, "Item/Fish/FishItem.plist"},
    {Any, LargeFlowerType, "Item/LargeFlower/LargeFlower.plist"},
    {Any, 49, "Item/nutella/nutella_item.plist"},
    {Any, 88, "Item/cherryJam/cherry_jam.plist"},
};

// Lets a null through, so that a missing picture still reaches init as a null.
Sprite *scaled(Sprite *picture, float scale) {
    if (picture) picture->setScale(scale);
    return picture;
}

// The sheet is loaded first because the picture may be one of its frames.
Sprite *goalPicture(int code, const char *sheet = nullptr) {
    if (sheet) FrameCache::loadSheet(sheet);
    return Sprite::create(BaseItem::getTargetResouce(code));
}

Sprite *itemPicture(int code) {
    const int type = itemCode2ItemType(code);
    // These types leave before the sheet search, so they end as a null and get no goal node.
    if (isOneOf(Pictureless, type)) return nullptr;
    // Each code of this type shares the picture of code 620.
    if (type == 59) return Sprite::create(BaseItem::getResouceName(620));
    if (isOneOf(PictureOnBoard, type)) return Sprite::create(BaseItem::getResouceName(code));
    if (type == TreasureType) return Sprite::create(TreasurePicture);

    const auto sheet =
        std::ranges::find_if(Sheets, [=](const SheetRow &row) { return row.code == code || row.type == type; });
    Sprite *picture = goalPicture(code, sheet == std::end(Sheets) ? nullptr : sheet->sheet);
    // Only three codes differ from scale 1: code 370, for example, is enlarged to 1.35.
    return scaled(picture, code == 900 ? 1.21f : code == 370 ? 1.35f : code == BubbleCode ? 0.9f : 1.f);
}

Sprite *floorPicture(int code) {
    // The tests below run from item type to exact code to floor type, and the first that fits
    // decides. A code that fits none gives null.
    const int type = itemCode2ItemType(code), floorType = bottomEle2BottomEleType(code);
    if (type == 87) return scaled(goalPicture(code, "Item/cherryJam/cherry_jam.plist"), 1.1f);
    if (type == 50) return goalPicture(code, "Item/nutella/nutella_item.plist");
    if (code == 674) {
        FrameCache::loadSheet("Item/Cloud/cloudItem.plist");
        return scaled(Sprite::create("cloud_target.png"), 1.2f);
    }
    if (floorType == 12) return scaled(Sprite::create(BaseItem::getResouceName(code)), 1.15f);
    if (floorType == OilFloor) return Sprite::create("Item/Target/icon_goal_honey.png");
    return floorType == WaferFloor ? Sprite::create("Item/HomeClay/wafer_target.png") : nullptr;
}

Node *createContent(int type, int code, int extra) {
    // Flowers and bubbles must be caught before the switch, or itemPicture would handle them as
    // ordinary items. Flowers come from an enrolled function; while none is enrolled, they have no
    // picture.
    if (type == TargetData::Item && itemCode2ItemType(code) == FlowerType) {
        const auto &flower = sceneEnrolment().flowerIcon;
        return flower ? flower(code) : nullptr;
    }
    if (type == TargetData::Item && itemCode2ItemType(code) == BubbleType) return BubbleTargerItem::create(extra);
    switch (type) {
    case TargetData::Item: return itemPicture(code);
    case TargetData::Clay:
        // For clay the code is a layer: 2 takes the map picture, anything else the plain one.
        return scaled(Sprite::create(code == MapLayer ? "Item/Treasure/gingerbreader_layer1_map.png"
                                                      : "Item/Treasure/gingerbreader_layer1.png"),
                      0.9f);
    case TargetData::Jam:
        return scaled(Sprite::create("Item/Target/icon_goal_jam.png"),
                      BoardPlayModel::instance()->getJamType() == 1 ? 1 : 0.9f);
    case TargetData::Floor: return floorPicture(code);
    default: return nullptr;
    }
}

} // namespace

GameTargetNode *GameTargetNode::create(int type, int code, bool, int extra) {
    return createRef<GameTargetNode>(type, code, extra);
}

// A bubble's display is 50 units wide, so a panel scale of 0.5 becomes 0.8 and shows it 40 wide.
// Other content keeps the panel's scale.
float GameTargetNode::panelFactor() const { return dynamic_cast<BubbleTargerItem *>(content_) ? 1.6f : 1; }

bool GameTargetNode::init(int type, int code, int extra) {
    type_ = type;
    code_ = code;
    // Comes before the size and the middle, as both are taken from the content.
    content_ = createContent(type, code, extra);
    if (!content_) return false;
    setContentSize(content_->getContentSize());
    setAnchorPoint({0.5f, 0.5f});
    const Vec2 middle = getContentSize().half();
    // Looks at the code alone, not at the goal's kind. The sauce is added before the content so
    // that it lies beneath, and the goal still works when its picture is missing.
    if (itemCode2ItemType(code) == JamSauceType)
        if (Sprite *sauce = scaled(Sprite::create(BaseItem::getResouceName(JamSauceCode)), 1.3f)) {
            sauce->setPosition(middle);
            addChild(sauce);
        }
    content_->setPosition(middle);
    addChild(content_);
    return true;
}
