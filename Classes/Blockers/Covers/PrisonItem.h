#pragma once

#include "Items/ImprisonBaseItem.h"
#include "Match/SpreadZone.h"

// The codes of a prison: broken, then one more for each level.
struct PrisonKind {
    int broken; // also the code of its goal
    const char *frames, *sheet;
};

// Holds the item of its cell until its last level breaks.
class PrisonItem : public ImprisonBaseItem {
public:
    explicit PrisonItem(const PrisonKind &kind) : kind_(kind) {}
    bool init(int code, BaseItem *inside);
    bool isCurrentType() const { return levelOf(itemCode_) >= 0 && levelOf(itemCode_) <= 2; }

    void updateContent() override;
    void disposeItem(Ref *cause) override;
    float onSpecialDisposedForGuideBoard(DemoBoard *board) override;

protected:
    void build() override;
    bool reset(int code) override;
    virtual void onHitByClear() {}
    virtual void onLastLevelHit() {}

private:
    int levelOf(int code) const { return code - kind_.broken; }

    const PrisonKind &kind_;
};

class CherryItem : public PrisonItem {
public:
    static CherryItem *create(int code, BaseItem *inside) { return createRef<CherryItem>(code, inside); }
    CherryItem();
};

// Once in a move in which none was hit, one of them covers a neighbouring cell, or thickens a neighbour.
class DarkCloudsItem : public PrisonItem, public DarkCloudsSpreader {
public:
    static DarkCloudsItem *create(int code, BaseItem *inside, bool notCounted = false) {
        return createRef<DarkCloudsItem>(code, inside, notCounted);
    }
    DarkCloudsItem();
    // Those that aren't counted don't hold the spreading back either.
    bool init(int code, BaseItem *inside, bool notCounted = false);
    static bool isDarkCloudsItem(int code);

    float spreadTwoLevelInOneLevelZone(const DarkCloudsSpreadZone &zone) override;
    float spreadTwoLevelInNormalZone(const DarkCloudsSpreadZone &zone) override;
    float spreadOneLevelInNormalZone(const DarkCloudsSpreadZone &zone) override;
    static float getSpreadAnimationTime();
    void convertOneToTwo();
    static void convertTargetOneToTwoDarItem(Vec2 cell);
    static void convertCurrItemToImprisonItem(Vec2 cell, int code);

protected:
    void onHitByClear() override;
    void onLastLevelHit() override;

private:
    float spread(const DarkCloudsSpreadZone &zone, int ownCode, bool thickens);
    void startAnimation(const DarkCloudsSpreadZone &zone);

    bool notCounted_ = false;
};
