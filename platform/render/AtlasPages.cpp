/*
 * Keeps small pictures, each with a border, on the layers of one array texture, and builds a
 * picture's levels. add finds a corner on some page, write uploads the levels there, and release
 * gives the room back. Room is kept even without GL; begin decides whether textures are made. A
 * place holds only until the next begin.
 */
#include "platform/render/AtlasPages.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstring>
#include <utility>

namespace {

constexpr int FirstLayers = 3; // enough for any level so far; a further one means to copy them

// A picture's side with its border; a whole number of pixels on each level.
int cellSide(int side) {
    // With a border of 4, a side of 50 becomes 52 + 8 = 60, which halves evenly to 30 and 15.
    // Cells of such widths also start at multiples of 4, so their corners are whole on each level.
    return (side + AtlasPages::Border - 1) / AtlasPages::Border * AtlasPages::Border + 2 * AtlasPages::Border;
}

// Reads from one layer of the pages while it lives.
class LayerReader {
public:
    // The binding found here comes back in the destructor, so the code around needn't bind its own
    // again.
    LayerReader() {
        glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before_);
        glGenFramebuffers(1, &buffer_);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, buffer_);
    }
    ~LayerReader() {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, unsigned(before_));
        glDeleteFramebuffers(1, &buffer_);
    }
    LayerReader(const LayerReader &) = delete;
    LayerReader &operator=(const LayerReader &) = delete;
    void take(unsigned texture, int level, int layer) const {
        glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture, level, layer);
    }

private:
    int before_ = 0;
    unsigned buffer_ = 0;
};

// With its edges run on.
Image bordered(const Image &picture) {
    Image cell{cellSide(picture.width), cellSide(picture.height), {}};
    cell.rgba.resize(std::size_t(cell.width) * cell.height * 4);
    for (int row = 0; row < cell.height; ++row) {
        const int fromRow = std::clamp(row - AtlasPages::Border, 0, picture.height - 1);
        const std::uint8_t *from = picture.rgba.data() + std::size_t(fromRow) * picture.width * 4;
        std::uint8_t *to = cell.rgba.data() + std::size_t(row) * cell.width * 4;
        const std::uint8_t *last = from + std::size_t(picture.width - 1) * 4;
        for (int i = 0; i < AtlasPages::Border; ++i) std::memcpy(to + i * 4, from, 4);
        std::memcpy(to + AtlasPages::Border * 4, from, std::size_t(picture.width) * 4);
        // Fills the rounding as well as the border: a picture 50 wide sits at 4 to 53, and its
        // last pixel runs on from 54 to 59.
        for (int i = AtlasPages::Border + picture.width; i < cell.width; ++i) std::memcpy(to + i * 4, last, 4);
    }
    return cell;
}

} // namespace

PictureLevels makeLevels(Image picture) {
    const bool onPage = std::max(picture.width, picture.height) <= AtlasPages::LargestPicture;
    PictureLevels levels;
    levels.push_back(onPage ? bordered(picture) : std::move(picture));
    const std::size_t count = onPage ? AtlasPages::Levels : AtlasPages::LevelsAlone;
    while (levels.size() < count) levels.push_back(halved(levels.back()));
    return levels;
}

void AtlasPages::begin(bool gl) {
    gl_ = gl;
    texture_ = 0;
    layers_ = 0;
    rooms_.clear();
}

void AtlasPages::end() {
    if (gl_) glDeleteTextures(1, &texture_);
}

void AtlasPages::addLayer() {
    rooms_.emplace_back();
    const int layers = std::max(int(rooms_.size()), FirstLayers);
    // The texture grows only when the count does: the first page makes three layers, the second
    // and third find theirs there, and the fourth makes a texture of four.
    if (!gl_ || std::exchange(layers_, layers) == layers) return;
    const unsigned before = texture_;
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, Levels, GL_RGBA8, AtlasPage::Side, AtlasPage::Side, layers);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // Storage from glTexStorage3D can't be resized, so the old layers are copied level by level.
    // The page just added has nothing on it and is left out.
    if (!before) return;
    const LayerReader reader;
    for (int layer = 0; layer + 1 < int(rooms_.size()); ++layer)
        for (int level = 0; level < Levels; ++level) {
            reader.take(before, level, layer);
            const int side = AtlasPage::Side >> level;
            glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, side, side);
        }
    glDeleteTextures(1, &before);
}

AtlasPages::Place AtlasPages::add(int width, int height) {
    for (int page = 0;; ++page) {
        // A new page is empty, so the loop ends there at the latest, provided that neither cell
        // side is over AtlasPage::Side.
        if (page == int(rooms_.size())) addLayer();
        if (const auto corner = rooms_[std::size_t(page)].place(cellSide(width), cellSide(height)))
            return {page, corner->first + Border, corner->second + Border};
    }
}

void AtlasPages::write(Place place, const PictureLevels &levels) {
    if (!gl_) return;
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture_);
    for (int level = 0; level < Levels; ++level) {
        const Image &image = levels[std::size_t(level)];
        // The images include their border, so they start at the cell's corner: a place at x 64
        // writes to 60, 30 and 15.
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, (place.x - Border) >> level, (place.y - Border) >> level,
                        place.page, image.width, image.height, 1, GL_RGBA, GL_UNSIGNED_BYTE, image.rgba.data());
    }
}

// The place must come from add, since the page looks cells up by their exact corner.
void AtlasPages::release(Place place) { rooms_[std::size_t(place.page)].release(place.x - Border, place.y - Border); }

void AtlasPages::copyOut(Place place, int width, int height) const {
    const LayerReader reader;
    reader.take(texture_, 0, place.page);
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, place.x, place.y, width, height);
}
