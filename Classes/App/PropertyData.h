#pragma once

#include "App/BaseData.h"

#include <optional>
#include <string>

// Kinds of goods.
enum PropertyType {
    PropertyHardCurrency = 1,
    PropertySoftCurrency = 2,
    PropertyPotion = 3,
    PropertyPower = 4,
    PropertyEnergy = 5, // id 1 points, id 2 hours of unlimited energy
    PropertyMapPower = 11,
    PropertyUnlimitedMapPower = 12
};

constexpr int MostAtOnce = 100'000'000; // of a good: a record that holds more isn't honest

constexpr int LongestHours = 1'000'000; // a valid time above is the second of expiry

// One good or reward. The valid time is in hours, 0 for ever; for time-limited goods that are stored, or come back to
// the player, it is the second of expiry.
class PropertyData : public BaseData {
public:
    PropertyData() = default;
    PropertyData(int type, int id, int num, int validTime) : type_(type), id_(id), num_(num), validTime_(validTime) {}
    static PropertyData *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;
    static std::optional<PropertyData> fromRecord(const std::string &text);
    std::string toRecord() const; // "type-id-time-amount"

    int getType() const { return type_; }
    void setType(int type) { type_ = type; }
    int getID() const { return id_; }
    void setID(int id) { id_ = id; }
    int getNum() const { return num_; }
    void setNum(int num) { num_ = num; }
    int getValidTime() const { return validTime_; }
    void setValidTime(int validTime) { validTime_ = validTime; }
    bool isTimeLimited() const { return validTime_ != 0; }
    bool isUnlimitedEnergy() const { return type_ == PropertyEnergy && id_ == 2; } // the amount is hours

private:
    int type_ = 0, id_ = 0, num_ = 0, validTime_ = 0;
};
