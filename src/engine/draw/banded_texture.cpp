#include "engine/draw/banded_texture.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr int BandPixels = 1 << 18;  // 1 MB, as a page of icons

// Returns the point of an edge at a height of the picture. Both directions of the edge give the same point,
// so that neighboring triangles meet.
Vertex Cut(const Vertex& a, const Vertex& b, float v) {
    if (a.v > b.v) return Cut(b, a, v);
    const float part = (v - a.v) / (b.v - a.v);
    const auto mix = [part](uint8_t from, uint8_t to) { return uint8_t(std::lround(Lerp(from, to, part))); };
    return {Lerp(a.x, b.x, part), Lerp(a.y, b.y, part), mix(a.r, b.r),        mix(a.g, b.g),
            mix(a.b, b.b),        mix(a.a, b.a),        Lerp(a.u, b.u, part), v};
}

}  // namespace

BandedTexture::BandedTexture(const PackedPicture& picture) {
    width = picture.width;
    height = picture.height;
    const auto part = [this](int row) { return float(row) / float(height); };
    const int rows = std::max(BandPixels / width, 3) - 2;
    PackedPicture rest = picture;
    for (int top = 0; top < height; top += rows) {
        // Neighboring bands share a row, so that the card's filter shows no edge between them.
        const int first = std::max(top - 1, 0), end = std::min(top + rows, height);
        rest = rest.Below(first - (height - rest.height));
        PackedPicture band = rest;
        band.height = std::min(end + 1, height) - first;
        bands_.push_back({part(top), part(end), part(first), float(height) / float(band.height),
                          std::make_unique<DeviceTexture>(band, false)});
    }
}

std::shared_ptr<Texture> BandedTexture::Make(const PackedPicture& picture) {
    if (picture.width * picture.height <= BandPixels) return std::make_shared<DeviceTexture>(picture);
    return std::make_shared<BandedTexture>(picture);
}

bool BandedTexture::Bring(const Texture& made) {
    const auto* banded = dynamic_cast<const BandedTexture*>(&made);
    if (!banded) return static_cast<const DeviceTexture&>(made).Bring();
    bool came = false;
    return std::ranges::all_of(banded->bands_, [&came](const Band& band) {
        if (!band.texture->IsThere()) {
            if (came) return false;
            came = true;
        }
        return band.texture->Bring();
    });
}

void BandedTexture::Triangles(Painter& painter, std::span<const Vertex> vertices,
                              std::span<const uint16_t> indices, Blend blend) const {
    static constexpr uint16_t fan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4};
    for (const Band& band : bands_) {
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            std::array<Vertex, 5> part;
            size_t count = 0;
            for (size_t corner = 0; corner < 3; ++corner) {
                const Vertex& a = vertices[indices[i + corner]];
                const Vertex& b = vertices[indices[i + (corner + 1) % 3]];
                if (a.v >= band.top && a.v <= band.bottom) part[count++] = a;
                const auto [upper, lower] = std::minmax(a.v, b.v);
                for (const float edge :
                     {a.v < b.v ? band.top : band.bottom, a.v < b.v ? band.bottom : band.top})
                    if (upper < edge && edge < lower) part[count++] = Cut(a, b, edge);
            }
            if (count < 3) continue;
            // Rounding may lead a little beyond the band, where nothing would be drawn.
            for (Vertex& vertex : std::span(part).first(count))
                vertex.v = std::clamp(band.scale * (vertex.v - band.first), 0.f, 1.f);
            painter.Triangles(*band.texture, {part.data(), count}, {fan, (count - 2) * 3}, blend);
        }
    }
}
