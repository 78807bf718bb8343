/*
 * Turns a drag into a direction. TouchDown only notes the origin; the first TouchDrag shows the
 * stick, and from then on Frame passes MoveVec to callbackMove until TouchUp.
 */
#include "ui/kit/touch_stick.h"

#include <algorithm>

#include "engine/ui/binder.h"

void TouchStick::Bind(Binder& bind) {
    bind.Part("Controller", Controller);
    bind.Part("stick", stick);
    bind.Event("callbackMove", callbackMove);
}

void TouchStick::Show(bool shown) {
    Controller->SetActive(shown);
    stick->SetActive(shown);
}

void TouchStick::TouchDown(Vec2 screen) {
    if (!Allowed()) return;
    istouch = true;
    saveVec = Canvas::FromScreen(screen, object);
    Controller->SetPosition(saveVec);
    stick->SetPosition(saveVec);
}

void TouchStick::TouchDrag(Vec2 screen, Vec2) {
    if (!istouch) return;
    constexpr float reach = 82, least = 0.00001f;
    const Vec2 result = Canvas::FromScreen(screen, object) - saveVec;
    // Only the direction counts: (3, 4) gives (0.6, 0.8). Next to the origin there is none.
    MoveVec = result.Length() > least ? result.Normalized() : Vec2{};
    // Dragged 100 away, the stick stops at 82.
    stick->SetPosition(saveVec + MoveVec * std::min(reach, result.Length()));
    if (!isDrag) Show(true);
    isDrag = true;
}

void TouchStick::TouchUp(Vec2) {
    istouch = isDrag = false;
    Show(false);
}

void TouchStick::Frame() {
    // Permission may end while the finger is still down.
    if (istouch && !Allowed()) Touches::Release(this);
    if (isDrag && callbackMove) callbackMove(MoveVec);
}
