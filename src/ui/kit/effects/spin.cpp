/*
 * Turns its object by 14 degrees per second of real time, in the negative direction.
 */
#include "ui/kit/effects/spin.h"

#include <cmath>

#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Spin)

void Spin::Frame() {
    constexpr float degreesPerSecond = -14;
    // The remainder keeps the angle from growing without end and losing precision.
    object->SetRotation(std::fmod(object->Rotation() + degreesPerSecond * Time::RealDelta(), 360.f));
}
