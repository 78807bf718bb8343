#pragma once

#include <span>

#include "engine/draw/device_texture.h"
#include "engine/draw/painter.h"

// A large picture, such as the background of a fight. It is cut into horizontal bands with a texture each, so
// that the graphics memory of bands outside the screen can be released, and each band is uploaded quickly.
class BandedTexture final : public Texture {
public:
    explicit BandedTexture(const PackedPicture& picture);
    // Returns a plain texture if the picture is small.
    static std::shared_ptr<Texture> Make(const PackedPicture& picture);
    // Uploads as much of a texture from Make as one frame has time for. Returns true once it is complete.
    static bool ContinueUpload(const Texture& texture);

    // Cuts the triangles at the edges of the bands.
    void DrawTriangles(Painter& painter, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                       Blend blend) const;

private:
    struct Band {
        float top, bottom;  // The band's edges in the picture, 0 to 1.
        // The picture's coordinate v is textureScale * (v - textureTop) in the band's texture.
        float textureTop, textureScale;
        std::unique_ptr<DeviceTexture> texture;
    };
    std::vector<Band> bands_;
};
