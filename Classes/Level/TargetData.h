#pragma once

#include "App/BaseData.h"

#include <string>

// One goal. Its count is kept disguised in memory.
class TargetData : public BaseData {
public:
    enum Type { Item = 1, Clay = 3, Jam = 4, Floor = 5 };

    static TargetData *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;

    bool getAccDirection() const { return countsDown_; } // true: down to 0; false: up from 0
    int getWeight() const { return weight_; }
    int getType() const { return type_; }
    void setType(int type) { type_ = type; }
    int getCode() const { return code_; }
    void setCode(int code) { code_ = code; }
    int getPreferDisposeOrder() const { return preferDisposeOrder_; }
    void setPreferDisposeOrder(int order) { preferDisposeOrder_ = order; }
    int getNumber() const;
    void setNumber(int number);

private:
    bool countsDown_ = false;
    int weight_ = 1, type_ = Item, code_ = 0, preferDisposeOrder_ = 0;
    std::string number_;
};

// A condition on what is left of one goal, such as "<= 3".
class ReferenceTargetData {
public:
    bool parse(Dictionary *json);
    int getType() const { return type_; }
    int getCode() const { return code_; }
    int getValue() const { return value_; }
    const std::string &getOperator() const { return operator_; }
    static bool isValidOperator(const std::string &text);
    bool isValid() const; // does it hold now?

private:
    int type_ = 0, code_ = 0, value_ = 0;
    std::string operator_;
};
