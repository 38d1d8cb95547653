#pragma once

#include "platform/base/Ref.h"

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// Data that arrives from files is held as these four: every scalar is Text.

class Text : public Ref {
public:
    static Text *create(std::string value);
    const std::string &value() const { return value_; }

private:
    std::string value_;
};

// A number as the payload of a notification.
class Integer : public Ref {
public:
    static Integer *create(int value);
    int value() const { return value_; }

private:
    int value_ = 0;
};

class Dictionary;

class Array : public Ref {
public:
    static Array *create();
    int size() const { return static_cast<int>(items_.size()); }
    void add(Ref *item) { items_.emplace_back(item); } // null is a value too
    Ref *at(int index) const;                          // null outside
    // Typed reads: 0, false, "" or null when absent or of another kind.
    std::string text(int index) const;
    long long integer(int index) const;
    double real(int index) const;
    Array *array(int index) const;
    Dictionary *dictionary(int index) const;
    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

private:
    std::vector<RefPtr<Ref>> items_;
};

// Keeps the order in which keys were first set.
class Dictionary : public Ref {
public:
    using Entry = std::pair<std::string, RefPtr<Ref>>;
    static Dictionary *create();
    int size() const { return static_cast<int>(entries_.size()); }
    bool has(std::string_view key) const;
    Ref *get(std::string_view key) const; // null when absent
    void set(std::string_view key, Ref *value);
    void setText(std::string_view key, std::string value);
    void remove(std::string_view key);
    std::string text(std::string_view key) const;
    long long integer(std::string_view key) const;
    double real(std::string_view key) const;
    bool boolean(std::string_view key) const; // "1", "true", or any number but 0
    Array *array(std::string_view key) const;
    Dictionary *dictionary(std::string_view key) const;
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
    };
    int find(std::string_view key) const;
    void rebuildIndex();
    std::vector<Entry> entries_;
    std::unordered_map<std::string, int, Hash, std::equal_to<>> index_; // only for large ones
};

// Reads an XML property list (true is "1", false "0") whose root is a dictionary; null when it can't be read.
Dictionary *readPropertyList(const std::string &assetName);
Dictionary *parsePropertyList(std::string_view xml);
