/*
 * Builds boosters from one table and keeps what they share: the count on the badge, the number of
 * uses and the payment. create and createGuidePower find the row of an id and call its maker, and
 * init reads the same row for the sound and the text. hasStock tells whether a use may go ahead,
 * and charge pays for it, from the temporary count before the player's stock, and then redraws the
 * number.
 */
#include "Boosters/BaseGamePower.h"

#include "App/PowerModel.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Boosters/GamePowerBoard.h"
#include "Boosters/GuidePowers.h"
#include "Engine/PopupMessage.h"
#include "Level/BoardPlayModel.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr char PaidEvent[] = "EventPlatformPaymentFinished";
constexpr Vec2 CountPlace{130, 20};
constexpr float CountSize = 50, CountWidth = 35;
constexpr TextStyle CountText{
    .size = 25, .text = {254, 249, 211, 255}, .line = {13, 65, 199, 255}, .outline = 1, .spacing = -2, .number = true};

template <class Power> BaseGamePower *make() { return createRef<Power>(); }

struct PowerRow {
    int id;
    BaseGamePower *(*create)(), *(*createGuide)();
    const char *sound, *shortDesc;
};
constexpr PowerRow Powers[] = {
    {0, make<LockGamePower>, nullptr, "ExtraMoves.mp3", "power_locked_short"},
    {BoosterBar::SpoonId, make<SpoonGamePower>, make<SpoonGuidePower>, "JellySpoon.mp3", "spoon_desc_short"},
    {PlusOneGamePower::Id, make<PlusOneGamePower>, make<PlusOneGuidePower>, "SweetJuice.mp3", "plus_one_desc_short"},
    {BoosterBar::CrossBombId, make<CrossBombGamePower>, make<CrossBombGuidePower>, "BombUse.mp3",
     "cross_bomb_desc_short"},
    {BoosterBar::StormId, make<StormGamePower>, make<StormGuidePower>, "LollipopUse.mp3", "storm_desc_short"},
    {BoosterBar::FiveMovesId, make<PlusStepGamePower>, nullptr, "Add5Use.mp3", "step_five_desc_short"},
    {BoosterBar::GloveId, make<GloveGamePower>, make<GloveGuidePower>, "ExtraMoves.mp3", "power_locked_short"},
};

const PowerRow *rowOf(int id) {
    const auto found = std::ranges::find(Powers, id, &PowerRow::id);
    return found == std::end(Powers) ? nullptr : found;
}

Sprite *addBadge(Node *parent, const char *picture) {
    Sprite *badge = addPicture(parent, picture, CountPlace);
    fitWidth(badge, CountSize);
    return badge;
}

} // namespace

BaseGamePower *BaseGamePower::create(int id) {
    const PowerRow *row = rowOf(id);
    return row ? row->create() : nullptr;
}

BaseGamePower *BaseGamePower::createGuidePower(int id) {
    const PowerRow *row = rowOf(id);
    return row && row->createGuide ? row->createGuide() : nullptr;
}

// The payment observer holds a bare pointer to this object, so it has to go when the object does.
BaseGamePower::~BaseGamePower() { Director::instance().events().ignoreAll(this); }

bool BaseGamePower::init(int id) {
    const PowerRow *row = rowOf(id);
    if (!row || !PowerTray::init(GamePower, id)) return false;
    consumeThreshold_ = PowerModel::instance()->getGamePowerData(id)->getConsumeThreshold();
    sound_ = std::string("Music/Effect/") + row->sound;
    shortDesc_ = gameText(row->shortDesc);
    // Id 0 is the locked place. It gets neither badge nor label, and updatePowerNum turns back for
    // it.
    if (id != 0) addCount();
    return true;
}

void BaseGamePower::addCount() {
    addBadge(content(), "Powers/power_add.png"); // the number covers it while there is one
    countBadge_ = addBadge(content(), "Powers/power_num_board.png");
    countLabel_ = addText(content(), "", CountPlace, CountText);
    updatePowerNum();
    Director::instance().events().observe(this, PaidEvent, [this](Ref *) { updatePowerNum(); });
}

void BaseGamePower::updatePowerNum(int underway) {
    if (getPowerID() == 0) return;
    // While there are temporary uses, only they are shown: with 2 temporary, 5 in stock and 1
    // under way the badge says 1.
    const int owned = tmpNum_ > 0 ? tmpNum_ : UserModel::instance()->getPowerNumIncludeLimited(getPowerID());
    const int count = owned - underway;
    showNumber(countLabel_, num2str(count), CountWidth);
    if (countLabel_) countLabel_->setVisible(count > 0);
    if (countBadge_) countBadge_->setVisible(count > 0);
    refresh();
}

bool BaseGamePower::hasStock(bool freeUse, bool stockCheck) const {
    // Both sources are added up here, so one use in either of them is enough.
    return freeUse || !stockCheck || tmpNum_ + UserModel::instance()->getPowerNumIncludeLimited(getPowerID()) > 0;
}

void BaseGamePower::charge(bool freeUse) {
    // Cleared first, so that the flag speaks for this use alone: it stays false for a free use and
    // for one paid from the temporary count.
    needRecord_ = false;
    if (freeUse) return;
    if (tmpNum_ > 0) {
        --tmpNum_;
    } else {
        needRecord_ = true;
        UserModel::instance()->usePower(getPowerID(), 1);
    }
    ++useCount_;
    updatePowerNum();
}

bool BaseGamePower::isReachConsumeThreshold() const {
    // charge does the counting, free uses excepted. With a threshold of 3, the third paid use
    // brings the count to 3 and the next attempt is stopped here, with a message. Call this only
    // when the player really tries to use the booster.
    if (BoardPlayModel::instance()->getIsCloseLimitPowerUser() || useCount_ < consumeThreshold_) return false;
    PopupMessage::show(gameText("power_consume_reach_threshold"));
    return true;
}

void BaseGamePower::playSound() const { SoundModel::instance()->playEffect(sound_); }

// Null while the booster has no parent or sits in some other kind of node.
GamePowerBoard *BaseGamePower::bar() const { return dynamic_cast<GamePowerBoard *>(getParent()); }
