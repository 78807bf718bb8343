#pragma once

#include <array>
#include <string>
#include <vector>

class XmlFile;

// A shape that is drawn as one layer of a sprite.
struct LayerDescription {
    std::string shape, palette;
    std::array<float, 4> rect{};  // x, y, width and height in points. Without a width it is the whole sprite.
    float opacity = 1;
    bool mirrored = false;
    // Unless it is 0, the shape is scaled by this factor, and its lower edge is centered at `foot`.
    float scale = 0;
    std::array<float, 2> foot{};
};

// The description of one picture of an atlas.
struct SpriteDescription {
    std::string name;
    std::vector<LayerDescription> layers;  // From back to front.
    float width = 0, height = 0;           // Points; 0 means the size of the first shape.
    float pivotX = 0.5f, pivotY = 0.5f;    // Fractions of the size, from the upper left corner.
    // The widths of the left, top, right and bottom edges that don't stretch, in points.
    std::array<float, 4> border{};
    // An atlas ignores these two; they are for a picture with a file of its own.
    float maxPixelsPerPoint = 0;  // Limits the resolution. 0 means no limit.
    float shownScale = 1;         // The scale at which the game shows it. Below 1 it needs fewer pixels.
    int line = 0;                 // The line of the file where the description begins.
};

struct AtlasDescription {
    std::vector<SpriteDescription> sprites;
    bool sharesPage = false;  // Puts all sprites on one large page, to save draw calls.
};

// Reads an atlas or picture file (see art_folder.h), which reports its errors. A <series> becomes a
// description for each of its sprites.
AtlasDescription ReadAtlas(XmlFile& file);
