/*
 * Moves its object along straight sides from corner to corner. Each side takes the same time,
 * however long it is, and after the last corner the first follows.
 */
#include "ui/kit/effects/bobbing_pointer.h"

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(BobbingPointer)

void BobbingPointer::Bind(Binder& bind) {
    bind.Part("corners", corners_);
    bind.Value("corner", corner_);
    bind.Value("seconds", seconds_);
}

void BobbingPointer::Frame() {
    const int corners = corners_->ChildCount();
    if (!corners || seconds_ <= 0) return;
    const float sideSeconds = seconds_ / float(corners);
    // One long frame may pass several corners: with 4 corners and a round of 1 second, 0.6 seconds
    // advance two corners and leave 0.1.
    for (passed_ += Time::Unscaled(); passed_ >= sideSeconds; passed_ -= sideSeconds)
        corner_ = (corner_ + 1) % corners;
    const Object *from = corners_->Child(corner_ % corners), *to = corners_->Child((corner_ + 1) % corners);
    object->SetPosition(Lerp(from->Position(), to->Position(), passed_ / sideSeconds));
}
