/*
 * Holds one mission: its aim, its rewards and how far it has come. It is read from JSON and
 * written back under the same keys, so the mission list and the saved status share one format.
 * Progress has two stages: doneInLevel_ gathers during a level, and success adds it to done_,
 * which is then compared with target_. Once set, the done mark stays and is saved along with the
 * rest.
 */
#include "Progress/Missions/MissionTarget.h"

#include "App/Boxed.h"
#include "App/ItemCodes.h"
#include "Level/BoardPlayModel.h"
#include "platform/scene/Sprite.h"

#include <algorithm>

namespace {

struct KindRow {
    int kind;
    const char *name;
};
constexpr KindRow Kinds[] = {{MissionTarget::PassLevel, "Passlevel"},
                             {MissionTarget::CollectTarget, "CollectTarget"},
                             {MissionTarget::PowerUse, "Poweruse"}};
constexpr int Colours = 6;

// As it may be counted on from.
int getNumber(Dictionary *json, const char *key) { return std::clamp(BaseData::getIntValue(json, key), 0, MostAtOnce); }

std::string nameOf(int kind) {
    for (const KindRow &row : Kinds)
        if (row.kind == kind) return row.name;
    return "";
}

void set(Dictionary *json, const char *key, int value) { json->set(key, Integer::create(value)); }

// The keys are those of the entries in "rewards", as initWithJson hands these back to
// PropertyData.
Dictionary *rewardJson(const PropertyData &reward) {
    Dictionary *json = Dictionary::create();
    set(json, "id", reward.getID());
    set(json, "type", reward.getType());
    set(json, "amount", reward.getNum());
    return json;
}

} // namespace

MissionTarget *MissionTarget::createWithJson(Dictionary *json) {
    auto *mission = new MissionTarget();
    // The pool owns the new object, also when init fails, so a caller who keeps the mission must
    // hold a reference, as MissionModel does with its RefPtr.
    AutoreleasePool::add(mission);
    return mission->initWithJson(json) ? mission : nullptr;
}

bool MissionTarget::initWithJson(Dictionary *json) {
    if (!json) return false;
    id_ = getNumber(json, "id");
    description_ = getStringValue(json, "desc");
    icon_ = getIntValue(json, "icon");
    keyName_ = getStringValue(json, "k_n");
    keyValue_ = getStringValue(json, "k_v");
    canPop_ = getBoolValue(json, "pop");
    // Clamped to 0 and MostAtOnce, so a damaged file can't start the count below zero or near the
    // limit of an int.
    done_ = getNumber(json, "achievement");
    initStatus(json);
    // Only the first target counts. Without one the fields keep the values they had.
    if (Array *targets = getArray(json, "target"); targets && targets->size() > 0) {
        Dictionary *target = targets->dictionary(0);
        target_ = getIntValue(target, "num");
        level_ = getIntValue(target, "lvl");
        type_ = getIntValue(target, "type");
        aim_ = getIntValue(target, "aim");
    }
    rewards_.clear();
    if (const Array *rewards = getArray(json, "rewards"))
        for (const auto &entry : *rewards) {
            // An empty entry ends the list of rewards; those before it are kept.
            if (!entry) break;
            if (const PropertyData *reward = PropertyData::createWithJson(dynamic_cast<Dictionary *>(entry.get())))
                rewards_.push_back(*reward);
        }
    return true;
}

bool MissionTarget::initStatus(Dictionary *json) {
    if (json) isDone_ = getBoolValue(json, "done");
    return json != nullptr;
}

Dictionary *MissionTarget::convertToJson() const {
    Dictionary *json = Dictionary::create(), *target = Dictionary::create();
    Array *targets = Array::create(), *rewards = Array::create();
    // Written for the name only; reading takes the kind from "type" inside the target.
    json->setText("missionkey", nameOf(type_));
    set(json, "id", id_);
    // The amount gathered in a running level isn't written, so it is lost if the app ends before
    // success.
    json->setText("desc", description_);
    set(json, "achievement", done_);
    set(json, "icon", icon_);
    json->setText("k_n", keyName_);
    json->setText("k_v", keyValue_);
    json->set("pop", Boolean::create(canPop_));
    json->set("done", Boolean::create(isDone_));
    set(target, "num", target_);
    set(target, "lvl", level_);
    set(target, "type", type_);
    set(target, "aim", aim_);
    targets->add(target);
    json->set("target", targets);
    for (const PropertyData &reward : rewards_) rewards->add(rewardJson(reward));
    json->set("rewards", rewards);
    return json;
}

bool MissionTarget::checkValidLevel() const {
    // A level below 1 stands for every level; a mission with 7 counts only while level 7 is the
    // current one.
    return level_ < 1 || level_ == BoardPlayModel::instance()->getCurLevel();
}

// An aim may stand for any item of its type.
bool MissionTarget::collects(int code) const {
    // Code 0 stands for no item here and is refused even if the aim is 0 too.
    if (!checkValidLevel() || code == 0) return false;
    // Either the code is the aim itself, or the aim is a seed code and any item of the same type
    // will do.
    return code == aim_ || (isRandomItemCodeSeed(aim_) && itemCode2ItemType(code) == itemCode2ItemType(aim_));
}

bool MissionTarget::updateProgressOnLevel(int count, int code) {
    return isCounting() && updateCollectTargetProgressOnLevel(count, code);
}

bool MissionTarget::updateProgress(int count, int code) {
    if (!isCounting() || !updateCollectTargetProgress(count, code)) return false;
    // The done mark must be brought up to date before the caller saves on true.
    checkAccomplish();
    return true;
}

bool MissionTarget::updateCollectTargetProgress(int count, int code) {
    if (collects(code)) done_ += count;
    return collects(code);
}

bool MissionTarget::updateCollectTargetProgressOnLevel(int count, int code) {
    if (collects(code)) doneInLevel_ += count;
    return collects(code);
}

bool MissionTarget::updateProgressOnLevelSuccess() {
    // False tells the model that nothing was gathered and no save is needed.
    if (doneInLevel_ == 0) return false;
    // doneInLevel_ isn't cleared, because the map still shows it as the gain. A second call for
    // the same level would therefore add it again.
    if (type_ == CollectTarget) done_ += doneInLevel_;
    checkAccomplish();
    return true;
}

// Only collecting can complete a mission here; one of another kind is done only if its JSON said
// so.
bool MissionTarget::checkAccomplish() { return isDone_ || (type_ == CollectTarget && checkCollectTargetAccomplish()); }

bool MissionTarget::checkCollectTargetAccomplish() {
    // With a target of 10, both 10 and 12 finish it. The mark is never taken back, even if the
    // numbers were to change.
    if (done_ >= target_) isDone_ = true;
    return isDone_;
}

std::string MissionTarget::getTargetIconRes() const {
    // Only collecting aims from 1 to 6 have a picture: aim 3 gives item_3.png, other aims and
    // kinds an empty name.
    const bool isColour = type_ == CollectTarget && aim_ >= 1 && aim_ <= Colours;
    return isColour ? "item_" + std::to_string(aim_) + ".png" : "";
}

Sprite *MissionTarget::getTargetIcon() const { return Sprite::create(getTargetIconRes()); }
