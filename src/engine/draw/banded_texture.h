#pragma once

#include <span>

#include "engine/draw/device_texture.h"
#include "engine/draw/painter.h"

// A large picture, such as the ground of a fight. It lies on the graphics card in bands, one below the other,
// so that bands outside the screen take no memory, and each band is sent to the card quickly.
class BandedTexture final : public Texture {
public:
    explicit BandedTexture(const PackedPicture& picture);
    // Returns a single texture for a small picture.
    static std::shared_ptr<Texture> Make(const PackedPicture& picture);
    // Sends as much of a texture from Make to the card as a frame has time for. Returns true once all of it
    // is there.
    static bool Bring(const Texture& made);

    // Cuts triangles at the edges of the bands.
    void Triangles(Painter& painter, std::span<const Vertex> vertices, std::span<const uint16_t> indices,
                   Blend blend) const;

private:
    struct Band {
        float top, bottom;   // what it shows of the picture, from 0 to 1
        float first, scale;  // the height v of the picture is scale * (v - first) of the texture
        std::unique_ptr<DeviceTexture> texture;
    };
    std::vector<Band> bands_;
};
