#include "combat/strikes/slow_zone.h"

#include "combat/combat.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(SlowZone)

void SlowZone::Bind(Binder& bind) {
    bind.Value("size", size_);
}

void SlowZone::Set(Combat& combat, float seconds, float part) {
    combat_ = &combat;
    seconds_ = seconds;
    part_ = part;
}

void SlowZone::Shown() {
    repeating_ = Repeat(0.1, 0.5, [this] {
        if (!combat_) return;
        combat_->dispatch.Friends(Battlefield::Box(object->WorldPosition().XY(), size_))
            .Slow(seconds_, part_);
    });
}
