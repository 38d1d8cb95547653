#pragma once

#include "platform/render/AtlasPage.h"
#include "platform/render/Image.h"

#include <vector>

// A picture as the renderer keeps it: each level halves the one before. On a page its edges run on into a border.
using PictureLevels = std::vector<Image>;
PictureLevels makeLevels(Image picture); // safe on any thread

// Small pictures lie together on large pages. The pages are layers of one texture: whatever is on them shares a
// draw, however many pages there are.
class AtlasPages {
public:
    static constexpr int LargestPicture = 512; // larger ones keep a texture of their own
    static constexpr int Levels = 3, LevelsAlone = 4;
    static constexpr int Border = 1 << (Levels - 1); // keeps neighbours apart on the smallest level
    struct Place {
        int page = -1, x = 0, y = 0; // of the picture's corner, inside the border
    };

    void begin(bool gl); // forgets everything: a new context knows nothing of the old one's textures
    void end();
    Place add(int width, int height); // takes a further page when none has room
    void write(Place place, const PictureLevels &levels);
    void release(Place place);
    // Into the 2D texture that is bound.
    void copyOut(Place place, int width, int height) const;
    unsigned texture() const { return texture_; }

private:
    void addLayer();
    bool gl_ = false;
    unsigned texture_ = 0;
    int layers_ = 0;
    std::vector<AtlasPage> rooms_;
};
