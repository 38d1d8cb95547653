// Lines: bright heads fly from the boost along its row and its column, or streaks of jam.

#include "Tiles/BoostLooks.h"

#include "App/Utils.h"
#include "Board/Board.h"
#include "Engine/ParticleSystemExt.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostLights.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

// Both the beam's growth and the head's flight last their distance divided by this, so one change
// keeps the two in step.
constexpr float Speed = 1156.2f; // units a second
// The beam, the head and the fading of the head's tip each wait this long by themselves. They stay
// together only because they share the value.
constexpr float Delay = 0.05f;
// Equal to the longest life set in Trail. sendHead waits this long between stopping the emitters
// and removing the node that carries them.
constexpr float TrailTime = 0.85f;            // of the last sparks
constexpr float Start = 1.25f, NearStart = 1; // cells from the middle of the boost

// One direction of a line. The member pointer picks the field with the last cell that way, and
// NoCell there drops the arm.
struct Arm {
    Vec2 LineBoostAnimationData::*end;
    Vec2 way;       // on the screen
    // Clockwise from down: 90 points left, -90 right, 180 up.
    float headTurn; // its picture flies down
    // Index into Sweep::heads.
    int head;
};
constexpr Arm Arms[] = {
    {&LineBoostAnimationData::left, {-1, 0}, 90, 1},
    {&LineBoostAnimationData::right, {1, 0}, -90, 0},
    {&LineBoostAnimationData::top, {0, 1}, 180, 0},
    {&LineBoostAnimationData::bottom, {0, -1}, 0, 1},
};

// Behind a head, which is at (0, 0); its trail lies above.
constexpr char Bubbles[] = "Item/BoostItem/LineBoostBubble2.plist";
// The offset of 60 is turned with the head, so it lies on the side away from the flight in all
// four directions. The particles are not grouped, so they stay behind where they were thrown.
constexpr Emitter Trail[] = {
    {.file = Bubbles,
     .texture = "Item/BoostItem/lineboostAnimation/Spot_021_22.png",
     .columns = 2,
     .rows = 2,
     .at = {0, 60},
     .count = 30,
     .rate = 30,
     .life = 0.85f,
     .speed = 60,
     .size = 36,
     .endSize = 0,
     .spread = 180},
    {.file = Bubbles,
     .texture = "Item/BoostItem/lineboostAnimation/Spot_012.png",
     .at = {0, 60},
     .count = 30,
     .rate = 30,
     .life = 0.8f,
     .speed = 40,
     .size = 40,
     .endSize = 0,
     .spread = 90},
};

// The first row runs through its 16 tiles at 0.06 s each, 0.96 s in all, and with speed 0 its
// pictures stay where they appear.
constexpr Emitter JamTrail[] = {
    {.file = Bubbles,
     .texture = "Item/BoostItem/jarboostAnimation/XuLie_063_44.png",
     .columns = 4,
     .rows = 4,
     .frameTime = 0.06f,
     .at = {0, 62},
     .rate = 10,
     .speed = 0,
     .size = 130,
     .endSize = 120},
    {.file = Bubbles,
     .texture = "Item/BoostItem/jarboostAnimation/WenLi_001.png",
     .at = {0, 40},
     .count = 30,
     .rate = 30,
     .life = 0.8f,
     .speed = 50,
     .size = 34,
     .endSize = 6,
     .spread = 180,
     .blend = BlendFunc::Normal},
};

// What differs between bright lines and jam; the flight is the same code for both. The trail is
// only a view, so it must point at an array that outlives the call, as the constant ones here do.
struct Sweep {
    const char *heads[2];
    Stretch headScale;
    const char *beam;
    std::span<const Emitter> trail;
};
constexpr Sweep Bright{{"Item/BoostItem/line_boost_top.png", "Item/BoostItem/line_boost_bottom.png"},
                       {0.6f, 1.1f},
                       "Item/BoostItem/line_boost_beam.png",
                       Trail};
// Both heads are the same picture, so Arm::head makes no difference here.
constexpr Sweep Jam{
    {"Item/BoostItem/jarboostAnimation/WenLi_005.png", "Item/BoostItem/jarboostAnimation/WenLi_005.png"},
    0.6f,
    "Item/BoostItem/jarboostAnimation/Ray_032.png",
    JamTrail};

constexpr Light Centre[] = {
    {.picture = "T_beer_06_B_%02d.png", .scale = 1.5f, .film = {1, 9, 0.033f}},
    {.picture = "Item/BoostItem/lineBoostLight.png",
     .color = {255, 150, 205},
     .scale = 0,
     .sizes = {{0.05f, 1}, {0.4f, 1.2f}},
     .fades = {{0.15f, 255}, {0.3f, 0}}},
};

// Grows behind the head.
void addBeam(Node *layer, const Sweep &sweep, const Arm &arm, Vec2 centre, Vec2 end) {
    // The length is a scale that takes the beam picture to be 128 units long: an end 256 units
    // away gives scale 2, reached after 256 / 1156.2, about 0.22 s.
    const float distance = centre.distance(end), time = distance / Speed, length = distance / 128;
    // Anchored at the middle of its left edge, the beam stretches only away from the boost. Once
    // at full length it keeps it and collapses in height within 0.25 s.
    const Light beam{.picture = sweep.beam,
                     .blend = BlendFunc::Normal,
                     .anchor = {0, 0.5f},
                     .scale = {0, 0.6f},
                     .sizes = {{time, {length, 1}}, {0.25f, {length, 0}}},
                     .fades = {{time, 255}, {0.25f, 120}}};
    // The beam picture lies to the right where the head's points down, hence the 90 more: the
    // right arm gets -90 + 90 = 0.
    addLight(layer, beam, {.at = centre, .turn = arm.headTurn + 90, .delay = Delay});
}

// The head is an empty node that carries the tip and the emitters, so one move and one turn serve
// them all. On arrival the emitters stop, and the node goes once the last sparks had their time.
void sendHead(Node *layer, const Sweep &sweep, const Arm &arm, Vec2 start, Vec2 end) {
    Node *head = Node::create();
    head->setPosition(start);
    head->setRotation(arm.headTurn);
    layer->addChild(head);
    std::vector<RefPtr<ParticleSystem>> trail;
    for (const Emitter &emitter : sweep.trail) trail.emplace_back(addEmitter(head, emitter, {}));
    Sprite *tip = Sprite::create(sweep.heads[arm.head]);
    // Without its picture the head still flies and draws the trail.
    if (tip) {
        tip->setScale(sweep.headScale.x, sweep.headScale.y);
        head->addChild(tip, 10);
        // Runs beside the head's own sequence and adds up the same delay and flight time, so the
        // tip fades just on arrival while the trail lingers.
        tip->runAction(act::sequence({act::wait(Delay + start.distance(end) / Speed), act::fadeOut(0.08f)}));
    }
    // The list is captured by value, since the call happens long after sendHead has returned. An
    // emitter that could not be made is null in it.
    const auto stopTrail = [trail] {
        for (const RefPtr<ParticleSystem> &emitter : trail)
            if (emitter) emitter->stopSystem();
    };
    head->setVisible(false);
    head->runAction(act::sequence({act::wait(Delay), act::show(), act::moveTo(start.distance(end) / Speed, end),
                                   act::call(stopTrail), act::wait(TrailTime), act::removeSelf()}));
}

// An end inside the window is kept. One outside is drawn back to the last free cell plus 0.8 of a
// step: with that cell at (8, 3) and a step to the right, the line ends at (8.8, 3).
Vec2 visibleEnd(Vec2 start, Vec2 end, Vec2 step) {
    return inWindow(end) ? end : BoostLooks::lastCellOnWay(start, step) + step * BoostLooks::FrameAfter;
}

void sendAlong(const LineBoostAnimationData &line, const Sweep &sweep, float start) {
    Node *layer = effectLayer();
    if (!layer) return;
    const Vec2 centre = cellCentre(line.start);
    for (const Arm &arm : Arms) {
        const Vec2 end = line.*arm.end;
        // Must come before visibleEnd, which would take the missing end for one outside the window
        // and draw an arm to the frame.
        if (end == NoCell) continue;
        // Rows count downwards but the screen's y goes up, so y is flipped to make a cell step of
        // the way.
        const Vec2 last = cellCentre(visibleEnd(line.start, end, {arm.way.x, -arm.way.y}));
        addBeam(layer, sweep, arm, centre, last);
        // Keeps the head from starting beyond its end. With the end one cell away and a start of
        // 1.25, it begins on the end itself and the flight takes no time.
        const float ahead = std::min(start * CellSize, centre.distance(last));
        sendHead(layer, sweep, arm, centre + arm.way * ahead, last);
    }
}

} // namespace

namespace BoostLooks {

// Walks on to the edge of the window and remembers the last free cell, so a hole in the middle
// doesn't end the line. Gives back the start if no cell is free. The step must not be zero, or the
// walk would never leave the window.
Vec2 lastCellOnWay(Vec2 start, Vec2 step) {
    Vec2 last = start;
    for (Vec2 cell = start; inWindow(cell); cell += step)
        if (const BaseTile *tile = Board::instance()->getTile(cell); tile && tile->isFreeSpace()) last = cell;
    return last;
}

// A secondary line starts its heads closer to the boost and shows the centre at 0.6 of its size.
void playLineBoostAnimation(const LineBoostAnimationData &line, bool secondary) {
    FrameCache::loadSheet("Item/BoostItem/LineBoostCircleBubble.plist");
    sendAlong(line, Bright, secondary ? NearStart : Start);
    addLights(effectLayer(), Centre, {.at = cellCentre(line.start), .size = secondary ? 0.6f : 1});
}

// Jam has no lights of its own at the centre, only heads, beams and trails.
void playJamBoostAnimation(const LineBoostAnimationData &line) { sendAlong(line, Jam, Start); }

} // namespace BoostLooks
