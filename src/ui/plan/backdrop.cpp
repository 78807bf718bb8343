#include "ui/plan/backdrop.h"

#include "engine/draw/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Backdrop)

void Backdrop::LateFrame() {
    // The height between the safe area and the lower edge of the screen.
    const float below = Screen::SafeArea().y / object->GetInParents<Canvas>()->object->Scale().y;
    const float height = object->LocalRect().height + below;
    for (const Image* image : object->GetAll<Image>())
        if (const SpriteRef sprite = image->GetSprite())
            image->object->SetSize({height * sprite->size.x / sprite->size.y, height});
}
