#pragma once

#include "App/PropertyData.h"
#include "platform/scene/Node.h"

#include <optional>
#include <vector>

class BaseGamePower;
class Sprite;

// Carries the pictures of claimed goods to where the goods are kept: the map's energy and gold, or a booster of the
// running level. As a rule they are credited already; only hours of unlimited energy begin when they arrive.
class RewardObtainAnimation : public Node {
public:
    static constexpr int Depth = 10; // on the scene

    // One start a reward, in world space. Null where nothing can fly: off the map, but for one booster in its level.
    static RewardObtainAnimation *create(const std::vector<PropertyData> &rewards, const std::vector<Vec2> &starts,
                                         float pictureSize, bool creditOnArrival = false, bool = false);
    bool init(const std::vector<PropertyData> &rewards, const std::vector<Vec2> &starts, float pictureSize,
              bool creditOnArrival);

    static bool isMapOpen();

    float playRewardFlyAnimation(); // the seconds until the last picture has arrived; then it removes itself

private:
    std::optional<Vec2> calRewardDestPosition(const PropertyData &reward) const;
    float fly(std::size_t index); // the seconds it takes
    void onRewardItemArrived(std::size_t index);
    void onPowerItemArrived();

    std::vector<PropertyData> rewards_;
    bool creditOnArrival_ = false;
    std::vector<RefPtr<Sprite>> pictures_;
    RefPtr<BaseGamePower> booster_; // the only target in a level
};
