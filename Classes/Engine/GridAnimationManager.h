#pragma once

#include "App/Matrix.h"
#include "platform/base/Ref.h"

#include <map>
#include <string>
#include <vector>

// Corners of a grid over a picture, (0, 0) its lower left and (1, 1) its upper right.
using WarpGrid = Matrix<Vec2>;

// The key frames of a grid-warp file, by frame number.
class GridAnimationConfig {
public:
    bool loadFromFile(const std::string &file); // false when it holds nothing
    void saveToFile(const std::string &) const {}
    static std::vector<float> parstStringArrayAsFloat(const std::string &text);
    const std::map<int, WarpGrid> &getFrames() const { return frames_; }

private:
    std::map<int, WarpGrid> frames_;
};

// Grid-warp animations by name, with a frame between every two of the file's.
class GridAnimationManager : public Ref {
public:
    static constexpr int Corners = 7; // columns and rows of a stored frame

    static GridAnimationManager *instance();
    bool addGridAnimationInfo(const std::string &name, const std::string &file); // once for each name
    bool contain(const std::string &name) const { return animations_.count(name) != 0; }
    const std::vector<WarpGrid> &getMatrixArray(const std::string &name) const; // empty when unknown
    void saveToPic() const {}
    void saveToRenderTexture() const {}

private:
    std::map<std::string, std::vector<WarpGrid>> animations_;
};
