/*
 * Writes a current and a next value with an arrow that appears only if both are there, and lets
 * the current one pop when a step is taken.
 */
#include "ui/kit/widgets/now_next.h"

#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(NowNext)

void NowNext::Bind(Binder& bind) {
    bind.Part("now", now_);
    bind.Part("nextText", next_);
    bind.Part("arrow", arrow_);
}

// Hides the next value if it looks the same as the current one.
void NowNext::Set(std::string current, std::string next) {
    if (next == current) next.clear();
    // Must come before the moves below, which take the contents of both strings.
    arrow_->SetActive(!current.empty() && !next.empty());
    now_->SetText(std::move(current));
    next_->SetText(std::move(next));
}

void NowNext::Jump() {
    // Two quick jumps would otherwise leave two tweens scaling the same object.
    Tween::KillAll(now_->object);
    Tween::Scale(now_->object, {1, 1}, 0.2f).From(1.3f).OnRealTime();
}
