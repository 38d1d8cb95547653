#pragma once

#include "platform/render/Renderer.h"
#include "platform/render/Texture.h"
#include "platform/scene/Node.h"

// A picture. Anchored at its middle.
class Sprite : public Node {
public:
    static Sprite *create();                            // empty
    static Sprite *create(std::string_view name);       // FrameCache::find; null when missing
    static Sprite *createWithFrame(SpriteFrame *frame); // null for null
    static Sprite *createWithTexture(Texture *texture);
    static Sprite *createWithTexture(Texture *texture, Rect pixels);
    Sprite();
    bool init();
    bool init(std::string_view name);
    bool init(SpriteFrame *frame);

    virtual void setSpriteFrame(SpriteFrame *frame);
    bool setSpriteFrame(std::string_view name); // false, and unchanged, when missing
    SpriteFrame *getSpriteFrame() const { return frame_; }
    void setTexture(Texture *texture);
    Texture *getTexture() const { return frame_ ? frame_->getTexture() : nullptr; }
    void setTextureRect(Rect pixels);
    void setFlippedX(bool on);
    void setFlippedY(bool on);
    bool isFlippedX() const { return flipX_; }
    bool isFlippedY() const { return flipY_; }
    void setBlendFunc(BlendFunc blend) { blend_ = blend; }
    BlendFunc getBlendFunc() const { return blend_; }
    void setProgram(Program *program) { program_ = program; } // null: the standard one
    Program *getProgram() const { return program_; }
    const Quad &getQuad() const; // in node space, with the colour it shows

    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override;

protected:
    // Values for the sprite's own program; only sprites with equal ones share a draw.
    virtual const Uniforms *uniforms() { return nullptr; }

private:
    RefPtr<SpriteFrame> frame_;
    RefPtr<Program> program_;
    BlendFunc blend_;
    bool flipX_ = false, flipY_ = false;
    mutable Quad quad_;
};

// Stretches its middle and keeps its corners. `middle` is the part that stretches, in pixels from the top
// left; an empty one is the middle third. Null when the picture is missing.
class NineSlice : public Node {
public:
    static NineSlice *create(std::string_view name, Rect middle = {});
    NineSlice();
    bool init(std::string_view name, Rect middle);
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override;

private:
    RefPtr<SpriteFrame> frame_;
    Rect middle_;
};
