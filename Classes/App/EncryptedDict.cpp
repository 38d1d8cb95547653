/*
 * Keeps one record file as a map whose texts stay enciphered in memory: set enciphers a text and
 * get deciphers it again on each call. Creation loads the file. After that, changes reach the disk
 * only through serialize, which rewrites the whole file, or through clear, which empties the map
 * and calls it.
 */
#include "App/EncryptedDict.h"

#include "App/EncryptionHandler.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/SavedFiles.h"

#include <cstdint>
#include <filesystem>

namespace {

constexpr std::size_t FieldSize = 4;

void putInt(std::string &bytes, int value) {
    // Low byte first, whatever the machine's own order: 258 becomes 02 01 00 00.
    for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(static_cast<unsigned>(value) >> shift);
}

// False, and nothing taken, when the bytes end before.
bool takeInt(std::string_view &bytes, int &value) {
    if (bytes.size() < FieldSize) return false;
    unsigned read = 0;
    // Goes from the last byte down, so the byte stored first ends up lowest.
    for (std::size_t i = FieldSize; i-- > 0;) read = read << 8 | static_cast<unsigned char>(bytes[i]);
    value = static_cast<int>(read);
    bytes.remove_prefix(FieldSize);
    return true;
}

} // namespace

EncryptedDict *EncryptedDict::create(std::string fileName) { return createRef<EncryptedDict>(std::move(fileName)); }

bool EncryptedDict::init(std::string fileName) {
    fileName_ = std::move(fileName);
    version_ = 1;
    deserialize();
    return true;
}

std::string EncryptedDict::path() const { return Files::writableDir() + fileName_; }

std::string EncryptedDict::get(int key) const {
    const auto found = records_.find(key);
    return found == records_.end() ? "" : EncryptionHandler::decrypt(found->second);
}

std::string EncryptedDict::getBareText(int key) const { return get(key).c_str(); }

void EncryptedDict::set(int key, std::string_view text) { records_[key] = EncryptionHandler::encrypt(text); }

void EncryptedDict::clear() {
    records_.clear();
    serialize();
}

void EncryptedDict::serialize() {
    std::string bytes;
    putInt(bytes, version_);
    for (const auto &[key, value] : records_) {
        putInt(bytes, key);
        // This is the enciphered length, a multiple of 8: a text of 5 characters is stored as 8
        // bytes.
        putInt(bytes, static_cast<int>(value.size()));
        bytes += value;
    }
    SavedFiles::write(fileName_, std::move(bytes));
}

void EncryptedDict::setAside() const {
    logText("[EncryptedDict]: %s is damaged", fileName_);
    // Copies the stored bytes, since records_ may hold only what was read before the damage.
    if (auto bytes = SavedFiles::read(fileName_)) SavedFiles::write(fileName_ + ".bad", std::move(*bytes));
}

// Adds to records_ without emptying it: a key the file lacks keeps its record, and of a key stored
// twice the last one stays.
void EncryptedDict::deserialize() {
    const auto bytes = SavedFiles::read(fileName_);
    if (!bytes) {
        // There, but not to be opened: out of the way of the next save.
        std::error_code error;
        if (std::filesystem::exists(path(), error)) std::filesystem::rename(path(), path() + ".bad", error);
        return;
    }
    std::string_view rest = *bytes;
    // A file of one to three bytes leaves version_ unchanged and its bytes in rest, so the loop
    // sets it aside.
    takeInt(rest, version_);
    while (!rest.empty()) {
        int key = 0, length = 0;
        // The key must be taken before the length. A length of 16 with 8 bytes left ends the
        // reading, and the records before it remain usable.
        if (!takeInt(rest, key) || !takeInt(rest, length) || length < 0 || std::size_t(length) > rest.size())
            return setAside(); // what can't be read would be lost with the next save
        records_[key] = rest.substr(0, std::size_t(length));
        rest.remove_prefix(std::size_t(length));
    }
}
