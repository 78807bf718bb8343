/*
 * Starts a delay whenever the object is shown, and hides or destroys the object when it ends.
 * Hiding the object earlier cancels the delay.
 */
#include "ui/kit/effects/auto_destroy_particle.h"

#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(AutoDestroyParticle)

void AutoDestroyParticle::Bind(Binder& bind) {
    bind.Value("onlyHides", onlyHides_);
    bind.Value("lingers", extraSeconds_);
}

void AutoDestroyParticle::Shown() {
    const auto* particle = object->Get<Particles>();
    // An effect of 2 seconds with 0.5 extra ends after 2.5. Without Particles only the extra time
    // counts.
    endDelay_ = Delay((particle ? particle->Duration() : 0) + extraSeconds_, [this] {
        if (onlyHides_)
            object->SetActive(false);
        else
            object->Destroy();
    });
}
