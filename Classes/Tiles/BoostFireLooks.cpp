// How a boost merges with another and goes off.

#include "Tiles/BoostItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostLights.h"
#include "Tiles/BoostLooks.h"
#include "Tiles/BoostTable.h"
#include "platform/action/Actions.h"

namespace {

constexpr int BoostZ = 10;
// Count from playDisposeEffects, while the delays of the marks below count from
// playItemDisposingAnimation.
constexpr float RowsAfter = 0.15f, ColumnsAfter = 0.6f; // of a line with a bomb

// Lies along a row; for a column it is turned by 90 degrees. Its sizes and its fades both last
// 0.18 s.
constexpr Light LineFlash{.picture = "Item/BoostItem/lineboostAnimation/Spot_009.png",
                          .delay = 0.17f,
                          .scale = {0.4f, 0.2f},
                          .sizes = {{0.08f, {2.4f, 0.5f}}, {0.1f, {3, 0.1f}}},
                          .fades = {{0.1f, 255}, {0.08f, 0}}};
// Keeps its opacity of 125 to the end and goes by shrinking to 0 in the last 0.069 s.
constexpr Light FuseGlow{.picture = Glow,
                         .color = {255, 190, 90},
                         .scale = 2,
                         .sizes = {{0.161f, 5}, {0.069f, 0}},
                         .opacity = 0,
                         .fades = {{0.161f, 125}, {0.069f, 125}}};

// A line with a bomb shows what will go off: three rows, and later three columns.
constexpr Light Mark{.blend = BlendFunc::Normal, .scale = 0, .sizes = {{0.06f, 0.62f}, {0.06f, 0.39f}}};
// Swells and settles in the same two steps of 0.06 s as Mark, so the two move as one.
constexpr Light MarkGlow{.picture = Glow, .scale = 0, .sizes = {{0.06f, 2.4f}, {0.06f, 1.5f}}, .opacity = 150};
constexpr float RowMarksAfter = 0.3f, ColumnMarksAfter = 0.77f;

void markWideCross(Vec2 cell) {
    const auto mark = [layer = effectLayer()](const char *picture, Vec2 at, float delay) {
        // A copy, as Mark is shared and has no picture.
        Light light = Mark;
        light.picture = picture;
        addLight(layer, light, {.at = cellCentre(at), .delay = delay});
        addLight(layer, MarkGlow, {.at = cellCentre(at), .delay = delay});
    };
    // The same offset goes down for the row marks and across for the column marks: -1 gives the
    // row above and the column on the left. At 0 both stand on the cell itself, one after the
    // other.
    for (float i : {-1.f, 0.f, 1.f}) {
        mark("Item/BoostItem/boost_row.png", cell + Vec2(0, i), RowMarksAfter);
        mark("Item/BoostItem/boost_column.png", cell + Vec2(i, 0), ColumnMarksAfter);
    }
}

} // namespace

void BoostItem::playMergeAnimation(Vec2 way) {
    showFires(false);
    if (!contentSprite_) return;
    // The slide and the shrinking to half the cell scale share one time and one easing, so the
    // boost is smallest just as it arrives.
    contentSprite_->runAction(act::together({
        act::easeIn(act::moveBy(0.2f, way), 3),
        act::easeIn(act::scaleTo(0.2f, cellScale(contentSprite_) / 2), 3),
    }));
}

// Lines leave nothing but their light.
void BoostItem::showPair() {
    // Reads itemCode_, so the pair's code must be set before.
    if (itemCode_ != LineWithBomb && itemCode_ != TwoLines) return updateContent();
    if (contentSprite_) contentSprite_->runAction(act::fadeOut(0.2f));
}

// Needs tile_ and the cells that getAffectedPoints has found; it shows them but hits nothing.
void BoostItem::playItemDisposingAnimation() {
    setLocalZOrder(BoostZ);
    showFires(false);
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/LineUse.mp3", 100);
    const Vec2 cell = tile_->getPoint();
    const auto lightenCells = [&] {
        // Works on a copy, so the steps written here for the light do not reach affectedPoints_.
        AffectedPoints cells = affectedPoints_;
        getDisposeOrder(cells, itemCode_, cell);
        BoostLooks::lightenCells(cell, cells);
    };
    switch (itemCode_) {
    case RowBoost:
    case ColumnBoost: {
        const bool isRow = itemCode_ == RowBoost;
        lightenCells();
        addLight(effectLayer(), LineFlash, {.at = cellCentre(cell), .turn = isRow ? 0.f : 90.f});
        if (contentSprite_)
            contentSprite_->runAction(act::sequence({
                // scaleBy multiplies, so a row's picture first grows by 1.1 in width and 2.5 in
                // height, then stands at 1.1 * 2.7 = 2.97 and 2.5 * 0.2 = 0.5 before it is hidden.
                // A column swaps the two.
                isRow ? act::scaleBy(0.13f, 1.1f, 2.5f) : act::scaleBy(0.13f, 2.5f, 1.1f),
                isRow ? act::scaleBy(0.11f, 2.7f, 0.2f) : act::scaleBy(0.11f, 0.2f, 2.7f),
                act::hide(),
            }));
        break;
    }
    case BombBoost:
    case TwoBombs:
        lightenCells();
        addLight(effectLayer(), FuseGlow, {.at = cellCentre(cell)});
        if (contentSprite_) { // it swells until it leaves
            // The steps below come to 1.17, 2.21 and 2.6 times the cell scale; the first takes no
            // time, the others 0.76 s together.
            const float scale = cellScale(contentSprite_) * 1.3f;
            contentSprite_->runAction(act::sequence(
                {act::scaleTo(0, 0.9f * scale), act::scaleTo(0.1f, 1.7f * scale), act::scaleTo(0.66f, 2 * scale)}));
            // As a child in the middle of the sprite, the additive copy swells with it and
            // brightens it.
            if (Sprite *glare = Sprite::createWithFrame(contentSprite_->getSpriteFrame())) {
                glare->setBlendFunc(BlendFunc::Additive);
                glare->setPosition(contentSprite_->getContentSize().half());
                contentSprite_->addChild(glare);
            }
        }
        break;
    case LineWithBomb: markWideCross(cell); break;
    default: break;
    }
}

void BoostItem::playDisposeEffects() {
    const Vec2 cell = tile_->getPoint();
    switch (itemCode_) {
    case BombBoost: BoostLooks::playBombBoostAnimation(cell, 1); break;
    case TwoBombs:
        BoostLooks::playBoardShakeAnimation(1, 0.15f);
        BoostLooks::playBombBoostAnimation(cell, 1.5f);
        break;
    case PlaneBoost:
    case TwoPlanes:
    case PlaneWithRow:
    case PlaneWithColumn:
    case PlaneWithBomb: BoostLooks::playPlaneBoostAniamtion(cell, nullptr); break;
    case LineWithBomb: BoostLooks::playBoardShakeAnimation(1, 0.2f); break;
    case TwoLines: BoostLooks::playBoardShakeAnimation(2, 0); break;
    default: break;
    }
    for (const LineBoostAnimationData &line : lineAnimations_) {
        const bool isColumn = line.left == NoCell && line.right == NoCell;
        // The waits for a line with a bomb run on the boost itself, so it has to stay in the scene
        // for up to 0.6 s. They capture the line by value, which keeps them independent of
        // lineAnimations_.
        if (itemCode_ == JamCross)
            BoostLooks::playJamBoostAnimation(line);
        else if (itemCode_ == LineWithBomb)
            runAction(act::sequence({act::wait(isColumn ? ColumnsAfter : RowsAfter),
                                     act::call([line] { BoostLooks::playLineBoostAnimation(line, true); })}));
        else
            BoostLooks::playLineBoostAnimation(line, false);
    }
}
