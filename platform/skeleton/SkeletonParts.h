#pragma once

#include "platform/render/Texture.h"
#include "platform/skeleton/Skeleton.h"

#include <array>

// What a skeleton file says, with names turned into indices. Lengths are scaled already.
struct SkeletonData::Parts {
    enum class Curve { Linear, Smooth, In, Out, Step };
    using Value = std::array<float, 4>;
    struct Key {
        float time;
        Curve curve; // towards the next key
        Value value;
    };
    using Line = std::vector<Key>;

    struct Bone {
        std::string name;
        int parent; // before it in the list, or -1
        Vec2 place;
        float rotation;
        Vec2 scale;
    };
    struct Picture {
        std::string name;
        RefPtr<SpriteFrame> frame; // null when missing
        Quad quad;                 // around its middle
    };
    struct Slot {
        std::string name;
        int bone;
        int picture; // -1: nothing
        Vec2 place;
        Value color;
        bool additive;
    };
    struct Skin {
        std::string name;
        std::vector<std::pair<int, int>> pictures; // by slot
    };
    struct BoneLines {
        int bone;
        Line move, rotate, scale;
    };
    struct SlotLines {
        int slot;
        Line picture, color; // a picture's key holds its index
    };
    struct Event {
        float time;
        std::string name;
    };
    struct Movement {
        std::string name;
        float duration;
        std::vector<BoneLines> bones;
        std::vector<SlotLines> slots;
        std::vector<Event> events; // by time
    };

    std::string file;
    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Picture> pictures;
    std::vector<Skin> skins;
    std::vector<Movement> movements;

    // Position by name, -1 when there is none.
    template <class T> static int indexOf(const std::vector<T> &all, std::string_view name) {
        for (std::size_t i = 0; i < all.size(); ++i)
            if (all[i].name == name) return static_cast<int>(i);
        return -1;
    }
    const Movement *movement(std::string_view name) const {
        const int at = indexOf(movements, name);
        return at < 0 ? nullptr : &movements[at];
    }
};
