#include "social/guild/lobby_panel.h"

#include "engine/ui/binder.h"

void LobbyPanel::Bind(Binder&) {}

void LobbyPanel::Enter(eMoveType) {}

void LobbyPanel::Draw() {}

bool LobbyPanel::Badge() const {
    return false;
}
