#pragma once

#include <string>
#include <string_view>

// Values that belong to whoever runs the game: keys, ids, links. See docs/settings.md. Never log one.
class BuildSettings {
public:
    static const std::string &get(std::string_view name); // "" for an unknown name
    static void reload();
};
