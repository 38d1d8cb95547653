/*
 * Shows one level of the path and switches it between a bare, hidden place and a complete button.
 * delayInit adds the picture, the stars and the number or crown; reduce takes them away again.
 * updateContent chooses the look from the player's progress, and playOpenAnimation turns a locked
 * level into the current one when the bubble arrives. A press opens the level's window once the
 * map is built.
 */
#include "WorldMap/MapLevelButton.h"

#include "App/UserModel.h"
#include "App/Utils.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Scene/WindowParts.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/WorldLayer.h"
#include "WorldMap/WorldModel.h"
#include "platform/action/Actions.h"
#include "platform/scene/ParticleSystem.h"

namespace {

// Despite its file name, the first picture is the look of a level that is still closed.
constexpr char Locked[] = "map/level_Unlock.png", Current[] = "map/level_blue.png", Won[] = "map/level_normal.png";
constexpr Size ButtonSize{82, 92};
constexpr Vec2 Middle{41, 46}, StarsPlace{41, -3}, BubbleShift{0, 50};
constexpr float TouchArea = 1.3f;
constexpr TextStyle NumberText{25, Color::White, {22, 56, 175, 255}, 2, 0, 55, true};
constexpr Vec2 SignPlace{0, -50}; // from the middle
constexpr TextStyle SignText{24, {154, 75, 71, 255}, Color::White, 0, 0, 116};
constexpr int FocusTag = 13579, GiftBoxZ = 1;
constexpr float OpenTime = 0.4f, OldLookTime = 0.5f;

struct StarRow {
    const char *picture;
    Vec2 place;
};
constexpr StarRow Stars[] = {
    {"map/img_star_map1.png", {-38, 12}}, {"map/img_star_map2.png", {0, 0}}, {"map/img_star_map3.png", {38, 12}}};

// Who stands at the road's end has won everything there is.
Node *addCrown(Node *button) {
    Node *face = Node::create();
    face->setCascadeOpacityEnabled(true);
    face->setPosition(Middle);
    button->addChild(face);
    addPicture(face, "map/end_crown.png", {0, 2});
    if (Sprite *sign = addPicture(face, "map/end_sign.png", SignPlace))
        addText(sign, gameText("max_level"), sign->getContentSize().half(), SignText);
    return face;
}

} // namespace

bool LevelStarBoard::init() {
    for (std::size_t i = 0; i < stars_.size(); ++i) {
        stars_[i] = addPicture(this, Stars[i].picture, Stars[i].place);
        // Hidden until updateContent brings the number of stars.
        if (stars_[i]) stars_[i]->setVisible(false);
    }
    return true;
}

void LevelStarBoard::updateContent(int stars) {
    // A count above three leaves the row as it was. Two shows the first two stars, and zero or
    // less hides them all.
    if (stars > int(stars_.size())) return;
    for (int i = 0; i < int(stars_.size()); ++i)
        if (stars_[std::size_t(i)]) stars_[std::size_t(i)]->setVisible(i < stars);
}

MapLevelButton *MapLevelButton::preCreate(int level, int worldType) {
    return createRef<MapLevelButton>(level, worldType);
}

MapLevelButton *MapLevelButton::create(int level, int worldType) {
    MapLevelButton *button = preCreate(level, worldType);
    if (button) button->delayInit();
    return button;
}

bool MapLevelButton::init(int level, int worldType) {
    // The absolute level is kept, not the argument; the number, the stars and the level window go
    // by it.
    level_ = UserModel::instance()->getAbsoluteLevel(level);
    worldType_ = worldType;
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(ButtonSize);
    setVisible(false);
    return true;
}

void MapLevelButton::delayInit() {
    // A second call does nothing, so playOpenAnimation may call this whether or not the button is
    // complete.
    if (complete_) return;
    complete_ = true;
    setVisible(true);
    // What begins on a button may still drag the map.
    button_ = SimpleButton::create(
        Won, [this](Ref *sender) { onButtonPressed(sender); }, SimpleButton::PassOn);
    if (button_) {
        button_->setPosition(Middle);
        button_->setTouchAreaScale(TouchArea);
        addChild(button_);
    }
    stars_ = LevelStarBoard::create();
    stars_->setPosition(StarsPlace);
    addChild(stars_);
    const World *world = WorldModel::instance()->getWolrd(worldType_);
    if (!world) return;
    // With 100 levels in the world, level 100 gets its number and 101 the crown.
    face_ = level_ <= world->getMaxLevelNum() ? addText(this, num2str(level_), Middle, NumberText) : addCrown(this);
}

void MapLevelButton::reduce() {
    if (!complete_) return;
    complete_ = false;
    setVisible(false);
    // The light has no pointer here and isn't in the list below, so it is taken away by its tag.
    stopFocusAnimation();
    for (Node *child : {static_cast<Node *>(button_), static_cast<Node *>(stars_), face_})
        if (child) removeChild(child);
    // Other methods test these pointers, which would otherwise point at children that may be gone.
    button_ = nullptr;
    stars_ = nullptr;
    face_ = nullptr;
}

void MapLevelButton::setGiftBox(Node *box, Vec2 place) {
    if (!box) return;
    // The same box again is only moved; another one takes the place of the old.
    if (giftBox_ != box) {
        if (giftBox_) removeChild(giftBox_);
        addChild(box, GiftBoxZ);
        giftBox_ = box;
    }
    giftBox_->setPosition(place);
}

bool MapLevelButton::isCurrent() const { return level_ == UserModel::instance()->getCurrentLevel(worldType_); }

const char *MapLevelButton::getButtonResourceName(bool current, bool open) {
    // Locked comes before current, so the current level looks locked as long as it isn't open.
    return !open ? Locked : current ? Current : Won;
}

Vec2 MapLevelButton::getUserIconWorldPosition() const { return convertToWorldSpace(Middle + BubbleShift); }

void MapLevelButton::show(const char *picture, bool open) {
    if (button_) {
        button_->setDisplayFrames(picture, picture);
        button_->setEnabled(open);
    }
    // A locked level shows neither number nor crown.
    if (face_) face_->setVisible(open);
}

void MapLevelButton::updateContent() {
    if (!complete_) return;
    const UserModel *user = UserModel::instance();
    // The player's bubble is still on its way there, and opens it on arrival.
    const bool awaited = isCurrent() && WorldLayer::s_bPlayGoToNextLevelAnimation;
    // If the current level is 12, levels 1 to 12 are open. While the walk's flag is set, 12 stays
    // locked and 11 is the last open one.
    const bool open = level_ <= user->getCurrentLevel(worldType_) && !awaited;
    const int stars = user->getLevelStar(level_);
    show(getButtonResourceName(isCurrent(), open), open);
    stars_->updateContent(stars);
    // Only a current level without stars is lit; one that has been won before stays plain.
    if (open && isCurrent() && stars == 0)
        startFocusAnimation();
    else
        stopFocusAnimation();
    if (giftBox_ && mapEnrolment().giftBoxes) mapEnrolment().giftBoxes()->refreshButton(giftBox_);
}

void MapLevelButton::startFocusAnimation() {
    // The tag tells that the light is already on, so repeated updates don't pile up lights.
    if (getChildByTag(FocusTag)) return;
    ParticleSystem *light = addParticles(this, "Effect/MapButtonFocus.plist", Middle, -1);
    if (!light) return;
    light->setTag(FocusTag);
    light->setPositionType(ParticleSystem::Relative);
}

void MapLevelButton::stopFocusAnimation() { removeChildByTag(FocusTag); }

void MapLevelButton::playOpenAnimation() {
    delayInit();
    // Takes the open look at once, without asking the walk's flag; the fade below only veils the
    // change.
    show(getButtonResourceName(isCurrent(), true), true);
    for (Node *part : {static_cast<Node *>(button_ ? button_->getSprite() : nullptr), face_}) {
        if (!part) continue;
        part->setOpacity(0);
        part->runAction(act::fadeIn(OpenTime));
    }
    // The locked picture lies behind the new one while that fades in. It goes after 0.5 seconds, a
    // little later than the 0.4 of the fade, so no gap shows.
    if (Sprite *old = addPicture(this, Locked, Middle, -1))
        old->runAction(act::sequence({act::wait(OldLookTime), act::removeSelf()}));
    addParticles(this, "Effect/MapButtonOpen.plist", Middle, 1);
    startFocusAnimation();
}

void MapLevelButton::onButtonPressed(Ref *) {
    const World *world = WorldModel::instance()->getCurrentWolrd();
    // The crown's level lies past the last one, so pressing it opens nothing.
    if (!s_bEnableButton || !world || level_ > world->getMaxLevelNum()) return;
    showOnScene(MapLevelWindow::create(level_));
}

void MapLevelButton::onExit() {
    Node::onExit();
    // The light isn't kept for a return; updateContent or playOpenAnimation adds it again.
    stopFocusAnimation();
}
