/*
 * Keeps settings as text in one map, filled from a file at first use and written back to it as a
 * whole. Reads and writes meet in values(), which loads on demand; the typed setters end in
 * setText(), and the typed getters parse the stored text at each read. A change stays in memory
 * until flush() hands the file's new bytes to SavedFiles, which may hold them back while a OneSave
 * lives.
 */
#include "platform/base/UserDefaults.h"

#include "platform/base/Format.h"
#include "platform/base/SavedFiles.h"

#include <algorithm>
#include <map>

namespace {

constexpr char FileName[] = "defaults.txt"; // one "key<tab>value" a line

struct Store {
    std::map<std::string, std::string, std::less<>> values;
    bool loaded = false, changed = false;
};
Store store;

// Tab and newline divide the file, so inside a key or value they are written as a backslash and a
// letter; the backslash is doubled to keep that readable. A tab between a and b becomes a\tb.
constexpr char Escapes[][2] = {{'\\', '\\'}, {'\n', 'n'}, {'\t', 't'}, {'\0', '0'}};

std::string escape(std::string_view text) {
    std::string out;
    for (char c : text) {
        char code = 0;
        for (auto [raw, name] : Escapes)
            if (c == raw) code = name;
        if (code) out += '\\';
        out += code ? code : c;
    }
    return out;
}

std::string unescape(std::string_view text) {
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        if (c == '\\' && i + 1 < text.size()) {
            ++i;
            for (auto [raw, name] : Escapes)
                if (text[i] == name) c = raw;
        }
        out += c;
    }
    return out;
}

auto &values() {
    if (store.loaded) return store.values;
    // Set before the read, so a missing file counts as loaded and empty and isn't looked for again
    // until reload().
    store.loaded = true;
    const std::string bytes = SavedFiles::read(FileName).value_or("");
    for (std::string_view rest = bytes; !rest.empty();) {
        const std::string_view line = rest.substr(0, rest.find('\n'));
        // A last line without its newline is the whole rest; min() then keeps the cut within it.
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        if (const auto tab = line.find('\t'); tab != line.npos)
            store.values[unescape(line.substr(0, tab))] = unescape(line.substr(tab + 1));
    }
    return store.values;
}

const std::string *find(std::string_view key) {
    const auto found = values().find(key);
    return found == values().end() ? nullptr : &found->second;
}

} // namespace

bool UserDefaults::getBool(std::string_view key, bool fallback) {
    const std::string *value = find(key);
    return value ? *value == "true" || leadingReal(*value) != 0 : fallback;
}
int UserDefaults::getInt(std::string_view key, int fallback) {
    const std::string *value = find(key);
    return value ? static_cast<int>(leadingInteger(*value)) : fallback;
}
std::string UserDefaults::getText(std::string_view key, std::string_view fallback) {
    const std::string *value = find(key);
    return value ? *value : std::string(fallback);
}

void UserDefaults::setBool(std::string_view key, bool value) { setText(key, value ? "true" : "false"); }
void UserDefaults::setInt(std::string_view key, int value) { setText(key, std::to_string(value)); }

void UserDefaults::setText(std::string_view key, std::string_view value) {
    const std::string *old = find(key);
    if (old && *old == value) return; // spares flush() the disk
    values().insert_or_assign(std::string(key), std::string(value));
    store.changed = true;
}

void UserDefaults::remove(std::string_view key) {
    if (const auto found = values().find(key); found != values().end()) {
        values().erase(found);
        store.changed = true;
    }
}

void UserDefaults::flush() {
    // With nothing new here, other files that couldn't be written still get another try.
    if (!store.changed) {
        SavedFiles::save();
        return;
    }
    std::string bytes;
    for (const auto &[key, value] : values()) bytes += escape(key) + '\t' + escape(value) + '\n';
    // Cleared before the write, which may run whenSaved() actions: a setting changed by one of
    // them must stay marked. SavedFiles keeps bytes it couldn't write, so a failure needs no mark
    // here.
    store.changed = false;
    SavedFiles::write(FileName, std::move(bytes));
}

void UserDefaults::reload() {
    store = {};
    SavedFiles::reload();
}
