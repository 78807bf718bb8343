#include "social/guild/facilities_panel.h"

#include "engine/ui/binder.h"

void FacilitiesPanel::Bind(Binder&) {}

void FacilitiesPanel::Enter(eMoveType) {}

void FacilitiesPanel::Draw() {}

bool FacilitiesPanel::Badge() const {
    return false;
}
