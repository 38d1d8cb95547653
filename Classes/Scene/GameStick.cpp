/*
 * Draws the top bar with its star progress, and tells other parts where their pieces stand in
 * world space. Progress is kept in stars here and turned into percent just before it reaches
 * StarProgressBar. A score event leads to updateStarProgress, which reads the star level from
 * WinConditionManager and starts a StarProgressTo action towards it. setPercentage does the
 * visible work: it fills the bar, lights the stars, and plays sound and sparkle when a star is
 * crossed. Missing pictures leave out parts, not the bar itself.
 */
#include "Scene/GameStick.h"

#include "App/MobileDevice.h"
#include "App/SoundModel.h"
#include "Engine/ParticleManager.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"
#include "platform/base/Format.h"

#include <cmath>

namespace {

constexpr float Width = 720, Height = 260, HeightWithNotch = 310;

// In the bar's space.
constexpr Vec2 CharacterPlace{Width / 2 - 245, 130}, StepPlace{Width / 2 + 265, 120}, TargetPlace{Width / 2 + 45, 120},
    GiftPlace{250, 50};

constexpr TextStyle LevelText{24, {243, 235, 212, 255}, {64, 74, 189, 255}, 2, 0, 70, true};
constexpr TextStyle ScoreText{24, Color::White, {244, 147, 12, 255}, 2, 2, 0, true};

constexpr float StarPlaces[] = {0, 108, 214}; // on the star bar, from its middle

// The bar's share at whole stars, and how much a star adds from there.
struct Section {
    float start, slope;
};
// One star fills half of the bar, since the first star sits in its middle. For example 1.5 stars
// give 50 + 25 * 0.5 = 62.5, and 2.5 stars give 75 + 25.5 * 0.5 = 87.75.
constexpr Section Sections[] = {{0, 50}, {50, 25}, {75, 25.5f}, {100, 25}};

float barPercent(float stars) {
    // The clamp keeps the index inside the table. From 3 stars on the last section simply goes on,
    // so 3.2 gives 105.
    const int section = std::clamp(int(std::floor(stars)), 0, 3);
    return Sections[section].start + Sections[section].slope * (stars - float(section));
}

// An exact whole number counts as passed.
int starsPassed(float stars) { return int(std::ceil(double(stars) + 1e-10)); }

} // namespace

StarProgressBar *StarProgressBar::create() { return createRef<StarProgressBar>(); }

bool StarProgressBar::init() {
    bar_ = ProgressBar::createBar(Sprite::create("game/star_progress_bar.png"));
    if (!bar_) return false;
    bar_->setPosition(bar_->getContentSize().half());
    setContentSize(bar_->getContentSize());
    setAnchorPoint({0.5f, 0.5f});
    addChild(bar_);
    return true;
}

void StarProgressBar::setPercentage(float percent) {
    percentage_ = percent;
    // bar_ needs no null check, because init fails without it.
    bar_->setPercentage(percent);
}

GameStick *GameStick::create() { return createRef<GameStick>(); }

// The score observer captures this, so it has to go before the object does.
GameStick::~GameStick() { Director::instance().events().ignoreAll(this); }

bool GameStick::init() {
    const bool notch = MobileDevice::isIPhoneX();
    setContentSize({Width, notch ? HeightWithNotch : Height});
    setAnchorPoint({0.5f, 1});
    topBoard_ = addPicture(this, notch ? "game/iphoneX/top_board.png" : "game/top_board.png", {Width / 2, 0});
    // This still counts as success: the places depend on the size set above, and the other methods
    // check for the parts that are missing.
    if (!topBoard_) return true;
    topBoard_->setAnchorPoint({0.5f, 0});
    const Size top = topBoard_->getContentSize();
    addPicture(topBoard_, "game/info_board.png", {top.width / 2 + 115, 130});

    levelLabel_ = addText(this, formatText("LV.%d", BoardPlayModel::instance()->getCurLevel()),
                          {top.width / 2, top.height / 2 + 2}, LevelText);
    scoreLabel_ = addText(topBoard_, "", {top.width / 2 - 5, 42.5f}, ScoreText);
    progressBackground_ = addPicture(topBoard_, "game/star_progress_bar_bg.png", {top.width / 2 + 108, 42.5f});
    // Hiding the background also hides the bar and the stars that are added to it below.
    for (Node *unseen :
         {static_cast<Node *>(levelLabel_), static_cast<Node *>(scoreLabel_), static_cast<Node *>(progressBackground_)})
        if (unseen) unseen->setVisible(false);

    progressBar_ = progressBackground_ ? StarProgressBar::create() : nullptr;
    if (!progressBar_) return true;
    const Vec2 middle = progressBackground_->getContentSize().half();
    progressBar_->setPosition(middle);
    progressBackground_->addChild(progressBar_);
    for (std::size_t i = 0; i < stars_.size(); ++i) {
        starBackgrounds_[i] = addPicture(progressBackground_, "game/star_bg.png", middle + Vec2(StarPlaces[i], 0), 1);
        stars_[i] = addPicture(progressBackground_, "game/star.png", middle + Vec2(StarPlaces[i], 0), 1);
    }
    // Puts out all three stars and empties the bar. From 0 to 0 there is no sound.
    setPercentage(0);
    Director::instance().events().observe(this, "EventGameScoreUpdated",
                                          [this](Ref *) { updateStarProgress(nullptr); });
    return true;
}

void GameStick::setPercentage(float stars) {
    const float before = percentage_;
    percentage_ = stars;
    if (!progressBar_) return;
    // Star i lights at i + 1 whole stars, so exactly 2.0 lights the first two. Falling values put
    // stars out again.
    for (std::size_t i = 0; i < stars_.size(); ++i)
        if (stars_[i]) stars_[i]->setVisible(stars >= float(i + 1));
    progressBar_->setPercentage(barPercent(stars));
    // Goes on only when a whole star is crossed upwards: 0.9 counts as 1 and 1.0 as 2, while 1.0
    // to 1.3 stays at 2. A start from 0 is silent as well, however far it jumps.
    if (before == 0 || starsPassed(before) >= starsPassed(stars)) return;

    SoundModel::instance()->playStarEffect(int(std::floor(stars)));
    // From 1.7 to 2.1 this is 2 - 1 = 1, the second star, while the sound above gets 2. Once
    // before is above 3 the index passes the end of the array, which the next check catches.
    const auto reached = std::size_t(std::ceil(before)) - 1;
    if (reached >= stars_.size() || !stars_[reached] || !stars_[reached]->isVisible()) return;
    ParticleSystem *sparkle = ParticleManager::getInstance()->getParticleObject("Effect/starProgress.plist");
    if (!sparkle) return;
    sparkle->setAutoRemoveOnFinish(true);
    sparkle->setEmissionRate(32767); // all at once
    sparkle->setPositionType(ParticleSystem::Relative);
    sparkle->setPosition(stars_[reached]->getPosition());
    progressBackground_->addChild(sparkle, 1);
}

void GameStick::updateStarProgress(Ref *) {
    setPercentageWithAnimation(WinConditionManager::instance()->getStarLevel());
}

void GameStick::setPercentageWithAnimation(float stars) {
    // Old and new value are the same here, so this redraws the bar and the stars without sound or
    // sparkle.
    setPercentage(percentage_);
    // A progress still running would pull towards its old goal. percentage_ keeps the point it had
    // reached, and the new action starts from there.
    stopAllActions();
    // The first value is the distance to go, such as 0.5 from 1.2 to 1.7 stars, and is positive in
    // either direction.
    runAction(StarProgressTo::create(std::abs(stars - percentage_), stars));
}

Vec2 GameStick::getCharacterWorldPosition() const { return convertToWorldSpace(CharacterPlace); }
Vec2 GameStick::getStepBoardWorldPosition() const { return convertToWorldSpace(StepPlace); }
Vec2 GameStick::getTargetBoardWorldPosition() const { return convertToWorldSpace(TargetPlace); }
Vec2 GameStick::getAdGiftBoxWorldPosition() const { return convertToWorldSpace(GiftPlace); }

Vec2 GameStick::getStartWolrdPosition(int star) const {
    if (star < 1 || star > int(stars_.size()) || !progressBackground_) return {};
    const Vec2 middle = progressBackground_->getContentSize().half();
    // StarPlaces are offsets on the star bar, so the point is converted by the background and not
    // by this node.
    return progressBackground_->convertToWorldSpace(middle + Vec2(StarPlaces[star - 1], 0));
}
