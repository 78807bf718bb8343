#include "engine/draw/glyph_atlas.h"

#include <algorithm>
#include <cmath>

#include "engine/art/picture.h"
#include "engine/draw/device_texture.h"

namespace {

constexpr int pageSide = 1024;
constexpr size_t pageLimit = 8;

uint64_t Key(const FontGlyph& glyph, const GlyphLook& look) {
    const auto steps = [](float value, float count) { return uint64_t(std::lround(value * count)); };
    return uint64_t(glyph.index) | uint64_t(glyph.face) << 20 | uint64_t(look.italic) << 24 |
           uint64_t(look.bold) << 25 | steps(look.pixels, 4) << 26 | steps(look.edge, 8) << 42;
}

}  // namespace

GlyphAtlas& GlyphAtlas::Get() {
    static GlyphAtlas atlas;
    return atlas;
}

const GlyphImage* GlyphAtlas::Find(const FontGlyph& glyph, const GlyphLook& look) {
    const auto [found, isNew] = images_.try_emplace(Key(glyph, look));
    GlyphImage& image = found->second;
    if (!isNew) return &image;
    Picture picture;
    int left = 0, top = 0;
    FontBook::Get().Draw(glyph, look, picture, left, top);
    if (picture.width == 0 || picture.height == 0) return &image;
    Page& page = PageFor(picture.width, picture.height);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            page.coverage[size_t(page.y + y) * pageSide + size_t(page.x + x)] = picture.At(x, y)[3];
    page.newFrom = std::min(page.newFrom, page.y);
    page.newTo = std::max(page.newTo, page.y + picture.height);
    image.page = page.texture.get();
    image.left = float(left);
    image.top = float(top);
    image.width = float(picture.width);
    image.height = float(picture.height);
    image.u0 = float(page.x) / pageSide;
    image.v0 = float(page.y) / pageSide;
    image.u1 = float(page.x + picture.width) / pageSide;
    image.v1 = float(page.y + picture.height) / pageSide;
    page.x += picture.width;
    return &image;
}

GlyphAtlas::Page& GlyphAtlas::PageFor(int width, int height) {
    if (!pages_.empty()) {
        Page& page = pages_.back();
        if (page.x + width > pageSide) {
            page.x = 0;
            page.y += page.rowHeight;
            page.rowHeight = 0;
        }
        page.rowHeight = std::max(page.rowHeight, height);
        if (page.y + height <= pageSide) return page;
    }
    pages_.push_back({std::make_unique<DeviceTexture>(pageSide, pageSide),
                      std::vector<uint8_t>(size_t(pageSide) * pageSide), 0, 0, height, pageSide, 0});
    return pages_.back();
}

void GlyphAtlas::Upload() {
    for (Page& page : pages_) {
        if (page.newFrom >= page.newTo) continue;
        Picture rows(pageSide, page.newTo - page.newFrom);
        const uint8_t* from = &page.coverage[size_t(page.newFrom) * pageSide];
        for (size_t i = 0; i < rows.rgba.size(); ++i) rows.rgba[i] = i % 4 == 3 ? from[i / 4] : 255;
        page.texture->Put(PackedPicture::Of(rows), 0, page.newFrom);
        page.newFrom = pageSide;
        page.newTo = 0;
    }
}

void GlyphAtlas::BeginFrame() {
    if (pages_.size() > pageLimit) Clear();
}

void GlyphAtlas::Clear() {
    images_.clear();
    pages_.clear();
    ++generation_;
}
