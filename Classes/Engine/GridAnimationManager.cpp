/*
 * Reads grid warps from property lists and keeps them by name as ready rows of frames. A config
 * parses a file into key frames by number; the manager checks them, cuts each to the common size
 * and puts a halfway frame between neighbours. An animation is stored only when all of its key
 * frames pass.
 */
#include "Engine/GridAnimationManager.h"

#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "platform/base/Containers.h"

#include <algorithm>

namespace {

WarpGrid readGrid(const Dictionary &entry) {
    const long long columns = entry.integer("width"), rows = entry.integer("height");
    const std::vector<float> numbers = GridAnimationConfig::parstStringArrayAsFloat(entry.text("data"));
    const auto pairs = static_cast<long long>(numbers.size() / 2);
    // Each side is checked against the pairs before the two are multiplied, so the product cannot
    // overflow. A grid of 7 by 7 needs 49 pairs, that is 98 numbers; more are ignored, fewer give
    // an empty grid.
    if (columns <= 0 || rows <= 0 || columns > pairs || rows > pairs || columns * rows > pairs) return {};
    WarpGrid grid(static_cast<int>(columns), static_cast<int>(rows));
    std::size_t next = 0;
    // The data runs column by column: with 7 rows, corner (1, 0) is pair 7, numbers 14 and 15.
    for (int x = 0; x < grid.columns(); ++x)
        for (int y = 0; y < grid.rows(); ++y, next += 2) grid.set(x, y, {numbers[next], numbers[next + 1]});
    return grid;
}

// The common part of two key frames, half way between them.
WarpGrid between(const WarpGrid &a, const WarpGrid &b) {
    // Reads the first 7 by 7 corners of both, so callers check isLarge() first.
    WarpGrid grid(GridAnimationManager::Corners, GridAnimationManager::Corners);
    for (int x = 0; x < grid.columns(); ++x)
        for (int y = 0; y < grid.rows(); ++y) grid.set(x, y, (a.at(x, y) + b.at(x, y)) / 2);
    return grid;
}

bool isLarge(const WarpGrid &grid) {
    return grid.columns() >= GridAnimationManager::Corners && grid.rows() >= GridAnimationManager::Corners;
}

} // namespace

bool GridAnimationConfig::loadFromFile(const std::string &file) {
    // Cleared first, so a failed load leaves no old frames.
    frames_.clear();
    const Dictionary *root = readPropertyList(file);
    if (!root) return false;
    for (const auto &[key, value] : *root)
        if (const auto *entry = dynamic_cast<const Dictionary *>(value.get())) frames_[str2num(key)] = readGrid(*entry);
    return !frames_.empty();
}

std::vector<float> GridAnimationConfig::parstStringArrayAsFloat(const std::string &text) {
    std::vector<std::string> pieces;
    stringSplit(text, ",", pieces);
    std::vector<float> numbers;
    for (const std::string &piece : pieces) numbers.push_back(str2float(piece));
    return numbers;
}

GridAnimationManager *GridAnimationManager::instance() {
    return SingletonTemplate<GridAnimationManager>::getInstance();
}

bool GridAnimationManager::addGridAnimationInfo(const std::string &name, const std::string &file) {
    // The first file loaded under a name stays; a second one is not even read.
    if (contain(name)) return true;
    GridAnimationConfig config;
    if (!config.loadFromFile(file) || config.getFrames().size() < 2) return false;
    std::vector<WarpGrid> frames;
    const WarpGrid *before = nullptr;
    int number = 0;
    for (const auto &[key, grid] : config.getFrames()) {
        // The map is sorted by key, so the frames must be numbered 0, 1, 2 and so on without a
        // gap.
        if (key != number++ || !isLarge(grid)) return false;
        if (before) frames.push_back(between(*before, grid));
        // Averaging a grid with itself leaves its values and cuts it to the stored size. Three key
        // frames thus make five frames: 0, halfway, 1, halfway, 2.
        frames.push_back(between(grid, grid));
        before = &grid;
    }
    animations_[name] = std::move(frames);
    return true;
}

const std::vector<WarpGrid> &GridAnimationManager::getMatrixArray(const std::string &name) const {
    // Static, so that the returned reference outlives the call.
    static const std::vector<WarpGrid> none;
    const auto found = animations_.find(name);
    return found == animations_.end() ? none : found->second;
}
