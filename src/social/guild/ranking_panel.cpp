#include "social/guild/ranking_panel.h"

#include "engine/ui/binder.h"

void RankingPanel::Bind(Binder&) {}

void RankingPanel::Enter(eMoveType) {}

void RankingPanel::Draw() {}

bool RankingPanel::Badge() const {
    return false;
}
