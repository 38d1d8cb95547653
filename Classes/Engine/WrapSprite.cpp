/*
 * Draws a picture over a grid whose corners can be moved, and plays stored grids as an animation.
 * GridWrapAction picks a frame by time and hands its corners, in units of the picture's size, to
 * WrapSprite, which keeps them in GridData. On each draw GridData turns them into screen positions
 * and sends two triangles per cell to the renderer. Corners set in between therefore show at the
 * next draw.
 */
#include "Engine/WrapSprite.h"

#include "platform/base/Clock.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr float FramesPerSecond = 40;
constexpr int ShortestFrame = 10; // ms

} // namespace

GridData *GridData::create(Size gridSize, Size textureSize) { return createRef<GridData>(gridSize, textureSize); }

bool GridData::init(Size gridSize, Size textureSize) {
    const int columns = static_cast<int>(gridSize.width), rows = static_cast<int>(gridSize.height);
    constexpr int most = std::numeric_limits<std::uint16_t>::max();
    // Indices have 16 bits, so all corners together must stay within 65535. With 9 rows the limit
    // is 65535 / 10 = 6553, and at most 6552 columns pass: 6553 * 10 = 65530 corners. Dividing
    // avoids an overflow of the product.
    if (columns < 1 || rows < 1 || columns >= most / (rows + 1)) return false;
    gridSize_ = {static_cast<float>(columns), static_cast<float>(rows)};
    textureSize_ = textureSize;
    grid_.resize(columns + 1, rows + 1);
    vertices_.resize(std::size_t(columns + 1) * std::size_t(rows + 1));
    for (int x = 0; x <= columns; ++x)
        for (int y = 0; y <= rows; ++y) {
            // Corners run from 0 to 1 both ways, which gives an unbent picture. v runs against y,
            // so y 1 takes v 0.
            const Vec2 place{float(x) / float(columns), float(y) / float(rows)};
            grid_.set(x, y, place);
            vertices_[index(x, y)].u = place.x;
            vertices_[index(x, y)].v = 1 - place.y;
        }
    for (int x = 0; x < columns; ++x)
        for (int y = 0; y < rows; ++y) {
            // Two triangles that share the diagonal from b to d. A single cell gives the indices
            // 0, 2, 1 and 2, 3, 1.
            const auto a = index(x, y), b = index(x + 1, y), c = index(x + 1, y + 1), d = index(x, y + 1);
            for (const std::size_t corner : {a, b, d, b, c, d}) indices_.push_back(std::uint16_t(corner));
        }
    updateVertexes();
    return true;
}

// Column by column: with 3 rows a column has 4 corners, so corner (2, 1) is 2 * 4 + 1 = 9.
std::size_t GridData::index(int x, int y) const {
    return std::size_t(x) * std::size_t(gridSize_.height + 1) + std::size_t(y);
}

Vec2 GridData::getVertex(Vec2 corner) const {
    if (!grid_.contains(int(corner.x), int(corner.y))) return {};
    const Vertex &vertex = vertices_[index(int(corner.x), int(corner.y))];
    return {vertex.x, vertex.y};
}

void GridData::setVertex(Vec2 corner, Vec2 position) {
    if (corner.x < 0 || corner.y < 0 || corner.x > gridSize_.width || corner.y > gridSize_.height) return;
    Vertex &vertex = vertices_[index(int(corner.x), int(corner.y))];
    vertex.x = position.x;
    vertex.y = position.y;
}

// A grid set from outside may have another size: surplus corners are ignored, and vertices without
// a corner keep their place. Corner (0.5, 0.5) of a 200 by 100 picture at (10, 20) lands on (110,
// 70).
void GridData::updateVertexes() {
    const int columns = std::min(grid_.columns(), int(gridSize_.width) + 1);
    const int rows = std::min(grid_.rows(), int(gridSize_.height) + 1);
    for (int x = 0; x < columns; ++x)
        for (int y = 0; y < rows; ++y) {
            const Vec2 corner = grid_.at(x, y);
            setVertex({float(x), float(y)},
                      {corner.x * textureSize_.width + screenPos_.x, corner.y * textureSize_.height + screenPos_.y});
        }
}

void GridData::blit(Renderer &renderer, SpriteFrame *frame, BlendFunc blend) {
    if (!frame) return;
    // The picture may be a part of a sheet.
    const Size whole = frame->getTexture()->getContentSize();
    const Rect part = frame->getRect();
    // Works on a copy, since vertices_ keeps u and v relative to the part; changed in place, they
    // would shrink further with each draw. For a part at x 100, 50 wide, on a sheet of 200, u 0.5
    // becomes 0.625.
    std::vector<Vertex> shown = vertices_;
    for (Vertex &vertex : shown) {
        vertex.u = (part.x + vertex.u * part.width) / whole.width;
        vertex.v = (part.y + vertex.v * part.height) / whole.height;
    }
    renderer.drawTriangles(frame->getTexture(), blend, shown.data(), int(shown.size()), indices_.data(),
                           int(indices_.size()), Transform());
}

WrapSprite *WrapSprite::create(const std::string &picture, Size gridSize, Size textureSize) {
    return createRef<WrapSprite>(picture, gridSize, textureSize);
}

bool WrapSprite::init(const std::string &picture, Size gridSize, Size textureSize) {
    picture_ = Sprite::create(picture);
    data_ = GridData::create(gridSize, textureSize);
    return picture_ && data_;
}

// Passes on just where the node's origin lands. The place has to be set before the vertices are
// worked out, and blit() then draws them with a plain Transform, as they are already in place.
void WrapSprite::draw(Renderer &renderer, const Transform &transform) {
    if (!data_) return;
    data_->setScreenPos(transform.apply({}));
    data_->updateVertexes();
    data_->blit(renderer, picture_->getSpriteFrame(), picture_->getBlendFunc());
}

std::string WrapSprite::describe() const { return "WrapSprite " + picture_->describe(); }

GridWrapAction *GridWrapAction::create(const std::string &name, Size size) {
    return createRef<GridWrapAction>(name, size);
}

// The number of frames sets the duration: 20 frames take 0.5 seconds. A name without frames fails.
bool GridWrapAction::init(const std::string &name, Size) {
    const auto count = GridAnimationManager::instance()->getMatrixArray(name).size();
    name_ = name;
    return count > 0 && IntervalAction::init(float(count) / FramesPerSecond);
}

void GridWrapAction::step(float t) {
    const std::int64_t now = Clock::monotonicMillis();
    // Changes less than 10 ms apart are skipped, except at the end, so that the last frame still
    // shows.
    if (lastChange_ && now - *lastChange_ < ShortestFrame && t < 1) return;
    lastChange_ = now;
    const auto &frames = GridAnimationManager::instance()->getMatrixArray(name_);
    auto *sprite = dynamic_cast<WrapSprite *>(getTarget());
    if (!sprite || frames.empty()) return;
    // With 20 frames, t 0.5 picks frame 10 and t 1 would pick 20, so it is held at 19. abs() keeps
    // a t below 0, which some easings produce, from giving a negative index.
    const int count = int(frames.size()), frame = std::min(std::abs(int(float(count) * t)), count - 1);
    sprite->setNormalizedVertexMatrix(frames[std::size_t(frame)]);
}
