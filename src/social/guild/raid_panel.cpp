#include "social/guild/raid_panel.h"

#include "engine/ui/binder.h"

void RaidPanel::Bind(Binder&) {}

void RaidPanel::Enter(eMoveType) {}

void RaidPanel::Draw() {}

bool RaidPanel::Badge() const {
    return false;
}
