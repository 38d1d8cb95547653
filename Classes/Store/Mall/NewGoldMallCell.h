#pragma once

#include "Scene/VideoRequest.h"
#include "platform/scene/ScrollView.h"

#include <string>

class Label;
class SimpleButton;
class Sprite;

// A row of the gold mall: a gift pack with its goods, or some gold for money or for a video.
class NewGoldMallCell : public Node {
public:
    static NewGoldMallCell *create(ScrollView *view, const std::string &productId); // null for an unknown product
    bool init(ScrollView *view, const std::string &productId);
    bool getIsBig() const { return isBig_; }
    static float rowHeight(const std::string &productId);

    void addBigCellCommodity(const std::string &productId);
    void addSmallCellCommodity(const std::string &productId);
    void addVideoAdsCellCommodity(const std::string &productId);
    void onBuyButtonPressed(Ref *sender);

private:
    void addGold(Vec2 board, Vec2 picture, float scale);
    void onVideoEnded(bool watched);

    std::string productId_;
    int gold_ = 0;
    bool isBig_ = false;
    // Below this cell.
    Sprite *background_ = nullptr;
    SimpleButton *buyButton_ = nullptr;
    Label *price_ = nullptr;
    VideoRequest video_{MallVideo, [this](bool watched) { onVideoEnded(watched); }};
};
