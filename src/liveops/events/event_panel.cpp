#include "liveops/events/event_panel.h"

#include "engine/ui/binder.h"

void EventPanel::Bind(Binder& bind) {
    bind.Part(path_, page_);
}

void EventPanel::Enter(eMoveType) {
    page_->SetActive(true);
}

void EventPanel::Leave() {
    page_->SetActive(false);
}
