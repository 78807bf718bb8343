/*
 * Fills the texts of a step from one value to the next and plays a short shrink on the current
 * one.
 */
#include "ui/kit/widgets/value_preview.h"

#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(ValuePreview)

void ValuePreview::Bind(Binder& bind) {
    bind.Part("now", current_);
    bind.Part("nextText", next_);
    bind.Part("arrow", arrow_);
}

// Hides the next value if it looks the same as the current one.
void ValuePreview::Set(std::string current, std::string next) {
    if (next == current) next.clear();
    // Both strings have to be read before they are moved into the labels.
    arrow_->SetActive(!current.empty() && !next.empty());
    current_->SetText(std::move(current));
    next_->SetText(std::move(next));
}

void ValuePreview::PlayLevelUp() {
    // Ends a running tween first, so that two quick calls don't both set the scale.
    Tween::KillAll(current_->object);
    Tween::Scale(current_->object, {1, 1}, 0.2f).StartFrom(1.3f).UseRealTime();
}
