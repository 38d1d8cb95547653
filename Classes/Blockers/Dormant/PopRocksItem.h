#pragma once

#include "Items/BaseItem.h"
#include "Level/ItemRules.h"
#include "platform/skeleton/Armature.h"

// A bottle of popping candy. The third hit breaks it; candies hop out over the board and make bombs of the pieces
// that they touch.
class PopRocksItem : public BaseItem {
public:
    static PopRocksItem *create(int code) { return createRef<PopRocksItem>(code); }
    void updateContent() override;
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
    float onDisposed(Ref *cause) override { return onShocked(cause); }
    float onShocked(Ref *) override { return shocked(true); }
    float getSpecialDisposedDuration() override;
    float onSpecialDisposedForGuideBoard(DemoBoard *) override;

    // One path for each candy: a cell from each band of distance, nearest first.
    using Path = std::vector<Vec2>;
    std::vector<Path> getJumpPos() const;
    static std::vector<std::vector<PopRocksPosData>> splitPartsByDistance(const std::vector<PopRocksPosData> &sorted);
    static bool selectOneThenErase(std::vector<PopRocksPosData> &band, Vec2 &cell);

protected:
    void build() override;
    bool reset(int code) override;

private:
    float shocked(bool onLevelBoard);
    float playJumpToTarget(bool onLevelBoard);

    RefPtr<Armature> bottle_;
};
