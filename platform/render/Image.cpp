/*
 * Turns encoded pictures into plain RGBA rows, and measures, halves and saves them. decodeImage
 * checks a PNG chunk by chunk before SDL_image unpacks it, and lastly colours the transparent
 * pixels; imageSize stops after the check for a PNG but decodes other formats. Reading fails with
 * an empty optional, also for sides over 8192.
 */
#include "platform/render/Image.h"

#include <SDL_image.h>
#include <zlib.h>

#include <algorithm>
#include <cstring>
#include <memory>

namespace {
constexpr int LargestSide = 8192;

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

constexpr std::string_view PngMark("\x89PNG\r\n\x1a\n", 8);

std::uint32_t bigEndian(std::string_view bytes) {
    std::uint32_t value = 0;
    for (int i = 0; i < 4; ++i) value = value << 8 | static_cast<unsigned char>(bytes[i]);
    return value;
}

// Its size, when every chunk is there and unhurt: the library may wait for ever for what a cut file lacks.
std::optional<std::pair<int, int>> checkedPngSize(std::string_view file) {
    constexpr std::size_t Frame = 12; // length, name and checksum around a chunk's content
    std::string_view rest = file.substr(PngMark.size());
    std::optional<std::pair<int, int>> size;
    while (rest.size() >= Frame) {
        const std::size_t length = bigEndian(rest);
        const std::string_view name = rest.substr(4, 4);
        // The loop has made sure that rest holds at least Frame bytes, so the subtraction can't
        // wrap. Past this line the checksum's four bytes are there as well.
        if (length > rest.size() - Frame) return std::nullopt;
        // The checksum covers name and content but not the length, hence the start at byte 4 and
        // four bytes more than the content.
        const auto sum = crc32(0, reinterpret_cast<const Bytef *>(rest.data() + 4), static_cast<uInt>(length + 4));
        if (sum != bigEndian(rest.substr(length + 8))) return std::nullopt;
        if (!size) {
            if (name != "IHDR" || length < 8) return std::nullopt;
            const std::uint32_t width = bigEndian(rest.substr(8)), height = bigEndian(rest.substr(12));
            if (!width || !height || width > LargestSide || height > LargestSide) return std::nullopt;
            size = {static_cast<int>(width), static_cast<int>(height)};
        }
        // The first chunk had to be IHDR, so the size is known here. Bytes after IEND are ignored,
        // and a file that runs out before it is refused.
        if (name == "IEND") return size;
        rest.remove_prefix(length + Frame);
    }
    return std::nullopt;
}
} // namespace

std::optional<std::pair<int, int>> imageSize(std::string_view encoded) {
    if (encoded.starts_with(PngMark)) return checkedPngSize(encoded);
    const auto image = decodeImage(encoded);
    return image ? std::optional(std::pair(image->width, image->height)) : std::nullopt;
}

std::optional<Image> decodeImage(std::string_view encoded) {
    if (encoded.starts_with(PngMark) && !checkedPngSize(encoded)) return std::nullopt;
    static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_TIF); // not safe on two threads at once
    (void)formats;
    SDL_RWops *bytes = SDL_RWFromConstMem(encoded.data(), static_cast<int>(encoded.size()));
    if (!bytes) return std::nullopt;
    const Surface raw(IMG_Load_RW(bytes, 1), SDL_FreeSurface);
    if (!raw || raw->w > LargestSide || raw->h > LargestSide) return std::nullopt;
    const Surface surface(SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!surface) return std::nullopt;
    Image image{surface->w, surface->h, {}};
    const std::size_t row = static_cast<std::size_t>(image.width) * 4;
    image.rgba.resize(row * image.height);
    // Row by row, because a surface's pitch may be longer than its pixels.
    for (int y = 0; y < image.height; ++y)
        std::memcpy(image.rgba.data() + y * row,
                    static_cast<const std::uint8_t *>(surface->pixels) + static_cast<std::size_t>(y) * surface->pitch,
                    row);
    bleedEdges(image);
    return image;
}

void bleedEdges(Image &image) {
    // Colours run along the rows first, then rows that stayed empty copy their neighbours.
    const int w = image.width, h = image.height;
    std::uint8_t *pixels = image.rgba.data();
    const auto at = [&](int x, int y) { return pixels + (static_cast<std::size_t>(y) * w + x) * 4; };
    std::vector<int> filled;
    for (int y = 0; y < h; ++y) {
        int last = -1;
        // With colour at 2 and 6, pixel 3 copies 2, while 4 and 5 copy 6: a tie goes to the right.
        // A gap at the start of the row copies the first coloured pixel.
        for (int x = 0; x < w; ++x) {
            // Any alpha above zero counts as coloured. Only three bytes are copied below, so alpha
            // stays as it was.
            if (!at(x, y)[3]) continue;
            // Each side of a gap takes the colour of its nearer end.
            for (int gap = last + 1; gap < x; ++gap)
                std::memcpy(at(gap, y), at(last >= 0 && gap - last < x - gap ? last : x, y), 3);
            last = x;
        }
        if (last < 0) continue;
        for (int x = last + 1; x < w; ++x) std::memcpy(at(x, y), at(last, y), 3);
        filled.push_back(y);
    }
    if (filled.empty()) return;
    // Moves only forward, as the nearest filled row never lies higher for a lower y. With rows 2
    // and 6 filled, row 3 copies 2 and row 4 copies 6.
    std::size_t next = 0;
    for (int y = 0; y < h; ++y) {
        while (next + 1 < filled.size() && std::abs(filled[next + 1] - y) <= std::abs(filled[next] - y)) ++next;
        if (filled[next] == y) continue;
        for (int x = 0; x < w; ++x) std::memcpy(at(x, y), at(x, filled[next]), 3);
    }
}

Image halved(const Image &image) {
    Image half{std::max(1, image.width / 2), std::max(1, image.height / 2), {}};
    half.rgba.resize(static_cast<std::size_t>(half.width) * half.height * 4);
    std::uint8_t *out = half.rgba.data();
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x, out += 4) {
            const std::uint8_t *from[4];
            for (int i = 0; i < 4; ++i) {
                // The low bit of i picks the column, the high one the row. A side of 1 reads the
                // same pixel twice; of a width of 5 the last column is left out.
                const int fx = std::min(x * 2 + i % 2, image.width - 1), fy = std::min(y * 2 + i / 2, image.height - 1);
                from[i] = image.rgba.data() + (static_cast<std::size_t>(fy) * image.width + fx) * 4;
            }
            const int alpha = from[0][3] + from[1][3] + from[2][3] + from[3][3];
            for (int c = 0; c < 3; ++c) {
                const int plain = from[0][c] + from[1][c] + from[2][c] + from[3][c];
                const int weighed = from[0][c] * from[0][3] + from[1][c] * from[1][3] + from[2][c] * from[2][3] +
                                    from[3][c] * from[3][3];
                // One pixel of 200 at alpha 255 beside three clear black ones gives (51000 + 127)
                // / 255 = 200, not a quarter of it. Four clear ones take the plain mean, which
                // keeps their bled colour and avoids dividing by zero.
                out[c] = static_cast<std::uint8_t>(alpha ? (weighed + alpha / 2) / alpha : (plain + 2) / 4);
            }
            out[3] = static_cast<std::uint8_t>((alpha + 2) / 4);
        }
    return half;
}

bool savePng(const std::string &path, int width, int height, const std::vector<std::uint8_t> &rgba) {
    if (width <= 0 || height <= 0 || rgba.size() != static_cast<std::size_t>(width) * height * 4) return false;
    // The surface borrows the bytes, so they must outlive it. The cast is for SDL's signature;
    // saving only reads them.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t *>(rgba.data()), width, height, 32,
                                                             width * 4, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    return surface && IMG_SavePNG(surface.get(), path.c_str()) == 0;
}
