/*
 * Recolours a match beside a crystal before it is cleared. Each crystal holds the level's colours,
 * rotated to begin with its own, and an index into them that moves on when the level's rule says
 * so. recolourNextMatch() takes the board's current match, checks that its pieces are still
 * unchanged, finds a crystal next to it, swaps the pieces for new ones of the crystal's colour and
 * holds the match until the animations are over. The lightning and bursts are separate nodes that
 * remove themselves or run out beside this.
 */
#include "Blockers/Covers/CrystalItem.h"

#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Blockers/Covers/HeldMatch.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Engine/Show.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/ItemRules.h"
#include "Level/WinConditionManager.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/scene/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
enum CrystalZ { BaseZ = 1, GlassZ = 3, ContentZ = 4, InnerZ = 5, BurstZ = 4, LightningZ = 14 };
constexpr float ChangeTime = 0.6f, GlassGrows = 0.55f, LightningTime = 0.4f;
constexpr float AllAtOnce = 32767;

struct CrystalColor {
    Color glass;
    ColorF from, to; // of the burst
};
constexpr CrystalColor Colors[] = {
    {{234, 18, 34}, {0.8f, 0.08f, 0.07f, 0.51f}, {0.8f, 0.08f, 0.07f, 0.2f}},
    {{255, 113, 0}, {1, 0.35f, 0, 0.51f}, {1, 0.35f, 0, 0.2f}},
    {{255, 180, 0}, {0.65f, 0.5f, 0, 0.51f}, {0.65f, 0.5f, 0, 0.2f}},
    {{0, 154, 7}, {0.1f, 0.5f, 0, 0.51f}, {0.1f, 0.5f, 0, 0.2f}},
    {{0, 126, 199}, {0.32f, 0.62f, 0.75f, 0.51f}, {0, 0.4f, 1, 0.12f}},
    {{182, 0, 209}, {0.59f, 0.15f, 0.63f, 0.51f}, {0.71f, 0.15f, 0.67f, 0.2f}},
};

// Out of range colours are pulled to the nearest end, so 0 gives the first entry and 9 the last,
// and the table is never read outside.
const CrystalColor &colorOf(int color) { return Colors[std::clamp(color, 1, 6) - 1]; }

} // namespace

// Drops what isn't a colour from 1 to 6, then turns the list so that first leads: {3, 1, 5, 2}
// from 5 becomes {5, 2, 3, 1}. The result is never empty, which the index and the modulo in
// CrystalItem rely on.
std::vector<int> crystalOrder(const std::vector<int> &colors, int first) {
    std::vector<int> order = colors;
    std::erase_if(order, [](int color) { return color < 1 || color > 6; });
    const auto start = std::ranges::find(order, first);
    if (start == order.end()) return {first};
    std::rotate(order.begin(), start, order.end());
    return order;
}

void CrystalItem::build() {
    BaseItem::build();
    addContentSprite(ContentZ);
    if (Sprite *base = addPicture(this, "Item/Crystal/crystal_ball_base.png", Middle, BaseZ)) fitToCell(base);
    glass_ = addGlass(1);
    // Relative particles move along with the crystal when it moves.
    if (ParticleSystem *inner = addParticles(this, "Effect/crystalInside.plist", Middle, InnerZ))
        inner->setPositionType(ParticleSystem::Relative);
    FrameCache::loadSheet("Item/Crystal/Lightning/crystal_lightning.plist");
}

bool CrystalItem::reset(int code) {
    if (!BaseItem::reset(code)) return false;
    showPicture(getResouceName(code));
    // The last digit of the code is the colour to start with. The order must be set before the
    // glass is tinted from it.
    adjustCrystalOrder(code % 10);
    if (glass_) glass_->setColor(colorOf(getCrystalCurrentColor()).glass);
    return true;
}

// Starts again at the given colour. The result tells whether the level's rule lists that colour;
// even when it is false, the order holds at least the colour itself.
bool CrystalItem::adjustCrystalOrder(int color) {
    const CrystalRule *rule = BoardPlayModel::instance()->getCrystalRule();
    order_ = crystalOrder(rule ? rule->getCrystalColorOrder() : std::vector<int>(), color);
    index_ = 0;
    return rule && std::ranges::count(rule->getCrystalColorOrder(), color) != 0;
}

Sprite *CrystalItem::addGlass(int color) {
    Sprite *glass = addPicture(this, "Item/Crystal/crystal_ball_BG.png", Middle, GlassZ);
    if (!glass) return nullptr;
    fitToCell(glass);
    glass->setColor(colorOf(color).glass);
    return glass;
}

// The rule is asked once for the whole board, so the crystals change together. When it agrees, the
// time is returned even if no crystal is left; otherwise it is 0.
float CrystalItem::changeCrystalColor() {
    CrystalRule *rule = BoardPlayModel::instance()->getCrystalRule();
    const Board *board = Board::instance();
    if (!rule || !board || !rule->tryToActivate(WinConditionManager::instance()->getRealStep())) return 0;
    const std::vector<BaseItem *> crystals = board->getBoardItemsByType(CrystalType);
    for (BaseItem *crystal : crystals) static_cast<CrystalItem *>(crystal)->updateCrystalColor();
    if (!crystals.empty()) SoundModel::instance()->playEffect("Music/Effect/CrystalChangeColor.mp3");
    return ChangeTime;
}

// The index moves at once, so a match recoloured from now on gets the new colour although the
// glass still shows the old one. With a single colour in the order the index stays at 0.
void CrystalItem::updateCrystalColor() {
    index_ = (index_ + 1) % order_.size();
    const int color = getCrystalCurrentColor();
    if (Sprite *growing = addGlass(color)) {
        // addGlass() has fitted the picture to the cell; that scale is kept as the goal before it
        // is set to zero.
        const float scale = growing->getScale();
        growing->setScale(0);
        growing->runAction(act::sequence({act::scaleTo(GlassGrows, scale), act::removeSelf()}));
    }
    // The lasting glass takes the colour when the growing one reaches full size and vanishes, so
    // no old colour shows between them. The colour is captured, as the index might have moved
    // again by then.
    if (contentSprite_)
        contentSprite_->runAction(act::sequence({act::wait(GlassGrows), act::call([this, color] {
                                                     if (glass_) glass_->setColor(colorOf(color).glass);
                                                 })}));
    if (ParticleSystem *burst =
            addParticles(getParent(), "Effect/crystalChangeColor.plist", getPosition() + Middle * getScale(), BurstZ)) {
        // A very high rate lets the particles out together instead of in a stream.
        burst->setEmissionRateOverride(AllAtOnce);
        getParticleColor(burst, color);
    }
}

void CrystalItem::getParticleColor(ParticleSystem *burst, int color) {
    if (!burst || color < 1 || color > 6) return;
    burst->setStartColor(colorOf(color).from);
    burst->setEndColor(colorOf(color).to);
}

// Cells without an item don't matter, but one item of another type, or one piece already
// recoloured, rules out the whole match. An empty list passes.
bool CrystalItem::needToCheckCrystalItem(const std::vector<Vec2> &cells) {
    const Board *board = Board::instance();
    return std::ranges::all_of(cells, [board](Vec2 cell) {
        const BaseItem *item = board ? board->getItem(cell) : nullptr;
        if (!item) return true;
        const auto *piece = item->getType() == PieceType ? dynamic_cast<const NormalItem *>(item) : nullptr;
        return piece && !piece->getIsColorChangeFinish();
    });
}

// The highest, then the leftmost.
CrystalItem *CrystalItem::tryToFindWorkCrystalItem(const MatchPattern *match) {
    const Board *board = Board::instance();
    if (!board || !match || match->getColor() < 1 || match->getColor() > 6) return nullptr;
    for (int y = 0; y < WindowSize; ++y)
        for (int x = 0; x < WindowSize; ++x) {
            auto *crystal = dynamic_cast<CrystalItem *>(board->getItem(x, y));
            if (crystal && match->getPointGroupNoIce().isAdjacent(Vec2(float(x), float(y)))) return crystal;
        }
    return nullptr;
}

// Returns 0 when nothing is to be recoloured, and the match can then go on. A piece that has been
// recoloured fails the check above, so the same pieces aren't held again and again.
float CrystalItem::recolourNextMatch() {
    Board *board = Board::instance();
    const RefPtr<MatchPattern> match = board ? board->getCurrentDisposedPattern() : nullptr;
    if (!match || !BoardPlayModel::instance()->getCrystalRule()) return 0;
    const std::vector<Vec2> &cells = match->getPointGroup().getPoints();
    CrystalItem *crystal = needToCheckCrystalItem(cells) ? tryToFindWorkCrystalItem(match) : nullptr;
    const float wait = crystal ? crystal->changeOneMatchColor(cells) : 0;
    if (wait > 0) holdMatch(cells, wait);
    return wait;
}

// Other items among the cells are skipped. The lightning alone counts for 0.4 seconds, so one
// piece is enough for a wait above zero, and the longest animation decides.
float CrystalItem::changeOneMatchColor(const std::vector<Vec2> &cells) {
    Board *board = Board::instance();
    float wait = 0;
    for (Vec2 cell : cells) {
        // The reference keeps the old piece alive while the board puts another in its place.
        const RefPtr<BaseItem> item = board ? board->getItem(cell) : nullptr;
        if (!item || item->getType() != PieceType) continue;
        if (auto *piece = dynamic_cast<NormalItem *>(item.get()))
            wait = std::max({wait, setLightningPosition(piece), changeOneItemColor(piece)});
    }
    if (!board || wait <= 0) return 0;
    board->setLastMoveSrcPoint(NoCell); // no boost at the swapped cells
    board->setLastMoveDestPoint(NoCell);
    SoundModel::instance()->playEffect("Music/Effect/CrystalLighting.mp3");
    return wait;
}

// A piece's colour is also the code to create it with. The old code is read before the swap, since
// the new piece needs it to show the change.
float CrystalItem::changeOneItemColor(NormalItem *piece) {
    const BaseTile *tile = piece->getTile();
    if (!tile || piece->getIsColorChangeFinish()) return 0;
    const int oldCode = piece->getItemCode();
    auto *changed = dynamic_cast<NormalItem *>(ItemPool::instance()->createItem(getCrystalCurrentColor()));
    if (!changed) return 0;
    Board::instance()->changeItem(tile->getX(), tile->getY(), changed);
    return changed->playChangeColorAnimation(oldCode);
}

// The picture is stretched to the distance: 498 units plus 17 over 515 gives a length of 1. With
// the half cell added in playLightningAnimation(), the start is the crystal's middle at its
// present scale.
float CrystalItem::setLightningPosition(const NormalItem *piece) {
    const Vec2 from = getPosition() - Middle * (1 - getScale()), way = piece->getPosition() - from;
    const float degrees = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    return playLightningAnimation((std::hypot(way.x, way.y) + 17) / 515, degrees, from, getParent());
}

// Returns the same time without a parent or frames, so the course of the match doesn't depend on
// the picture.
float CrystalItem::playLightningAnimation(float length, float degrees, Vec2 from, Node *parent) {
    IntervalAction *film = parent ? Utility::getFrameAnimate("lightning_0%d.png", 1, 8, 0.05f, 1) : nullptr;
    if (!film) return LightningTime;
    Sprite *lightning = Sprite::create();
    // Anchored at its left end, the sprite turns and stretches away from the crystal.
    lightning->setAnchorPoint({0, 0.5f});
    lightning->setPosition(from + Middle);
    lightning->setRotation(-degrees);
    // Short lightning is thinner too: length 0.2 gives a height of 0.6, and from length 1 on it
    // stays at 1.
    lightning->setScale(length, std::min((length + 1) * 0.5f, 1.f));
    parent->addChild(lightning, LightningZ);
    lightning->runAction(act::sequence({film, act::wait(0.05f), act::removeSelf()}));
    return LightningTime;
}
