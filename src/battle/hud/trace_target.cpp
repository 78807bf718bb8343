#include "battle/hud/trace_target.h"

#include <algorithm>

#include "battle/field/battle_camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceTarget)

void TraceTarget::SetTarget(Object* target, float height) {
    target_ = target;
    way_ = {0, height};
    Follow();
}

void TraceTarget::Follow() {
    if (!target_) return;
    object->SetPosition(Canvas::FromWorld(target_->WorldPosition().XY() + way_, object->Parent()));
    if (staysInView_) StepIntoView();
}

void TraceTarget::StepIntoView() {
    constexpr float gap = 8;  // to the panels
    const Rect free = BattleCamera::FreeView(), own = object->WorldRect();
    const auto inside = [](float from, float size, float least, float most) {
        return std::max(std::min(from, most - size - gap), least + gap);
    };
    const Vec2 from{inside(own.x, own.width, free.x, free.Right()),
                    inside(own.y, own.height, free.y, free.Top())};
    const Object* parent = object->Parent();
    object->SetPosition(object->Position().XY() + Canvas::FromScreen(from, parent) -
                        Canvas::FromScreen({own.x, own.y}, parent));
}
