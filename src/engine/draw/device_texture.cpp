/*
 * Keeps textures on the graphics card while they are in use and uploads their pictures in strips.
 * PrepareForDrawing either completes an upload through ContinueUpload or puts it off in a quick
 * frame. BeginFrame has to run before a frame's drawing, because it renews the allowance for late
 * textures and moves the times by which MakeRoom tells what is in use. The list of textures on the
 * device holds exactly those with a handle.
 */
#include "engine/draw/device_texture.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/base/log.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"

namespace {

constexpr double MaxUnusedSeconds = 20;
constexpr int MemoryInScreens = 8;  // The graphics memory to use, in pictures of the screen's size.
constexpr int StripsPerFrame = 4;   // Together 2 MB.

SDL_Renderer* renderer = nullptr;
bool quickFrame = false, lateTextureUploaded = false;
double frameStart = 0, previousFrameStart = 0;  // Real seconds.

// The list is never destroyed, because static objects may still release textures when the program ends.
std::vector<const DeviceTexture*>& TexturesOnDevice() {
    static auto* const textures = new std::vector<const DeviceTexture*>;
    return *textures;
}

SDL_BlendMode PremultipliedBlendMode() {
    // The colors already contain their alpha, so the source factor is one. A vertex with alpha 0
    // then adds its color and leaves what is behind it at full strength.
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
    : picture_(std::move(picture)), canComeLate_(canComeLate) {
    width = picture_.width;
    height = picture_.height;
}

DeviceTexture::~DeviceTexture() {
    Release();
}

void DeviceTexture::MakeRoom() const {
    const Vec2 screen = Screen::Size() * Screen::PixelScale();
    // Four bytes per pixel: a screen of 1000 x 500 pixels allows 16 million bytes.
    const auto maxBytes = size_t(screen.x * screen.y) * 4 * MemoryInScreens;
    while (BytesOnDevice() + Bytes() > maxBytes) {
        const DeviceTexture* oldest = nullptr;
        // Picks the texture that wasn't drawn for the longest time, if that was before the
        // previous frame began. Those without a picture are passed over, because their content
        // couldn't be uploaded again.
        for (const DeviceTexture* other : TexturesOnDevice())
            if (other->HasPicture() &&
                other->lastDrawnTime_ < (oldest ? oldest->lastDrawnTime_ : previousFrameStart))
                oldest = other;
        // Nothing more can be released, so the new texture may exceed the limit.
        if (!oldest) return;
        oldest->Release();
    }
}

bool DeviceTexture::Create() const {
    if (!renderer || creationFailed_ || width <= 0 || height <= 0) return false;
    MakeRoom();
    handle_ = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!handle_) {
        Log::Error("A picture of {} x {} pixels doesn't fit the graphics card: {}", width, height,
                   SDL_GetError());
        // Prevents another attempt, and another log entry, each time the texture is drawn.
        creationFailed_ = true;
        return false;
    }
    SDL_SetTextureScaleMode(handle_, SDL_ScaleModeLinear);
    TexturesOnDevice().push_back(this);
    return true;
}

bool DeviceTexture::UploadStrip(PackedPicture::Strips& strips, int x, int y) const {
    if (!strips.Next()) return false;
    const SDL_Rect area{x, y + strips.Top(), strips.Width(), strips.Rows()};
    SDL_UpdateTexture(handle_, &area, strips.Pixels(), area.w * 4);
    return true;
}

void DeviceTexture::Release() const {
    if (!handle_) return;
    SDL_DestroyTexture(std::exchange(handle_, nullptr));
    // A half-finished upload is dropped too, so that a new handle gets its picture from the first
    // strip.
    pendingStrips_.reset();
    std::erase(TexturesOnDevice(), this);
}

void DeviceTexture::Write(const PackedPicture& picture, int x, int y) {
    if (!handle_ && !Create()) return;
    for (PackedPicture::Strips strips(picture); UploadStrip(strips, x, y);) {
    }
}

bool DeviceTexture::ContinueUpload() const {
    // Only a newly created texture starts its strips. Otherwise the upload goes on where the last
    // call ended.
    if (!handle_ && HasPicture() && Create()) pendingStrips_.emplace(picture_);
    // Also set while the upload is unfinished, so that MakeRoom doesn't take a texture that is
    // just being filled.
    lastDrawnTime_ = Time::RealSeconds();
    // The end is noticed only when no strip is left. A picture of exactly four strips therefore
    // needs a second call before it counts as complete.
    for (int strips = 0; strips < StripsPerFrame && pendingStrips_; ++strips)
        if (!UploadStrip(*pendingStrips_, 0, 0)) pendingStrips_.reset();
    return !pendingStrips_;
}

void DeviceTexture::BeginFrame(bool quick) {
    quickFrame = quick;
    lateTextureUploaded = false;
    previousFrameStart = std::exchange(frameStart, Time::RealSeconds());
}

bool DeviceTexture::IsUploaded() const {
    // Without a handle, this is false only if there is a picture that can still be uploaded.
    return handle_ ? !pendingStrips_ : !HasPicture() || creationFailed_ || !renderer;
}

bool DeviceTexture::UploadForDrawing() const {
    constexpr int smallPixels = 1 << 14;  // A texture of this size is uploaded in hardly any time.
    // The limit is 16384 pixels, such as 128 x 128. Up to that size, a texture is uploaded at once
    // even in a quick frame.
    if (!quickFrame || !canComeLate_ || IsUploaded() || width * height <= smallPixels) return true;
    // Another texture has used this frame's allowance, so this one waits.
    if (lateTextureUploaded) return false;
    lateTextureUploaded = true;
    return ContinueUpload();
}

SDL_Texture* DeviceTexture::PrepareForDrawing(bool blended) const {
    if (!UploadForDrawing()) return nullptr;
    // Outside quick frames this uploads all remaining strips. After a late upload it ends at once,
    // since UploadForDrawing returns true only for a complete one.
    while (!ContinueUpload()) {
    }
    if (handle_) SDL_SetTextureBlendMode(handle_, blended ? PremultipliedBlendMode() : SDL_BLENDMODE_NONE);
    return handle_;
}

// Call this before the old renderer is destroyed: SDL frees a renderer's textures with it, and
// Release would then destroy them a second time.
void DeviceTexture::UseDevice(SDL_Renderer* device) {
    while (!TexturesOnDevice().empty()) TexturesOnDevice().back()->Release();
    renderer = device;
}

bool DeviceTexture::HasDevice() {
    return renderer != nullptr;
}

void DeviceTexture::ReleaseUnused() {
    // Runs backwards because Release erases the texture from this list, which moves only entries
    // that were already checked.
    for (size_t i = TexturesOnDevice().size(); i-- > 0;) {
        const DeviceTexture* texture = TexturesOnDevice()[i];
        if (texture->HasPicture() && Time::RealSeconds() - texture->lastDrawnTime_ > MaxUnusedSeconds)
            texture->Release();
    }
}

size_t DeviceTexture::BytesOnDevice() {
    size_t bytes = 0;
    for (const DeviceTexture* texture : TexturesOnDevice()) bytes += texture->Bytes();
    return bytes;
}

std::shared_ptr<Texture> Texture::Make(const Picture& picture) {
    return std::make_shared<DeviceTexture>(PackedPicture::Of(picture));
}
