#include "engine/draw/banded_texture.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr int MaxBandPixels = 1 << 18;  // 1 MB, like a page of icons.

// Returns the point where a triangle's side from a to b has the texture coordinate v. Both directions of the
// side give the same point, so that neighboring triangles meet.
Vertex PointOnSide(const Vertex& a, const Vertex& b, float v) {
    if (a.v > b.v) return PointOnSide(b, a, v);
    const float fraction = (v - a.v) / (b.v - a.v);
    const auto mix = [fraction](uint8_t from, uint8_t to) {
        return uint8_t(std::lround(Lerp(from, to, fraction)));
    };
    return {Lerp(a.x, b.x, fraction),
            Lerp(a.y, b.y, fraction),
            mix(a.r, b.r),
            mix(a.g, b.g),
            mix(a.b, b.b),
            mix(a.a, b.a),
            Lerp(a.u, b.u, fraction),
            v};
}

}  // namespace

BandedTexture::BandedTexture(const PackedPicture& picture) {
    width = picture.width;
    height = picture.height;
    const auto toV = [this](int row) { return float(row) / float(height); };
    // Each band also has a row of each neighbor, so that filtering shows no edge between them.
    const int rows = std::max(MaxBandPixels / width, 3) - 2;
    constexpr bool canComeLate = false;  // A missing band would leave a hole in the picture.
    PackedPicture remaining = picture;
    for (int top = 0; top < height; top += rows) {
        const int firstRow = std::max(top - 1, 0), endRow = std::min(top + rows, height);
        remaining = remaining.WithoutTopRows(firstRow - (height - remaining.height));
        PackedPicture band = remaining;
        band.height = std::min(endRow + 1, height) - firstRow;
        bands_.push_back({toV(top), toV(endRow), toV(firstRow), float(height) / float(band.height),
                          std::make_unique<DeviceTexture>(band, canComeLate)});
    }
}

std::shared_ptr<Texture> BandedTexture::Make(const PackedPicture& picture) {
    if (picture.width * picture.height <= MaxBandPixels) return std::make_shared<DeviceTexture>(picture);
    return std::make_shared<BandedTexture>(picture);
}

bool BandedTexture::ContinueUpload(const Texture& texture) {
    const auto* banded = dynamic_cast<const BandedTexture*>(&texture);
    if (!banded) return static_cast<const DeviceTexture&>(texture).ContinueUpload();
    bool startedOne = false;
    return std::ranges::all_of(banded->bands_, [&startedOne](const Band& band) {
        if (!band.texture->IsUploaded()) {
            if (startedOne) return false;
            startedOne = true;
        }
        return band.texture->ContinueUpload();
    });
}

void BandedTexture::DrawTriangles(Painter& painter, std::span<const Vertex> vertices,
                                  std::span<const uint16_t> indices, Blend blend) const {
    static constexpr uint16_t fan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4};
    for (const Band& band : bands_) {
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            std::array<Vertex, 5> polygon;
            size_t count = 0;
            for (size_t corner = 0; corner < 3; ++corner) {
                const Vertex& a = vertices[indices[i + corner]];
                const Vertex& b = vertices[indices[i + (corner + 1) % 3]];
                if (a.v >= band.top && a.v <= band.bottom) polygon[count++] = a;
                const auto [upper, lower] = std::minmax(a.v, b.v);
                // Adds the points where the side from a to b crosses the band's edges, the nearest to a
                // first.
                for (const float bandEdge :
                     {a.v < b.v ? band.top : band.bottom, a.v < b.v ? band.bottom : band.top})
                    if (upper < bandEdge && bandEdge < lower) polygon[count++] = PointOnSide(a, b, bandEdge);
            }
            if (count < 3) continue;
            // Rounding may lead slightly outside the band's texture.
            for (Vertex& vertex : std::span(polygon).first(count))
                vertex.v = std::clamp(band.textureScale * (vertex.v - band.textureTop), 0.f, 1.f);
            painter.DrawTriangles(*band.texture, {polygon.data(), count}, {fan, (count - 2) * 3}, blend);
        }
    }
}
