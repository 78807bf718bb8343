/*
 * Lets the object spring up to full size when shown, and resets it when hidden.
 */
#include "engine/ui/popup.h"

#include "engine/scene/object.h"

void Popup::Shown() {
    opening_ = Tween::Scale(object, {1, 1}, 0.18f).From(0.88f).With(Ease::OutBack).OnRealTime();
}

void Popup::Hidden() {
    opening_.Kill();
    object->SetScale(1);
}
