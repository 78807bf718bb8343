/*
 * Extends TouchStick with two optional callbacks around its touch handling.
 */
#include "ui/virtual_pad_ui.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(VirtualPadUI)

void VirtualPadUI::Bind(Binder& bind) {
    TouchStick::Bind(bind);
    bind.Event("callbackMoveStart", callbackMoveStart);
    bind.Event("callbackMoveEnd", callbackMoveEnd);
}

void VirtualPadUI::TouchDrag(Vec2 screen, Vec2 moved) {
    // Runs on each drag call, not just the first, and before the stick handles it.
    if (callbackMoveStart) callbackMoveStart();
    TouchStick::TouchDrag(screen, moved);
}

void VirtualPadUI::TouchUp(Vec2 screen) {
    TouchStick::TouchUp(screen);
    if (callbackMoveEnd) callbackMoveEnd();
}
