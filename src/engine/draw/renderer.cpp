/*
 * Builds each frame as a list of batches and sends it to SDL. BuildFrame collects the visible
 * drawables once, sorts them, lets every running camera paint those on its layers and puts the
 * canvases on top. SendToDevice then replays the batches, and ShowFrame presents the result. The
 * painter, the drawable list and the clear color are shared by all these steps, so a frame
 * returned by BuildFrame holds only until the next one is built.
 */
#include "engine/draw/renderer.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <vector>

#include "engine/base/log.h"
#include "engine/draw/batch_painter.h"
#include "engine/draw/camera.h"
#include "engine/draw/device_texture.h"
#include "engine/draw/drawable.h"
#include "engine/draw/glyph_atlas.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/skeleton/part_sheet.h"
#include "engine/ui/canvas.h"

namespace {

// Null after Open without a window and after Close. The public functions that need it check this
// first.
SDL_Renderer* device = nullptr;
BatchPainter painter;
// BuildFrame resets it, DrawWorld blends backgrounds into it and SendToDevice reads it, so a frame
// has to be built before it is sent.
Color clearColor;

constexpr int JpegQuality = 82;

// A drawable of the world with its sorting order.
struct VisibleDrawable {
    Drawable* drawable;
    int order, hierarchyIndex;
    float depth;
    // Sorts from back to front: lower order first, then greater z, then the place in the
    // hierarchy. That index is unique within a frame, so equal drawables can't swap places between
    // frames, although std::sort isn't stable.
    bool operator<(const VisibleDrawable& other) const {
        if (order != other.order) return order < other.order;
        if (depth != other.depth) return depth > other.depth;
        return hierarchyIndex < other.hierarchyIndex;
    }
};
std::vector<VisibleDrawable> visibleDrawables;

// Walks the tree with parents before children. An inactive object hides everything below it.
void CollectDrawables(const Object& object) {
    if (!object.IsActiveSelf()) return;
    const size_t countBefore = visibleDrawables.size();
    for (const auto& component : object.Components()) {
        if (component->traits & Component::WrapperTrait && dynamic_cast<Canvas*>(component.get())) {
            // Also drops drawables that this same object added before its canvas was reached. The
            // return leaves out all children.
            visibleDrawables.resize(countBefore);  // Canvases draw themselves.
            return;
        }
        if (component->traits & Component::DrawableTrait && component->IsRunning()) {
            auto* drawable = static_cast<Drawable*>(component.get());
            if (!drawable->idle)
                visibleDrawables.push_back(
                    {drawable, drawable->order, int(visibleDrawables.size()), object.WorldPosition().z});
        }
    }
    for (int i = 0; i < object.ChildCount(); ++i) CollectDrawables(*object.Child(i));
}

void DrawWorld(const Camera& camera, Vec2 pixels) {
    const Vec2 center = camera.object->WorldPosition().XY();
    // halfHeight world units fill half the screen's height: with 1080 pixels and a halfHeight of
    // 5, one unit is 108 pixels.
    const float scale = pixels.y / 2 / camera.halfHeight;
    // The y scale is negative because the world's y points up and the screen's points down. The
    // offsets put the camera's position in the middle.
    painter.SetSpace({scale, 0, 0, -scale, pixels.x / 2 - center.x * scale, pixels.y / 2 + center.y * scale},
                     1 / SpriteView::PointsPerUnit);
    painter.SetLight({});
    // The first background costs nothing, because the screen is cleared to its color.
    if (painter.Batches().empty())
        clearColor = Lerp(clearColor, camera.background, camera.background.a);
    else
        painter.DrawNineSlice(*Pictures::WhiteSprite(), {}, camera.VisibleArea(), camera.background);
    for (const VisibleDrawable& visible : visibleDrawables) {
        const uint32_t layer = visible.drawable->object->layer;
        // The shift binds tighter than `&`, so this tests a single bit: layer 3 is drawn if the
        // mask contains 8.
        if (!(camera.layerMask >> layer & 1)) continue;
        painter.SetLight(Light::Get(layer));
        visible.drawable->Draw(painter);
    }
    // Otherwise the light of the last drawable's layer would carry over to what is painted next,
    // such as the canvases.
    painter.SetLight({});
}

void SendToDevice(const BatchPainter& frame, bool quick) {
    DeviceTexture::BeginFrame(quick);
    SDL_RenderSetClipRect(device, nullptr);
    // Converts the color to bytes in the same way as for all other vertices.
    const Vertex clearVertex = Vertex::Make({}, 0, 0, clearColor);
    SDL_SetRenderDrawColor(device, clearVertex.r, clearVertex.g, clearVertex.b, 255);
    SDL_RenderClear(device);
    for (const BatchPainter::Batch& batch : frame.Batches()) {
        // The cast is unchecked, so each batch must have a DeviceTexture.
        const auto* page = static_cast<const DeviceTexture*>(batch.texture);
        // The argument is false only if both the page and the batch are opaque.
        SDL_Texture* texture = page->PrepareForDrawing(!page->IsOpaque() || !batch.isOpaque);
        const auto [left, top, right, bottom] = batch.clip;
        if (!texture || right <= left || bottom <= top) continue;
        const SDL_Rect clip{left, top, right - left, bottom - top};
        SDL_RenderSetClipRect(device, &clip);
        const Vertex* first = frame.Vertices().data() + batch.firstVertex;
        // SDL reads positions, colors and texture coordinates straight from the Vertex array, so x
        // and y, u and v, and the four color bytes must each stay adjacent in Vertex. The indices
        // count from the batch's first vertex, not from the frame's.
        SDL_RenderGeometryRaw(device, texture, &first->x, sizeof(Vertex),
                              reinterpret_cast<const SDL_Color*>(&first->r), sizeof(Vertex), &first->u,
                              sizeof(Vertex), batch.vertexCount, frame.Indices().data() + batch.firstIndex,
                              batch.indexCount, sizeof(int));
    }
    DeviceTexture::ReleaseUnused();
}

// Adapts to a new size of the window. Returns whether this frame may need many new pictures or characters.
bool UpdateScreenSize() {
    const float previousScale = Screen::PixelScale();
    int pixelsWide = 0, pixelsHigh = 0;
    // If SDL fails or reports an empty area, the previous size stays in use.
    if (SDL_GetRendererOutputSize(device, &pixelsWide, &pixelsHigh) == 0 && pixelsWide > 0 && pixelsHigh > 0)
        Screen::Resize(pixelsWide, pixelsHigh);
    // UpdateResolution comes first so that `||` can't skip it. It has to run on every call,
    // because it also starts and applies redraws.
    return Pictures::UpdateResolution() || Screen::PixelScale() != previousScale;
}

}  // namespace

// Without a window it succeeds and leaves the device null, so that the game can run without
// drawing.
bool Renderer::Open(SDL_Window* window, std::string& error) {
    if (!window) return true;
    // SDL turns batching off by default when a driver is requested by name, as happens below.
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    // OpenGL ES works on phones, on desktops and off screen. If it is missing, SDL chooses another driver.
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    device = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    if (!device) {
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "");
        device = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    }
    if (!device) {
        error = fmt::format("This machine can't draw the game: {}.", SDL_GetError());
        return false;
    }
    // Must come before UpdateScreenSize, because the wanted picture scale depends on whether there
    // is a device.
    DeviceTexture::UseDevice(device);
    GlyphAtlas::Get().Clear();  // Its pages were on the previous device.
    UpdateScreenSize();
    return true;
}

void Renderer::Close() {
    if (!device) return;
    // Textures belong to the renderer and are gone once it is destroyed, so DeviceTexture has to
    // let go of it first.
    DeviceTexture::UseDevice(nullptr);
    SDL_DestroyRenderer(device);
    device = nullptr;
}

const BatchPainter& Renderer::BuildFrame(bool quick) {
    const Vec2 points = Screen::Size();
    const float scale = Screen::PixelScale();
    const Vec2 pixels = points * scale;
    GlyphAtlas::Get().BeginFrame(quick);
    painter.Begin(int(pixels.x + 0.5f), int(pixels.y + 0.5f));
    visibleDrawables.clear();
    // A translucent camera background is blended over this black: white with alpha 0.5 gives a
    // middle gray.
    clearColor = Color::Black();
    PartSheet::BeginFrame();
    if (std::ranges::any_of(Camera::All(),
                            [](Camera* camera) { return camera->IsRunning() && camera->layerMask; }))
        for (const Object* root : {World::PersistentRoot(), World::SceneRoot()})
            if (root) CollectDrawables(*root);
    std::sort(visibleDrawables.begin(), visibleDrawables.end());
    for (const Camera* camera : Camera::All())
        if (camera->IsRunning()) DrawWorld(*camera, pixels);
    // Canvases use points with the origin at the bottom left. At scale 2 and a height of 500
    // points, y = 100 lands on pixel row 800.
    painter.SetSpace({scale, 0, 0, -scale, 0, pixels.y}, 1);
    Canvas::DrawAll(painter);
    painter.Finish();
    return painter;
}

void Renderer::DrawFrame() {
    if (!device) return;
    // When many pictures or characters are new, a quick frame would visibly leave out a large part of them.
    const bool quick = !UpdateScreenSize();
    SendToDevice(BuildFrame(quick), quick);
    // Hands SDL's queued commands to the driver now instead of leaving them for ShowFrame.
    SDL_RenderFlush(device);
}

void Renderer::ReservePages() {
    if (!device) return;
    GlyphAtlas::Get().ReservePages();
    PartSheet::ReservePages();
}

void Renderer::ShowFrame() {
    if (device) SDL_RenderPresent(device);
}

bool Renderer::SaveScreenshot(const std::string& file) {
    if (!device) return false;
    UpdateScreenSize();
    const BatchPainter& frame = BuildFrame();
    // Draws a fresh frame and reads it back without presenting it, since the back buffer's
    // contents are undefined after SDL_RenderPresent.
    SendToDevice(frame, false);
    const Vec2 size = Screen::Size() * Screen::PixelScale();
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormat(0, int(size.x + 0.5f), int(size.y + 0.5f), 24, SDL_PIXELFORMAT_RGB24);
    // The chain stops at the first failure, so a null surface is never read. Any name that doesn't
    // end in .jpg is written as PNG.
    const bool saved =
        surface &&
        SDL_RenderReadPixels(device, nullptr, SDL_PIXELFORMAT_RGB24, surface->pixels, surface->pitch) == 0 &&
        (file.ends_with(".jpg") ? IMG_SaveJPG(surface, file.c_str(), JpegQuality)
                                : IMG_SavePNG(surface, file.c_str())) == 0;
    if (!saved) Log::Error("{}: the picture can't be written: {}", file, SDL_GetError());
    SDL_FreeSurface(surface);
    return saved;
}
