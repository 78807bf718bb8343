/*
 * Springs a banner in, waits, fades it out and deactivates it.
 */
#include "ui/brief_banner.h"

#include "engine/scene/object.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(BriefBanner)

void BriefBanner::Bind(Binder& bind) {
    bind.Value("seconds", seconds_);
}

void BriefBanner::Shown() {
    // Tweens of an earlier showing could otherwise fade or hide the banner too soon. That fade may
    // also have left alpha at 0.
    Tween::KillAll(object);
    if (auto* group = object->Get<Group>()) group->alpha = 1;
    Tween::Scale(object, {1, 1}, 0.25f).From(1.5f).With(Ease::OutBack);
    Tween::Fade(object, 0, 0.3f).After(seconds_).OnDone([self = object] { self->SetActive(false); });
}
