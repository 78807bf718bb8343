/*
 * Copies the sign of the parent's horizontal scale, so that two mirrorings cancel out: -1 times -1
 * is 1.
 */
#include "ui/kit/extra/unmirrored.h"

#include "engine/scene/object.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Unmirrored)

void Unmirrored::Shown() {
    if (const Object* parent = object->Parent()) object->SetScale({parent->Scale().x > 0 ? 1.f : -1.f, 1});
}
