#pragma once

#include "App/BaseData.h"
#include "Level/RandomGenerator.h"
#include "platform/base/Geometry.h"

#include <map>
#include <vector>

// Draws an index by weight; -1 for an empty list or lists of different length.
int selectOneByProb(std::size_t itemCount, const std::vector<float> &weights);
template <class T> int RANDOM_SELECT_ONE_BY_PROB(const std::vector<T> &items, const std::vector<float> &weights) {
    return selectOneByProb(items.size(), weights);
}

// One emitter's weights of its target cells.
class EmitProbData : public BaseData {
public:
    static EmitProbData *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;
    int getType() const { return type_; }
    int getCode() const { return code_; }

    std::vector<Vec2> selectPoints(std::vector<Vec2> candidates, int count) const;
    int selectOne(std::vector<Vec2> &candidates) const; // first removes the forbidden cells
    bool checkPoint(Vec2 cell) const;

private:
    bool readWeights(Dictionary *group);
    std::vector<float> weigh(std::vector<Vec2> &candidates) const;
    int type_ = 0, code_ = 0;
    std::map<int, float> weights_; // by 9 * column + row
};

class EmitProbRule {
public:
    void parse(Array *json);
    // False when the level says nothing of this emitter: the caller then picks by its own means.
    bool tryToSelectPoints(int type, int code, const std::vector<Vec2> &candidates, int count,
                           std::vector<Vec2> &result) const;
    bool tryToSelectOne(int type, int code, std::vector<Vec2> &candidates, int &index) const;
    // By the level's weights, else any; -1 when none is left.
    int selectOne(int type, int code, std::vector<Vec2> &candidates) const;
    bool isInConfigPoints(int type, int code, Vec2 cell) const;

private:
    const EmitProbData *find(int type, int code) const;
    std::vector<EmitProbData> emitters_;
};
