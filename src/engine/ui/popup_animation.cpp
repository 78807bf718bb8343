#include "engine/ui/popup_animation.h"

#include "engine/scene/object.h"

void PopupAnimation::Shown() {
    tween_ = Tween::Scale(object, {1, 1}, 0.18f).StartFrom(0.88f).SetEase(Ease::OutBack).UseRealTime();
}

void PopupAnimation::Hidden() {
    tween_.Kill();
    object->SetScale(1);
}
