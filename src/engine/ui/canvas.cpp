#include "engine/ui/canvas.h"

#include <algorithm>
#include <array>

#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "engine/ui/safe_area.h"

uint32_t Canvas::layers = ~0u;

namespace {

std::vector<Canvas*> running;  // Enabled canvases on active objects.
std::vector<Canvas*> ordered;  // Canvases that are drawn separately, from the lowest up.
bool current = true;

// Returns the child index of each object from the root down, which sorts canvases of the same order.
std::vector<int> Place(const Object* object) {
    std::vector<int> path;
    for (; object->Parent(); object = object->Parent()) path.push_back(object->Index());
    path.push_back(object == World::Persistent());
    std::reverse(path.begin(), path.end());
    return path;
}

// The wrappers of one object whose Begin has succeeded.
struct Begun {
    std::array<Wrapper*, 4> wrappers;
    size_t count = 0;

    bool Begin(Painter& painter, const Object* object, const Canvas* start, bool childrenOnly) {
        for (auto& component : object->Components()) {
            if (!(component->traits & Component::IsWrapper) || component.get() == start) continue;
            auto* wrapper = static_cast<Wrapper*>(component.get());
            if (wrapper->Apart()) return false;
            if (!wrapper->Running() || wrapper->childrenOnly != childrenOnly || count == wrappers.size())
                continue;
            if (!wrapper->Begin(painter)) return false;
            wrappers[count++] = wrapper;
        }
        return true;
    }
};

void DrawPart(Painter& painter, const Object* object, const Canvas* start) {
    if (!object->Active()) return;
    uint8_t traits = 0;
    for (auto& component : object->Components()) traits |= component->traits;
    const bool wrapped = traits & Component::IsWrapper;
    Begun begun;
    if (!wrapped || begun.Begin(painter, object, start, false)) {
        if (traits & Component::IsDrawable && Canvas::layers >> object->layer & 1)
            for (auto& component : object->Components())
                if (component->traits & Component::IsDrawable && component->Running())
                    static_cast<Drawable*>(component.get())->Draw(painter);
        if (!wrapped || begun.Begin(painter, object, start, true))
            for (int i = 0; i < object->ChildCount(); ++i) DrawPart(painter, object->Child(i), start);
    }
    while (begun.count) begun.wrappers[--begun.count]->End(painter);
}

// Draws a canvas with the fades and clips of the objects above it.
void DrawWithin(Painter& painter, const Object* outer, const Canvas* canvas) {
    if (!outer) return DrawPart(painter, canvas->object, canvas);
    // From the outermost inward: each level draws the next one between its Begin and End.
    std::vector<Wrapper*> wrappers;
    for (const Object* object = outer; object; object = object->Parent())
        for (auto& component : object->Components())
            if (component->traits & Component::IsWrapper && component->Running())
                wrappers.push_back(static_cast<Wrapper*>(component.get()));
    size_t begun = wrappers.size();
    while (begun && wrappers[begun - 1]->Begin(painter)) --begun;
    if (!begun) DrawPart(painter, canvas->object, canvas);
    for (; begun < wrappers.size(); ++begun) wrappers[begun]->End(painter);
}

}  // namespace

Canvas::~Canvas() {
    if (std::erase(running, this)) current = false;
}

void Canvas::Fit() {
    for (const Object* above = object->Parent(); above; above = above->Parent())
        if (above->HasRect()) return;
    // A camera hole at one side counts at the other side, too, so that centered things keep clear of it.
    const Rect whole{0, 0, Screen::Size().x, Screen::Size().y}, safe = Screen::SafeArea();
    const float sideInset = std::max(safe.x, whole.width - safe.Right()),
                endInset = std::max(safe.y, whole.height - safe.Top());
    const float scale =
        std::min({1.f, (whole.width - 2 * sideInset) / LeastWidth, 1 - 2 * endInset / whole.height});
    const Rect area = object->Get<SafeArea>() ? safe : whole;
    object->Rectangle() = {.position = area.Center() - whole.Center() + Vec2{0, raised_},
                           .size = area.Size() / scale};
    object->Placed();
    object->SetScale(scale);
}

void Canvas::Raise(float points) {
    if (raised_ == points) return;
    raised_ = points;
    Fit();
}

void Canvas::Shown() {
    Fit();
    running.push_back(this);
    current = false;
}

void Canvas::Hidden() {
    std::erase(running, this);
    current = false;
}

void Canvas::SetOrder(int order) {
    if (order_ == order) return;
    order_ = order;
    current = false;
}

bool Canvas::Apart() const {
    return !Running() || order_ != 0;
}

bool Canvas::Visible() const {
    for (const Object* above = object->Parent(); above; above = above->Parent())
        if (const auto* canvas = above->Get<Canvas>(); canvas && !canvas->Running()) return false;
    return true;
}

const std::vector<Canvas*>& Canvas::InOrder() {
    static Vec2 screen;
    static Rect safe;
    if (screen != Screen::Size() || safe != Screen::SafeArea()) {
        screen = Screen::Size();
        safe = Screen::SafeArea();
        for (Canvas* canvas : running) canvas->Fit();
    }
    if (current) return ordered;
    current = true;
    std::vector<std::pair<std::pair<int, std::vector<int>>, Canvas*>> entries;
    for (Canvas* canvas : running)
        if (canvas->Apart() || !canvas->object->Parent() || !canvas->object->Parent()->GetAbove<Canvas>())
            entries.push_back({{canvas->order_, Place(canvas->object)}, canvas});
    std::sort(entries.begin(), entries.end());
    ordered.clear();
    for (auto& entry : entries) ordered.push_back(entry.second);
    return ordered;
}

void Canvas::DrawAll(Painter& painter) {
    for (const Canvas* canvas : InOrder())
        if (canvas->Visible()) DrawWithin(painter, canvas->object->Parent(), canvas);
}

Vec2 Canvas::FromWorld(Vec3 world, const Object* parent) {
    const Camera* camera = Camera::Main();
    return camera ? FromScreen(camera->ToScreen(world), parent) : Vec2{};
}

Vec2 Canvas::FromScreen(Vec2 screen, const Object* parent) {
    return parent ? parent->World().Inverse() * screen : screen;
}

bool Group::Begin(Painter& painter) {
    if (alpha <= 0) return false;
    painter.PushAlpha(alpha);
    return true;
}

void Group::End(Painter& painter) {
    painter.PopAlpha();
}
