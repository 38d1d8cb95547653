#pragma once

#include "Engine/GridAnimationManager.h"
#include "platform/action/Action.h"
#include "platform/scene/Sprite.h"

#include <cstdint>
#include <optional>

// A grid of cells that a picture is stretched over.
class GridData : public Ref {
public:
    static GridData *create(Size gridSize, Size textureSize); // null without a cell
    bool init(Size gridSize, Size textureSize);

    WarpGrid getNormalizedVertexMatrix() const { return grid_; }
    void setNormalizedVertexMatrix(WarpGrid grid) { grid_ = std::move(grid); }
    Vec2 getScreenPos() const { return screenPos_; }
    void setScreenPos(Vec2 position) { screenPos_ = position; }
    Size getGridSize() const { return gridSize_; }
    Size getTextureSize() const { return textureSize_; } // what 1 stands for, in design units

    Vec2 getVertex(Vec2 corner) const;
    void setVertex(Vec2 corner, Vec2 position);
    void updateVertexes(); // from the normalized corners
    void blit(Renderer &renderer, SpriteFrame *frame, BlendFunc blend);

private:
    std::size_t index(int x, int y) const;
    WarpGrid grid_;
    Vec2 screenPos_;
    Size gridSize_, textureSize_;
    std::vector<Vertex> vertices_;
    std::vector<std::uint16_t> indices_;
};

// A picture that bends. It follows the node's place, not its scale or rotation.
class WrapSprite : public Node {
public:
    static WrapSprite *create(const std::string &picture, Size gridSize, Size textureSize);
    bool init(const std::string &picture, Size gridSize, Size textureSize);

    GridData *getGridData() const { return data_; }
    void setGridData(GridData *data) { data_ = data; }
    WarpGrid getNormalizedVertexMatrix() const { return data_->getNormalizedVertexMatrix(); }
    void setNormalizedVertexMatrix(WarpGrid grid) { data_->setNormalizedVertexMatrix(std::move(grid)); }
    static Action *createWrapSequenceAction(const std::map<int, WarpGrid> &) { return nullptr; }

    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override;

private:
    RefPtr<Sprite> picture_; // only its texture and blending show
    RefPtr<GridData> data_;
};

// Plays a named grid warp on a WrapSprite.
class GridWrapAction : public IntervalAction {
public:
    static GridWrapAction *create(const std::string &name, Size size); // null for an unknown name
    bool init(const std::string &name, Size size);
    void step(float t) override;

private:
    std::string name_;
    std::optional<std::int64_t> lastChange_; // monotonic milliseconds
};
