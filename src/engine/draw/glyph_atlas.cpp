#include "engine/draw/glyph_atlas.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/art/picture.h"
#include "engine/draw/device_texture.h"

namespace {

constexpr int PageWidth = 1024, PageHeight = 512;
constexpr size_t MaxPages = 16;  // A larger atlas is cleared before the next frame.
// 256 MB. Further characters stay invisible in this frame, or the texts of a hostile server could fill the
// memory.
constexpr size_t MaxPagesInFrame = 128;
constexpr int NewGlyphsPerQuickFrame = 40;

uint64_t ImageKey(const FontGlyph& glyph, const GlyphStyle& style) {
    const auto rounded = [](float pixels, float stepsPerPixel) {
        return uint64_t(std::lround(pixels * stepsPerPixel));
    };
    return uint64_t(glyph.index) | uint64_t(glyph.face) << 20 | uint64_t(style.italic) << 24 |
           uint64_t(style.bold) << 25 | rounded(style.fontPixels, 4) << 26 |
           rounded(style.outlinePixels, 8) << 42;
}

}  // namespace

GlyphAtlas& GlyphAtlas::Get() {
    static GlyphAtlas atlas;
    return atlas;
}

const GlyphImage* GlyphAtlas::FindOrDraw(const FontGlyph& glyph, const GlyphStyle& style) {
    const auto [found, isNew] = images_.try_emplace(ImageKey(glyph, style));
    GlyphImage& image = found->second;
    if (!isNew || pages_.size() > MaxPagesInFrame) return &image;
    --remainingNewGlyphs_;
    Picture picture;
    int left = 0, top = 0;
    FontBook::Get().DrawGlyph(glyph, style, picture, left, top);
    if (picture.width == 0 || picture.height == 0) return &image;
    Page& page = FindPage(picture.width, picture.height);
    page.texture->Write(PackedPicture::Of(picture), page.x, page.y);
    image.page = page.texture.get();
    // The image ends in the middle of its transparent border of one pixel, because the pixels beyond the
    // border belong to other characters or were never written.
    constexpr float halfBorder = 0.5f;
    image.left = float(left) + halfBorder;
    image.top = float(top) - halfBorder;
    image.width = float(picture.width) - 2 * halfBorder;
    image.height = float(picture.height) - 2 * halfBorder;
    image.u0 = (float(page.x) + halfBorder) / PageWidth;
    image.v0 = (float(page.y) + halfBorder) / PageHeight;
    image.u1 = image.u0 + image.width / PageWidth;
    image.v1 = image.v0 + image.height / PageHeight;
    page.x += picture.width;
    return &image;
}

GlyphAtlas::Page& GlyphAtlas::FindPage(int width, int height) {
    if (!pages_.empty()) {
        Page& page = pages_.back();
        if (page.x + width > PageWidth) {
            page.x = 0;
            page.y += page.rowHeight;
            page.rowHeight = 0;
        }
        page.rowHeight = std::max(page.rowHeight, height);
        if (page.y + height <= PageHeight) return page;
    }
    Page& page = AddPage();
    page.rowHeight = height;
    return page;
}

GlyphAtlas::Page& GlyphAtlas::AddPage() {
    pages_.push_back({std::make_unique<DeviceTexture>(PageWidth, PageHeight)});
    return pages_.back();
}

void GlyphAtlas::ReservePages() {
    if (pages_.empty() || pages_.back().y > PageHeight / 2) AddPage();
}

void GlyphAtlas::BeginFrame(bool quick) {
    const bool full = pages_.size() > MaxPages;
    if (full) Clear();  // Then all texts need new images at once, even in a quick frame.
    remainingNewGlyphs_ = quick && !full ? NewGlyphsPerQuickFrame : std::numeric_limits<int>::max();
}

bool GlyphAtlas::HasTimeFor(const FontGlyph& glyph, const GlyphStyle& style) const {
    return remainingNewGlyphs_ > 0 || images_.contains(ImageKey(glyph, style));
}

void GlyphAtlas::Clear() {
    images_.clear();
    pages_.clear();
    ++generation_;
}
