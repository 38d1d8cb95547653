/*
 * Keeps skeleton data by armature name in one table for the whole program, filled by addFile(),
 * from which create() makes skeletons that play on track 0.
 */
#include "platform/skeleton/Armature.h"

#include <map>
#include <set>

namespace {

struct Known {
    std::set<std::string, std::less<>> files; // read already
    std::map<std::string, RefPtr<SkeletonData>, std::less<>> armatures;
};
Known &known() {
    // Not freed, so its references aren't released while the program's statics are torn down.
    static Known &all = *new Known;
    return all;
}

} // namespace

bool Armature::addFile(std::string_view file) {
    if (known().files.contains(file)) return true;
    const auto armatures = SkeletonData::readAll(file, std::string(file.substr(0, file.rfind('.'))) + ".atlas");
    if (armatures.empty()) return false;
    // A file that failed isn't noted and can be tried again. A name that is known already gets the
    // newer data.
    known().files.emplace(file);
    for (const auto &[name, data] : armatures) known().armatures[name] = data;
    return true;
}

Armature *Armature::create(std::string_view name) { return createRef<Armature>(name); }

bool Armature::init(std::string_view name) {
    const auto found = known().armatures.find(name);
    if (found == known().armatures.end() || !Skeleton::init(found->second)) return false;
    const Rect box = setupBox();
    if (box.width <= 0 || box.height <= 0) return false; // the game scales them by their size
    name_ = name;
    // Puts the lower-left corner of the box at the node's origin, to match the content size that
    // Skeleton::init() took from the same box.
    setDrawingCorner({box.x, box.y});
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

bool Armature::play(std::string_view movement, bool loop) { return Skeleton::play(0, movement, loop); }

std::string Armature::describe() const { return "Armature " + name_ + " " + currentMovement(); }
