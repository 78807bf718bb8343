/*
 * Undoes a parent's mirroring by mirroring the object too when it is shown.
 */
#include "assets/scene_utils.h"

#include "core/global.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(NotLinkedLocalScale)

void NotLinkedLocalScale::Shown() {
    if (const Object* parent = object->Parent())
        object->SetScale((parent->Scale().x > 0 ? Global::Unscaled : Global::Mirrored).XY());
}
