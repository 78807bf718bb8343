#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

struct LayerDescription;

// Many copies of small shapes, spread evenly over an area and always in the same way: grass, flowers, stones.
struct Scatter {
    std::vector<std::string> shapes;  // each copy is one of them
    int count = 0;                    // places
    int group = 1;                    // copies around each place, at most `spread` points away
    float spread = 0;
    std::array<float, 2> scale{1, 1};  // smallest and largest
    std::array<float, 4> area{};       // x, y, width, height in points; the copies' feet are in it
    uint32_t seed = 1;

    // Adds a layer for each copy, the furthest first, in `look`'s colors. The sprite's left and right edges
    // are taken as neighbors.
    void AddTo(std::vector<LayerDescription>& layers, const LayerDescription& look, float spriteWidth) const;
};
