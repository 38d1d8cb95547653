/*
 * Counts the hits on a rope piece down through its item code until it is lit, then spreads fire to
 * the pieces joined to it. Each hit goes through disposed(), which shakes the neighbours, sets
 * isLit_ and calls explode(). That gathers the lit pieces, widens them ring by ring over cells
 * with the same number in the rope matrix, and takes each piece off its cell with a delay that
 * grows by ring. Cells here are map cells, except for the one given to tryToDrop.
 */
#include "Blockers/Covers/MagicRopeItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

// Codes run from 12420, lit, to 12425, which needs five hits.
constexpr int LitCode = 12420, MostHits = 5;
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
constexpr float HitTime = 0.4f, RingTime = 0.2f, FallAfter = 0.5f, ExplodeTime = 1.35f, FadeTime = 0.1f;
constexpr int ShakeGap = 80, ExplosionGap = 50;

// In the order of the ribbons: below, left, above, right.
constexpr std::array<Vec2, 4> Sides{Below, ToLeft, Above, ToRight};
enum FuseBit { JoinsBelow = 1, JoinsRight = 8 };

// How a bow is tugged from that side, and trembles after.
struct Tug {
    Vec2 pull, tremble;
};
constexpr Tug Tugs[] = {{{0, -2}, {0, -1}}, {{-2, 0}, {-1, 0}}, {{0, 2}, {0, 1}}, {{2, 0}, {1, 0}}};

// A number of 0 or less is no rope, so two such cells don't count as joined.
bool isSameRope(const Matrix<int> &ropes, Vec2 a, Vec2 b) { return ropes.at(a) > 0 && ropes.at(a) == ropes.at(b); }

MagicRopeItem *ropeAt(Vec2 mapCell) {
    const Board *board = Board::instance();
    const BaseTile *tile = board ? board->getMapTile(mapCell) : nullptr;
    return tile ? dynamic_cast<MagicRopeItem *>(tile->getItem()) : nullptr;
}

} // namespace

// Widens the fire breadth first: on a rope of cells A B C D that burns at B, the rings are {B},
// {A, C}, {D}. With nothing burning there are no rings.
std::vector<std::vector<Vec2>> ropeRings(const Matrix<int> &ropes, const std::vector<Vec2> &burning,
                                         const std::function<bool(Vec2)> &catches) {
    std::vector<std::vector<Vec2>> rings;
    CellSet reached(burning.begin(), burning.end());
    for (std::vector<Vec2> ring = burning; !ring.empty();) {
        std::vector<Vec2> next;
        for (Vec2 cell : ring)
            for (Vec2 side : Sides) {
                const Vec2 near = cell + side;
                // catches comes last because it may change the piece it is asked about; a cell it
                // refuses isn't marked as reached and may be asked again from another side.
                if (isSameRope(ropes, cell, near) && !reached.contains(near) && catches(near)) {
                    reached.insert(near);
                    next.push_back(near);
                }
            }
        rings.push_back(std::move(ring));
        ring = std::move(next);
    }
    return rings;
}

bool MagicRopeItem::init(int code, int mapX, int mapY) {
    const Matrix<int> &ropes = BoardPlayModel::instance()->getRopeMatrix();
    if (!ropes.contains(mapX, mapY) || !BaseItem::init(code)) return false;
    const int joins = BoardPlayModel::instance()->getRopeFuseMatrix().at(mapX, mapY);
    // Each ribbon is drawn by one of its two cells.
    const bool shown[] = {(joins & JoinsBelow) != 0, false, false, (joins & JoinsRight) != 0};
    for (std::size_t i = 0; i < ribbons_.size(); ++i)
        if (ribbons_[i]) ribbons_[i]->setVisible(shown[i]);
    return true;
}

void MagicRopeItem::build() {
    BaseItem::build();
    for (std::size_t i = 0; i < ribbons_.size(); ++i) {
        const Vec2 place = Middle + Vec2(0, i % 2 ? 5 : 0);
        ribbons_[i] = addSkeleton(this, "Item/MagicRope/export_niudai/ballonbow", {place, 1, -1});
        if (ribbons_[i]) ribbons_[i]->setRotation(float(i) * 90);
    }
    bow_ = addSkeleton(this, "Item/MagicRope/export_bow/ballonbow", {Middle, 1, 0});
}

bool MagicRopeItem::reset(int code) {
    if (code < LitCode || code > LitCode + MostHits || !BaseItem::reset(code)) return false;
    isLit_ = code == LitCode;
    playRibbons("daiji", true);
    play(bow_, "daiji" + num2str(MostHits + 1 - hitsLeft()), true);
    return true;
}

int MagicRopeItem::hitsLeft() const { return itemCode_ - LitCode; }

void MagicRopeItem::playRibbons(const char *animation, bool loop) {
    for (const auto &ribbon : ribbons_) play(ribbon, animation, loop);
}

float MagicRopeItem::disposed() {
    if (!tile_ || tile_->getItem() != this) return 0;
    const RefPtr<BaseItem> alive = this;
    addScoreForSpecialItem(this);
    // A lit piece no longer counts down, or its code would fall below LitCode.
    if (!isLit_) {
        --itemCode_;
        const std::string hit = num2str(MostHits - hitsLeft());
        play(bow_, hit);
        playOnce(this, "Item/MagicRope/export_texiao/ballonbow", hit + "_texiao", {{CellSize / 2, 0}, 1, 0}, 1);
    }
    // The neighbours are shaken before explode(), which may take them off the cells where ropeAt
    // finds them.
    checkShock();
    isLit_ = itemCode_ == LitCode;
    if (!isLit_) SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/firecracker_shake.mp3", ShakeGap);
    explode();
    return HitTime;
}

void MagicRopeItem::checkShock() {
    const Matrix<int> &ropes = BoardPlayModel::instance()->getRopeMatrix();
    const Vec2 cell = tile_->getMapPoint();
    for (int side = 0; side < int(Sides.size()); ++side) {
        const Vec2 near = cell + Sides[std::size_t(side)];
        // The neighbour shakes the ribbon that faces this cell: the one below, side 0, shakes its
        // side 2, above.
        if (MagicRopeItem *rope = isSameRope(ropes, cell, near) ? ropeAt(near) : nullptr)
            rope->shockRope((side + 2) % int(Sides.size()));
    }
    playRibbons("niudai");
}

void MagicRopeItem::shockRope(int side) {
    play(ribbons_[std::size_t(side)], "niudai");
    if (!bow_) return;
    const auto [pull, tremble] = Tugs[side];
    // The moves add up to nothing, so the bow ends where it began: for side 0, -2 - 1 + 4 - 2 + 1
    // = 0.
    bow_->runAction(
        act::sequence({act::moveBy(0.23f, pull), act::moveBy(0.1f, tremble), act::moveBy(0.17f, tremble * -4),
                       act::moveBy(0.16f, tremble * 2), act::moveBy(0.17f, tremble * -1)}));
}

std::vector<Vec2> MagicRopeItem::getFirePoints() {
    std::vector<Vec2> lit;
    const Matrix<int> &ropes = BoardPlayModel::instance()->getRopeMatrix();
    for (int x = 0; x < ropes.columns(); ++x)
        for (int y = 0; y < ropes.rows(); ++y) {
            const Vec2 cell{float(x), float(y)};
            if (const MagicRopeItem *rope = ropeAt(cell); rope && rope->getIsFirePoint()) lit.push_back(cell);
        }
    return lit;
}

std::vector<std::vector<Vec2>> MagicRopeItem::getExplodePoints(const std::vector<Vec2> &lit) {
    return ropeRings(BoardPlayModel::instance()->getRopeMatrix(), lit, [](Vec2 cell) {
        MagicRopeItem *rope = ropeAt(cell);
        // explode() starts from the lit pieces, so one that is lit already isn't caught again. The
        // others are marked lit here, so this is more than a query.
        if (!rope || rope->isLit_) return false;
        return rope->isLit_ = true;
    });
}

void MagicRopeItem::explode() {
    float delay = 0;
    // The rings are complete before any piece leaves its cell; they go off at 0, 0.2 and 0.4
    // seconds and so on.
    for (const std::vector<Vec2> &ring : getExplodePoints(getFirePoints())) {
        for (Vec2 cell : ring)
            if (const RefPtr<MagicRopeItem> rope = ropeAt(cell)) rope->explodeWithDelay(delay);
        delay += RingTime;
    }
}

float MagicRopeItem::explodeWithDelay(float delay) {
    if (!tile_) return 0;
    // Hits still owed are scored at once: a piece with three left scores three times.
    for (int hit = hitsLeft(); hit > 0; --hit) addScoreForSpecialItem(this);
    // Held first: what enters above must not fall in before the fire has come here.
    if (Board *board = Board::instance()) board->tryToDrop(delay + FallAfter, tile_->getPoint());
    // The cell is given up now, while the piece stays in sight until the actions below hide it.
    tile_->attachItem(nullptr);
    runAction(act::sequence({act::wait(delay), act::call([this] { playExplodeAnimation(); }), act::wait(ExplodeTime),
                             act::hide(), act::wait(FadeTime), act::removeSelf()}));
    return delay + ExplodeTime;
}

float MagicRopeItem::playExplodeAnimation() {
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/firecracker_explosive.mp3", ExplosionGap);
    playRibbons("niudai2");
    // Five hits left play blast1 and two play blast4; one or none plays 5.
    play(bow_, hitsLeft() > 1 ? "blast" + num2str(MostHits + 1 - hitsLeft()) : "5");
    return ExplodeTime;
}
