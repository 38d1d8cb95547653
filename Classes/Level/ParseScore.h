#pragma once

#include "platform/base/Containers.h"

#include <vector>

class ParseScore;

// Anything whose clearing may score: items, grid edges, jam.
class ScoredObject {
public:
    virtual ~ScoredObject() = default;
    virtual int getItemCode() const { return -1; }
    // Points beside those of the item code: an edge answers ParseScore::EdgeScore, a treasure
    // score.getTreasureItemAddedScore(width, height), and so on.
    virtual int getExtraScore(const ParseScore &) const { return 0; }
};

// The level's star thresholds, and what clearing is worth. Star type 0 counts goal units, which the collect
// flights add; star type 1 counts the points of this class.
class ParseScore : public Ref {
public:
    static constexpr int EdgeScore = 200, JamScore = 200;

    static ParseScore *create();
    bool init();
    void parseData(Dictionary *json);
    void parseStartScores(Array *json);

    int getRestStepScore() const { return restStepScore_; }
    const std::vector<int> &getStarScores() const { return starScores_; } // three or more
    int getStarType() const { return starType_; }
    void setStarType(int type) { starType_ = type; }
    float getOneRestStepScore() const;

    void handlerMatchPattternDisposed(const ScoredObject *item, int patternKind, int combo) const;
    void handlerSpecialItem(const ScoredObject *object) const;
    void handlerNormalItemSpecialDisposed(const ScoredObject *item) const;
    void handlerBottomElement(int bottomElementType, int bottomElementCode) const;
    void handlerBoostItemSpecialDisposed(const ScoredObject *) const {}

    // All 0 for star type 0.
    int getBaseItemAddedScore(const ScoredObject *item) const; // by its code
    int getStoneItemAddedScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getCherryItemAddedScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getDarkCloudsItemAddedScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getLargeFlowerItemAddedScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getBoostItemAddScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getPaperBoxItemAddScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getHardCookieItemAddScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getLemonItemAddScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getSmoothieItemAddScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getMagicStoneItemAddScore(const ScoredObject *item) const { return getBaseItemAddedScore(item); }
    int getTreasureItemAddedScore(int width, int height) const;
    int getClayItemAddedScore(int clayLevel) const;
    int getChangingColorFlowerItemAddedScore(bool full) const;
    int getFruitBasketItemAddedScore(int remainingCount) const;

private:
    int restStepScore_ = 0, starType_ = 0;
    std::vector<int> starScores_;
};
