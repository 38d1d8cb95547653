/*
 * Sends a gift box flying from one place in a level to another, where it rocks until the player
 * opens it by watching a video. drop makes the box and starts its flight, onAnimFinished lets it
 * take touches, onTouchBegan asks for the video, and onVideoEnded gives the reward and removes the
 * box. The reward is drawn by weight from the list for this video.
 */
#include "Store/Offers/ADGiftBox.h"

#include "App/BIModel.h"
#include "App/Utility.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/ScaleSteps.h"
#include "Engine/Show.h"
#include "Level/EmitProbRule.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Store/Advertising/VideoAdvertisementModel.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/scene/ParticleSystem.h"

namespace {

constexpr int Depth = 33;
constexpr float SmallScale = 0.15f, ParticleScale = 1.5f, FlightTime = 0.8f;
constexpr ScaleStep Pops[] = {
    {0.1f, 0.33f, 0.33f}, {0.1f, 0.27f, 0.27f}, {0.1f, 0.33f, 0.33f}, {0.1f, 0.27f, 0.27f}, {0.1f, 0.3f, 0.3f}};
constexpr float TurnTime = 0.1f, Turn = 5, RestTime = 2;
constexpr int FirstRare = 13, LastRare = 15;
constexpr float RareWeight = 2, Weight = 50;

// A free function that uses nothing of the box, so it does not depend on one being there.
void givePresent() {
    const std::vector<PropertyData> rewards = VideoAdvertisementModel::instance()->getRewards(LevelGiftVideo);
    // With nothing drawn, neither the reward window nor the finishing event follows.
    if (const int drawn = ADGiftBox::drawReward(rewards); drawn != -1)
        RewardObtainWindow::present({rewards[std::size_t(drawn)]}, {},
                                    [](Ref *) { Director::instance().events().post("EventAdGiftBoxFinished"); });
}

} // namespace

void ADGiftBox::drop(Node *level, Vec2 from, Vec2 to) {
    VideoAdvertisementModel *videos = VideoAdvertisementModel::instance();
    if (!videos->isShowAdGiftBox()) return;
    videos->setIsGenerateADGiftBox(true);
    const RefPtr<ADGiftBox> box = create();
    box->setPosition(from);
    box->setScale(SmallScale);
    level->addChild(box, Depth);
    // A plain pointer, because the box holds the action: a counted reference inside it would keep
    // the box alive through itself.
    ADGiftBox *self = box.get(); // whose action it is
    // It swells and shrinks where it starts, then flies, and can be opened only at the end.
    box->runAction(act::sequence({scaleSteps(Pops), act::easeCubicOut(act::moveTo(FlightTime, to)),
                                  act::call([self] { self->onAnimFinished(); })}));
}

bool ADGiftBox::init() {
    setContentSize({}); // it turns about its own middle, not the screen's
    if (ParticleSystem *glitter = addParticles(this, "UI/VideoAdvertisement/ads_gift_particle.plist", {}))
        glitter->setScale(ParticleScale);
    addPicture(this, "UI/VideoAdvertisement/ad_box5.png", {});
    lid_ = addPicture(this, "UI/VideoAdvertisement/ad_box4.png", {});
    setTouchEnabled(true);
    return true;
}

void ADGiftBox::onAnimFinished() {
    // A second call would start a second rocking on top of the first.
    if (ready_) return;
    ready_ = true;
    // The angles reached are 5, -5, 5 and 0, so the box is upright for the rest and does not drift
    // over the rounds.
    runAction(act::repeatForever(
        act::sequence({act::rotateBy(TurnTime, Turn), act::rotateBy(TurnTime, -2 * Turn),
                       act::rotateBy(TurnTime, 2 * Turn), act::rotateBy(TurnTime, -Turn), act::wait(RestTime)})));
}

bool ADGiftBox::onTouchBegan(const Touch &touch) {
    const Board *board = Board::instance();
    // Without a board the state is StateNone, which the next test turns down.
    const int state = board ? board->getStateMachine()->getCurState() : StateNone;
    if ((state != StateStable && state != StatePrompt) || !ready_ || !Utility::nodeTouched(lid_, touch)) return false;
    // Logged only when the request is accepted, but the touch counts as used either way.
    if (video_.ask(givePresent)) BIModel::instance()->logAdGiftBox();
    return true;
}

void ADGiftBox::onVideoEnded(bool watched) {
    // A video that was not watched leaves the box in place for another try.
    if (!watched) return;
    givePresent();
    // Comes last, because leaving the parent may destroy the box.
    removeFromParent();
}

int ADGiftBox::drawReward(const std::vector<PropertyData> &rewards) {
    // One weight for each reward in the same order, since the number drawn is an index into
    // rewards. A PropertyPower with ID 12 weighs 50, one with ID 13 weighs 2.
    std::vector<float> weights;
    for (const PropertyData &reward : rewards) {
        const bool rare =
            reward.getType() == PropertyPower && reward.getID() >= FirstRare && reward.getID() <= LastRare;
        weights.push_back(rare ? RareWeight : Weight);
    }
    return RANDOM_SELECT_ONE_BY_PROB(rewards, weights);
}
