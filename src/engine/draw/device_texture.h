#pragma once

#include <optional>

#include "engine/art/packed_picture.h"
#include "engine/draw/sprite.h"

struct SDL_Renderer;
struct SDL_Texture;

// A texture on the graphics card, its colors premultiplied by their alpha. Without a device it has only a
// size.
class DeviceTexture final : public Texture {
public:
    // Uploads the picture when it is first drawn. The graphics memory is released when the texture wasn't
    // drawn for a while, or earlier if other textures need it. For `canComeLate` see BeginFrame.
    explicit DeviceTexture(PackedPicture picture, bool canComeLate = true);
    DeviceTexture(int width, int height);  // Starts empty for Write, and stays on the card.
    ~DeviceTexture() override;
    DeviceTexture(const DeviceTexture&) = delete;
    DeviceTexture& operator=(const DeviceTexture&) = delete;

    void Write(const PackedPicture& picture, int x, int y);
    bool IsUploaded() const;  // Also returns true if the picture can't be uploaded.
    // Uploads as much of the picture as one frame has time for. Returns true once it is complete.
    bool ContinueUpload() const;
    bool IsOpaque() const { return picture_.opaque; }
    // Uploads the picture if needed. Returns null if it can't be drawn, or not in this frame.
    SDL_Texture* PrepareForDrawing(bool blended) const;

    // Releases all textures of the previous device. Null means that there is no device.
    static void UseDevice(SDL_Renderer* device);
    static bool HasDevice();
    // A quick frame uploads at most one large texture that can come late, such as a page of icons. Icons on
    // other pages appear some frames later, which is less visible than a frame that takes too long. Other
    // frames upload everything that they draw.
    static void BeginFrame(bool quick);
    static void ReleaseUnused();  // Releases textures that weren't drawn for a while.
    static size_t BytesOnDevice();

private:
    // Returns whether the texture can be drawn in this frame. If it can come late and the frame is quick,
    // at most a part of it is uploaded here.
    bool UploadForDrawing() const;
    bool HasPicture() const { return picture_.owner != nullptr; }  // False for textures that Write fills.
    size_t Bytes() const { return size_t(width) * size_t(height) * 4; }
    // Releases textures that the last frame didn't draw, until this texture fits into the graphics memory.
    void MakeRoom() const;
    bool Create() const;
    // Uploads the next strip. Returns false if there is none.
    bool UploadStrip(PackedPicture::Strips& strips, int x, int y) const;
    void Release() const;

    PackedPicture picture_;
    bool canComeLate_ = true;
    mutable std::optional<PackedPicture::Strips> pendingStrips_;
    mutable SDL_Texture* handle_ = nullptr;
    mutable double lastDrawnTime_ = 0;  // Real seconds.
    mutable bool creationFailed_ = false;
};
