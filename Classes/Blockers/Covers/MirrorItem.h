#pragma once

#include "App/ItemCodes.h"
#include "Items/DropAbleAndNearByItem.h"
#include "Match/DropLockItemManager.h"
#include "platform/skeleton/Skeleton.h"

#include <map>
#include <memory>
#include <vector>

// Falls and is swapped like a piece. When a piece beside it is cleared it turns into one of that colour. Those that
// begin together let their cells fall together, once the last has turned.
class MirrorItem : public DropAbleAndNearByItem {
public:
    static MirrorItem *create(int code = MirrorCode) { return createRef<MirrorItem>(code); }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return true; }
    bool canBeDisposed() const override { return false; }
    float onCleared(Ref *) override { return 0; }
    void disposeItem(Ref *) override {}
    Vec2 getNearByDisposeOffset() const { return nearByDisposeOffset_; }
    void setNearByDisposeOffset(Vec2 offset) { nearByDisposeOffset_ = offset; }

    void updateContent() override;
    void showSelectStatus() override;
    void stopSelectStatus() override;
    void onNearByNormalItem(int color, Vec2 offset, bool) override;
    void onFreed(FreedFrom from) override;
    void setAsNewFreed();
    static void clearSimultaneouslyDisposeInfo() { s_simultaneouslyDisposeInfoMap.clear(); }

protected:
    void build() override;
    bool reset(int code) override;

private:
    struct Turning {
        Vec2 cell;
        std::unique_ptr<DropLock> lock;
        bool done = false;
    };
    void playDisposeAnimation(int color, Vec2 offset);
    void count();
    void turnInto(int color);
    static void settle(long frame, Vec2 cell);

    static inline std::map<long, std::vector<Turning>> s_simultaneouslyDisposeInfoMap; // by the frame it began in

    Vec2 nearByDisposeOffset_;
    bool isChanging_ = false, isNewFreed_ = false;
    RefPtr<Skeleton> mirror_, light_;
};
