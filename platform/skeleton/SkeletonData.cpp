/*
 * Turns skeleton JSON into the index-based Parts that the player works from. load and readAll
 * parse the file, collect the frames of the sheet and run a Reader over a root object; load keeps
 * its result in a cache for the life of the process, while readAll builds new data at each call.
 * The Reader goes from bones to slots to skins and animations, because each section looks up names
 * in the lists filled before it. Pictures have no section of their own: they join their list when
 * a slot, skin or key first names them.
 */
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/scene/Sprite.h"
#include "platform/skeleton/SkeletonParts.h"

#include <algorithm>
#include <jansson.h>
#include <map>
#include <tuple>

namespace {

using Parts = SkeletonData::Parts;
using Frames = std::map<std::string, RefPtr<SpriteFrame>, std::less<>>;
using Json = std::unique_ptr<json_t, decltype([](json_t *json) { json_decref(json); })>;

// Curve names as they stand in a key. A text that is not in this table leaves the key Linear.
constexpr std::pair<const char *, Parts::Curve> Curves[] = {
    {"linear", Parts::Curve::Linear}, {"smooth", Parts::Curve::Smooth}, {"in", Parts::Curve::In},
    {"out", Parts::Curve::Out},       {"step", Parts::Curve::Step},
};

// Jansson gives null for a missing value and for one that is not a string, so both become "" here
// and callers need no check of their own.
std::string text(const json_t *json) {
    const char *value = json_string_value(json);
    return value ? value : "";
}
std::string text(const json_t *object, const char *key) { return text(json_object_get(object, key)); }

// A missing value or one of another type gives the fallback, so a number written as text counts as
// absent.
float number(const json_t *object, const char *key, float fallback = 0) {
    const json_t *value = json_object_get(object, key);
    return json_is_number(value) ? static_cast<float>(json_number_value(value)) : fallback;
}

// Takes two hex digits per channel and leaves channels without a full pair at 255. "ff8000" gives
// 255, 128, 0, 255; "" gives four times 255.
Parts::Value readColor(const std::string &digits) {
    Parts::Value color{255, 255, 255, 255};
    for (std::size_t i = 0; i < color.size() && digits.size() >= 2 * i + 2; ++i)
        color[i] = static_cast<float>(std::strtol(digits.substr(2 * i, 2).c_str(), nullptr, 16));
    return color;
}

// Fills one Parts. It only refers to the Parts and the frames, so both must outlive it.
class Reader {
public:
    Reader(Parts &parts, const Frames &atlas, float scale) : parts_(parts), atlas_(atlas), scale_(scale) {}

    // The order matters: slots need the bone indices, skins and animations need the slots. A
    // missing section makes its loop run zero times.
    void read(const json_t *root) {
        std::size_t i;
        json_t *entry;
        const char *name;
        json_array_foreach(json_object_get(root, "bones"), i, entry) readBone(entry);
        json_array_foreach(json_object_get(root, "slots"), i, entry) readSlot(entry);
        json_object_foreach(json_object_get(root, "skins"), name, entry) readSkin(name, entry);
        json_object_foreach(json_object_get(root, "animations"), name, entry) readMovement(name, entry);
    }

private:
    void readBone(const json_t *json) {
        // The parent is looked up before the new bone is added, so only earlier bones can be
        // found. A bone listed ahead of its parent gets -1, which keeps every parent index smaller
        // than the bone's own.
        parts_.bones.push_back({text(json, "name"),
                                Parts::indexOf(parts_.bones, text(json, "parent")),
                                Vec2(number(json, "x"), number(json, "y")) * scale_,
                                number(json, "rotation"),
                                {number(json, "scaleX", 1), number(json, "scaleY", 1)}});
    }

    void readSlot(const json_t *json) {
        const int bone = Parts::indexOf(parts_.bones, text(json, "bone"));
        // A dropped slot shifts the indices of those after it, so a slot's index may differ from
        // its position in the file. Skins and animations are not affected, as they go by name.
        if (bone < 0) return logText("%s: slot %s has no bone", parts_.file, text(json, "name"));
        parts_.slots.push_back({text(json, "name"), bone, picture(text(json, "picture")),
                                Vec2(number(json, "x"), number(json, "y")) * scale_, readColor(text(json, "color")),
                                text(json, "blend") == "additive"});
    }

    void readSkin(const char *name, json_t *json) {
        Parts::Skin skin{name, {}};
        const char *slot;
        json_t *entry;
        json_object_foreach(json, slot, entry) {
            // Slots the skeleton lacks are passed over. An empty text gives picture -1, so a skin
            // can also leave a slot bare.
            if (const int at = Parts::indexOf(parts_.slots, slot); at >= 0)
                skin.pictures.emplace_back(at, picture(text(entry)));
        }
        parts_.skins.push_back(std::move(skin));
    }

    // Expects bones and slots to be complete. Lines for unknown names are skipped before their
    // keys are read, so those keys don't lengthen the animation either.
    void readMovement(const char *name, json_t *json) {
        Parts::Movement movement{name, 0, {}, {}, {}};
        const char *part;
        json_t *entry;
        std::size_t i;
        json_object_foreach(json_object_get(json, "bones"), part, entry) {
            const int bone = Parts::indexOf(parts_.bones, part);
            if (bone < 0) continue;
            // Only movement is a length and takes the scale; angles and scale factors keep the
            // file's numbers.
            movement.bones.push_back({bone, readLine(json_object_get(entry, "move"), scale_),
                                      readLine(json_object_get(entry, "rotate")),
                                      readLine(json_object_get(entry, "scale"))});
        }
        json_object_foreach(json_object_get(json, "slots"), part, entry) {
            const int slot = Parts::indexOf(parts_.slots, part);
            if (slot < 0) continue;
            // Stores the picture's index as a float so that picture keys fit the same Value as the
            // others. An empty text becomes -1, which hides the slot's picture.
            const auto pictureValue = [this](const std::string &shown) {
                return Parts::Value{static_cast<float>(picture(shown))};
            };
            movement.slots.push_back({slot, readLine(json_object_get(entry, "picture"), 1, pictureValue),
                                      readLine(json_object_get(entry, "color"), 1, readColor)});
        }
        json_array_foreach(json_object_get(json, "events"), i, entry) {
            movement.events.push_back(
                {static_cast<float>(json_number_value(json_array_get(entry, 0))), text(json_array_get(entry, 1))});
        }
        // Stable, so events at the same time keep the file's order.
        std::stable_sort(movement.events.begin(), movement.events.end(),
                         [](const auto &a, const auto &b) { return a.time < b.time; });
        // Without a duration in the file the latest key decides: keys at 0, 0.5 and 1.2 give 1.2.
        // Event times don't count. The reset must follow, or a shorter animation read next would
        // inherit this length.
        movement.duration = std::max(0.0f, number(json, "duration", longest_));
        longest_ = 0;
        parts_.movements.push_back(std::move(movement));
    }

    // Each key is [time, numbers, curve], or [time, text, curve] where texts stand for values.
    Parts::Line readLine(const json_t *json, float scale = 1,
                         const std::function<Parts::Value(const std::string &)> &valueOf = nullptr) {
        Parts::Line line;
        std::size_t i;
        json_t *entry;
        json_array_foreach(json, i, entry) {
            Parts::Key key{static_cast<float>(json_number_value(json_array_get(entry, 0))), Parts::Curve::Linear, {}};
            // After the loop `at` stands behind the last number, where the curve is. With scale 2,
            // [0.5, 10, 20, "in"] gives 20, 40, 0, 0 and `at` 3. With valueOf, [0.5, "ff0000",
            // "step"] stops at 1, the text is turned into the value, and the curve is read at 2.
            std::size_t at = 1;
            for (; at <= key.value.size() && json_is_number(json_array_get(entry, at)); ++at)
                key.value[at - 1] = static_cast<float>(json_number_value(json_array_get(entry, at))) * scale;
            if (valueOf) key.value = valueOf(text(json_array_get(entry, at++)));
            for (const auto &[name, curve] : Curves)
                if (text(json_array_get(entry, at)) == name) key.curve = curve;
            longest_ = std::max(longest_, key.time);
            line.push_back(key);
        }
        std::stable_sort(line.begin(), line.end(), [](const auto &a, const auto &b) { return a.time < b.time; });
        return line;
    }

    // Gives the index of a picture, adding it at its first use. The sheet's own frames win over
    // the shared FrameCache. A missing picture is added too, with a null frame, so it is logged
    // once per skeleton and its index stays valid.
    int picture(const std::string &name) {
        if (name.empty()) return -1;
        if (const int known = Parts::indexOf(parts_.pictures, name); known >= 0) return known;
        const auto own = atlas_.find(name);
        SpriteFrame *frame = own != atlas_.end() ? own->second.get() : FrameCache::find(name);
        if (!frame) logText("%s: no picture %s", parts_.file, name);
        Parts::Picture picture{name, frame, {}};
        if (const Sprite *sprite = Sprite::createWithFrame(frame)) {
            picture.quad = sprite->getQuad();
            const Vec2 middle = sprite->getContentSize().half();
            for (Vertex *corner :
                 {&picture.quad.topLeft, &picture.quad.bottomLeft, &picture.quad.topRight, &picture.quad.bottomRight}) {
                // Moves the origin to the picture's middle, then scales: in a picture 100 wide at
                // scale 2, x 0 becomes -100 and x 100 becomes 100.
                corner->x = (corner->x - middle.x) * scale_;
                corner->y = (corner->y - middle.y) * scale_;
            }
        }
        parts_.pictures.push_back(std::move(picture));
        return static_cast<int>(parts_.pictures.size()) - 1;
    }

    Parts &parts_;
    const Frames &atlas_;
    const float scale_;
    float longest_ = 0; // latest key of the animation that is being read
};

// Null when nothing could be read or the text is no valid JSON; only the latter is logged here.
// With flags 0 Jansson accepts just an object or an array as root.
Json parse(std::string_view file) {
    const auto bytes = Files::blind() ? std::nullopt : Files::read(file);
    if (!bytes) return nullptr;
    json_error_t error;
    Json root(json_loadb(bytes->data(), bytes->size(), 0, &error));
    if (!root) logText("%s: line %d: %s", file, error.line, error.text);
    return root;
}

} // namespace

SkeletonData::SkeletonData() : parts_(std::make_unique<Parts>()) {}
SkeletonData::~SkeletonData() = default;

SkeletonData *SkeletonData::load(std::string_view file, std::string_view atlas, float scale) {
    // Comes before the cache, so even a file loaded earlier gives null while this holds.
    if (Files::blind()) return nullptr;
    // Never destroyed, so the cached skeletons don't depend on the order of destructors at exit.
    // The scale is part of the key because it is worked into the lengths.
    static auto &cache = *new std::map<std::tuple<std::string, std::string, float>, RefPtr<SkeletonData>>;
    const std::tuple key(std::string(file), std::string(atlas), scale);
    if (const auto known = cache.find(key); known != cache.end()) return known->second;
    const Json root = parse(file);
    const Frames frames = root && !atlas.empty() ? FrameCache::readSheet(atlas) : Frames();
    // A sheet that was asked for but has no frames fails the whole load. Failures aren't cached,
    // so the next call tries again.
    if (!json_is_object(root.get()) || (!atlas.empty() && frames.empty())) return nullptr;
    const RefPtr<SkeletonData> data = createRef<SkeletonData>();
    data->parts_->file = file;
    Reader(*data->parts_, frames, scale).read(root.get());
    // The cache's reference keeps the data alive; the caller gets a plain pointer.
    return cache[key] = data;
}

std::vector<std::pair<std::string, RefPtr<SkeletonData>>> SkeletonData::readAll(std::string_view file,
                                                                                std::string_view atlas) {
    std::vector<std::pair<std::string, RefPtr<SkeletonData>>> all;
    const Json root = parse(file);
    // Unlike in load, a missing sheet is no failure: pictures are then looked up in FrameCache
    // alone.
    const Frames frames = Files::exists(atlas) ? FrameCache::readSheet(atlas) : Frames();
    const auto add = [&](const json_t *json) {
        if (text(json, "armature").empty()) return;
        const RefPtr<SkeletonData> data = createRef<SkeletonData>();
        data->parts_->file = file;
        Reader(*data->parts_, frames, 1).read(json);
        all.emplace_back(text(json, "armature"), data);
    };
    std::size_t i;
    json_t *entry;
    // The root is either one skeleton or an array of them. Jansson reports size 0 for anything but
    // an array, so at most one of these two lines adds something.
    if (json_is_object(root.get())) add(root.get());
    json_array_foreach(root.get(), i, entry) add(entry);
    return all;
}

std::string SkeletonData::animationName(int index) const {
    return index >= 0 && index < static_cast<int>(parts_->movements.size()) ? parts_->movements[index].name : "";
}

// A known animation without keys or duration also gives 0, so 0 doesn't prove that the name is
// unknown.
float SkeletonData::durationOf(std::string_view animation) const {
    const Parts::Movement *movement = parts_->movement(animation);
    return movement ? movement->duration : 0;
}
