/*
 * Two switches for player settings, both driven by tables whose function pointers read and store
 * one setting each. A press works out the new state, changes the look and then goes through
 * turn(), which stores the state and shows a popup. They differ in where the present state comes
 * from: SwitchButton asks the setting, SwitchIcon looks at its own flag. Neither init reads the
 * setting, so the owner brings the look in line afterwards with showSetting() or setOn().
 */
#include "Engine/SwitchButton.h"

#include "App/GameModel.h"
#include "App/GameTextModel.h"
#include "App/SoundModel.h"
#include "Engine/PopupMessage.h"
#include "Engine/SimpleButton.h"

#include <iterator>

namespace {

// Plain function pointers accept lambdas without captures, which lets the tables below be
// constexpr. Both texts are keys that turn() hands to GameTextModel.
struct Setting {
    bool (*isOn)();
    void (*turn)(bool on);
    const char *offText, *onText;
    const char *icon; // of the older look
};

SoundModel &sound() { return *SoundModel::instance(); }

constexpr Setting Music = {[] { return sound().getMusicOn(); }, [](bool on) { sound().setMusicOn(on); }, "music_off",
                           "music_on", "UI/setting_music.png"};
constexpr Setting Effects = {[] { return sound().getSoundEffectOn(); }, [](bool on) { sound().setSoundEffectOn(on); },
                             "effect_off", "effect_on", "UI/setting_sound_effect.png"};
constexpr Setting Vibration = {[] { return sound().getVibrateOn(); }, [](bool on) { sound().setVibrateOn(on); },
                               "vibrate_off", "vibrate_on", nullptr};
constexpr Setting Notifications = {[] { return GameModel::instance()->getNotificationOn(); },
                                   [](bool on) { GameModel::instance()->setNotificationOn(on); }, "notification_off",
                                   "notification_on", "UI/setting_notification.png"};

// By category.
constexpr Setting ButtonSettings[] = {Music, Effects, Vibration};
// Category 2 differs from ButtonSettings, so a number can't be carried over from one class to the
// other. A row here needs an icon, which Vibration lacks.
constexpr Setting IconSettings[] = {Music, Effects, Notifications};

void turn(const Setting &setting, bool on) {
    setting.turn(on);
    PopupMessage::show(GameTextModel::instance()->getText(on ? setting.onText : setting.offText));
}

} // namespace

SwitchButton *SwitchButton::create(int category, const std::string &onPicture, const std::string &offPicture) {
    return createRef<SwitchButton>(category, onPicture, offPicture);
}

bool SwitchButton::init(int category, const std::string &onPicture, const std::string &offPicture) {
    // category_ later indexes the table unchecked, so a number outside 0 to 2 has to fail here.
    if (category < 0 || category >= int(std::size(ButtonSettings))) return false;
    category_ = category;
    setButtonRes(onPicture, offPicture);
    button_ = SimpleButton::create(
        onPicture, [this](Ref *sender) { onButtonPressed(sender); }, SimpleButton::Swallow);
    if (!button_) return false;
    addChild(button_);
    return true;
}

// Stores the names and no more; the button keeps its present picture until the next setOn().
void SwitchButton::setButtonRes(const std::string &onPicture, const std::string &offPicture) {
    onPicture_ = onPicture;
    offPicture_ = offPicture;
}

void SwitchButton::setOn(bool on) {
    const std::string &picture = on ? onPicture_ : offPicture_;
    button_->setDisplayFrames(picture, picture);
}

void SwitchButton::showSetting() { setOn(ButtonSettings[category_].isOn()); }

void SwitchButton::onButtonPressed(Ref *) {
    const Setting &setting = ButtonSettings[category_];
    // Taken from the stored setting, so a look that setOn() changed on its own can't send the
    // press the wrong way.
    const bool on = !setting.isOn();
    setOn(on);
    turn(setting, on);
}

SwitchIcon *SwitchIcon::create(int category) { return createRef<SwitchIcon>(category); }

bool SwitchIcon::init(int category) {
    if (category < 0 || category >= int(std::size(IconSettings))) return false;
    category_ = category;
    button_ = SimpleButton::create(
        IconSettings[category].icon, [this](Ref *sender) { onButtonPressed(sender); }, SimpleButton::Swallow);
    closedFlag_ = Sprite::create("UI/setting_close_flag.png");
    if (!button_ || !closedFlag_) return false;
    addChild(button_);
    closedFlag_->setPosition(80, 20);
    closedFlag_->setVisible(false);
    button_->addChild(closedFlag_);
    return true;
}

void SwitchIcon::setOn(bool on) { closedFlag_->setVisible(!on); }

void SwitchIcon::onButtonPressed(Ref *) {
    // A visible flag means off, so this press turns the setting on. After init the flag is hidden,
    // which counts as on.
    const bool on = closedFlag_->isVisible();
    setOn(on);
    turn(IconSettings[category_], on);
}
