#pragma once

#include "platform/base/Containers.h"

#include <vector>

// One thing that a rule may release: a bag's content, a flower's boost, a bag that drops.
class BoardElementData {
public:
    BoardElementData() = default;
    BoardElementData(int type, int code, int weight, int num) : type_(type), code_(code), weight_(weight), num_(num) {}
    explicit BoardElementData(Dictionary *json);

    int getType() const { return type_; }
    void setType(int type) { type_ = type; }
    int getCode() const { return code_; }
    void setCode(int code) { code_ = code; }
    int getWeight() const { return weight_; }
    void setWeight(int weight) { weight_ = weight; }
    int getNum() const { return num_; }
    void setNum(int num) { num_ = num; }

private:
    int type_ = 0, code_ = 0, weight_ = 0, num_ = 0;
};

class BoardElementGenerator {
public:
    BoardElementGenerator() = default;
    explicit BoardElementGenerator(BoardElementData element) : elements_{element} {}
    explicit BoardElementGenerator(Array *json);

    const std::vector<BoardElementData> &getAllElements() const { return elements_; }
    std::vector<BoardElementData> generateElements() const;          // one pick, as many copies as it says
    std::vector<BoardElementData> generateElements(int count) const; // that many picks, one copy each

private:
    std::vector<BoardElementData> elements_;
};
