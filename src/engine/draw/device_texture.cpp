#include "engine/draw/device_texture.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/base/log.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"

namespace {

constexpr double Patience = 20;
constexpr int RoomInScreens = 8;  // The graphics memory to use, as a multiple of the screen's pixels.
constexpr int StripsAFrame = 4;   // 2 MB.

SDL_Renderer* renderer = nullptr;
bool quickFrame = false, pageCame = false;
double thisFrame = 0, lastFrame = 0;  // Real seconds.

// The list is never destroyed, because static objects may release their textures after it.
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

DeviceTexture::DeviceTexture(int pixelsWide, int pixelsHigh) {
    width = pixelsWide;
    height = pixelsHigh;
    Create();
}

DeviceTexture::DeviceTexture(PackedPicture picture, bool canComeLate)
    : picture_(std::move(picture)), missable_(canComeLate) {
    width = picture_.width;
    height = picture_.height;
}

DeviceTexture::~DeviceTexture() {
    Drop();
}

void DeviceTexture::MakeRoom() const {
    const Vec2 screen = Screen::Size() * Screen::PixelScale();
    const auto maxBytes = size_t(screen.x * screen.y) * 4 * RoomInScreens;
    while (BytesOnDevice() + Bytes() > maxBytes) {
        const DeviceTexture* oldest = nullptr;
        for (const DeviceTexture* other : OnDevice())
            if (other->picture_.keeper && other->drawn_ < (oldest ? oldest->drawn_ : lastFrame))
                oldest = other;
        if (!oldest) return;
        oldest->Drop();
    }
}

bool DeviceTexture::Create() const {
    if (!renderer || refused_ || width <= 0 || height <= 0) return false;
    MakeRoom();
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

bool DeviceTexture::Upload(PackedPicture::Strips& strips, int x, int y) const {
    if (!strips.Next()) return false;
    const SDL_Rect area{x, y + strips.Top(), strips.Width(), strips.Rows()};
    SDL_UpdateTexture(handle_, &area, strips.Pixels(), area.w * 4);
    return true;
}

void DeviceTexture::Drop() const {
    if (!handle_) return;
    SDL_DestroyTexture(std::exchange(handle_, nullptr));
    coming_.reset();
    std::erase(OnDevice(), this);
}

void DeviceTexture::Put(const PackedPicture& picture, int x, int y) {
    if (!handle_ && !Create()) return;
    for (PackedPicture::Strips strips(picture); Upload(strips, x, y);) {
    }
}

bool DeviceTexture::Bring() const {
    if (!handle_ && picture_.keeper && Create()) coming_.emplace(picture_);
    drawn_ = Time::Real();
    for (int strips = 0; strips < StripsAFrame && coming_; ++strips)
        if (!Upload(*coming_, 0, 0)) coming_.reset();
    return !coming_;
}

void DeviceTexture::BeginFrame(bool quick) {
    quickFrame = quick;
    pageCame = false;
    lastFrame = std::exchange(thisFrame, Time::Real());
}

bool DeviceTexture::IsThere() const {
    return handle_ ? !coming_ : !picture_.keeper || refused_ || !renderer;
}

bool DeviceTexture::BringForDrawing() const {
    constexpr int smallPixels = 1 << 14;  // Takes hardly any time.
    if (!quickFrame || !missable_ || IsThere() || width * height <= smallPixels) return true;
    if (pageCame) return false;
    pageCame = true;
    return Bring();
}

SDL_Texture* DeviceTexture::ForDrawing(bool blended) const {
    if (!BringForDrawing()) return nullptr;
    while (!Bring()) {
    }
    if (handle_) SDL_SetTextureBlendMode(handle_, blended ? Premultiplied() : SDL_BLENDMODE_NONE);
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
    for (const DeviceTexture* texture : OnDevice()) bytes += texture->Bytes();
    return bytes;
}

std::shared_ptr<Texture> Texture::Make(const Picture& picture) {
    return std::make_shared<DeviceTexture>(PackedPicture::Of(picture));
}
