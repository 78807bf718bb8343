#include "engine/draw/device_texture.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace {

constexpr double Patience = 20;  // seconds that a picture stays on the card without being drawn
constexpr int StripsAFrame = 4;  // 2 MB

SDL_Renderer* renderer = nullptr;
bool quickFrame = false, pageCame = false;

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

SDL_Texture* MakeRoom(int width, int height) {
    SDL_Texture* made =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (made) SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
    return made;
}

// Places are the largest pictures, follow one another and are equally large. To find so much memory takes a
// card longer than a frame has: so it keeps some for the next one, from the first on, which comes behind a
// loading screen.
struct Spare {
    static constexpr int LeastPixels = 1 << 21;
    SDL_Texture* handle = nullptr;
    int width = 0, height = 0;  // also while a picture lies in it

    bool Fits(const Texture& picture) const { return picture.width == width && picture.height == height; }
    bool IsSmallerThan(const Texture& picture) const {
        return width * height < picture.width * picture.height;
    }
    void Become(int wide, int high) {
        if (handle) SDL_DestroyTexture(handle);
        *this = {wide > 0 ? MakeRoom(wide, high) : nullptr, wide, high};
    }
};
Spare spare;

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
    if (picture_.keeper && width * height >= Spare::LeastPixels) {
        if (spare.IsSmallerThan(*this)) {
            spare.Become(width, height);
            handle_ = MakeRoom(width, height);
        } else if (spare.Fits(*this) && !spare.handle) {
            const auto left = std::ranges::find_if(OnDevice(), [](const DeviceTexture* other) {
                return spare.Fits(*other) && Time::Real() - other->drawn_ > 1;
            });
            if (left != OnDevice().end()) (*left)->Drop();
        }
        if (!handle_ && spare.Fits(*this)) handle_ = std::exchange(spare.handle, nullptr);
    }
    if (!handle_) handle_ = MakeRoom(width, height);
    if (!handle_) {
        Log::Error("A picture of {} x {} pixels doesn't fit the graphics card: {}", width, height,
                   SDL_GetError());
        refused_ = true;
        return false;
    }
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
    if (spare.Fits(*this) && !spare.handle)
        spare.handle = std::exchange(handle_, nullptr);
    else
        SDL_DestroyTexture(std::exchange(handle_, nullptr));
    coming_.reset();
    std::erase(OnDevice(), this);
}

void DeviceTexture::Put(const PackedPicture& part, int x, int y) {
    if (!handle_ && !Create()) return;
    for (PackedPicture::Strips strips(part); Upload(strips, x, y);) {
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
}

bool DeviceTexture::Waits() const {
    constexpr int small = 1 << 14;  // pixels; takes no time
    const int pixels = width * height;
    const bool there = handle_ ? !coming_ : !picture_.keeper || refused_;
    if (!quickFrame || there || pixels <= small || pixels >= Spare::LeastPixels) return false;
    return std::exchange(pageCame, true) || !Bring();
}

SDL_Texture* DeviceTexture::ForDrawing(bool blended) const {
    if (Waits()) return nullptr;
    while (!Bring()) {
    }
    if (handle_) SDL_SetTextureBlendMode(handle_, blended ? Premultiplied() : SDL_BLENDMODE_NONE);
    return handle_;
}

void DeviceTexture::UseDevice(SDL_Renderer* device) {
    while (!OnDevice().empty()) OnDevice().back()->Drop();
    spare.Become(0, 0);
    renderer = device;
}

void DeviceTexture::BeginSize() {
    spare.Become(0, 0);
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
    size_t bytes = spare.handle ? size_t(spare.width) * size_t(spare.height) * 4 : 0;
    for (const DeviceTexture* texture : OnDevice())
        bytes += size_t(texture->width) * size_t(texture->height) * 4;
    return bytes;
}

std::shared_ptr<Texture> Texture::Make(const Picture& picture) {
    return std::make_shared<DeviceTexture>(PackedPicture::Of(picture));
}
