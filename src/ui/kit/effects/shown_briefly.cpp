/*
 * Shows an object, counts game time down in each frame, and hides the object at zero.
 */
#include "ui/kit/effects/shown_briefly.h"

#include "engine/scene/world.h"

void ShownBriefly::ShowFor(float seconds) {
    left_ = seconds;
    object->SetActive(true);
}

void ShownBriefly::Frame() {
    left_ -= Time::Delta();
    if (left_ <= 0) Hide();
}
