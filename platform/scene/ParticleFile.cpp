// Reads particle files into an emitter.

#include "platform/base/Files.h"
#include "platform/scene/ParticleSystem.h"

#include <zlib.h>

#include <optional>

namespace {
// Cap on the unpacked picture, 67,108,864 bytes, so that a small packed text can't fill the
// memory.
constexpr std::size_t LargestEmbedded = 64u << 20;

// Each character adds 6 bits, and a byte leaves as soon as 8 are held. For TW the values 19 and 22
// make 1238 with 12 bits held; shifted right by 4 that is 77, the letter M. A foreign character
// fails the whole text, while empty text gives an empty string.
std::optional<std::string> decodeBase64(std::string_view text) {
    std::string bytes;
    unsigned bits = 0;
    int held = 0;
    for (const char c : text) {
        if (c == '=') break;
        if (c == '\n' || c == '\r' || c == ' ' || c == '\t') continue;
        const int value = c >= 'A' && c <= 'Z'   ? c - 'A'
                          : c >= 'a' && c <= 'z' ? c - 'a' + 26
                          : c >= '0' && c <= '9' ? c - '0' + 52
                          : c == '+'             ? 62
                          : c == '/'             ? 63
                                                 : -1;
        if (value < 0) return std::nullopt;
        bits = bits << 6 | static_cast<unsigned>(value);
        held += 6;
        // Bits already used stay above the held ones, so the mask cuts them off; bits short of a
        // byte at the end are dropped.
        if (held >= 8) bytes += static_cast<char>(bits >> (held -= 8) & 0xff);
    }
    return bytes;
}

std::optional<std::string> inflateGzip(std::string bytes) {
    z_stream stream{};
    // Adding 16 makes zlib expect a gzip header and trailer instead of its own format.
    if (inflateInit2(&stream, 16 + MAX_WBITS) != Z_OK) return std::nullopt;
    stream.next_in = reinterpret_cast<Bytef *>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string result;
    int state = Z_OK;
    // Input that is cut short makes inflate() report Z_BUF_ERROR once it gets no further, which
    // ends the loop too; only Z_STREAM_END counts as success.
    while (state == Z_OK && result.size() < LargestEmbedded) {
        char part[16384];
        stream.next_out = reinterpret_cast<Bytef *>(part);
        stream.avail_out = sizeof part;
        state = inflate(&stream, Z_NO_FLUSH);
        result.append(part, sizeof part - stream.avail_out);
    }
    inflateEnd(&stream);
    return state == Z_STREAM_END ? std::optional(std::move(result)) : std::nullopt;
}

// Keeps the slash: fx/fire.plist gives fx/. Without a slash rfind() returns npos, which plus 1
// wraps to 0, and the result is empty.
std::string directoryOf(std::string_view path) { return std::string(path.substr(0, path.rfind('/') + 1)); }
} // namespace

bool ParticleSystem::initWithFile(std::string_view file) {
    // Set first, since readTexture() builds its cache key from it.
    plistFile_ = Files::fullPath(file);
    Dictionary *dictionary = plistFile_.empty() ? nullptr : readPropertyList(std::string(file));
    // A file that isn't found is treated as one without keys.
    return initWithDictionary(dictionary ? dictionary : Dictionary::create(), directoryOf(file));
}

bool ParticleSystem::initWithDictionary(Dictionary *dictionary, std::string_view directory) {
    if (!dictionary) return false;
    const auto number = [dictionary](const std::string &key) { return static_cast<float>(dictionary->real(key)); };
    const auto whole = [&](const std::string &key) { return static_cast<int>(dictionary->integer(key)); };
    const auto color = [&](const std::string &key) {
        return ColorF{number(key + "Red"), number(key + "Green"), number(key + "Blue"), number(key + "Alpha")};
    };
    // Comes before the other values, because it resets blend, mode and position type and sets the
    // total that ratePerLife() divides.
    if (!initWithTotalParticles(whole("maxParticles"))) return false;
    configName_ = dictionary->text("configName");
    angle_ = number("angle");
    angleVar_ = number("angleVariance");
    duration_ = number("duration");
    blend_ = {whole("blendFuncSource"), whole("blendFuncDestination")};
    startColor_ = color("startColor");
    startColorVar_ = color("startColorVariance");
    endColor_ = color("finishColor");
    endColorVar_ = color("finishColorVariance");
    startSize_ = number("startParticleSize");
    startSizeVar_ = number("startParticleSizeVariance");
    endSize_ = number("finishParticleSize");
    endSizeVar_ = number("finishParticleSizeVariance");
    const Vec2 source{number("sourcePositionx"), number("sourcePositiony")};
    // The source either places the node itself or shifts the particles' birth within it.
    if (sourcePositionCompatible_)
        setPosition(source);
    else
        sourcePosition_ = source;
    posVar_ = {number("sourcePositionVariancex"), number("sourcePositionVariancey")};
    startSpin_ = number("rotationStart");
    startSpinVar_ = number("rotationStartVariance");
    endSpin_ = number("rotationEnd");
    endSpinVar_ = number("rotationEndVariance");

    mode_ = whole("emitterType");
    if (mode_ == Gravity) {
        gravity_ = {number("gravityx"), number("gravityy")};
        speed_ = number("speed");
        speedVar_ = number("speedVariance");
        radialAccel_ = number("radialAcceleration");
        radialAccelVar_ = number("radialAccelVariance");
        tangentialAccel_ = number("tangentialAcceleration");
        tangentialAccelVar_ = number("tangentialAccelVariance");
        rotationIsDir_ = dictionary->boolean("rotationIsDir");
    } else if (mode_ == Radius) {
        // Files with a configuration name hold some lengths as whole numbers.
        const auto length = [&](const char *key) {
            return configName_.empty() ? number(key) : static_cast<float>(whole(key));
        };
        startRadius_ = length("maxRadius");
        startRadiusVar_ = number("maxRadiusVariance");
        endRadius_ = length("minRadius");
        endRadiusVar_ = number("minRadiusVariance");
        rotatePerSecond_ = length("rotatePerSecond");
        rotatePerSecondVar_ = number("rotatePerSecondVariance");
    } else
        return false;

    life_ = number("particleLifespan");
    lifeVar_ = number("particleLifespanVariance");
    emissionRate_ = ratePerLife();
    // In a batch the picture comes from the batch node, so the file's own is not loaded and
    // yCoordFlipped_ keeps its value.
    if (batch_) return true;
    if (!readTexture(*dictionary, directory)) return false;
    // move() uses it as a factor, so the default of 1 changes nothing.
    yCoordFlipped_ = dictionary->has("yCoordFlipped") ? whole("yCoordFlipped") : 1;
    return true;
}

bool ParticleSystem::readTexture(const Dictionary &dictionary, std::string_view directory) {
    opacityModifyRGB_ = false;
    const std::string given = dictionary.text("textureFileName");
    std::string name = given;
    // Only the file name is kept: old/spark.png with the directory fx/ becomes fx/spark.png. An
    // empty directory leaves the given path alone.
    if (!name.empty() && !directory.empty()) name = std::string(directory) + given.substr(given.rfind('/') + 1);
    Texture *texture = nullptr;
    if (!name.empty()) {
        texture = TextureCache::load(name);
        if (!texture) texture = TextureCache::get(plistFile_ + name); // embedded, and decoded before
    }
    if (!texture && dictionary.has("textureImageData") && !Files::blind()) {
        const std::string text = dictionary.text("textureImageData");
        // Empty data counts as no picture and not as an error, unlike data that fails to decode.
        if (text.empty()) return true;
        auto packed = decodeBase64(text);
        const auto image = packed ? inflateGzip(std::move(*packed)) : std::nullopt;
        texture = image ? Texture::createFromImage(*image) : nullptr;
        if (!texture) return false;
        // The same key as in the lookup above; the particle file's path in it keeps equal picture
        // names of different files apart.
        TextureCache::add(plistFile_ + name, texture);
    }
    if (texture) setTexture(texture);
    return true;
}
