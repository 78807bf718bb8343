/*
 * Projects the target's world position onto the canvas when shown and in every late frame, so the
 * element keeps up with it.
 */
#include "ui/field/trace_target.h"

#include "data/records/stages.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceTarget)

void TraceTarget::SetTarget(Object* target, float height) {
    target_ = target;
    height_ = height;
    Follow();
}

// Only stores the height. It shows at the next Follow, and a later SetTarget replaces it.
void TraceTarget::SetHeightOf(eMonsterType kind) {
    switch (kind) {
        case eMonsterType::Invisible: height_ = 1000; break;  // out of sight
        case eMonsterType::SmallMonster:
        case eMonsterType::SmallObject: height_ = 2.5f; break;
        case eMonsterType::MediumMonster:
        case eMonsterType::MediumObject: height_ = 3.5f; break;
        case eMonsterType::BigMonster:
        case eMonsterType::BigObject: height_ = 5.5f; break;
        default: height_ = 2.2f;
    }
}

void TraceTarget::Follow() {
    // With no target the element stays where it was last put.
    if (!target_) return;
    const Vec3 place = target_->WorldPosition();
    object->SetPosition(Canvas::FromWorld({place.x, place.y + height_}, object->Parent()));
}
