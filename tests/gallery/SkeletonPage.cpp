/*
 * Shows the animations of one skeleton file side by side, as a grid of small puppets with their
 * names below. The names are counted first, because the count decides the columns and so the cell
 * size; each puppet then replays its own animation.
 */
#include "gallery/Page.h"

#include "platform/skeleton/Skeleton.h"

#include <algorithm>
#include <cmath>

void skeletonPage(Node *page, const std::string &file) {
    const std::string atlas = file.substr(0, file.rfind('.')) + ".atlas";
    SkeletonData *data = SkeletonData::load(file, atlas);
    if (!data) return title(page, "Can't be read: " + file, {360, 640});
    int count = 0;
    while (!data->animationName(count).empty()) ++count;

    // With 20 animations, sqrt(14) is about 3.7, so 4 columns, cells 180 wide and puppets at scale
    // 0.75.
    const int columns = std::clamp(int(std::ceil(std::sqrt(float(count) * 0.7f))), 3, 7);
    const float cell = 720 / float(columns);
    for (int i = 0; i < count; ++i) {
        const std::string name = data->animationName(i);
        const Vec2 place{(float(i % columns) + 0.5f) * cell, 1200 - (float(i / columns) + 0.5f) * cell * 1.15f};
        Node *puppet = put(page, Node::create(), place);
        puppet->setScale(cell / 240);
        Skeleton *skeleton = Skeleton::createWithData(data);
        put(puppet, skeleton, Vec2() - skeleton->bonePosition("seat")); // where the game's offset is taken back
        repeat(skeleton, data->durationOf(name) + 0.3f, [=] { skeleton->play(0, name, false); });
        Node *label = Utility::createLabel({Font, 18, 2}, name, Color::White, Brown);
        // Long names shrink to the cell, short ones aren't enlarged; the 1 avoids a division by
        // zero.
        label->setScale(std::min(1.0f, (cell - 4) / std::max(label->getContentSize().width, 1.0f)));
        put(page, label, place - Vec2(0, cell * 0.55f), 1);
    }
}
