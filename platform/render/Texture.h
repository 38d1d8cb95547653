#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"
#include "platform/render/AtlasPages.h"
#include "platform/render/Image.h"

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Renderer;
struct PictureGroup;

// A picture. Colours aren't premultiplied. Of a file only the size is read at first: the pixels come when the
// renderer needs them, so a game without a screen never decodes one.
class Texture : public Ref {
public:
    static Texture *create(int width, int height, std::vector<std::uint8_t> rgba); // null when the sizes don't fit
    static Texture *createFromImage(std::string_view encoded); // PNG, TIFF, JPEG bytes; null when unreadable
    ~Texture() override;
    int getPixelsWide() const { return width_; }
    Size getContentSize() const { return {static_cast<float>(width_), static_cast<float>(height_)}; }
    // Rows above and below that show nothing. It decodes a file anew: not for every frame.
    std::pair<int, int> findBlankRows();
    bool hasPremultipliedAlpha() const { return premultiplied_; } // only what the renderer drew

private:
    friend class Renderer;
    friend class TextureCache;
    friend class PictureGroups;
    // Where a renderer keeps it: in a cell of a shared page, or as a GL texture of its own.
    struct Place {
        unsigned renderer = 0, texture = 0;
        AtlasPages::Place cell = {};
    };
    bool isShared() const; // lies on a page when it is drawn by the usual programs
    Image pixels();

    int width_ = 0, height_ = 0;
    bool premultiplied_ = false;
    Image image_;
    PictureLevels levels_; // the same, read ahead for the renderer
    std::string source_;   // the file it came from, if any
    PictureGroup *group_ = nullptr;
    Place shared_, own_;
};

// A part of a texture that shows as one picture. Sheets may trim transparent borders: the frame keeps
// its full size, and `offset` is the lower-left corner of what is left of it.
class SpriteFrame : public Ref {
public:
    static SpriteFrame *create(Texture *texture, Rect pixels); // y of `pixels` runs down from the top row
    static SpriteFrame *create(Texture *texture, Rect pixels, Vec2 offset, Size originalSize);
    Texture *getTexture() const { return texture_; }
    Rect getRect() const { return rect_; }
    Vec2 getOffset() const { return offset_; }
    Size getOriginalSize() const { return size_; }
    const std::string &getName() const { return name_; } // "" when it came from no file

private:
    friend class FrameCache;
    RefPtr<Texture> texture_;
    Rect rect_;
    Vec2 offset_;
    Size size_;
    std::string name_;
};

// Everything that was read stays until it is dropped.
class TextureCache {
public:
    static Texture *load(std::string_view name); // null when missing
    static Texture *get(std::string_view key);   // only what is here
    static void add(std::string key, Texture *texture);
    // Calls back on a later frame, always: also for a cached or a missing file (then with null).
    static void loadAsync(std::string name, std::function<void(Texture *)> done);
    static void remove(std::string_view key);
    static void clear();

private:
    friend class PictureGroups;
    static Texture *addFile(std::string_view name, int width, int height);
    // Its pixels come back when it is drawn again.
    static void letGo(Renderer &renderer, const std::function<bool(const Texture &)> &unwanted);
};

class FrameCache {
public:
    static bool loadSheet(std::string_view plist); // false when missing; again does nothing
    // A sheet's frames for one owner, not entered here; empty when it is missing.
    static std::map<std::string, RefPtr<SpriteFrame>, std::less<>> readSheet(std::string_view plist);
    static void add(std::string name, SpriteFrame *frame);
    // The one look-up of the game: the frame of that name, else the image file of that name, else null.
    static SpriteFrame *find(std::string_view name);
    static SpriteFrame *frameOnly(std::string_view name);
    static void clear();
};

class Animation : public Ref {
public:
    static Animation *create(std::vector<RefPtr<SpriteFrame>> frames, float delay, int loops = 1);
    const std::vector<RefPtr<SpriteFrame>> &getFrames() const { return frames_; }
    float getDelay() const { return delay_; }
    int getLoops() const { return loops_; }
    float getDuration() const { return delay_ * static_cast<float>(frames_.size()) * static_cast<float>(loops_); }
    void setRestoreFirstFrame(bool on) { restore_ = on; }
    bool getRestoreFirstFrame() const { return restore_; }

private:
    std::vector<RefPtr<SpriteFrame>> frames_;
    float delay_ = 0;
    int loops_ = 1;
    bool restore_ = false;
};
