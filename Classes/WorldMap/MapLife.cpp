/*
 * Gives the map's pages small movements that repeat for as long as the page is shown. showPages
 * compares the wanted run with the pages it holds, removes those outside and has addPage build
 * those that are new. Each page is a node of its own with a cloud shadow, the lanterns, glints and
 * butterflies at places read from a file, and a bird. An effect whose picture can't be added is
 * left out.
 */
#include "WorldMap/MapLife.h"

#include "App/BaseData.h"
#include "App/DataManager.h"
#include "Engine/Show.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"
#include "platform/base/Format.h"

namespace {

constexpr int PicturePages = 4; // after so many the pages repeat
constexpr float Width = MapPageSize.width, Height = MapPageSize.height;

float between(float low, float high) { return low + (high - low) * Dice::next01(); }

// Each begins somewhere in its round, so that they don't move in step.
void repeat(Node *node, float latest, const std::vector<Action *> &round) {
    // The wait lies outside the repetition, so it delays only the first round.
    node->runAction(act::sequence({act::wait(between(0, latest)), act::repeatForever(act::sequence(round))}));
}

void addLantern(Node *page, Vec2 place) {
    Sprite *light = addPicture(page, "map/life/light.png", place);
    if (!light) return;
    light->setBlendFunc(BlendFunc::Additive);
    light->setOpacity(120);
    repeat(light, 2, {act::fadeTo(1.3f, 220), act::fadeTo(0.4f, 170), act::fadeTo(1.5f, 110)});
}

void addGlint(Node *page, Vec2 place) {
    Sprite *glint = addPicture(page, "map/life/glint.png", place);
    if (!glint) return;
    // Unseen at first. In each round the moves come after the fade-out, so the glint changes place
    // while it can't be seen.
    glint->setOpacity(0);
    std::vector<Action *> round;
    // The two ways cancel out, so a round ends where it began.
    for (const Vec2 way : {Vec2(26, 6), Vec2(-26, -6)}) {
        round.push_back(act::fadeIn(0.35f));
        round.push_back(act::fadeOut(0.5f));
        round.push_back(act::moveBy(between(0.8f, 2), way));
    }
    repeat(glint, 3, round);
}

void addButterfly(Node *page, Vec2 place) {
    Sprite *wings = addPicture(page, formatText("map/life/butterfly%d.png", 1 + Dice::next() % 3), place);
    if (!wings) return;
    // Two endless actions run side by side: this one narrows the wings to 0.35 and opens them
    // again, the other flies the curves.
    wings->runAction(act::repeatForever(
        act::sequence({act::scaleTo(0.11f, 0.35f, 1), act::scaleTo(0.13f, 1, 1), act::wait(between(0, 0.12f))})));
    // Mirrors both curves, so that some butterflies set out to the right and others to the left.
    const float side = Dice::next() % 2 ? 1.0f : -1.0f;
    wings->runAction(act::repeatForever(act::sequence({
        act::bezierBy(between(2.6f, 3.6f), {{70 * side, 30}, {10 * side, 70}, {50 * side, 80}}),
        act::wait(between(0.2f, 0.8f)),
        act::bezierBy(between(2.6f, 3.6f), {{-70 * side, -30}, {-10 * side, -70}, {-60 * side, -60}}),
    })));
}

void addBird(Node *page) {
    Sprite *bird = addPicture(page, "map/life/bird.png", {-60, between(200, Height - 200)});
    if (!bird) return;
    bird->runAction(act::repeatForever(act::sequence({act::scaleTo(0.16f, 1, 0.45f), act::scaleTo(0.2f, 1, 1)})));
    // From x = -60 the bird flies 840 to the right and ends at 780, which is 60 past the page's
    // edge. It waits there out of sight, then jumps back in no time.
    const Vec2 way{Width + 120, 160};
    repeat(bird, 9, {act::moveBy(between(6, 8), way), act::wait(between(5, 14)), act::moveBy(0, -way)});
}

void addCloudShadow(Node *page) {
    Sprite *shadow = addPicture(page, "map/life/cloud.png", {-300, between(0, Height)});
    // From x = -300 the shadow travels 1320 to 1020, which is 300 past the right edge, before it
    // jumps back.
    const Vec2 way{Width + 600, 0};
    if (shadow) repeat(shadow, 12, {act::moveBy(between(34, 50), way), act::moveBy(0, -way)});
}

// The name is the key of a list in the file. With every = 5, the flowers 0, 5, 10 and so on get a
// butterfly.
constexpr struct {
    const char *name;
    void (*add)(Node *page, Vec2 place);
    int every; // of so many places one is used
} Kinds[] = {{"lantern", addLantern, 1}, {"glint", addGlint, 1}, {"flower", addButterfly, 5}};

} // namespace

bool MapLife::init() {
    places_ = DataManager::instance()->file2Dict("data/map_life.json");
    return true;
}

void MapLife::showPages(MapRun pages) {
    // An empty run removes all pages, and the loop below then adds none.
    std::erase_if(pages_, [&](const auto &entry) {
        if (pages.contains(entry.first)) return false;
        removeChild(entry.second);
        return true;
    });
    for (int page = pages.first; page <= pages.last; ++page)
        if (!pages_.contains(page)) addPage(page);
}

void MapLife::addPage(int index) {
    Node *page = pages_[index] = Node::create();
    page->setPosition(0, float(index) * Height);
    addChild(page);
    addCloudShadow(page);
    // Page 6 repeats the picture of page 2, so bottom is 2560, and a place at height 3000 in the
    // file lies at 440 on the page.
    const float bottom = float(index % PicturePages) * Height;
    for (const auto &[name, add, every] : Kinds) {
        // Without the file or the list no places are used, but the page still gets its shadow and
        // its bird.
        Array *places = places_ ? places_->array(name) : nullptr;
        for (int i = 0; places && i < places->size(); i += every) {
            const Vec2 place{BaseData::getFloatValue(places->dictionary(i), "x"),
                             BaseData::getFloatValue(places->dictionary(i), "y") - bottom};
            // The upper end is left out, so a place right on a border belongs to the upper page
            // alone.
            if (place.y >= 0 && place.y < Height) add(page, place);
        }
    }
    addBird(page);
}
