#include "ui/kit/extra/unmirrored.h"

#include "engine/scene/object.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Unmirrored)

void Unmirrored::Shown() {
    if (const Object* holder = object->Parent()) object->SetScale({holder->Scale().x > 0 ? 1.f : -1.f, 1});
}
