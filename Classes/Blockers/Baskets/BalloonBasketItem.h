#pragma once

#include "Blockers/Baskets/BalloonSprite.h"
#include "Blockers/Baskets/BasketItem.h"

class BalloonWaterMark;

// Two by two cells with up to six balloons. A match beside it bursts one of its colour, anything else any one; the last
// one blows up the basket, which hits the whole window.
class BalloonBasketItem : public BasketItem {
public:
    static BalloonBasketItem *create(int code) { return createRef<BalloonBasketItem>(code); }
    // Baskets that are blowing up.
    static void clearDisposingBalloonBasket() { s_nDisposingBalloonBasket = 0; }
    static void addDisposingBalloonBasket() { ++s_nDisposingBalloonBasket; }
    static void subDisposingBalloonBasket();
    static bool hasDisposingBalloonBasket() { return s_nDisposingBalloonBasket > 0; }

    void setShockedByStorm(bool) override {}                  // storms leave it alone,
    void setShockedByStormWithColor(bool shocked, int color); // but for those that name a balloon
    void update(float dt) override;
    float onShocked(Ref *cause) override { return shocked(cause); }
    void initContent(Vec2 relative, LargeItem *mainPart) override;
    std::vector<Vec2> getItemRelativePosition() const override;

    float shocked(Ref *cause);
    float tryDropOneContent(int color); // -1: any
    int getShouldBombBalloonIndex(int color) const;
    bool isAllBalloonBomb() const;
    int getHitsTaken() const override;
    void updateBalloonContent(const std::vector<BalloonSpriteData> &balloons);
    const std::vector<RefPtr<BalloonSprite>> &getBalloonSprites() const { return balloons_; }
    void stopBasketSpine();
    void disposedGridEdges();
    void disposedOthers();

protected:
    bool reset(int code) override;

private:
    BalloonBasketItem &whole();
    void explode();
    void playBasketAnimation(const char *name);
    void playBasketShockAnimation();
    void playBasketBombAnimation();
    void playBombLight();
    void updateWaterMarkPos();

    static inline int s_nDisposingBalloonBasket = 0;

    Skeleton *basket_ = nullptr;            // child
    BalloonWaterMark *waterMark_ = nullptr; // child
    std::vector<RefPtr<BalloonSprite>> balloons_;
    std::vector<int> stormColors_;
};
