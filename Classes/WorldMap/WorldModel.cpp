/*
 * Turns the world files into lists of level buttons and keeps a World per type for the map to look
 * up. initAllWorlds has to run before getWolrd can find anything; it creates the worlds, and
 * World::init tries the copy in the writable folder before the packaged one, both through parse.
 * Which file a level opens is settled later, when getLevelFile looks at what is on disk.
 */
#include "WorldMap/WorldModel.h"

#include "App/BaseData.h"
#include "App/DataManager.h"
#include "App/SingletonTemplate.h"
#include "platform/base/Files.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"

#include <algorithm>

namespace {

constexpr const char *WorldFiles[] = {"world_5.1.0.json", "world_transcript_4.0.0.json"};
constexpr int FirstTranscriptLevel = 3000;
constexpr Vec2 NoDestination{-100, -100};

Vec2 pointOf(Dictionary *json) { return {BaseData::getFloatValue(json, "x"), BaseData::getFloatValue(json, "y")}; }

} // namespace

std::string LevelButtonData::getLevelFile() const {
    const auto exists = [](const std::string &name) {
        return Files::exists(Files::writableDir() + name) || Files::exists("Level/" + name);
    };
    const auto found = std::ranges::find_if(files_, exists);
    // With none on disk the first name is returned all the same, so the caller may get a file that
    // isn't there. A button without names, such as the destination, gives an empty text.
    return found != files_.end() ? *found : files_.empty() ? "" : files_.front();
}

std::string LevelButtonData::toJson() const {
    // Whole numbers, written as quoted text: x 10.6 becomes "11".
    return formatText(R"({"x":"%d","y":"%d","type":"%d"})", int(std::lround(position_.x)),
                      int(std::lround(position_.y)), type_);
}

bool World::init(int type) {
    type_ = type;
    const std::string name = WorldFiles[type == MainWorld ? 0 : 1], own = Files::writableDir() + name;
    if (parse(DataManager::instance()->file2Dict(own))) return true;
    if (Files::exists(own)) logText("%s is damaged", own);
    return parse(DataManager::instance()->file2Dict("data/" + name));
}

bool World::parse(Dictionary *json) {
    if (!json) return false;
    backgrounds_ = BaseData::getIntValue(json, "mapBgNum");
    height_ = BaseData::getIntValue(json, "mapHeight");
    maxLevel_ = BaseData::getIntValue(json, "maxLevelNum");
    // init may parse twice on the same object; this drops what a refused saved file had already
    // added.
    buttons_.clear();
    Array *levels = BaseData::getArray(json, "levels");
    // A maximum of 0 or less sets no limit: of 50 levels written, a maximum of 40 keeps 40 and a
    // maximum of 0 keeps 50.
    const int written = levels ? levels->size() : 0, count = maxLevel_ > 0 ? std::min(written, maxLevel_) : written;
    for (int i = 0; i < count; ++i) {
        Dictionary *level = levels->dictionary(i);
        if (!level) return false;
        std::vector<std::string> files;
        if (Array *list = level->array("filename")) {
            if (list->size() > 0) return false;
        } else {
            const std::string name = BaseData::getStringValue(level, "filename");
            // Names count from 1, and the second world's start above 3000: its first level is
            // level3001.json, the main world's is level001.json.
            const int number = i + 1 + (type_ == MainWorld ? 0 : FirstTranscriptLevel);
            files.push_back(name.empty() ? formatText("level%03d.json", number) : name);
        }
        buttons_.emplace_back(pointOf(level), BaseData::getIntValue(level, "type"), std::move(files));
    }
    Dictionary *destination = BaseData::getDictionary(json, "destination");
    destination_ = {destination ? pointOf(destination) : NoDestination, 0, {}};
    // The destination closes the list, so after a successful parse it has one entry more than
    // there are levels and is not empty.
    buttons_.push_back(destination_);
    return true;
}

WorldModel *WorldModel::instance() { return SingletonTemplate<WorldModel>::getInstance(); }

void WorldModel::initAllWorlds() {
    worlds_.clear();
    for (int type : {MainWorld, TranscriptWorld}) {
        World *world = World::create(type);
        // One failure ends the loading: if the main world can't be read, the second isn't tried
        // and the map stays empty.
        if (!world) return;
        worlds_[type] = world;
    }
}

World *WorldModel::getWolrd(int type) const {
    const auto found = worlds_.find(type);
    return found == worlds_.end() ? nullptr : found->second.get();
}
