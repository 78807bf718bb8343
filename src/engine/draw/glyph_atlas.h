#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/draw/font_book.h"

class DeviceTexture;

// A drawn character on a page of the graphics memory.
struct GlyphImage {
    const DeviceTexture* page = nullptr;             // null: nothing to see, such as a space
    float left = 0, top = 0, width = 0, height = 0;  // pixels from the pen, top upward
    float u0 = 0, v0 = 0, u1 = 0, v1 = 0;
};

// All characters drawn so far, each once a size, so that a text that changes every frame costs no drawing and
// no memory. When the pages are full everything starts anew between two frames.
class GlyphAtlas {
public:
    static GlyphAtlas& Get();

    const GlyphImage* Find(const FontGlyph& glyph, const GlyphLook& look);  // a new one is drawn
    int Generation() const { return generation_; }  // images of an earlier one are gone

    // A quick frame draws only a few new characters. The others wait for the next frame.
    void BeginFrame(bool quick);
    bool HasTimeFor(const FontGlyph& glyph, const GlyphLook& look) const;
    void MakeRoom();  // see Graphics
    void Clear();

private:
    struct Page {
        std::unique_ptr<DeviceTexture> texture;
        int x = 0, y = 0, rowHeight = 0;  // where the next one goes
    };
    Page& BeginPage();
    Page& PageFor(int width, int height);

    std::unordered_map<uint64_t, GlyphImage> images_;
    std::vector<Page> pages_;
    int generation_ = 1;
    int newOnes_ = 0;  // that this frame still has time for
};
