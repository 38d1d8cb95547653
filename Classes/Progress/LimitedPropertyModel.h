#pragma once

#include "App/Enrolment.h"
#include "App/PropertyData.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// Goods that expire. They are kept as one text in the player's record, which is read again before
// every answer; while a level runs nothing expires.
class LimitedPropertyModel : public Ref, public LimitedGoodsService {
public:
    static LimitedPropertyModel *getInstance();

    void parseAndRemoveExpiredFromUserModel();
    void saveToUserModel();
    std::vector<PropertyData> getAllLimitedPropertyData();
    std::vector<PropertyData> getLimitedPropertyData(int type, int id); // earliest expiry first
    int getLimitedPropertyNum(int type, int id, int validTime = 0) override;
    int getNextEnd(int type, int id) override;
    void addLimitedProperty(int type, int id, int count, int validTime) override;
    // Lowers `count` by what was taken; true when nothing is missing.
    bool useLimitedProperty(int type, int id, int &count, int validTime = 0) override;

    static bool isOver(const PropertyData &good);
    static std::string getLimitedPropertyString(const PropertyData &good);
    static void sortLimitedPropertyData(std::vector<PropertyData> &goods);
    static bool parseOneLimitedPropertyData(const std::string &text, PropertyData &good); // false: to be dropped
    void popLimitedPropertyAcquiredMsg(int hours);
    void registerLocalNotification() {}

private:
    std::vector<PropertyData> goods_;
    std::optional<std::int64_t> noticeTime_; // when the last one was shown
};
