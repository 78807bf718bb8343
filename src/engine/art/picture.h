#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

// Pixels in memory: straight alpha, four bytes a pixel (red, green, blue, alpha), row after row.
struct Picture {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;

    Picture() = default;
    Picture(int width, int height) : width(width), height(height), rgba(size_t(width) * size_t(height) * 4) {}

    uint8_t* At(int x, int y) { return rgba.data() + (size_t(y) * size_t(width) + size_t(x)) * 4; }
    const uint8_t* At(int x, int y) const {
        return rgba.data() + (size_t(y) * size_t(width) + size_t(x)) * 4;
    }
};

struct PixelBox {
    int left, top, right, bottom;  // right and bottom lie outside
};

// The box around all that isn't clear; `left` is the larger one where nothing was drawn.
PixelBox DrawnPart(const Picture& picture);

// Lays `source` over `target` with its upper left corner at x, y; what lies outside is cut off.
void DrawOver(Picture& target, const Picture& source, int x, int y, float opacity = 1);

// The checkerboard that stands in for a picture that is missing or damaged.
Picture PlaceholderPicture(int width, int height);

bool SavePng(const Picture& picture, const std::string& file);
