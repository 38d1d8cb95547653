/*
 * Makes pictures and their frames and keeps them by name. TextureCache::load() enters a file with
 * just its size, and Texture::pixels() decodes it when the pixels are wanted. FrameCache cuts
 * frames out of such textures and falls back to whole image files. The tables sit in one Caches
 * object without a lock, so calls belong on one thread; loadAsync() gets there through the
 * director. New objects go to the autorelease pool, so whoever keeps one needs a reference of his
 * own.
 */
#include "platform/render/Texture.h"

#include "platform/app/Director.h"
#include "platform/base/Containers.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/render/PictureGroups.h"
#include "platform/render/Renderer.h"

#include <algorithm>
#include <map>
#include <set>

namespace {
using Frames = std::map<std::string, RefPtr<SpriteFrame>, std::less<>>;

// A name is in textures or in missing, not in both: add() strikes it from missing, and load()
// enters it there only after get() found nothing.
struct Caches {
    std::map<std::string, RefPtr<Texture>, std::less<>> textures;
    std::set<std::string, std::less<>> missing; // look-ups of missing files cost nothing
    Frames frames;
    std::set<std::string, std::less<>> sheets; // loaded already
};

// Never destroyed: pictures may outlive every other static.
Caches &caches() {
    static Caches &all = *new Caches;
    return all;
}

// "ui/menu.plist" and "menu.png" give "ui/menu.png"; a file without a slash gives the bare name.
std::string besides(std::string_view file, std::string_view name) {
    const auto slash = file.rfind('/');
    return slash == std::string_view::npos ? std::string(name) : std::string(file.substr(0, slash + 1)).append(name);
}

} // namespace

Texture *Texture::create(int width, int height, std::vector<std::uint8_t> rgba) {
    // The cast makes the product a size_t, so large sides don't overflow an int. A picture of 4 by
    // 2 needs 32 bytes.
    if (width <= 0 || height <= 0 || rgba.size() != static_cast<std::size_t>(width) * height * 4) return nullptr;
    auto *texture = new Texture;
    texture->width_ = width;
    texture->height_ = height;
    texture->image_ = {width, height, std::move(rgba)};
    AutoreleasePool::add(texture);
    return texture;
}

Texture *Texture::createFromImage(std::string_view encoded) {
    auto image = decodeImage(encoded);
    return image ? create(image->width, image->height, std::move(image->rgba)) : nullptr;
}

bool Texture::isShared() const { return !premultiplied_ && std::max(width_, height_) <= AtlasPages::LargestPicture; }

// Without a source file this is a copy of image_; with one, the file is read and decoded at each
// call.
Image Texture::pixels() {
    if (source_.empty()) return image_;
    if (const auto bytes = Files::read(source_))
        if (auto again = decodeImage(*bytes); again && again->width == width_ && again->height == height_)
            return std::move(*again);
    // A file that has gone, or changed its size since it was entered, gives transparent pixels, so
    // the buffer still fits width_ and height_.
    return {width_, height_, std::vector<std::uint8_t>(static_cast<std::size_t>(width_) * height_ * 4)};
}

std::pair<int, int> Texture::findBlankRows() {
    constexpr int Faint = 32; // less is hardly seen
    const Image image = pixels();
    const auto isBlank = [&image](int row) {
        const std::uint8_t *pixel = image.rgba.data() + std::size_t(row) * image.width * 4;
        for (int x = 0; x < image.width; ++x)
            if (pixel[x * 4 + 3] >= Faint) return false;
        return true;
    };
    // Rows counted above aren't counted again below: a blank picture ten rows high gives {10, 0}.
    int above = 0, below = 0;
    while (above < height_ && isBlank(above)) ++above;
    while (above + below < height_ && isBlank(height_ - 1 - below)) ++below;
    return {above, below};
}

SpriteFrame *SpriteFrame::create(Texture *texture, Rect pixels) {
    return create(texture, pixels, {}, {pixels.width, pixels.height});
}

SpriteFrame *SpriteFrame::create(Texture *texture, Rect pixels, Vec2 offset, Size originalSize) {
    // No frame is made without a texture; FrameCache::frameOnly() counts on that when it follows
    // the pointer.
    if (!texture) return nullptr;
    auto *frame = new SpriteFrame;
    frame->texture_ = texture;
    frame->rect_ = pixels;
    frame->offset_ = offset;
    frame->size_ = originalSize;
    AutoreleasePool::add(frame);
    return frame;
}

Texture *TextureCache::get(std::string_view key) {
    const auto found = caches().textures.find(key);
    return found == caches().textures.end() ? nullptr : found->second.get();
}

void TextureCache::add(std::string key, Texture *texture) {
    if (!texture) return;
    // Must come before the key is moved away. A name once looked up in vain is found from now on.
    caches().missing.erase(key);
    caches().textures[std::move(key)] = texture;
}

Texture *TextureCache::load(std::string_view name) {
    // Returns before anything is entered as missing, so the same name can still load later.
    if (Files::blind() || name.empty()) return nullptr;
    if (Texture *known = get(name)) {
        PictureGroups::use(*known);
        return known;
    }
    if (caches().missing.contains(name)) return nullptr;
    const auto bytes = Files::read(name);
    const auto size = bytes ? imageSize(*bytes) : std::nullopt;
    if (!size) {
        if (bytes) logText("%s is no picture", name);
        // The file isn't looked for again until clear(), or add() under this name, even if it
        // turns up meanwhile.
        caches().missing.emplace(name);
        return nullptr;
    }
    Texture *texture = addFile(name, size->first, size->second);
    PictureGroups::use(*texture);
    return texture;
}

// Goes round Texture::create(), which wants pixels. image_ stays empty, and source_ tells pixels()
// where to read.
Texture *TextureCache::addFile(std::string_view name, int width, int height) {
    auto *texture = new Texture;
    AutoreleasePool::add(texture);
    texture->width_ = width;
    texture->height_ = height;
    texture->source_ = name;
    add(std::string(name), texture);
    return texture;
}

void TextureCache::letGo(Renderer &renderer, const std::function<bool(const Texture &)> &unwanted) {
    // The entries stay in the map; only what the renderer keeps of them is given up.
    for (const auto &[name, texture] : caches().textures)
        if (unwanted(*texture)) renderer.letGo(*texture);
}

void TextureCache::loadAsync(std::string name, std::function<void(Texture *)> done) {
    // The file is read in the callback too, so the caches are touched on the game thread and not
    // on the caller's.
    Director::instance().performOnGameThread([name = std::move(name), done = std::move(done)] {
        Texture *texture = load(name);
        if (done) done(texture);
    });
}

// Frames cut from the texture keep it alive; a later load() then makes a second one for the same
// file.
void TextureCache::remove(std::string_view key) {
    const auto found = caches().textures.find(key);
    if (found != caches().textures.end()) caches().textures.erase(found);
}

void TextureCache::clear() {
    caches().textures.clear();
    caches().missing.clear();
    PictureGroups::clear();
}

Frames FrameCache::readSheet(std::string_view plist) {
    Frames read;
    if (Files::blind()) return read;
    const Dictionary *sheet = readPropertyList(std::string(plist));
    const Dictionary *frames = sheet ? sheet->dictionary("frames") : nullptr;
    // The picture's name is taken relative to the sheet's folder. Without the picture the whole
    // result is empty.
    Texture *texture = frames ? TextureCache::load(besides(plist, sheet->text("texture"))) : nullptr;
    if (!texture) return read;
    for (const auto &[name, unused] : *frames) {
        const Dictionary *entry = frames->dictionary(name);
        if (!entry) continue;
        const auto number = [entry](const char *key) { return static_cast<float>(entry->real(key)); };
        const Rect rect{number("x"), number("y"), number("width"), number("height")};
        // Without fullWidth the frame counts as untrimmed, and its full size is that of its
        // rectangle.
        const Size full =
            entry->has("fullWidth") ? Size(number("fullWidth"), number("fullHeight")) : Size(rect.width, rect.height);
        SpriteFrame *frame = SpriteFrame::create(texture, rect, {number("offsetX"), number("offsetY")}, full);
        frame->name_ = name;
        read[name] = frame;
    }
    return read;
}

bool FrameCache::loadSheet(std::string_view plist) {
    if (Files::blind()) return false;
    auto &sheets = caches().sheets;
    if (sheets.contains(plist)) return true;
    const Frames frames = readSheet(plist);
    // A sheet that gave no frames isn't marked as loaded, so the next call tries it again.
    if (frames.empty()) return false;
    sheets.emplace(plist);
    // A later sheet replaces frames of the same name.
    for (const auto &[name, frame] : frames) caches().frames[name] = frame;
    return true;
}

void FrameCache::add(std::string name, SpriteFrame *frame) {
    if (!frame) return;
    // The name is written into the frame itself, so a frame added under two names reports the last
    // one.
    frame->name_ = name;
    caches().frames[std::move(name)] = frame;
}

SpriteFrame *FrameCache::frameOnly(std::string_view name) {
    if (Files::blind()) return nullptr;
    const auto found = caches().frames.find(name);
    if (found == caches().frames.end()) return nullptr;
    PictureGroups::use(*found->second->getTexture());
    return found->second;
}

SpriteFrame *FrameCache::find(std::string_view name) {
    // A frame hides an image file of the same name.
    if (SpriteFrame *frame = frameOnly(name)) return frame;
    Texture *texture = TextureCache::load(name);
    if (!texture) return nullptr;
    // Made anew each time: a kept frame would hold on to its texture.
    const Size size = texture->getContentSize();
    SpriteFrame *whole = SpriteFrame::create(texture, {0, 0, size.width, size.height});
    whole->name_ = name;
    return whole;
}

void FrameCache::clear() {
    caches().frames.clear();
    // Has to go with the frames: otherwise loadSheet() would report success for a sheet whose
    // frames are gone.
    caches().sheets.clear();
}

// The delay is for one frame: 4 frames of 0.25 in 2 loops last 2 by getDuration().
Animation *Animation::create(std::vector<RefPtr<SpriteFrame>> frames, float delay, int loops) {
    auto *animation = new Animation;
    animation->frames_ = std::move(frames);
    animation->delay_ = delay;
    animation->loops_ = loops;
    AutoreleasePool::add(animation);
    return animation;
}
