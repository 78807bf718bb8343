#pragma once

#include <span>

#include "engine/draw/device_texture.h"
#include "engine/draw/painter.h"

// A large picture by itself, such as the ground of a fight. It lies on the graphics card in bands, one below
// the other, so that what is outside the screen takes no memory and none of them takes long to come.
class BandedTexture final : public Texture {
public:
    explicit BandedTexture(const PackedPicture& picture);
    // One texture where the picture is small.
    static std::shared_ptr<Texture> Make(const PackedPicture& picture);
    // Brings a part of what Make returned to the card, as much as a frame has time for; true once all is
    // there.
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
