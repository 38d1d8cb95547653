#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// RGBA bytes, top row first. Colours aren't premultiplied.
struct Image {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;
};

// PNG, TIFF, JPEG; safe on any thread. Transparent pixels take the colour of what is nearest.
std::optional<Image> decodeImage(std::string_view encoded);
// Width and height of what can be decoded. Quick for a PNG, which is checked but not unpacked.
std::optional<std::pair<int, int>> imageSize(std::string_view encoded);
// Gives transparent pixels the colour of what is nearest: filtering would draw dark fringes otherwise.
void bleedEdges(Image &image);
// Half the size; colours weigh by their alpha.
Image halved(const Image &image);
bool savePng(const std::string &path, int width, int height, const std::vector<std::uint8_t> &rgba);
