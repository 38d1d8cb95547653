#pragma once

#include "Scene/Tutorial/TutorialConfig.h"
#include "platform/base/Ref.h"

#include <optional>
#include <string_view>

class Node;
class RenderTexture;
class Sprite;

// Where a window cell, or a slot of the boosters' bar, shows in the layer.
Rect tutorialCell(const Node &layer, Vec2 cell);
Rect tutorialBooster(const Node &layer, Vec2 slot);

// The darkness of one tutorial step, and what it leaves bright.
class TutorialMask {
public:
    TutorialMask(const Node &layer, int opacityPercent);
    void open(const OpenArea &area);
    void drawInto(RenderTexture &picture) const;
    const std::vector<Rect> &getTouchableArea() const { return touchable_; }
    std::optional<Vec2> handOnHud(const TouchablePoint &point) const; // nothing when that part isn't open
    bool areaAdvances() const { return areaAdvances_; }               // a touch in it ends the step

private:
    void openCell(Vec2 cell);
    void openBooster(Vec2 slot);
    void openShape(const OpenArea &area);
    void openHud(int part);
    void openBoard(bool cellByCell);
    void openFilledCells();
    void cut(Rect hole);
    Sprite *addShape(std::string_view picture, Vec2 place, Vec2 anchor); // one of each picture

    const Node &layer_;
    RefPtr<Node> all_;
    std::vector<Rect> touchable_;
    bool areaAdvances_ = false;
};
