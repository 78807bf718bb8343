#include "social/guild/quests_panel.h"

#include "engine/ui/binder.h"

void QuestsPanel::Bind(Binder&) {}

void QuestsPanel::Enter(eMoveType) {}

void QuestsPanel::Draw() {}

bool QuestsPanel::Badge() const {
    return false;
}
