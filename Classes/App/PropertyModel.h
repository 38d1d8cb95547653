#pragma once

#include "App/PropertyData.h"

#include <string>
#include <vector>

// What goods are called, how they look, and how they reach the player. Ids without a partner give -1.
class PropertyModel : public Ref {
public:
    static PropertyModel *instance();

    static int powerID2propertyID(int powerId);
    static int propertyID2PowerID(int propertyId);
    static int mapPowerID2propertyID(int mapPowerId);
    static int propertyID2MapPowerID(int propertyId);
    static int potionID2propertyID(int potionId);
    static int propertyID2PotionID(int propertyId);

    std::string getResName(const PropertyData &good) const;
    std::string getPropertyNameKey(const PropertyData &good) const;

    void addReward(const PropertyData &good);
    void addRewards(const std::vector<PropertyData> &) {} // lists are credited one by one
};
