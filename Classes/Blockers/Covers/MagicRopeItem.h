#pragma once

#include "App/Matrix.h"
#include "Items/BaseItem.h"
#include "platform/skeleton/Skeleton.h"

#include <array>
#include <functional>
#include <vector>

// A piece of a fuse that lies over several cells. Hits bring it closer to catching fire; fire runs along the fuse and
// frees its cells.
class MagicRopeItem : public BaseItem {
public:
    static MagicRopeItem *create(int code, int mapX, int mapY) { return createRef<MagicRopeItem>(code, mapX, mapY); }
    bool init(int code, int mapX, int mapY);
    bool getIsFirePoint() const { return isLit_; }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    float onDisposed(Ref *) override { return disposed(); }
    float onSpecialDisposed(Ref *) override { return disposed(); }
    float onShocked(Ref *) override { return disposed(); }

    float disposed(); // one hit
    void checkShock();
    void shockRope(int side);
    static void explode(); // all that is lit, with the ropes that it reaches
    static std::vector<Vec2> getFirePoints();
    static std::vector<std::vector<Vec2>> getExplodePoints(const std::vector<Vec2> &lit);
    float explodeWithDelay(float delay);
    float playExplodeAnimation();

protected:
    void build() override;
    bool reset(int code) override;

private:
    int hitsLeft() const;
    void playRibbons(const char *animation, bool loop = false);

    bool isLit_ = false;
    std::array<RefPtr<Skeleton>, 4> ribbons_; // below, left, above, right
    RefPtr<Skeleton> bow_;
};

// The cells that fire reaches at each step along ropes, those that burn already first. Only where `catches` says so.
std::vector<std::vector<Vec2>> ropeRings(const Matrix<int> &ropes, const std::vector<Vec2> &burning,
                                         const std::function<bool(Vec2)> &catches);
