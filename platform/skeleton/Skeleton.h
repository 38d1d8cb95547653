#pragma once

#include "platform/render/Renderer.h"
#include "platform/scene/Node.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// One parsed animation file with its pictures, shared by every node that plays it. The format is ours:
// see docs/formats.md.
class SkeletonData : public Ref {
public:
    // The pictures come from the atlas (a sprite sheet; "" for none), else by the one look-up. Read once.
    // Null when either can't be read.
    static SkeletonData *load(std::string_view file, std::string_view atlas, float scale = 1);
    // All skeletons of a file by their `armature` names, read anew; those without a name are left out.
    static std::vector<std::pair<std::string, RefPtr<SkeletonData>>> readAll(std::string_view file,
                                                                             std::string_view atlas);
    float durationOf(std::string_view animation) const; // 0 when unknown
    std::string animationName(int index) const;         // in the file's order; "" outside
    struct Parts;
    SkeletonData();
    ~SkeletonData() override;
    bool init() { return true; }

private:
    friend class Skeleton;
    std::unique_ptr<Parts> parts_;
};

// The one timeline player behind both animation families. An unknown name does nothing. Higher tracks win
// over lower ones; an animation that ended holds its last pose. Content size: that of the set-up pose.
class Skeleton : public Node {
public:
    static Skeleton *create(std::string_view file, std::string_view atlas, float scale = 1); // null when missing
    static Skeleton *createWithData(SkeletonData *data);
    Skeleton();
    ~Skeleton() override;
    bool init(SkeletonData *data);

    bool play(int track, std::string_view name, bool loop); // false when there is no such animation
    bool queue(int track, std::string_view name, bool loop, float delay = 0);
    void clearTrack(int track);
    void clearTracks();
    void setToSetupPose();
    bool setSkin(std::string_view name);
    std::string currentAnimation(int track = 0) const;
    bool hasBone(std::string_view name) const;
    Vec2 bonePosition(std::string_view bone) const; // in node space
    void setTimeScale(float scale);
    void setBlendFunc(BlendFunc blend);
    // Called with the animation's name when it ends (a loop: each time round), and for named frame events.
    // Both may play, clear and remove whatever they like.
    void setEndListener(std::function<void(int track, const std::string &animation)> listener);
    void setEventListener(std::function<void(int track, const std::string &event)> listener);
    float durationOf(std::string_view animation) const;

    void onEnter() override;
    void update(float dt) override;
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override;

protected:
    // Pictures are drawn from this corner on; a skeleton's own root lies at the node's origin.
    void setDrawingCorner(Vec2 corner);
    Rect setupBox() const; // before anything plays
    const SkeletonData *data() const;

private:
    struct State;
    std::unique_ptr<State> state_;
};
