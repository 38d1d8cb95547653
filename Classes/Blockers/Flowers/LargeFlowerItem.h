#pragma once

#include "Items/LargeItem.h"
#include "platform/scene/Clipping.h"
#include "platform/scene/ParticleSystem.h"
#include "platform/skeleton/Armature.h"

#include <vector>

// A lotus in a pond, over 2 x 2 cells. Its code's last digit counts the hits until it blooms: codes from 430 then send
// out boost cells, those from 440 spirits, which hit what the level's goals want.
class LargeFlowerItem : public LargeItem {
public:
    static LargeFlowerItem *create(int code) { return createRef<LargeFlowerItem>(code); }
    static bool isBlooming() { return blooming_.isHeld(); } // until all that it does has happened

    // One hit, on whichever part; the seconds to wait. Without `onLevelBoard` nothing counts or leaves the flower.
    float shocked(Vec2 world, Node *effects, bool onLevelBoard);

    void initContent(Vec2 relative, LargeItem *mainPart) override;
    void updateContent() override;
    std::vector<Vec2> getItemRelativePosition() const override { return {{0, 0}, {0, 1}, {1, 0}, {1, 1}}; }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    float onDisposed(Ref *cause) override { return onShocked(cause); }
    float onShocked(Ref *cause) override;
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;
    // What the bloom does (LargeFlowerBloom.cpp); the seconds until it is over.
    float disposeToCreateBoosters();
    float disposeToDisposeOthers();

protected:
    void build() override;

private:
    int getLevel() const { return itemCode_ % 10; }
    float bloom(Node *effects, bool onLevelBoard);

    // Looks (LargeFlowerLooks.cpp).
    void updateFrogStatus();
    void updateLeavesStatus();
    void plantGrass();
    void emitParticle(Vec2 world, Node *effects) const;
    void runFlowerGrowAnimation(bool withSound);
    void runElementGrowUpAction(Sprite *sprite, float scale);
    void runWaterWaveAnimation(Vec2 point);
    void runFlowerDisposeAnimation(Node *effects, bool withSound);

    static inline Gate blooming_;

    RefPtr<Sprite> pool_;
    float poolScale_ = 1; // everything else is scaled by it too
    RefPtr<ParticleSystem> star_;
    std::vector<RefPtr<Armature>> grass_;
    std::vector<RefPtr<Sprite>> leaves_;
    RefPtr<Armature> frog_;
    RefPtr<ClippingNode> water_; // ripples show only inside the pond
};
