/*
 * Moves its object around the closed loop of pointsParent's children, one lap per loopTime, in
 * unscaled time.
 */
#include "ui/kit/bobbing_pointer.h"

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(BobbingPointer)

void BobbingPointer::Bind(Binder& bind) {
    bind.Part("pointsParent", pointsParent);
    bind.Value("startPoint", startPoint);
    bind.Value("loopTime", loopTime);
}

void BobbingPointer::Frame() {
    const int corners = pointsParent->ChildCount();
    if (!corners || loopTime <= 0) return;
    // Four corners and a loopTime of 2 give 0.5 per side.
    const float side = loopTime / static_cast<float>(corners);
    // A long frame can pass several corners; the remainder stays in passed_, so the Lerp below
    // gets a fraction below 1.
    for (passed_ += Time::Unscaled(); passed_ >= side; passed_ -= side)
        startPoint = (startPoint + 1) % corners;
    const Object *from = pointsParent->Child(startPoint % corners),
                 *to = pointsParent->Child((startPoint + 1) % corners);
    object->SetPosition(Lerp(from->Position(), to->Position(), passed_ / side));
}
