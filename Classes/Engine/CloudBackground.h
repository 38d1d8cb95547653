#pragma once

#include "platform/scene/Label.h"
#include "platform/scene/Layer.h"

#include <array>
#include <string>
#include <vector>

class Sprite;

// A hint in a bubble, with a button under the text if wanted. The cloud itself is animated but never seen:
// its layer has scale 0.
class CloudBackground : public Layer {
public:
    static CloudBackground *create(const std::string &text, float sizeScale, bool animate, Node *button = nullptr,
                                   bool otherPictures = false); // null when a picture is missing
    bool init(const std::string &text, float sizeScale, bool animate, Node *button, bool otherPictures);
    ~CloudBackground() override;

    void playPresentationAnimation();
    void playContentAnimation(); // the next texts, if it plays by itself
    void playBreathAnimation() {}
    void exitWithAnimation(); // posts "event_cloud_exit_end" and goes; "event_cloud_exit" asks all bubbles for it
    void playExitAnimation(); // hides instead
    void setIgnoreExitEvent();
    void onCloseButtonPressed(Ref *) {}

    void setText(const std::string &text);
    void setTextScale(float scale);
    void setArrowVisible(bool visible);
    void setCloudOpacity(float opacity);

    Label *getLabel() const { return label_; }
    Node *getContentLayer() const { return content_; }
    Node *getBGLayer() const { return cloud_; }
    float getSizeScale() const { return sizeScale_; }
    std::vector<std::string> &getVecTexts() { return texts_; } // pages, for playing by itself
    bool getAutoPlayExit() const { return autoPlayExit_; }
    void setAutoPlayExit(bool on) { autoPlayExit_ = on; }
    bool getSwallowEvent() const { return swallowEvent_; }
    void setSwallowEvent(bool on) { swallowEvent_ = on; }
    bool getJudgeExit() const { return judgeExit_; }
    void setJudgeExit(bool on) { judgeExit_ = on; }
    bool getExitWhenTouch() const { return exitWhenTouch_; }
    void setExitWhenTouch(bool on) { exitWhenTouch_ = on; }

    void onEnter() override;
    bool onTouchBegan(const Touch &touch) override;
    bool onTouchBeginCallback(const Touch &touch);
    void onKeyReleased(KeyEvent &event) override;

private:
    bool buildCloud(bool otherPictures);
    Vec2 puffPlace(int index) const;
    bool scatter(bool forGood); // false when it is going already
    void playDieOut();
    void fitText(float scale);

    RefPtr<Label> label_;
    RefPtr<Node> content_, cloud_;
    RefPtr<Sprite> shadow_, arrow_;
    std::array<RefPtr<Sprite>, 5> puffs_;
    float sizeScale_ = 1;
    std::vector<std::string> texts_;
    std::string text_;
    bool autoPlayExit_ = false, swallowEvent_ = false, judgeExit_ = false, exitWhenTouch_ = false;
    bool animate_ = false, exiting_ = false;
    int textIndex_ = 0;
};
