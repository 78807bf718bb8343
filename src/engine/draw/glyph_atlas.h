#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/draw/font_book.h"

class DeviceTexture;

// A drawn character on a page of the graphics memory.
struct GlyphImage {
    const DeviceTexture* page = nullptr;  // Null for invisible characters, such as a space.
    // Pixels. `left` counts to the right from the pen position, `top` upward.
    float left = 0, top = 0, width = 0, height = 0;
    float u0 = 0, v0 = 0, u1 = 0, v1 = 0;
};

// Draws each character only once per size and style and keeps it on a page, so that even a text that changes
// every frame rarely needs new pictures. When all pages are full, it is cleared between two frames.
class GlyphAtlas {
public:
    static GlyphAtlas& Get();

    const GlyphImage* FindOrDraw(const FontGlyph& glyph, const GlyphStyle& style);
    // Grows with each Clear, which makes earlier images invalid.
    int Generation() const { return generation_; }

    // A quick frame draws only a few new characters. The others have to wait for the next frames.
    void BeginFrame(bool quick);
    bool HasTimeFor(const FontGlyph& glyph, const GlyphStyle& style) const;
    void ReservePages();  // See Renderer::ReservePages.
    void Clear();

private:
    struct Page {
        std::unique_ptr<DeviceTexture> texture;
        int x = 0, y = 0, rowHeight = 0;  // The position of the next character.
    };
    Page& AddPage();
    Page& FindPage(int width, int height);  // Adds a page if a character of this size doesn't fit.

    std::unordered_map<uint64_t, GlyphImage> images_;
    std::vector<Page> pages_;
    int generation_ = 1;
    int remainingNewGlyphs_ = 0;  // How many more characters this frame may draw.
};
