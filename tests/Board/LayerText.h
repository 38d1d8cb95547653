/*
 * Writes layers of a level file as JSON arrays of rows, from a short list of the cells that aren't
 * 0.
 */
#pragma once

#include <initializer_list>
#include <string>
#include <vector>

struct LayerEntry {
    int x, y, code;
};

// A layer of a level file, as JSON: these entries, 0 elsewhere.
inline std::string layerText(const std::vector<LayerEntry> &entries, int columns = 9, int rows = 9) {
    std::string text = "[";
    for (int y = 0; y < rows; ++y) {
        text += y ? ",[" : "[";
        for (int x = 0; x < columns; ++x) {
            int code = 0;
            // Doesn't stop at the first hit: of two entries for one cell the later one wins.
            for (const LayerEntry &entry : entries)
                if (entry.x == x && entry.y == y) code = entry.code;
            text += (x ? "," : "") + std::to_string(code);
        }
        text += "]";
    }
    return text + "]";
}
// Nine rows of cells have ten lines between and around them.
inline std::string horizontalWalls(std::initializer_list<LayerEntry> walls) { return layerText(walls, 9, 10); }
inline std::string verticalWalls(std::initializer_list<LayerEntry> walls) { return layerText(walls, 10, 9); }
