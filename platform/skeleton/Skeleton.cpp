/*
 * Plays keyframe animations on a tree of bones and draws the pictures that hang from them.
 * update() moves the tracks forward in time and collects notices of events and ends, which it then
 * sends to the listeners. The pose is worked out late: changes mark it stale, and settle()
 * rebuilds it when drawing, measuring or reading a bone needs it. State holds what the methods
 * share, and init() must have given it data before a movement is played or the pose is asked for.
 */
#include "platform/skeleton/Skeleton.h"

#include "platform/render/PictureGroups.h"
#include "platform/skeleton/SkeletonParts.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <limits>
#include <numbers>

using Parts = SkeletonData::Parts;

namespace {

constexpr double Almost = 1e-5;       // sums of frame times fall a hair short of an animation's end
constexpr double ShortestLoop = 1e-3; // shorter ones stand still: their rounds would never end a frame

// Maps the share of time between two keys, 0 to 1, to the share of the way between their values.
// Smooth makes 0.25 into 0.0625 * 2.5 = 0.156. Step stays at 0, so the earlier key holds until the
// next one takes over.
float bend(Parts::Curve curve, float t) {
    switch (curve) {
    case Parts::Curve::Smooth: return t * t * (3 - 2 * t);
    case Parts::Curve::In: return t * t;
    case Parts::Curve::Out: return t * (2 - t);
    case Parts::Curve::Step: return 0;
    case Parts::Curve::Linear: break;
    }
    return t;
}

// Before the first key and after the last one theirs holds.
Parts::Value valueAt(const Parts::Line &line, float time) {
    // Needs keys in order of time and at least one of them; apply() leaves empty lines out. The
    // divisor below is above zero, as from.time <= time < next->time. A linear line with 10 at
    // second 1 and 30 at second 2 gives 20 at 1.5.
    const auto next = std::find_if(line.begin(), line.end(), [=](const Parts::Key &key) { return key.time > time; });
    if (next == line.begin()) return next->value;
    const Parts::Key &from = *(next - 1);
    if (next == line.end()) return from.value;
    const float t = bend(from.curve, (time - from.time) / (next->time - from.time));
    Parts::Value value;
    for (std::size_t i = 0; i < value.size(); ++i) value[i] = from.value[i] + (next->value[i] - from.value[i]) * t;
    return value;
}

// Pictures don't blend.
int pictureAt(const Parts::Line &line, float time) {
    // The last key that has been reached wins; before the first one, its picture shows already.
    // The line mustn't be empty.
    int picture = static_cast<int>(line.front().value[0]);
    for (const Parts::Key &key : line)
        if (key.time <= time) picture = static_cast<int>(key.value[0]);
    return picture;
}

struct Placed {
    Vec2 place;
    float rotation;
    Vec2 scale;

    Transform transform() const {
        const float angle = rotation * std::numbers::pi_v<float> / 180;
        // Without a rotation the exact 1 and 0 are used, which also saves the two calls.
        const float c = rotation != 0 ? std::cos(angle) : 1, s = rotation != 0 ? std::sin(angle) : 0;
        return {c * scale.x, -s * scale.x, s * scale.y, c * scale.y, place.x, place.y};
    }
};

struct Shown {
    int picture;
    Parts::Value color;
};

// Multiplies two channels that run from 0 to 255; adding 0.5 rounds to the nearest. 128 by 128
// gives 64.25 and so 64. The clamp keeps values outside the range from wrapping round in the cast.
std::uint8_t tint(float channel, int by) {
    return static_cast<std::uint8_t>(std::clamp(channel * static_cast<float>(by) / 255 + 0.5f, 0.0f, 255.0f));
}

} // namespace

// The pose is kept in two stages: locals and slots hold what the set-up and the tracks say, bones
// holds the transforms that settle() joins from locals. Tracks, queues and notices point into
// data, so it must not be replaced while they exist.
struct Skeleton::State {
    struct Queued {
        const Parts::Movement *movement;
        bool loop;
        float delay;
    };
    struct Track {
        int number;
        const Parts::Movement *movement;
        bool loop;
        double time = 0;
        // Starts below zero so that an event at time 0 is sent too.
        double told = -1; // events up to here were sent
        bool ended = false;
        unsigned serial = 0; // a new one with each play()
        std::deque<Queued> queue = {};
    };
    // Told after all tracks have moved, for a listener may change them.
    struct Notice {
        int track;
        unsigned serial;
        const std::string *text;
        bool isEnd;
    };
    using Listener = std::function<void(int, const std::string &)>;

    RefPtr<SkeletonData> data;
    std::vector<Track> tracks; // by number
    std::vector<Notice> notices;
    std::vector<int> skinned; // each slot's picture
    std::vector<Placed> locals;
    std::vector<Transform> bones;
    std::vector<Shown> slots;
    std::shared_ptr<const Listener> onEnd, onEvent;
    BlendFunc blend;
    float speed = 1;
    Vec2 corner;
    unsigned serials = 0;
    bool stale = true; // the pose waits to be worked out

    const Parts &parts() const { return *data->parts_; }

    Track *find(int number) {
        const auto found =
            std::find_if(tracks.begin(), tracks.end(), [=](const Track &t) { return t.number == number; });
        return found == tracks.end() ? nullptr : &*found;
    }

    // Moves one track on and notes what it passed. The loop runs once more for each round or
    // queued movement that begins within dt, so a long frame skips no events. At 0.9 of a looping
    // second, a dt of 0.3 notes the end, goes on at 0.2 and notes the new round's events up to
    // there.
    void advance(Track &track, double dt) {
        track.time += dt;
        while (true) {
            const Parts::Movement &movement = *track.movement;
            const double length = movement.duration;
            for (const Parts::Event &event : movement.events)
                if (event.time > track.told && event.time <= track.time + Almost)
                    notices.push_back({track.number, track.serial, &event.name, false});
            track.told = track.time + Almost;
            if (track.time + Almost < length) return;
            // A looping movement notes an end with each round, as ended stays false for it. One
            // that stands still at its end notes it once.
            if (!track.ended) notices.push_back({track.number, track.serial, &movement.name, true});
            const bool circles = track.loop && length >= ShortestLoop;
            track.ended = !circles;
            double begin = length;
            if (!track.queue.empty()) {
                const Queued next = track.queue.front();
                // The delay counts from the end of a movement that stops. After a looping one the
                // queued movement follows at the end of the round, without the delay.
                if (!circles) begin += next.delay;
                if (track.time + Almost < begin) return;
                track.queue.pop_front();
                // The serial stays, so notices of the movement that just finished still reach the
                // listeners.
                track.movement = next.movement;
                track.loop = next.loop;
                track.ended = false;
            } else if (!circles) {
                return;
            }
            // Time left over goes to the next round, which keeps loops in step with the clock.
            // Almost can end a round a hair early, and max() then starts the next one at 0 instead
            // of below it.
            track.time = std::max(track.time - begin, 0.0);
            track.told = -1;
        }
    }

    // Reads skinned, which must have an entry for each slot by then.
    void setUp() {
        const Parts &all = parts();
        locals.clear();
        slots.clear();
        for (const Parts::Bone &bone : all.bones) locals.push_back({bone.place, bone.rotation, bone.scale});
        for (std::size_t i = 0; i < all.slots.size(); ++i) slots.push_back({skinned[i], all.slots[i].color});
    }

    // Lays one track over the pose. Moves and rotations are added to the bone's set-up values and
    // scales multiply them, so a later track replaces what an earlier one did to the same property
    // instead of adding to it. Properties without keys keep what they had.
    void apply(const Track &track) {
        const Parts &all = parts();
        // A movement that has ended holds its last pose, although its time runs on.
        const float time = static_cast<float>(std::min<double>(track.time, track.movement->duration));
        for (const Parts::BoneLines &lines : track.movement->bones) {
            const Parts::Bone &bone = all.bones[lines.bone];
            Placed &local = locals[lines.bone];
            if (!lines.move.empty()) {
                const Parts::Value by = valueAt(lines.move, time);
                local.place = bone.place + Vec2(by[0], by[1]);
            }
            if (!lines.rotate.empty()) local.rotation = bone.rotation + valueAt(lines.rotate, time)[0];
            if (!lines.scale.empty()) {
                const Parts::Value by = valueAt(lines.scale, time);
                local.scale = {bone.scale.x * by[0], bone.scale.y * by[1]};
            }
        }
        for (const Parts::SlotLines &lines : track.movement->slots) {
            Shown &slot = slots[lines.slot];
            if (!lines.color.empty()) slot.color = valueAt(lines.color, time);
            if (lines.picture.empty()) continue;
            // A skin also stands in for the picture it replaces when an animation names it.
            const int picture = pictureAt(lines.picture, time);
            // With 3 as the slot's own picture and 7 from the skin, a key that names 3 shows 7,
            // while one that names 5 shows 5.
            slot.picture = picture == all.slots[lines.slot].picture ? skinned[lines.slot] : picture;
        }
    }

    // Brings the pose up to date if it is stale. Code that reads bones calls this first.
    void settle() {
        if (!std::exchange(stale, false)) return;
        if (!tracks.empty()) { // cleared tracks leave the pose as it is
            setUp();
            for (const Track &track : tracks) apply(track);
        }
        const Parts &all = parts();
        bones.resize(all.bones.size());
        for (std::size_t i = 0; i < bones.size(); ++i) {
            const int parent = all.bones[i].parent;
            const Transform local = locals[i].transform();
            // One pass is enough as long as a parent stands before its children in the list; its
            // transform must be finished here.
            bones[i] = parent < 0 ? local : bones[parent] * local;
        }
    }

    Transform slotTransform(std::size_t slot) const {
        const Vec2 place = parts().slots[slot].place;
        return bones[parts().slots[slot].bone] * Transform{1, 0, 0, 1, place.x, place.y};
    }

    // The box around the corners of the pictures in the current pose, before the drawing corner is
    // taken off. Slots without a picture or frame don't count; if none is left, low stays above
    // high and the box is empty.
    Rect bounds() {
        settle();
        constexpr float Far = std::numeric_limits<float>::max();
        Vec2 low{Far, Far}, high{-Far, -Far};
        for (std::size_t i = 0; i < slots.size(); ++i) {
            if (slots[i].picture < 0 || !parts().pictures[slots[i].picture].frame) continue;
            const Quad &quad = parts().pictures[slots[i].picture].quad;
            const Transform transform = slotTransform(i);
            for (const Vertex *vertex : {&quad.topLeft, &quad.bottomLeft, &quad.topRight, &quad.bottomRight}) {
                const Vec2 p = transform.apply({vertex->x, vertex->y});
                low = {std::min(low.x, p.x), std::min(low.y, p.y)};
                high = {std::max(high.x, p.x), std::max(high.y, p.y)};
            }
        }
        return low.x > high.x ? Rect() : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
    }
};

Skeleton::Skeleton() : state_(std::make_unique<State>()) {}
Skeleton::~Skeleton() = default;

Skeleton *Skeleton::create(std::string_view file, std::string_view atlas, float scale) {
    return createWithData(SkeletonData::load(file, atlas, scale));
}
Skeleton *Skeleton::createWithData(SkeletonData *data) { return createRef<Skeleton>(data); }

bool Skeleton::init(SkeletonData *data) {
    if (!data) return false;
    state_->data = data;
    for (const Parts::Picture &picture : state_->parts().pictures)
        if (picture.frame) PictureGroups::use(*picture.frame->getTexture());
    // Must come before setToSetupPose(), which takes the slots' pictures from here.
    for (const Parts::Slot &slot : state_->parts().slots) state_->skinned.push_back(slot.picture);
    setToSetupPose();
    const Rect box = state_->bounds();
    setContentSize({box.width, box.height});
    return Node::init();
}

const SkeletonData *Skeleton::data() const { return state_->data; }
void Skeleton::setDrawingCorner(Vec2 corner) { state_->corner = corner; }
Rect Skeleton::setupBox() const { return state_->bounds(); }

// Starts a movement at once and drops what the track played and had queued. An unknown name
// returns false before anything is touched.
bool Skeleton::play(int track, std::string_view name, bool loop) {
    const Parts::Movement *movement = state_->parts().movement(name);
    if (!movement) return false;
    clearTrack(track);
    // Keeps the tracks in order of number, so apply() lets the higher one win. The place is looked
    // up after clearTrack(), whose erasing would invalidate it.
    const auto place = std::find_if(state_->tracks.begin(), state_->tracks.end(),
                                    [=](const State::Track &other) { return other.number > track; });
    State::Track started{track, movement, loop};
    // Tells this run from the one before on the same track: update() drops notices that carry an
    // older serial.
    started.serial = ++state_->serials;
    state_->tracks.insert(place, std::move(started));
    state_->stale = true;
    return true;
}

// Appends to a track that exists; on a free one the movement starts at once and the delay is
// ignored. Negative delays count as 0.
bool Skeleton::queue(int track, std::string_view name, bool loop, float delay) {
    State::Track *playing = state_->find(track);
    if (!playing) return play(track, name, loop);
    const Parts::Movement *movement = state_->parts().movement(name);
    if (movement) playing->queue.push_back({movement, loop, std::max(delay, 0.0f)});
    return movement != nullptr;
}

void Skeleton::clearTrack(int track) {
    // The pose must be worked out while the track is still there. If it was the last one, the
    // skeleton then freezes in that pose; otherwise the remaining tracks build a new one.
    state_->settle();
    std::erase_if(state_->tracks, [=](const State::Track &playing) { return playing.number == track; });
    state_->stale = !state_->tracks.empty();
}

void Skeleton::clearTracks() {
    state_->settle();
    state_->tracks.clear();
}

// Matters when no track is left, for then the pose stays frozen. While one plays, settle() starts
// from the set-up pose anyway.
void Skeleton::setToSetupPose() {
    state_->setUp();
    state_->stale = true;
}

bool Skeleton::setSkin(std::string_view name) {
    const Parts &all = state_->parts();
    const int at = Parts::indexOf(all.skins, name);
    if (at < 0) return false;
    for (std::size_t i = 0; i < all.slots.size(); ++i) {
        const int before = state_->skinned[i];
        // Begins with the slot's own picture, so slots that the new skin doesn't name lose what
        // the former skin gave them.
        int picture = all.slots[i].picture;
        for (const auto &[slot, own] : all.skins[at].pictures)
            if (slot == static_cast<int>(i)) picture = own;
        state_->skinned[i] = picture;
        // Swaps the picture on show if it came from the former skin; a different one, set by an
        // animation, stays.
        if (state_->slots[i].picture == before) state_->slots[i].picture = picture;
    }
    state_->stale = true;
    return true;
}

std::string Skeleton::currentAnimation(int track) const {
    const State::Track *playing = state_->find(track);
    return playing ? playing->movement->name : "";
}

bool Skeleton::hasBone(std::string_view name) const { return Parts::indexOf(state_->parts().bones, name) >= 0; }

Vec2 Skeleton::bonePosition(std::string_view bone) const {
    const int at = Parts::indexOf(state_->parts().bones, bone);
    if (at < 0) return {};
    state_->settle();
    // Takes the corner off as draw() does, so the result is in node space. An unknown bone gives
    // the zero point.
    return state_->bones[at].apply({}) - state_->corner;
}

// A negative scale counts as 0 and stops time; advance() can't run backwards.
void Skeleton::setTimeScale(float scale) { state_->speed = std::max(scale, 0.0f); }
void Skeleton::setBlendFunc(BlendFunc blend) { state_->blend = blend; }
void Skeleton::setEndListener(State::Listener listener) {
    state_->onEnd = std::make_shared<State::Listener>(std::move(listener));
}
void Skeleton::setEventListener(State::Listener listener) {
    state_->onEvent = std::make_shared<State::Listener>(std::move(listener));
}
float Skeleton::durationOf(std::string_view animation) const { return state_->data->durationOf(animation); }

void Skeleton::onEnter() {
    Node::onEnter();
    scheduleUpdate();
}

void Skeleton::update(float dt) {
    if (state_->tracks.empty()) return;
    for (State::Track &track : state_->tracks) state_->advance(track, dt * state_->speed);
    state_->stale = true;
    if (state_->notices.empty()) return;
    // The list is moved out first, so nothing that a listener does to the state can disturb this
    // loop. The track is looked up anew for each notice, because listeners may add or clear
    // tracks.
    const auto notices = std::exchange(state_->notices, {});
    for (const State::Notice &notice : notices) {
        const State::Track *track = state_->find(notice.track);
        if (!track || track->serial != notice.serial) continue; // a listener ended it meanwhile
        // Holds a share of the listener during the call, so it may replace itself without being
        // destroyed while it runs.
        const auto listener = notice.isEnd ? state_->onEnd : state_->onEvent;
        if (listener && *listener) (*listener)(notice.track, *notice.text);
    }
}

// Draws the slots in their order, later ones over earlier ones. Slot colour and alpha are
// multiplied by the node's colour and opacity.
void Skeleton::draw(Renderer &renderer, const Transform &transform) {
    const int opacity = getDisplayedOpacity();
    if (opacity == 0) return;
    state_->settle();
    const Color color = getDisplayedColor();
    // Shifts the drawing so that the corner falls on the node's origin.
    const Transform base = transform * Transform{1, 0, 0, 1, -state_->corner.x, -state_->corner.y};
    for (std::size_t i = 0; i < state_->slots.size(); ++i) {
        const Shown &slot = state_->slots[i];
        if (slot.picture < 0 || slot.color[3] <= 0) continue;
        const Parts::Picture &picture = state_->parts().pictures[slot.picture];
        if (!picture.frame) continue;
        // A copy, because the picture belongs to the data, which other skeletons may share, and
        // the colours set below are for this slot alone.
        Quad quad = picture.quad;
        const Color shown{tint(slot.color[0], color.r), tint(slot.color[1], color.g), tint(slot.color[2], color.b),
                          tint(slot.color[3], opacity)};
        for (Vertex *vertex : {&quad.topLeft, &quad.bottomLeft, &quad.topRight, &quad.bottomRight})
            vertex->color = shown;
        renderer.drawQuads(picture.frame->getTexture(),
                           state_->parts().slots[i].additive ? BlendFunc::Additive : state_->blend, &quad, 1,
                           base * state_->slotTransform(i));
    }
}

std::string Skeleton::describe() const { return "Skeleton " + state_->parts().file + " " + currentAnimation(); }
