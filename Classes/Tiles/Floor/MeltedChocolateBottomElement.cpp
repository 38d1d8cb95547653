/*
 * Shows a chocolate puddle that one clearing removes. Both clearing calls end in doDisposed, which
 * leaves the tile at once but keeps the node until its splash has played. They return 0, so the
 * caller is given no time to wait for.
 */
#include "Tiles/Floor/MeltedChocolateBottomElement.h"

#include "App/ItemCodes.h"
#include "App/Utility.h"
#include "platform/action/Actions.h"

namespace {

constexpr int Code = 540;
constexpr int PuddleZ = -9;
constexpr float PuddleScale = 0.5f, SplashScale = 1.3f;
constexpr int FirstSplash = 6, LastSplash = 12;
constexpr float SplashFrame = 0.05f, SplashTime = SplashFrame * (LastSplash - FirstSplash + 1), FadeTime = 0.2f;
constexpr char PuddlePicture[] = "melted_chocolate_item.png";
constexpr char SplashPictures[] = "action_nutella_blast_%d.png";

} // namespace

MeltedChocolateBottomElement *MeltedChocolateBottomElement::create(int type, int code, bool mainBoard) {
    return createRef<MeltedChocolateBottomElement>(type, code, mainBoard);
}

bool MeltedChocolateBottomElement::init(int type, int code, bool mainBoard) {
    if (type != MeltedChocolateFloor || code != Code) return false;
    BaseBottomElement::init(type, code, mainBoard);
    // The sheet has to be loaded first, as the puddle picture is named as a frame without a
    // folder.
    FrameCache::loadSheet("Item/nutella/nutella_item.plist");
    addContentSprite(Sprite::create(PuddlePicture));
    updateContent();
    return true;
}

void MeltedChocolateBottomElement::updateContent() {
    displayBottomEffect();
    if (contentSprite_) contentSprite_->setScale(PuddleScale);
    setLocalZOrder(PuddleZ);
}

float MeltedChocolateBottomElement::onDisposed(Ref *) {
    doDisposed();
    return 0;
}

float MeltedChocolateBottomElement::onDisposedForGuideBoard(DemoBoard *board) {
    if (board) doDisposed();
    return 0;
}

void MeltedChocolateBottomElement::doDisposed() {
    // A demo board gets the pictures only, without score or goal.
    if (getIsMainBoard()) {
        addScoreForBottomElement(this);
        countTowardGoal(Code);
    }
    if (contentSprite_) contentSprite_->runAction(act::sequence({act::fadeOut(FadeTime), act::hide()}));
    if (Action *film = Utility::getFrameAnimate(SplashPictures, FirstSplash, LastSplash, SplashFrame, 1)) {
        Sprite *splash = Sprite::create();
        splash->setPosition(CellMiddle);
        splash->setScale(SplashScale);
        addChild(splash, 1);
        splash->runAction(film);
    }
    detachFromTile();
    // Frames 6 to 12 are 7 frames of 0.05 s, so the node goes after 0.35 s, when the fade of 0.2 s
    // is over. The splash is its child and goes with it.
    runAction(act::sequence({act::wait(SplashTime), act::removeSelf()}));
}
