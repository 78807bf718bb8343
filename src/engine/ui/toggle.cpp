/*
 * Taps go through the same Set as other callers, which updates the shown child before calling
 * onChange.
 */
#include "engine/ui/widgets.h"

void Toggle::Set(bool on, bool notify) {
    if (on_ == on) return;
    on_ = on;
    Refresh();
    // The others report false before this one reports true. Their nested Set(false) skips this
    // block, so it recurses no deeper.
    if (on)
        if (const auto* group = object->GetInParents<ToggleGroup>())
            for (Toggle* other : group->object->GetAll<Toggle>())
                if (other != this && other->on_ && other->object->GetInParents<ToggleGroup>() == group)
                    other->Set(false, notify);
    if (notify && onChange) onChange(on);
}

void Toggle::TouchClick() {
    if (on_ && object->GetInParents<ToggleGroup>()) return;
    Set(!on_);
}

void Toggle::Refresh() {
    if (Object* shown = object->Child("on")) shown->SetActive(on_);
    if (Object* shown = object->Child("off")) shown->SetActive(!on_);
}
