#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Assets come from the Resources folder, saved data lives in the writable folder.
// Names are relative, with "/"; an absolute path is taken as it is.
class Files {
public:
    static void setAssetsDir(std::string dir);
    static void setWritableDir(std::string dir); // made when missing
    static const std::string &writableDir();     // ends in "/"

    // With `blind`, every picture, particle file and animation counts as missing.
    static void setBlind(bool blind);
    static bool blind();

    static std::string fullPath(std::string_view name); // "" when there is no such asset
    static bool exists(std::string_view name);
    static std::vector<std::string> list(std::string_view folder, std::string_view ending, bool deep); // assets by name
    static std::optional<std::string> read(std::string_view name); // whole file as bytes
    // Relative to the writable folder. Written beside it, flushed, then renamed: a crash leaves the old or the new.
    static bool writeSafely(const std::string &path, std::string_view bytes);
    static bool remove(const std::string &path); // true also when there is none
    // For tests, of failing disks and of sudden death: asked before each of these two; false makes it fail.
    static std::function<bool(const std::string &path)> mayChange;
};
