/*
 * Turns changes of a component's flags into calls: Created at most once, Shown and Hidden whenever
 * the combined state flips, and finally Destroyed if it was created.
 */
#include "engine/scene/component.h"

#include "engine/scene/world.h"

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    UpdateRunning();
}

void Component::Create() {
    if (created_ || ended_) return;
    created_ = true;
    Created();
}

void Component::UpdateRunning() {
    // `created_` comes first, because `object` is null until the component is added.
    const bool running = created_ && !ended_ && enabled_ && object->IsActive();
    if (running == running_) return;
    // Stored before the calls below, so that a change made inside Shown or Hidden is compared with
    // the new state.
    running_ = running;
    if (running) {
        World::AddToStepLists(this);
        KeepRoutinesOnShow();
        Shown();
    } else {
        // Object::UpdateActive stops the routines. A component that is only disabled keeps them.
        World::RemoveFromStepLists(this);
        Hidden();
    }
}

void Component::End() {
    if (ended_) return;
    if (created_) Destroyed();
    ended_ = true;
    StopAllRoutines();
    CancelAllDelays();
    ClearRefs();
}
