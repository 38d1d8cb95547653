#pragma once

#include "platform/base/Geometry.h"

#include <string>
#include <vector>

// A tutorial as its file tells it. The overlay that plays it gives the types their meaning.

// The speech bubble.
struct PopupWindow {
    int type = 0, avatarType = 0, avatarExpression = 0;
    Vec2 position;
    std::string content; // a text key
};

// What the darkness leaves free.
struct OpenArea {
    int type = 0, pos = 0;
    Vec2 position;
    Rect rect = {}; // found when it shows
};

struct TouchablePoint {
    int type = 0;
    Vec2 position;
    Rect rect = {};
};

// What the hand shows.
struct Gesture {
    int type = 0; // a LevelTutorial::Gesture
    std::vector<TouchablePoint> points;
};

struct TutorialArrowConfig {
    int type = 0;
    float rotation = 0, scale = 0;
    Vec2 offset, offsetFromStart;
};

struct TutorialStep {
    PopupWindow popupWindow;
    std::vector<OpenArea> openAreas;
    Gesture gesture;
    std::vector<TutorialArrowConfig> arrows;
    Vec2 blocker{-1, -1};
    int touchCount = 0; // touches that it wants
};

struct TutorialConfig {
    enum Type { LevelHelp, MapHelp, BoosterHelp, WindowHelp };
    bool isBesideLevel() const { return tutorialType == MapHelp || tutorialType == WindowHelp; }

    int generateTutorialOnStep = 0; // moves made before it shows
    int tutorialType = LevelHelp;
    int retry = 0; // only at that retry; 0: any
    Vec2 skip;     // its button; (0, 0): none
    int tutorialOpacity = 60;
    bool isRatio = false;            // `skip` is in percent of the screen
    std::vector<TutorialStep> steps; // the next one is last

    void reset() { *this = {}; }
};
