#include "platform/skeleton/Armature.h"

#include <map>

namespace {

struct Known {
    std::map<std::string, std::vector<std::string>, std::less<>> files; // armatures by file
    std::map<std::string, RefPtr<SkeletonData>, std::less<>> armatures;
};
Known &known() {
    static Known &all = *new Known;
    return all;
}

} // namespace

bool Armature::addFile(std::string_view file) {
    if (known().files.contains(file)) return true;
    const auto armatures = SkeletonData::readAll(file, std::string(file.substr(0, file.rfind('.'))) + ".atlas");
    if (armatures.empty()) return false;
    auto &names = known().files[std::string(file)];
    for (const auto &[name, data] : armatures) {
        names.push_back(name);
        known().armatures[name] = data;
    }
    return true;
}

void Armature::removeFile(std::string_view file) {
    const auto found = known().files.find(file);
    if (found == known().files.end()) return;
    for (const std::string &name : found->second) known().armatures.erase(name);
    known().files.erase(found);
}

Armature *Armature::create(std::string_view name) { return createRef<Armature>(name); }

bool Armature::init(std::string_view name) {
    const auto found = known().armatures.find(name);
    if (found == known().armatures.end() || !Skeleton::init(found->second)) return false;
    const Rect box = setupBox();
    if (box.width <= 0 || box.height <= 0) return false; // the game scales them by their size
    name_ = name;
    setDrawingCorner({box.x, box.y});
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

bool Armature::play(std::string_view movement, bool loop) { return Skeleton::play(0, movement, loop); }

void Armature::playIndex(int movement, bool loop) { play(data()->animationName(movement), loop); }

std::string Armature::describe() const { return "Armature " + name_ + " " + currentMovement(); }
