/*
 * Keeps its own copy of the reward, so that whoever holds the card can still ask what it shows.
 */
#pragma once

#include "App/PropertyData.h"
#include "platform/scene/Node.h"

// A card that shows one reward.
class RewardItemCell : public Node {
public:
    static RewardItemCell *create(const PropertyData &reward) { return createRef<RewardItemCell>(reward); }
    bool init(const PropertyData &reward);
    const PropertyData &getReward() const { return reward_; }

private:
    PropertyData reward_;
};
