#pragma once

#include "platform/base/Geometry.h"

#include <array>
#include <vector>

class BaseItem;
class DemoBoard;
class PointGroup;
class Ref;

// The kind of clearing that happens next to an item.
enum class NearDisposeType {
    Near,  // a match or boost; the cleared cell's item must be of a kind that breaks its neighbours
    Blast, // a bomb; the cleared cell may already be empty
    Storm, // line and storm clears
    Spoon,
    Lightning,
    Dragon,
};

// Hit the items of one class next to cleared cells; cells of the same clearing and those behind a wall are left
// out. The longest time is returned.
template <class Kind> class NearHits {
public:
    static float tryToBreakNearItem(Vec2 cleared, NearDisposeType kind);
    static float tryToBreakNearItem(Vec2 cleared, const PointGroup &together, NearDisposeType kind);
    static float tryToBreakNearItem(const std::vector<Vec2> &cleared, NearDisposeType kind);
    static float getDisposeNearItemDuring(Vec2 cell); // the longest break beside that cell
};

// Hits those of both classes, fixed and falling.
float breakNearItems(Vec2 cleared, const PointGroup &together, NearDisposeType kind);

// What DisposeNearItem and DropAbleAndNearByItem share: hits are only counted, by kind, and once a frame
// turned into breaks, so that one clearing that comes by several ways breaks the item once.
class NearBreakable {
public:
    virtual ~NearBreakable() = default;
    virtual float getDisposeTime() { return 0; } // how long one break lasts
    virtual void disposeItem(Ref *cause) = 0;    // one break

    void clearStatus() { hits_ = {}; }
    void setGuideBoard(DemoBoard *board) { guideBoard_ = board; } // for one that lives on a demonstration board
    float countNearBy(NearDisposeType kind);
    float onNearByBoostDispose() { return countNearBy(NearDisposeType::Near); }
    float onNearByStormBoostDispose() { return countNearBy(NearDisposeType::Storm); }
    float onNearBySpoonDisposeCount() { return countNearBy(NearDisposeType::Spoon); }
    float onNearByLightningDisposeCount() { return countNearBy(NearDisposeType::Lightning); }
    float onNearByDragonItemDisposeCount() { return countNearBy(NearDisposeType::Dragon); }

    static bool anyIsHit(); // and breaks within a frame; until then the turn can't end
    // Whether an item of that code breaks its neighbours when it is cleared.
    static bool checkWillDisposeNearByItem(int code);

protected:
    virtual bool ignoresHits() const { return false; }
    float countSpecialDispose();
    float countShock();
    void resolveHits(BaseItem *self); // every frame

    DemoBoard *guideBoard_ = nullptr; // set when the item lives on one

private:
    struct Hits {
        int special = 0, shock = 0, boost = 0, storm = 0, spoon = 0, lightning = 0, dragon = 0;
        int breaks() const;
    };
    float count(int Hits::*counter);
    int countBreaks() const { return ignoresHits() ? 0 : hits_.breaks(); }
    Hits hits_;
};
