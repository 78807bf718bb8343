/*
 * Moves its object round a closed path at a pace set by the corner count: the round's time is
 * split evenly among the sides, so longer sides are travelled faster.
 */
#include "ui/kit/effects/path_follower.h"

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PathFollower)

void PathFollower::Bind(Binder& bind) {
    bind.Part("corners", corners_);
    bind.Value("corner", cornerIndex_);
    bind.Value("seconds", roundSeconds_);
}

void PathFollower::Frame() {
    const int corners = corners_->ChildCount();
    if (!corners || roundSeconds_ <= 0) return;
    const float sideSeconds = roundSeconds_ / float(corners);
    // Carries the surplus time over to the next side. With 4 corners and 2 seconds a round, 1.2
    // seconds pass two corners and leave 0.2, which is 0.4 of the third side.
    for (sideElapsed_ += Time::RealDelta(); sideElapsed_ >= sideSeconds; sideElapsed_ -= sideSeconds)
        cornerIndex_ = (cornerIndex_ + 1) % corners;
    // The remainder keeps a start corner from the screen file within the corners there are.
    const Object *from = corners_->Child(cornerIndex_ % corners),
                 *to = corners_->Child((cornerIndex_ + 1) % corners);
    object->SetPosition(Lerp(from->Position(), to->Position(), sideElapsed_ / sideSeconds));
}
