#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

// A shape drawn as a part of a sprite.
struct LayerDescription {
    std::string shape, palette;
    std::array<float, 4> rect{};  // x, y, width, height in points; no width: the whole sprite
    float opacity = 1;
    bool mirrored = false;  // left and right exchanged
    // If it isn't 0, the shape stands at `foot`, enlarged by this factor.
    float scale = 0;
    std::array<float, 2> foot{};
};

// One picture of an atlas as its description tells it.
struct SpriteDescription {
    std::string name;
    std::vector<LayerDescription> layers;  // from back to front
    float width = 0, height = 0;           // points; 0: the size of the first shape
    float pivotX = 0.5f, pivotY = 0.5f;
    std::array<float, 4> border{};
    float finest = 0;  // pixels a point that it is drawn with at most; 0: as many as the screen has
    float detail = 1;  // a picture that is shown smaller than it is drawn needs fewer pixels
    int line = 0;
};

struct AtlasDescription {
    std::vector<SpriteDescription> sprites;
    bool together = false;  // they are drawn among each other, so they share a large page
};

// Reads the text of an atlas or picture file with its series written out. On failure `error` is "line N:
// cause".
bool ReadAtlas(std::string_view text, AtlasDescription& out, std::string& error);
