#include "liveops/events/event_row.h"

#include "assets/assets.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/ink.h"

REGISTER_COMPONENT(EventRow)

void EventRow::Bind(Binder& bind) {
    bind.Part("", back_);
    bind.Part("banner", banner_);
    bind.Part("nameText", name_);
    bind.Part("note", note_);
    bind.Part("lock", lock_);
    bind.Part("badge", badge_);
    bind.Part("select", select_);
}

void EventRow::Show(const Event& event) {
    back_->color = event.locked ? Ink::Closed : Ink::Plain;
    banner_->SetSprite(Assets::GetLocalizedBanner(event.banner));
    banner_->color = back_->color;
    name_->SetText(event.name);
    note_->SetText(event.note);
    note_->color = select_->ActiveSelf() ? Ink::Plain : Ink::Note;
    lock_->SetActive(event.locked);
    badge_->SetActive(event.badge);
}
