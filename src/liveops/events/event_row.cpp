/*
 * Draws one row of the event list from values that the caller has prepared, and looks up just the
 * localized banner by itself.
 */
#include "liveops/events/event_row.h"

#include "assets/assets.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/text_colors.h"

REGISTER_COMPONENT(EventRow)

void EventRow::Bind(Binder& bind) {
    bind.Part("", background_);
    bind.Part("banner", banner_);
    bind.Part("nameText", name_);
    bind.Part("note", note_);
    bind.Part("lock", lock_);
    bind.Part("badge", badge_);
    bind.Part("select", selectionFrame_);
}

void EventRow::Show(const Event& event) {
    background_->color = event.locked ? TextColors::LockedPicture : TextColors::Plain;
    banner_->SetSprite(Assets::GetLocalizedBanner(event.banner));
    banner_->color = background_->color;
    name_->SetText(event.name);
    note_->SetText(event.note);
    // Reads the selection frame, which this class never switches, so the row must be shown again
    // after the selection changes.
    note_->color = selectionFrame_->IsActiveSelf() ? TextColors::Plain : TextColors::Note;
    lock_->SetActive(event.locked);
    badge_->SetActive(event.badge);
}
