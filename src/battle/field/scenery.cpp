/*
 * Shows one scenery object at a time below the parent and passes slowing settings to its zones.
 * SetSlow reaches only the scenery shown at that moment, so Show has to come first.
 */
#include "battle/field/scenery.h"

#include "combat/strikes/slow_zone.h"
#include "engine/scene/object.h"
#include "engine/ui/screen_file.h"

// Each template is created when it is first needed, and then kept.
void Scenery::Show(const char* name) {
    if (shown_) shown_->SetActive(false);
    shown_ = name ? parent_.Child(name) : nullptr;
    if (name && !shown_) {
        shown_ = ScreenFile::MakeFromTemplate(name, &parent_);
        // The name is what a later Show looks for, so that it finds this object again.
        shown_->Rename(name);
    }
    if (shown_) shown_->SetActive(true);
}

void Scenery::SetSlow(Combat& combat, float seconds, float fraction) {
    if (!shown_) return;
    for (SlowZone* zone : shown_->GetAll<SlowZone>()) zone->Configure(combat, seconds, fraction);
}
