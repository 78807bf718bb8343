/*
 * Wraps the stick's touch handling with two events: "moving" goes out before the stick handles a
 * drag, "stop" after it has let go.
 */
#include "ui/kit/widgets/virtual_pad_area.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(VirtualPadArea)

void VirtualPadArea::Bind(Binder& bind) {
    TouchStick::Bind(bind);
    bind.Event("moving", onDrag_);
    bind.Event("stop", onStop_);
}

void VirtualPadArea::TouchDrag(Vec2 screen, Vec2 moved) {
    if (onDrag_) onDrag_();
    TouchStick::TouchDrag(screen, moved);
}

void VirtualPadArea::TouchUp(Vec2 screen) {
    TouchStick::TouchUp(screen);
    if (onStop_) onStop_();
}
