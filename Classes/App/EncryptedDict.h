#pragma once

#include "platform/base/Ref.h"

#include <map>
#include <string>
#include <string_view>

// One record file of the writable folder: integer keys to enciphered texts.
// Layout, little-endian 32-bit: version, then key, length and bytes of each record by ascending key.
class EncryptedDict : public Ref {
public:
    static EncryptedDict *create(std::string fileName);
    bool init(std::string fileName);

    std::string get(int key) const;           // zero bytes fill its last block; "" when absent
    std::string getBareText(int key) const;   // up to the first zero byte
    void set(int key, std::string_view text); // in memory only
    void serialize();                         // of several that belong together: under a OneSave
    void deserialize();
    void clear(); // writes at once
    bool isEmpty() const { return records_.empty(); }
    bool has(int key) const { return records_.contains(key); }
    void setAside() const; // keeps a copy of a damaged file before it is saved again
    virtual int getFormatVersion() const { return version_; }

private:
    std::string path() const;
    int version_ = 1;
    std::string fileName_;
    std::map<int, std::string> records_;
};
