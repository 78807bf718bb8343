#include "engine/draw/device_texture.h"

#include <SDL.h>

#include "engine/art/picture.h"
#include "engine/base/log.h"

namespace {

SDL_Renderer* renderer = nullptr;
int devices = 0;

SDL_BlendMode Premultiplied() {
    static const SDL_BlendMode mode = SDL_ComposeCustomBlendMode(
        SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
        SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    return mode;
}

std::vector<uint8_t> Multiplied(const Picture& picture) {
    std::vector<uint8_t> pixels(picture.rgba);
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const unsigned alpha = pixels[i + 3];
        if (alpha == 255) continue;
        for (size_t channel = i; channel < i + 3; ++channel)
            pixels[channel] = static_cast<uint8_t>((pixels[channel] * alpha + 127) / 255);
    }
    return pixels;
}

}  // namespace

DeviceTexture::DeviceTexture(int wide, int high) : device_(devices) {
    width = wide;
    height = high;
    if (!renderer || wide <= 0 || high <= 0) return;
    handle_ = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, wide, high);
    if (!handle_) {
        Log::Error("A picture of {} x {} pixels doesn't fit the graphics card: {}", wide, high,
                   SDL_GetError());
        return;
    }
    SDL_SetTextureBlendMode(handle_, Premultiplied());
    SDL_SetTextureScaleMode(handle_, SDL_ScaleModeLinear);
}

DeviceTexture::DeviceTexture(const Picture& picture) : DeviceTexture(picture.width, picture.height) {
    Put(picture, 0, 0);
}

DeviceTexture::~DeviceTexture() {
    if (Handle()) SDL_DestroyTexture(handle_);
}

void DeviceTexture::Put(const Picture& part, int x, int y) {
    if (!Handle() || part.width <= 0 || part.height <= 0) return;
    const SDL_Rect area{x, y, part.width, part.height};
    SDL_UpdateTexture(handle_, &area, Multiplied(part).data(), part.width * 4);
}

SDL_Texture* DeviceTexture::Handle() const {
    return device_ == devices ? handle_ : nullptr;
}

void DeviceTexture::UseDevice(SDL_Renderer* device) {
    renderer = device;
    ++devices;
}

bool DeviceTexture::HasDevice() {
    return renderer != nullptr;
}

std::shared_ptr<Texture> Texture::Make(const Picture& picture) {
    return std::make_shared<DeviceTexture>(picture);
}
