#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

// Pixels in memory, row after row: four bytes per pixel (red, green, blue and straight alpha).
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
    int left, top, right, bottom;  // The pixels at `right` and `bottom` are outside.
};

// Returns the box around all pixels that aren't fully transparent. If there are none, `left` is larger than
// `right`.
PixelBox FindDrawnBox(const Picture& picture);

// Draws `source` onto `target`, with its upper left corner at x, y. Clips it at the edges of `target`.
void DrawOver(Picture& target, const Picture& source, int x, int y, float opacity = 1);

// Returns a checkerboard, which is shown instead of a missing or damaged picture.
Picture PlaceholderPicture(int width, int height);

bool SavePng(const Picture& picture, const std::string& file);
