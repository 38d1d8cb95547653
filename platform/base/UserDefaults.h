#pragma once

#include <string>
#include <string_view>

// Small settings by key, kept in the writable folder. Each set is written by flush().
class UserDefaults {
public:
    static bool getBool(std::string_view key, bool fallback = false);
    static int getInt(std::string_view key, int fallback = 0);
    static std::string getText(std::string_view key, std::string_view fallback = "");
    static void setBool(std::string_view key, bool value);
    static void setInt(std::string_view key, int value);
    static void setText(std::string_view key, std::string_view value);
    static void remove(std::string_view key);
    static void flush();  // within a OneSave: with all the rest of it
    static void reload(); // forget what is in memory, also of other saved files; after the writable folder changed
};
