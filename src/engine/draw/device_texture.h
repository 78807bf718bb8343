#pragma once

#include "engine/draw/sprite.h"

struct SDL_Renderer;
struct SDL_Texture;

// A texture on the graphics card, its colours multiplied by their alpha. Without a device it has only a size.
class DeviceTexture final : public Texture {
public:
    explicit DeviceTexture(const Picture& picture);
    DeviceTexture(int width, int height);  // clear; to be filled part by part
    ~DeviceTexture() override;

    void Put(const Picture& part, int x, int y);
    SDL_Texture* Handle() const;

    // Set by Graphics; null: there is none. Textures of an earlier device are gone with it.
    static void UseDevice(SDL_Renderer* device);
    static bool HasDevice();

private:
    SDL_Texture* handle_ = nullptr;
    int device_ = 0;  // which one, counted
};
