#include "engine/scene/component.h"

#include "engine/scene/world.h"

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    Refresh();
}

void Component::Create() {
    if (created_ || ended_) return;
    created_ = true;
    Created();
}

void Component::Refresh() {
    const bool running = created_ && !ended_ && enabled_ && object->Active();
    if (running == running_) return;
    running_ = running;
    if (running) {
        World::Enlist(this);
        ReturnToRoutines();
        Shown();
    } else {
        World::Dismiss(this);
        Hidden();
    }
}

void Component::End() {
    if (ended_) return;
    if (created_) Destroyed();
    ended_ = true;
    StopAllRoutines();
    CancelAllDelays();
    DropRefs();
}
