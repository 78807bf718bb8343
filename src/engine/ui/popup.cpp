#include "engine/ui/popup.h"

#include "engine/scene/object.h"
#include "engine/scene/tween.h"

void Popup::Shown() {
    Tween::Scale(object, {1, 1}, 0.18f).From(0.88f).With(Ease::OutBack).OnRealTime();
}

void Popup::Hidden() {
    Tween::KillAll(object);
    object->SetScale(1);
}
