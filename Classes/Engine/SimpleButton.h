#pragma once

#include "Engine/ButtonSprite.h"
#include "platform/scene/Label.h"
#include "platform/scene/Layer.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

// The game's push button: a picture, a pair of pictures or a skin, with a caption. Its anchor is its middle.
// Names such as "UI/Button/green_big_btn.png" are no files: they choose a skin and its size.
class SimpleButton : public Layer {
public:
    using Callback = std::function<void(Ref *button)>;
    enum TouchMode { Swallow, PassOn }; // PassOn: a scroll view below sees the touch, and a drag is no click

    // Null when the face can't be made.
    static SimpleButton *create(const std::string &picture, Callback onClick, int touchMode);
    static SimpleButton *create(const std::string &normal, const std::string &pressed, Callback onClick, int touchMode);
    static SimpleButton *create(btnColor color, Size size, Callback onClick, int touchMode);
    // The same for an object that is made already, as subclasses do.
    bool initialize(const std::string &picture, Callback onClick, int touchMode);
    bool initialize(const std::string &normal, const std::string &pressed, Callback onClick, int touchMode);
    bool initialize(btnColor color, Size size, Callback onClick, int touchMode);
    static bool getButtonAtt(const std::string &name, Size &size, btnColor &color); // is it a skin's name?

    // Children go into the container, which follows the press.
    using Layer::addChild;
    void addChild(Node *child) override;

    // Captions and overlays. Positions are parts of the size.
    void setLabel(const std::string &text, const FontConfig &font, Color textColor, Color outlineColor, Vec2 place);
    void setLabel(const std::string &text, const std::string &tenDigits, Vec2 place, float scale); // a picture of them
    void enableLabelShadowEffect(Color color, Vec2 offset);
    void addTextToIcon(const std::string &picture, Vec2 position); // in place of the one before
    void addSpecialTextToIcon(const std::string &picture);

    // Looks and state.
    void setDisplayFrames(const std::string &normal, const std::string &pressed);
    void setDisplayFrames(btnColor color, Size size);
    void setDisabled(bool disabled, bool lookOnly);
    void setVibrate(bool on); // a wobble that asks for attention
    void checkVibrate();
    void vibrateOnce();
    void setExpectedSize(Size size);
    void setNormalState();
    void setPressedState();

    void setPressEvent(Callback onClick);
    void setTouchCallback(std::function<void()> onClick) { touchCallback_ = std::move(onClick); }
    void setOnPressedStateCallback(Callback call) { onPressedState_ = std::move(call); }
    void setOnNormalStateCallback(Callback call) { onNormalState_ = std::move(call); }

    Sprite *getSprite() const { return sprite_; }
    void setSprite(Sprite *sprite) { sprite_ = sprite; }
    ButtonSprite *getBtnSprite() const { return skin_; }
    void setBtnSprite(ButtonSprite *skin) { skin_ = skin; }
    Label *getContentLable() const { return caption_; }
    void setContentLable(Label *label) { caption_ = label; }
    Label *getContentBMFontLabel() const { return digits_; }
    void setContentBMFontLabel(Label *label) { digits_ = label; }
    Node *getContainer() const { return container_; }
    int getButtonMode() const { return mode_; }
    float getTouchAreaScaleX() const { return touchAreaScale_.x; }
    void setTouchAreaScaleX(float scale) { touchAreaScale_.x = scale; }
    float getTouchAreaScaleY() const { return touchAreaScale_.y; }
    void setTouchAreaScaleY(float scale) { touchAreaScale_.y = scale; }
    void setTouchAreaScale(float scale) { touchAreaScale_ = {scale, scale}; }
    float getPressScale() const { return pressScale_; }
    void setPressScale(float scale) { pressScale_ = scale; }
    bool getEnable() const { return enable_; }
    void setEnable(bool on) { enable_ = on; }
    bool isEnabled() const { return enable_; }
    void setEnabled(bool on) { enable_ = on; }
    const std::string &getAudioFile() const { return audioFile_; }
    void setAudioFile(const std::string &file) { audioFile_ = file; }
    Rect getTouchRect() const { return touchRect_; }
    void setTouchRect(Rect rect) { touchRect_ = rect; } // an area of its own, in the button's space
    int getTouchPriority() const { return touchPriority_; }
    void setTouchPriority(int priority) { touchPriority_ = priority; }

    virtual bool touchInsideButton(const Touch &touch) const;
    void onEnter() override;
    bool onTouchBegan(const Touch &touch) override;
    void onTouchMoved(const Touch &touch) override;
    void onTouchEnded(const Touch &touch) override;
    void onTouchCancelled(const Touch &touch) override;
    std::string describe() const override;

private:
    enum class State { Idle, Pressing, Held, Releasing };
    bool build(Node *face, Callback onClick, int touchMode);
    void fit(Node *face, Size size);
    bool hasTwoPictures() const { return !pressed_.empty() && pressed_ != normal_; }
    void showGrey(bool grey);
    void spring(Color tint, Vec2 scale, State then, bool wobbleAfter);
    void rest();
    Action *squash(float time);

    // In the container.
    RefPtr<Sprite> sprite_;
    RefPtr<ButtonSprite> skin_;
    RefPtr<Label> caption_, digits_;
    RefPtr<Node> container_;

    int mode_ = Swallow, touchPriority_ = 0;
    Vec2 touchAreaScale_{1, 1}, restScale_{1, 1};
    float pressScale_ = 0.8f;
    Rect touchRect_;
    bool enable_ = true, wobble_ = false, moved_ = false;
    State state_ = State::Idle;
    std::string audioFile_, normal_, pressed_;
    Color captionOutline_;
    Vec2 touchStart_;
    Callback onClick_, onPressedState_, onNormalState_;
    std::function<void()> touchCallback_;
    std::optional<std::int64_t> lastClick_; // monotonic milliseconds
};
