#pragma once

#include "platform/scene/Layer.h"

// Keeps every touch from what lies below it. As a window it also dims the screen, holds content about the
// middle of the screen, answers the back key and closes by a short fade.
class ModalLayer : public Layer {
public:
    bool init();
    ~ModalLayer() override;
    void onExit() override;
    bool onTouchBegan(const Touch &) override { return true; }
    void onKeyReleased(KeyEvent &event) override; // nothing below hears of the back key

    ColorLayer *getMaskLayer() const { return mask_; }
    Node *getContentLayer() const { return content_; }

protected:
    static constexpr float LeaveTime = 0.2f;

    void buildWindow();
    void fadeMaskIn(int opacity, float delay = 0);
    void zoomContentIn();
    virtual void onBackPressed() {} // not while it closes
    // Fades out and goes. False when it is going already, or stands nowhere.
    bool leave();
    bool isLeaving() const { return leaving_; }

private:
    RefPtr<ColorLayer> mask_;
    RefPtr<Node> content_;
    bool leaving_ = false;
};
