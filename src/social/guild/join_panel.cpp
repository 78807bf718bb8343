#include "social/guild/join_panel.h"

#include "engine/ui/binder.h"

void JoinPanel::Bind(Binder&) {}

void JoinPanel::Enter(eMoveType) {}

void JoinPanel::Draw() {}

bool JoinPanel::Badge() const {
    return false;
}
