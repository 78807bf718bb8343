/*
 * Shows an object and counts its remaining game time down frame by frame until it hides it.
 */
#include "ui/kit/effects/timed_visibility.h"

#include "engine/scene/world.h"

void TimedVisibility::ShowFor(float seconds) {
    remainingSeconds_ = seconds;
    object->SetActive(true);
}

void TimedVisibility::Frame() {
    remainingSeconds_ -= Time::Delta();
    if (remainingSeconds_ <= 0) Hide();
}
