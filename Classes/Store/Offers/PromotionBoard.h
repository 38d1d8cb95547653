#pragma once

#include "Store/Purchases/PromotionData.h"
#include "platform/scene/Node.h"

// A banner across the screen that sells a gift pack.
class PromotionBoard : public Node {
public:
    static PromotionBoard *create(const PromotionData &pack) { return createRef<PromotionBoard>(pack); }
    bool init(const PromotionData &pack);
    void onButtonPressed(Ref *sender);

private:
    std::string productId_;
};
