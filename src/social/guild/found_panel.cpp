#include "social/guild/found_panel.h"

#include "engine/ui/binder.h"

void FoundPanel::Bind(Binder&) {}

void FoundPanel::Enter(eMoveType) {}

void FoundPanel::Draw() {}

bool FoundPanel::Badge() const {
    return false;
}
