#pragma once

#include "platform/scene/Layer.h"

// Keeps every touch from what lies below it. As a window it also dims the screen, holds content about the
// middle of the screen, answers the back key and closes by a short fade. Content that is taller than the
// screen is made smaller.
class ModalLayer : public Layer {
public:
    bool init();
    ~ModalLayer() override;
    void onEnter() override;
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
    // Where a point of the screen, from its middle, lies in the content as it was made to fit.
    Vec2 toContent(Vec2 place) const;

private:
    void fitContent();
    RefPtr<ColorLayer> mask_;
    RefPtr<Node> frame_, content_; // the frame fits the content in, which is free to zoom and bounce
    bool leaving_ = false;
};
