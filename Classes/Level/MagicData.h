/*
 * Describes a kind of magic and the limit that the board puts on casting. MagicData comes from
 * JSON or from single values and can be changed afterwards; MagicRestrainData is filled by parse
 * and then asked.
 */
#pragma once

#include "App/BaseData.h"
#include "App/Matrix.h"

#include <map>

// One kind of magic that is cast onto the board.
class MagicData : public BaseData {
public:
    using SpineMagicType = int;

    MagicData() = default;
    // Leaves type_ at 0 and takes the numbers as given; the replacements for 0 in initWithJson do
    // not apply here.
    MagicData(SpineMagicType spineType, int code, int weight, int impactMaxNum, int itemType, bool judgeByGroup)
        : spineType_(spineType), itemType_(itemType), code_(code), weight_(weight), impactMaxNum_(impactMaxNum),
          judgeByGroup_(judgeByGroup) {}
    static MagicData *createWithJson(Dictionary *json); // never refuses
    bool initWithJson(Dictionary *json) override;

    int getType() const { return type_; } // 1 has no limit on the cells hit
    // Does not touch spineType_, so the two can differ after initWithJson has set them alike.
    void setType(int type) { type_ = type; }
    SpineMagicType getSpineType() const { return spineType_; }
    void setSpineType(SpineMagicType type) { spineType_ = type; }
    int getItemType() const { return itemType_; }
    void setItemType(int type) { itemType_ = type; }
    int getCode() const { return code_; }
    void setCode(int code) { code_ = code; }
    int getWeight() const { return weight_; }
    void setWeight(int weight) { weight_ = weight; }
    int getImpactMaxNum() const { return impactMaxNum_; }
    void setImpactMaxNum(int num) { impactMaxNum_ = num; }
    bool getIsJudgeByGroup() const { return judgeByGroup_; }
    void setIsJudgeByGroup(bool judge) { judgeByGroup_ = judge; }

private:
    int type_ = 0;
    SpineMagicType spineType_ = 0;
    int itemType_ = 1, code_ = 0, weight_ = 0, impactMaxNum_ = 0;
    bool judgeByGroup_ = false;
};

// Limits casting by what lies on the board.
class MagicRestrainData {
public:
    void reset();
    bool parse(Dictionary *json);
    // Allows every cast until parse has stored weights, and again after reset.
    bool canCastMagic(const Matrix<int> &itemCodes) const;

private:
    // Group keys are already spread out here, so a board code is looked up directly; one without
    // an entry adds nothing.
    std::map<int, float> weights_; // by item code
    float limit_ = 0;
};
