/*
 * Draws the heads of players and the map bubbles that hold them. CircleSprite shows one picture,
 * plain or cut round, and falls back on a default head when the frame isn't found. UserIcon turns
 * a level into a place on the current map and puts such a head into its bubble. MyIcon does the
 * same with the player's own id and level.
 */
#include "WorldMap/UserIcon.h"

#include "App/UserModel.h"
#include "App/Utility.h"
#include "Engine/Show.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/WorldModel.h"
#include "platform/scene/Clipping.h"

#include <algorithm>
#include <cctype>
#include <numbers>

namespace {

constexpr int TranscriptLevels = 3000;
constexpr Vec2 HeadPlace{0.5f, 0.6f}; // parts of the bubble
constexpr float HeadRise = 2;
constexpr const char *LocalFolders[] = {"RES", "CHINA", "ABROAD"};
constexpr int CirclePoints = 200;

bool isLocal(const std::string &picture) {
    // Without a slash the whole name is compared. "Res/head.png" gives "RES" and counts as local.
    std::string folder = picture.substr(0, picture.find('/'));
    // toupper is undefined for negative values, hence the unsigned letter.
    std::ranges::transform(folder, folder.begin(), [](unsigned char letter) { return char(std::toupper(letter)); });
    return std::ranges::find(LocalFolders, folder) != std::end(LocalFolders);
}

int placeOnMap(int level) {
    const World *world = WorldModel::instance()->getCurrentWolrd();
    const int last = world ? int(world->getLevelButtons().size()) : 1;
    // Level 3005 becomes 5 and level 0 becomes 1. Nothing goes past the number of buttons, which
    // is taken as 1 when there is no world.
    return std::min(level > TranscriptLevels ? level - TranscriptLevels : std::max(level, 1), last);
}

} // namespace

bool CircleSprite::init() {
    setCascadeOpacityEnabled(true);
    return true;
}

void CircleSprite::updateContent(const std::string &picture) {
    if (!picture.empty()) updateContent(picture, false, isLocal(picture));
}

void CircleSprite::updateContent(const std::string &picture, bool circle, bool isLocal) {
    // The old head goes first, so repeated calls don't pile pictures up.
    removeAllChildren();
    SpriteFrame *frame = Utility::getSpriteFrameByName(picture);
    if (!frame) frame = Utility::getSpriteFrameByName("Character/head.png");
    if (!frame) return;
    if (circle) {
        genarateCircleSprite(picture);
    } else {
        Sprite *head = Sprite::createWithFrame(frame);
        addChild(head);
        // The node takes the size of the picture; a round one gets the fixed CircleIconSize
        // instead.
        setContentSize(head->getContentSize());
    }
    isLocalIcon_ = isLocal;
}

void CircleSprite::genarateCircleSprite(const std::string &picture) {
    Sprite *head = Sprite::create(picture);
    if (!head) return;
    setContentSize(CircleIconSize);
    const float radius = std::min(CircleIconSize.width, CircleIconSize.height) / 2;
    std::vector<Vec2> corners;
    // The circle is a polygon of 200 corners, 1.8 degrees apart. With a radius of 60, corner 0
    // lies at (60, 0) and corner 50 at (0, 60).
    for (int i = 0; i < CirclePoints; ++i) {
        const float turn = float(i) * 2 * std::numbers::pi_v<float> / CirclePoints;
        corners.push_back(Vec2(std::cos(turn), std::sin(turn)) * radius);
    }
    ClippingNode *clip = ClippingNode::create(Polygon::create(std::move(corners)));
    // Lets a fade of the whole icon reach the head inside the clip.
    clip->setCascadeOpacityEnabled(true);
    clip->addChild(head);
    addChild(clip);
}

bool UserIcon::init(int level, const std::string &id) {
    level_ = placeOnMap(level);
    id_ = id;
    const auto &isKnown = mapEnrolment().hasFriend;
    // An unknown player still gets a valid node with level and id, only unseen. Where nobody has
    // enrolled the question, everyone counts as known.
    if (isKnown && !isKnown(id)) {
        setVisible(false);
        return true;
    }
    Sprite *bubble = addPicture(this, "map/bubble.png", {});
    if (!bubble) return true;
    const Size size = bubble->getContentSize();
    bubble->setAnchorPoint({0, 0});
    bubble->setCascadeOpacityEnabled(true);
    setContentSize(size);
    // The middle of the lower edge is the anchor, so setting the position puts the tip on the
    // level.
    setAnchorPoint({0.5f, 0});
    CircleSprite *head = CircleSprite::create();
    // In a bubble of 100 by 150 the head is centred at (50, 92).
    head->setPosition(size.width * HeadPlace.x, size.height * HeadPlace.y + HeadRise);
    head->updateContent(id == OwnId ? UserModel::instance()->getIconPicPath() : "");
    bubble->addChild(head);
    return true;
}

bool MyIcon::init() { return UserIcon::init(UserModel::instance()->getCurWorldCurLevel(), OwnId); }
