#pragma once

#include "App/BaseData.h"
#include "platform/base/Geometry.h"

#include <vector>

// Two cells that are joined though they are no neighbours. Sides are 1 to 4; 1 and 3 are opposite, 2 and 4.
class PortalData : public BaseData {
public:
    enum Type { Drop = 1, Belt = 2 };

    static PortalData *createWithJsonArray(Array *json); // entrance and exit of a drop portal
    static PortalData *createWithJson(Dictionary *json);
    bool init(Array *json) { return initWithJsonArray(json); }
    bool initWithJsonArray(Array *json);
    bool initWithJson(Dictionary *json) override;

    Vec2 getInPoint() const { return in_; }
    Vec2 getOutPoint() const { return out_; }
    int getPortalType() const { return type_; }
    std::vector<int> getPortalDirections() const { return {exitSide_, entranceSide_}; }
    int getExitSide() const { return exitSide_; }
    int getEntranceSide() const { return entranceSide_; }
    int getColor() const { return color_; }
    bool isRing() const { return type_ == Drop && in_ == out_; } // pieces would fall for ever

    bool checkValid() const; // may the pair be reversed on the loaded level?
    bool swapInPointAndOutPoint();

private:
    Vec2 in_, out_;
    int type_ = Drop, exitSide_ = 1, entranceSide_ = 3, color_ = 1;
};

class PortalRule : public BaseData {
public:
    static PortalRule *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;

    const std::vector<PortalData> &getPortalDatas() const { return portals_; }
    // (-1, -1) when no portal matches; `drop` asks for drop portals, else for belt portals.
    Vec2 getPortalOutPoint(Vec2 cell, int side, int &sideOut, bool drop) const;
    Vec2 getPortalInPoint(Vec2 cell, int side, int &sideOut, bool drop) const;
    int getPortalDirection(Vec2 cell, bool entrance) const; // 0 when none matches
    bool swapPortalData(Vec2 entrance, Vec2 exit);
    bool checkPortalDataValid() const;

private:
    bool add(const PortalData *portal);
    std::vector<PortalData> portals_;
};

// Two kinds of water that no level has: the getters of the play model for them give null.
class SeaWaterRule : public Ref {
public:
    static SeaWaterRule *createWithJson(Dictionary *) { return nullptr; }
    const std::vector<PortalData> &getPortalDatas() const { return portals_; }
    bool isPointInWater(Vec2) const { return false; }

private:
    std::vector<PortalData> portals_;
};

class RiverBeltRule : public Ref {
public:
    static RiverBeltRule *createWithJson(Dictionary *) { return nullptr; }
    const std::vector<PortalData> &getPortalDatas() const { return portals_; }
    bool isPointInWater(Vec2) const { return false; }

private:
    std::vector<PortalData> portals_;
};
