#pragma once

#include <optional>

#include "engine/art/packed_picture.h"
#include "engine/draw/sprite.h"

struct SDL_Renderer;
struct SDL_Texture;

// A texture on the graphics card, its colors multiplied by their alpha. Without a device it has only a size.
class DeviceTexture final : public Texture {
public:
    // Goes to the card when it is first drawn. It leaves the card when it wasn't drawn for a while, and
    // sooner when others want the room and it is the one that wasn't seen for longest. `missable`: see
    // BeginFrame.
    explicit DeviceTexture(PackedPicture picture, bool missable = true);
    DeviceTexture(int width, int height);  // to be filled part by part; stays on the card
    ~DeviceTexture() override;
    DeviceTexture(const DeviceTexture&) = delete;
    DeviceTexture& operator=(const DeviceTexture&) = delete;

    void Put(const PackedPicture& part, int x, int y);
    bool IsThere() const;  // as far as it can be
    // Brings a part of its picture to the card, as much as a frame has time for; true once all is there.
    bool Bring() const;
    bool Opaque() const { return picture_.opaque; }
    SDL_Texture* ForDrawing(bool blended) const;  // null where it can't be drawn, or not in this frame

    // Set by Graphics; null: there is none. What lay on an earlier device is gone with it.
    static void UseDevice(SDL_Renderer* device);
    static bool HasDevice();
    // In a quick frame pages of icons that aren't on the card yet come one after another, and what lies on
    // them is missing until then: nobody sees that, but everybody sees a frame that takes too long.
    // Otherwise, and always with the bands of a large picture, all comes at once.
    static void BeginFrame(bool quick);
    static void DropUnused();  // after a frame
    static size_t BytesOnDevice();

private:
    bool BringForDrawing() const;  // false: it must wait for a later frame
    size_t Bytes() const { return size_t(width) * size_t(height) * 4; }
    void MakeRoom() const;  // for itself, where unseen pictures lie
    bool Create() const;
    bool Upload(PackedPicture::Strips& strips, int x, int y) const;  // the next one; false: that was all
    void Drop() const;

    PackedPicture picture_;
    bool missable_ = true;
    mutable std::optional<PackedPicture::Strips> coming_;  // the part of it that isn't on the card yet
    mutable SDL_Texture* handle_ = nullptr;
    mutable double drawn_ = 0;  // when last, in real seconds
    mutable bool refused_ = false;
};
