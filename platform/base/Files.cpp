/*
 * Finds and reads assets in one folder, and replaces or removes saved files in another. Both
 * folder paths are kept absolute and end in "/", so a relative name is simply appended.
 * Single-asset lookups and reads go through fullPath, where blind mode hides files by their
 * ending. Changes to saved data go through savedPath and then ask mayChange before they touch the
 * disk.
 */
#include "platform/base/Files.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// What a blind run can't see. Skeletons share their ending with data; their loader asks blind().
constexpr std::string_view LooksEndings[] = {".png", ".jpg", ".jpeg", ".tif", ".tiff", ".plist", ".atlas"};

bool blindfolded = false;

std::string folder(const std::string &dir) {
    std::error_code ignored;
    // Made absolute at once, so a later change of the working directory doesn't move the folder.
    std::string path = fs::absolute(dir.empty() ? "." : dir, ignored).lexically_normal().string();
    if (path.empty() || path.back() != '/') path += '/';
    return path;
}

std::string &assets() {
    // Built on first use, so the path is ready even when another static's initialiser asks for it.
    static std::string dir = folder("Resources");
    return dir;
}

std::string &writable() {
    static std::string dir = folder(".");
    return dir;
}

std::string savedPath(const std::string &path) { return path.starts_with('/') ? path : writable() + path; }

bool isLook(std::string_view name) {
    return std::any_of(std::begin(LooksEndings), std::end(LooksEndings),
                       [&](std::string_view ending) { return name.ends_with(ending); });
}

bool writeAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        // A signal may interrupt the call before anything is written; that is no failure, so it
        // tries again. A short write is normal too: if 4 of 10 bytes are taken, the loop goes on
        // with the other 6.
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

// Without it the new name itself may be lost with the power.
void flushFolder(const std::string &path) {
    const int dir = ::open(fs::path(path).parent_path().c_str(), O_RDONLY | O_CLOEXEC);
    // The rename has already happened by now, so trouble here isn't reported to the caller.
    if (dir < 0) return;
    ::fsync(dir);
    ::close(dir);
}

} // namespace

std::function<bool(const std::string &path)> Files::mayChange;

void Files::setAssetsDir(std::string dir) { assets() = folder(dir); }

void Files::setWritableDir(std::string dir) {
    writable() = folder(dir);
    std::error_code ignored;
    fs::create_directories(writable(), ignored);
}

const std::string &Files::writableDir() { return writable(); }

void Files::setBlind(bool blind) { blindfolded = blind; }
bool Files::blind() { return blindfolded; }

std::string Files::fullPath(std::string_view name) {
    if (name.empty() || (blindfolded && isLook(name))) return {};
    std::string path = name.front() == '/' ? std::string(name) : assets() + std::string(name);
    std::error_code ignored;
    // A folder or a missing file gives "", which exists and read both take to mean that there is
    // no asset.
    return fs::is_regular_file(path, ignored) ? path : std::string();
}

bool Files::exists(std::string_view name) { return !fullPath(name).empty(); }

std::vector<std::string> Files::list(std::string_view dir, std::string_view ending, bool deep) {
    std::vector<std::string> names;
    if (blindfolded && isLook(ending)) return names;
    std::error_code ignored;
    // A folder that can't be opened gives the end iterator at once, and so an empty list.
    for (fs::recursive_directory_iterator entry(assets() + std::string(dir), ignored), end; entry != end;
         entry.increment(ignored)) {
        // Each increment switches descending on again, so it has to be turned off for every entry.
        if (!deep) entry.disable_recursion_pending();
        std::string path = entry->path().string();
        if (path.ends_with(ending) && entry->is_regular_file(ignored)) names.push_back(path.substr(assets().size()));
    }
    // The file system gives entries in no fixed order; sorting makes the result repeatable.
    std::ranges::sort(names);
    return names;
}

std::optional<std::string> Files::read(std::string_view name) {
    const std::string path = fullPath(name);
    std::FILE *file = path.empty() ? nullptr : std::fopen(path.c_str(), "rb");
    if (!file) return std::nullopt;
    std::string bytes;
    std::error_code ignored;
    // The size only saves reallocations; the loop below reads until nothing more comes, whatever
    // was reserved.
    if (const auto size = fs::file_size(path, ignored); !ignored) bytes.reserve(size);
    char buffer[1 << 14];
    while (const std::size_t got = std::fread(buffer, 1, sizeof buffer, file)) bytes.append(buffer, got);
    // fread also returns 0 on an error, so this check keeps half a file from passing as a whole
    // one.
    const bool whole = !std::ferror(file);
    std::fclose(file);
    return whole ? std::optional(std::move(bytes)) : std::nullopt;
}

bool Files::remove(const std::string &path) {
    const std::string target = savedPath(path);
    if (mayChange && !mayChange(target)) return false;
    std::error_code error;
    fs::remove(target, error);
    return !error;
}

bool Files::writeSafely(const std::string &path, std::string_view bytes) {
    const std::string target = savedPath(path);
    if (mayChange && !mayChange(target)) return false;
    const std::string draft = target + ".tmp";
    // The draft lies in the target's folder, since rename can't cross file systems. O_TRUNC
    // empties a draft left by an interrupted write.
    const int file = ::open(draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    // The bytes must reach the disk before the rename, or a power cut could leave the final name
    // on incomplete data.
    const bool written = writeAll(file, bytes) && ::fsync(file) == 0;
    const bool closed = ::close(file) == 0;
    if (!written || !closed || std::rename(draft.c_str(), target.c_str()) != 0) {
        ::unlink(draft.c_str());
        // The target hasn't been touched at this point, so the earlier save is still there.
        return false;
    }
    flushFolder(target);
    return true;
}
