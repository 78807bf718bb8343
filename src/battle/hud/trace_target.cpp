#include "battle/hud/trace_target.h"

#include <algorithm>

#include "battle/field/battle_camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceTarget)

void TraceTarget::SetTarget(Object* target, float height) {
    target_ = target;
    offset_ = {0, height};
    Follow();
}

void TraceTarget::Follow() {
    if (!target_) return;
    object->SetPosition(Canvas::FromWorld(target_->WorldPosition().XY() + offset_, object->Parent()));
    if (staysInView_) MoveIntoView();
}

void TraceTarget::MoveIntoView() {
    constexpr float gap = 8;  // The distance to the panels, in points.
    const Rect free = BattleCamera::FreeView(), area = object->WorldRect();
    const auto inside = [](float position, float size, float min, float max) {
        return std::max(std::min(position, max - size - gap), min + gap);
    };
    const Vec2 position{inside(area.x, area.width, free.x, free.Right()),
                        inside(area.y, area.height, free.y, free.Top())};
    const Object* parent = object->Parent();
    object->SetPosition(object->Position().XY() + Canvas::FromScreen(position, parent) -
                        Canvas::FromScreen({area.x, area.y}, parent));
}
