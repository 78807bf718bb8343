/*
 * Converts a world point above the target into the coordinates of the element's own parent and
 * puts the element there. The height is added before the conversion, so it is in world units.
 */
#include "ui/kit/trace_target.h"

#include "data/records/stages.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(TraceTarget)

void TraceTarget::SetTarget(Object* target, float offsetY) {
    trfTarget = target;
    fOffsetY = offsetY;
    SetPosition();
}

// Only stores the height. The element moves at the next SetPosition, at the latest in the coming
// late frame.
void TraceTarget::ReSetoffsetY(eMonsterType kind) {
    switch (kind) {
        case eMonsterType::Invisible: fOffsetY = 1000; break;  // out of sight
        case eMonsterType::SmallMonster:
        case eMonsterType::SmallObject: fOffsetY = 2.5f; break;
        case eMonsterType::MediumMonster:
        case eMonsterType::MediumObject: fOffsetY = 3.5f; break;
        case eMonsterType::BigMonster:
        case eMonsterType::BigObject: fOffsetY = 5.5f; break;
        default: fOffsetY = 2.2f;
    }
}

void TraceTarget::SetPosition() {
    if (!trfTarget) return;
    const Vec3 place = trfTarget->WorldPosition();
    object->SetPosition(Canvas::FromWorld({place.x, place.y + fOffsetY}, object->Parent()));
}
