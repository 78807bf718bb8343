#include "engine/draw/device_texture.h"

#include <SDL.h>

#include <utility>

#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace {

constexpr double Patience = 20;  // seconds that a picture stays on the card without being drawn

SDL_Renderer* renderer = nullptr;

// Never destroyed: textures that static objects hold may go after it.
std::vector<const DeviceTexture*>& OnDevice() {
    static auto* const textures = new std::vector<const DeviceTexture*>;
    return *textures;
}

SDL_BlendMode Premultiplied() {
    static const SDL_BlendMode mode = SDL_ComposeCustomBlendMode(
        SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
        SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    return mode;
}

}  // namespace

DeviceTexture::DeviceTexture(int wide, int high) {
    width = wide;
    height = high;
}

DeviceTexture::DeviceTexture(PackedPicture picture) : DeviceTexture(picture.width, picture.height) {
    picture_ = std::move(picture);
}

DeviceTexture::~DeviceTexture() {
    Drop();
}

bool DeviceTexture::Create() const {
    if (!renderer || refused_ || width <= 0 || height <= 0) return false;
    handle_ = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!handle_) {
        Log::Error("A picture of {} x {} pixels doesn't fit the graphics card: {}", width, height,
                   SDL_GetError());
        refused_ = true;
        return false;
    }
    SDL_SetTextureScaleMode(handle_, SDL_ScaleModeLinear);
    OnDevice().push_back(this);
    return true;
}

void DeviceTexture::Upload(const PackedPicture& part, int x, int y) const {
    part.ForEachStrip([&](int top, int rows, const uint32_t* pixels) {
        const SDL_Rect area{x, y + top, part.width, rows};
        SDL_UpdateTexture(handle_, &area, pixels, part.width * 4);
    });
}

void DeviceTexture::Drop() const {
    if (!handle_) return;
    SDL_DestroyTexture(std::exchange(handle_, nullptr));
    std::erase(OnDevice(), this);
}

void DeviceTexture::Put(const PackedPicture& part, int x, int y) {
    if (handle_ || Create()) Upload(part, x, y);
}

SDL_Texture* DeviceTexture::ForDrawing(bool blended) const {
    if (!handle_ && picture_.keeper && Create()) Upload(picture_, 0, 0);
    if (handle_) SDL_SetTextureBlendMode(handle_, blended ? Premultiplied() : SDL_BLENDMODE_NONE);
    drawn_ = Time::Real();
    return handle_;
}

void DeviceTexture::UseDevice(SDL_Renderer* device) {
    while (!OnDevice().empty()) OnDevice().back()->Drop();
    renderer = device;
}

bool DeviceTexture::HasDevice() {
    return renderer != nullptr;
}

void DeviceTexture::DropUnused() {
    for (size_t i = OnDevice().size(); i-- > 0;) {
        const DeviceTexture* texture = OnDevice()[i];
        if (texture->picture_.keeper && Time::Real() - texture->drawn_ > Patience) texture->Drop();
    }
}

size_t DeviceTexture::BytesOnDevice() {
    size_t bytes = 0;
    for (const DeviceTexture* texture : OnDevice())
        bytes += size_t(texture->width) * size_t(texture->height) * 4;
    return bytes;
}

std::shared_ptr<Texture> Texture::Make(const Picture& picture) {
    return std::make_shared<DeviceTexture>(PackedPicture::Of(picture));
}
