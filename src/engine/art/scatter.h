#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

struct LayerDescription;

// Spreads many copies of small shapes evenly over an area, such as grass, flowers and stones. The same seed
// always gives the same arrangement.
struct Scatter {
    std::vector<std::string> shapes;  // Each copy is a random one of them.
    int groupCount = 0;
    int groupSize = 1;
    float groupRadius = 0;             // Points.
    std::array<float, 2> scale{1, 1};  // Minimum and maximum.
    std::array<float, 4> area{};       // x, y, width and height of the groups' area, in points.
    uint32_t seed = 1;

    // Adds a layer for each copy, from back to front. Palette and opacity are those of `style`. Groups at the
    // sprite's left edge also keep away from those at its right edge, because the background of a battle
    // repeats.
    void AddLayers(std::vector<LayerDescription>& layers, const LayerDescription& style,
                   float spriteWidth) const;
};
