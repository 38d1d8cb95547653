#pragma once

#include "platform/render/Renderer.h"
#include "platform/scene/Node.h"

#include <functional>
#include <memory>

// One parsed animation file with its pictures, shared by every node that plays it. The format is ours:
// see docs/formats.md.
class SkeletonData : public Ref {
public:
    // The pictures come from the atlas (a sprite sheet), else by the one look-up. Null when unreadable.
    static SkeletonData *load(std::string_view file, std::string_view atlas, float scale = 1);
    bool hasAnimation(std::string_view name) const;
    float durationOf(std::string_view animation) const; // 0 when unknown
    ~SkeletonData() override;

private:
    friend class Skeleton;
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

// The one timeline player behind both animation families. An unknown name does nothing.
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
    Vec2 bonePosition(std::string_view bone) const; // in node space
    void setTimeScale(float scale);
    void setBlendFunc(BlendFunc blend);
    // Called with the animation's name when it ends (a loop: each time round), and for named frame events.
    void setEndListener(std::function<void(int track, const std::string &animation)> listener);
    void setEventListener(std::function<void(int track, const std::string &event)> listener);
    float durationOf(std::string_view animation) const;

    void onEnter() override;
    void update(float dt) override;
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override;

private:
    struct State;
    std::unique_ptr<State> state_;
};
