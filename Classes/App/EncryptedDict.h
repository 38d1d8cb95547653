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
    void serialize();
    void deserialize();
    void clear(); // writes at once
    bool isEmpty() const { return records_.empty(); }
    virtual int getFormatVersion() const { return version_; }

    // Several changes saved as one: while a batch lives, serialize() waits for its end.
    class Batch {
    public:
        explicit Batch(EncryptedDict *dict) : dict_(dict) { ++dict->batches_; }
        ~Batch() {
            if (--dict_->batches_ == 0 && dict_->waiting_) dict_->serialize();
        }
        Batch(const Batch &) = delete;
        Batch &operator=(const Batch &) = delete;

    private:
        RefPtr<EncryptedDict> dict_;
    };

private:
    std::string path() const;
    int batches_ = 0;
    bool waiting_ = false;
    int version_ = 1;
    std::string fileName_;
    std::map<int, std::string> records_;
};
