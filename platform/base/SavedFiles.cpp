#include "platform/base/SavedFiles.h"

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/UserDefaults.h"

#include <map>
#include <string_view>
#include <utility>
#include <vector>

namespace {

// Several files are first written into this one. Once it is there they count as saved: a start that
// finds it writes them again.
constexpr char JournalName[] = "saving.dat";

struct State {
    std::string folder;
    std::map<std::string, std::string> waiting; // newest bytes of files that don't hold them yet
    bool journalStands = false;
    std::vector<std::function<void()>> onSaved;
};
State state;
int openSaves = 0;

// Name and bytes of each file, after their sizes: "9 120 user1.dat..."
std::string pack(const std::map<std::string, std::string> &files) {
    std::string journal;
    for (const auto &[name, bytes] : files)
        journal += std::to_string(name.size()) + ' ' + std::to_string(bytes.size()) + ' ' + name + bytes;
    return journal;
}

std::optional<std::string_view> take(std::string_view &rest, std::size_t size) {
    if (size > rest.size()) return std::nullopt;
    const std::string_view taken = rest.substr(0, size);
    rest.remove_prefix(size);
    return taken;
}

std::optional<std::size_t> takeSize(std::string_view &rest) {
    std::size_t size = 0, digits = 0;
    while (digits < rest.size() && digits < 9 && rest[digits] >= '0' && rest[digits] <= '9')
        size = size * 10 + std::size_t(rest[digits++] - '0');
    if (digits == 0 || take(rest, digits + 1).value_or("x").back() != ' ') return std::nullopt;
    return size;
}

// Nothing at all when a part of it is damaged.
std::map<std::string, std::string> unpack(std::string_view journal) {
    std::map<std::string, std::string> files;
    while (!journal.empty()) {
        const auto nameSize = takeSize(journal), size = nameSize ? takeSize(journal) : std::nullopt;
        const auto name = size ? take(journal, *nameSize) : std::nullopt;
        const auto bytes = name ? take(journal, *size) : std::nullopt;
        if (!bytes || name->find('/') != name->npos) return {};
        files.emplace(*name, *bytes);
    }
    return files;
}

void writeFiles() {
    // A journal that stands is older than what waits, and a start would take it for the truth.
    if (state.waiting.size() > 1 || (state.journalStands && !state.waiting.empty())) {
        if (!Files::writeSafely(JournalName, pack(state.waiting))) return logLine("[SavedFiles]: cannot save");
        state.journalStands = true;
    }
    std::erase_if(state.waiting, [](const auto &file) {
        const bool written = Files::writeSafely(file.first, file.second);
        if (!written) logText("[SavedFiles]: cannot write %s", file.first);
        return written;
    });
    if (state.waiting.empty() && state.journalStands) state.journalStands = !Files::remove(JournalName);
}

void writeWaiting() {
    if (openSaves > 0) return;
    if (!state.waiting.empty() || state.journalStands) writeFiles();
    if (!state.waiting.empty()) return;
    for (const auto &act : std::exchange(state.onSaved, {})) act();
}

State &current() {
    if (state.folder == Files::writableDir()) return state;
    state = {Files::writableDir(), {}, false, {}};
    if (const auto journal = Files::read(state.folder + JournalName)) {
        state.waiting = unpack(*journal);
        state.journalStands = true;
        writeWaiting();
    }
    return state;
}

} // namespace

std::optional<std::string> SavedFiles::read(const std::string &name) {
    const auto &waiting = current().waiting;
    const auto found = waiting.find(name);
    return found == waiting.end() ? Files::read(Files::writableDir() + name) : found->second;
}

void SavedFiles::write(const std::string &name, std::string bytes) {
    current().waiting.insert_or_assign(name, std::move(bytes));
    writeWaiting();
}

bool SavedFiles::save() {
    current();
    writeWaiting();
    return state.waiting.empty();
}

void SavedFiles::whenSaved(std::function<void()> act) {
    current().onSaved.push_back(std::move(act));
    writeWaiting();
}

void SavedFiles::reload() { state = {}; }

OneSave::OneSave() { ++openSaves; }
OneSave::~OneSave() {
    if (openSaves == 1) UserDefaults::flush(); // also what nobody has flushed
    if (--openSaves == 0) SavedFiles::save();
}
