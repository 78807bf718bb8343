/*
 * Keeps a list of the running canvases, fits them to the screen and draws them from the lowest to
 * the topmost. Showing, hiding, destroying or reordering a canvas only marks the sorted list as
 * outdated, and SortedCanvases rebuilds it when it is next asked for. DrawAll takes each visible
 * canvas from that list, begins the wrappers above it and then walks down its tree. An End must
 * follow exactly those Begin calls that returned true, in reverse order, or the painter's state
 * would leak into later drawing.
 */
#include "engine/ui/canvas.h"

#include <algorithm>
#include <array>

#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/ui/safe_area.h"

uint32_t Canvas::visibleLayers = ~0u;

namespace {

std::vector<Canvas*> runningCanvases;  // Enabled canvases on active objects.
std::vector<Canvas*> sortedCanvases;   // See SortedCanvases().
bool sortedIsCurrent = true;

// Returns the child indices on the way from the root to the object, which sort canvases of the same order.
std::vector<int> HierarchyPath(const Object* object) {
    // The root gives an empty path. Vectors compare item by item, so {0, 2} sorts before {0, 2, 1}
    // and {1}: a parent lies below its children, and earlier siblings lie below later ones.
    std::vector<int> path;
    for (; object->Parent(); object = object->Parent()) path.push_back(object->Index());
    std::reverse(path.begin(), path.end());
    return path;
}

// The wrappers of one object whose Begin has succeeded.
struct BegunWrappers {
    std::array<Wrapper*, 4> wrappers;  // More than any object has.
    size_t count = 0;

    // DrawTree calls this twice, and `count` runs on between the calls. After a false, the
    // wrappers begun so far stay recorded, so the caller must still end them. `drawnCanvas` is
    // left out because its own order would otherwise make it skip itself.
    bool Begin(Painter& painter, const Object* object, const Canvas* drawnCanvas, bool childrenOnly) {
        for (auto& component : object->Components()) {
            if (!(component->traits & Component::WrapperTrait) || component.get() == drawnCanvas) continue;
            auto* wrapper = static_cast<Wrapper*>(component.get());
            if (wrapper->IsDrawnSeparately()) return false;
            if (!wrapper->IsRunning() || wrapper->childrenOnly != childrenOnly || count == wrappers.size())
                continue;
            if (!wrapper->Begin(painter)) return false;
            wrappers[count++] = wrapper;
        }
        return true;
    }
};

// Draws an object of `drawnCanvas`, and everything below it.
void DrawTree(Painter& painter, const Object* object, const Canvas* drawnCanvas) {
    if (!object->IsActive()) return;
    uint8_t traits = 0;
    for (auto& component : object->Components()) traits |= component->traits;
    const bool wrapped = traits & Component::WrapperTrait;
    BegunWrappers begun;
    if (!wrapped || begun.Begin(painter, object, drawnCanvas, false)) {
        // Tests the bit of the object's layer: layer 5 needs bit 5. A hidden layer only drops the
        // object's own graphics, as its children are checked by their own layers.
        if (traits & Component::DrawableTrait && Canvas::visibleLayers >> object->layer & 1)
            for (auto& component : object->Components())
                if (component->traits & Component::DrawableTrait && component->IsRunning())
                    static_cast<Drawable*>(component.get())->Draw(painter);
        // Begun only now, so that these wrappers leave the object's own graphics unaffected.
        if (!wrapped || begun.Begin(painter, object, drawnCanvas, true))
            for (int i = 0; i < object->ChildCount(); ++i) DrawTree(painter, object->Child(i), drawnCanvas);
    }
    while (begun.count) begun.wrappers[--begun.count]->End(painter);
}

// Draws a canvas with the fades and clips of the objects above it.
void DrawInsideParents(Painter& painter, const Object* outer, const Canvas* canvas) {
    if (!outer) return DrawTree(painter, canvas->object, canvas);
    std::vector<Wrapper*> wrappers;  // Sorted from the innermost to the outermost.
    for (const Object* object = outer; object; object = object->Parent())
        for (auto& component : object->Components())
            if (component->traits & Component::WrapperTrait && component->IsRunning())
                wrappers.push_back(static_cast<Wrapper*>(component.get()));
    // Begins from the outermost inwards and stops at the first refusal. If the middle one of three
    // refuses, this stays at 2: nothing is drawn, and only wrappers[2] is ended.
    size_t innermostBegun = wrappers.size();
    while (innermostBegun > 0 && wrappers[innermostBegun - 1]->Begin(painter)) --innermostBegun;
    if (innermostBegun == 0) DrawTree(painter, canvas->object, canvas);
    for (size_t i = innermostBegun; i < wrappers.size(); ++i) wrappers[i]->End(painter);
}

}  // namespace

Canvas::~Canvas() {
    // A canvas may be destroyed while it is still listed, and DrawAll would then follow a dangling
    // pointer.
    const bool wasRunning = std::erase(runningCanvases, this) > 0;
    if (wasRunning) sortedIsCurrent = false;
}

void Canvas::FitToScreen() {
    // Below an object with a rectangle the canvas keeps the placement it has.
    for (const Object* above = object->Parent(); above; above = above->Parent())
        if (above->HasRect()) return;
    // A camera hole at one side counts at the other side, too, so that centered things keep clear of it.
    const Rect whole{0, 0, Screen::Size().x, Screen::Size().y}, safe = Screen::SafeArea();
    const float insetX = std::max(safe.x, whole.width - safe.Right()),
                insetY = std::max(safe.y, whole.height - safe.Top());
    // Never enlarges. Without insets, a width of 1170 gives 1170 / 1560 = 0.75.
    const float scale = std::min({1.f, (whole.width - 2 * insetX) / MinWidth, 1 - 2 * insetY / whole.height});
    const Rect area = object->Get<SafeArea>() ? safe : whole;
    // The size is divided by the scale because the object's scale shrinks it again, so the canvas
    // still covers the whole area.
    object->SetPlacement(
        {.position = area.Center() - whole.Center() + Vec2{0, raised_}, .size = area.Size() / scale});
    object->SetScale(scale);
}

void Canvas::SetRaised(float points) {
    if (raised_ == points) return;
    raised_ = points;
    FitToScreen();
}

void Canvas::Shown() {
    // The screen may have changed while this canvas wasn't listed, and SortedCanvases refits only
    // listed ones.
    FitToScreen();
    runningCanvases.push_back(this);
    sortedIsCurrent = false;
}

void Canvas::Hidden() {
    std::erase(runningCanvases, this);
    sortedIsCurrent = false;
}

void Canvas::SetOrder(int order) {
    if (order_ == order) return;
    order_ = order;
    sortedIsCurrent = false;
}

// Also returns true for a canvas that isn't running, so that its parent skips it.
bool Canvas::IsDrawnSeparately() const {
    return !IsRunning() || order_ != 0;
}

bool Canvas::IsVisible() const {
    for (const Object* above = object->Parent(); above; above = above->Parent())
        if (const auto* canvas = above->Get<Canvas>(); canvas && !canvas->IsRunning()) return false;
    return true;
}

const std::vector<Canvas*>& Canvas::SortedCanvases() {
    static Vec2 screen;
    static Rect safe;
    if (screen != Screen::Size() || safe != Screen::SafeArea()) {
        screen = Screen::Size();
        safe = Screen::SafeArea();
        for (Canvas* canvas : runningCanvases) canvas->FitToScreen();
    }
    if (sortedIsCurrent) return sortedCanvases;
    sortedIsCurrent = true;
    std::vector<std::pair<std::pair<int, std::vector<int>>, Canvas*>> entries;
    // Leaves out canvases of order 0 inside another canvas, since DrawTree reaches them through
    // their parent. Listing them would draw them twice.
    for (Canvas* canvas : runningCanvases)
        if (canvas->IsDrawnSeparately() || !canvas->object->Parent() ||
            !canvas->object->Parent()->GetInParents<Canvas>())
            entries.push_back({{canvas->order_, HierarchyPath(canvas->object)}, canvas});
    std::sort(entries.begin(), entries.end());
    sortedCanvases.clear();
    for (auto& entry : entries) sortedCanvases.push_back(entry.second);
    return sortedCanvases;
}

void Canvas::DrawAll(Painter& painter) {
    for (const Canvas* canvas : SortedCanvases())
        if (canvas->IsVisible()) DrawInsideParents(painter, canvas->object->Parent(), canvas);
}

Vec2 Canvas::FromWorld(Vec3 world, const Object* parent) {
    const Camera* camera = Camera::Main();
    return camera ? FromScreen(camera->ToScreen(world), parent) : Vec2{};
}

Vec2 Canvas::FromScreen(Vec2 screen, const Object* parent) {
    return parent ? parent->WorldMatrix().Inverse() * screen : screen;
}

bool Group::Begin(Painter& painter) {
    // Nothing is pushed here, which is right because End isn't called after a false.
    if (alpha <= 0) return false;
    painter.PushAlpha(alpha);
    return true;
}

void Group::End(Painter& painter) {
    painter.PopAlpha();
}
