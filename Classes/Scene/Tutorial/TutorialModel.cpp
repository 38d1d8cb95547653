/*
 * Turns a tutorial's JSON into a TutorialConfig and hands out its steps one at a time. The readers
 * build the records from the inside out, and loadConfig() stores the steps in reverse so that
 * popTutorialStep() can take the next one from the end. Handing out uses the list up, so playing
 * again needs the config set anew. Which levels have shown their tutorial is kept apart from this,
 * in UserDefaults.
 */
#include "Scene/Tutorial/TutorialModel.h"

#include "App/BaseData.h"
#include "App/DataManager.h"
#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "platform/base/Log.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {

Vec2 readPoint(Dictionary *json) { return {BaseData::getFloatValue(json, "x"), BaseData::getFloatValue(json, "y")}; }

Vec2 readPoint(Dictionary *json, const char *key) { return readPoint(BaseData::getDictionary(json, key)); }

// One record for each object of the list.
template <class Record> std::vector<Record> readList(Dictionary *json, const char *key, Record (*read)(Dictionary *)) {
    std::vector<Record> records;
    // A missing list gives an empty result. Entries without a dictionary are left out, so there
    // may be fewer records than entries.
    Array *list = BaseData::getArray(json, key);
    for (int i = 0; list && i < list->size(); ++i)
        if (Dictionary *entry = list->dictionary(i)) records.push_back(read(entry));
    return records;
}

PopupWindow readPopupWindow(Dictionary *json) {
    PopupWindow window;
    // A newType other than 0 wins over type: with newType 4 and type 1 the window gets 4.
    const int newType = BaseData::getIntValue(json, "newType");
    window.type = newType ? newType : BaseData::getIntValue(json, "type");
    window.avatarType = BaseData::getIntValue(json, "avatarType");
    window.avatarExpression = BaseData::getIntValue(json, "avatarExpression");
    window.position = readPoint(json, "position");
    // The text comes either as a plain string or as an object that holds it under "con". The
    // second form is tried only when the first yields nothing.
    window.content = BaseData::getStringValue(json, "content");
    if (window.content.empty())
        window.content = BaseData::getStringValue(BaseData::getDictionary(json, "content"), "con");
    return window;
}

OpenArea readOpenArea(Dictionary *json) {
    return {BaseData::getIntValue(json, "type"), BaseData::getIntValue(json, "pos"), readPoint(json, "position")};
}

TouchablePoint readTouchablePoint(Dictionary *json) {
    TouchablePoint point{BaseData::getIntValue(json, "type"), readPoint(json)};
    Dictionary *rect = BaseData::getDictionary(json, "rect");
    const Vec2 corner = readPoint(rect);
    // Width and height are read as whole numbers, while the corner keeps its fractions.
    point.rect = {corner.x, corner.y, float(BaseData::getIntValue(rect, "w")), float(BaseData::getIntValue(rect, "h"))};
    return point;
}

TutorialArrowConfig readArrow(Dictionary *json) {
    return {BaseData::getIntValue(json, "type"), BaseData::getFloatValue(json, "rotation"),
            BaseData::getFloatValue(json, "scale"), readPoint(json, "offset"), readPoint(json, "offsetFromStart")};
}

TutorialStep readStep(Dictionary *json) {
    TutorialStep step;
    step.popupWindow = readPopupWindow(BaseData::getDictionary(json, "popupWindow"));
    Dictionary *gesture = BaseData::getDictionary(json, "gesture");
    step.gesture = {BaseData::getIntValue(gesture, "type"), readList(gesture, "position", readTouchablePoint)};
    step.openAreas = readList(json, "openArea", readOpenArea);
    step.arrows = readList(json, "arrow", readArrow);
    // Assigned only when the JSON has one; otherwise the step keeps the default of TutorialStep.
    if (Dictionary *blocker = BaseData::getDictionary(json, "blocker")) step.blocker = readPoint(blocker);
    step.touchCount = BaseData::getIntValue(json, "touchCount");
    return step;
}

} // namespace

TutorialModel *TutorialModel::instance() { return SingletonTemplate<TutorialModel>::getInstance(); }

bool TutorialModel::loadConfig(const std::string &file, const std::string &key) {
    Dictionary *json = DataManager::instance()->file2Dict(file);
    if (!json) return false;
    // The old tutorial is dropped only once the file has been read, so a failed read leaves it in
    // place. A missing key leaves the config reset, and a missing step list leaves it with the new
    // settings but no new steps.
    config_.reset();
    json = BaseData::getDictionary(json, key.c_str());
    if (!json) return false;
    config_.generateTutorialOnStep = BaseData::getIntValue(json, "generateTutorialOnStep");
    config_.tutorialType = BaseData::getIntValue(json, "tutorialType");
    config_.retry = BaseData::getIntValue(json, "retry");
    config_.skip = readPoint(json, "skip");
    config_.isRatio = BaseData::getIntValue(BaseData::getDictionary(json, "skip"), "isRatio") > 0;
    // Asked for by name because 0 is a value of its own here; without the entry the value after
    // reset() stands.
    if (json->has("tutorialOpacity")) config_.tutorialOpacity = BaseData::getIntValue(json, "tutorialOpacity");
    if (!BaseData::getArray(json, "tutorialSteps")) return false;
    config_.steps = readList(json, "tutorialSteps", readStep);
    // Steps A, B, C are stored as C, B, A. Taking A off the end then moves no other step.
    std::ranges::reverse(config_.steps);
    logLine("config cnt = " + std::to_string(config_.steps.size()));
    return true;
}

bool TutorialModel::popTutorialStep(TutorialStep &step) {
    if (config_.steps.empty()) return false;
    step = std::move(config_.steps.back());
    config_.steps.pop_back();
    return true;
}

// Level 12 is saved under "ShowTutorialKey12". Another form of key would make tutorials already
// seen show again.
std::string TutorialModel::keyOf(int level) { return "ShowTutorialKey" + num2str(level); }

// The default is true, so a level with nothing saved counts as not seen.
bool TutorialModel::IsShowTutorial(const std::string &key) const { return UserDefaults::getBool(key, true); }

void TutorialModel::setShowTutorial(const std::string &key) {
    UserDefaults::setBool(key, false);
    // Written out at once, so the mark doesn't hang on a later save.
    UserDefaults::flush();
}
