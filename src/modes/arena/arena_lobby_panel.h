#pragma once

#include "ui/plan/tab_panel.h"

class CostButton;
class Label;
class InfoLines;
class RankingList;
class TierBadge;
class Toggle;
struct dPvpTier;

// The arena's first tab: the ranking, the player's tier and the button that starts a duel.
class ArenaLobbyPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Bind(Binder& bind) override;
    void Draw() override;

    bool IsAutoNextOn() const;  // Returns true if the next duel shall begin by itself.
    void TurnOffAutoNext();

private:
    void DrawBonuses(const dPvpTier& tier);
    void DrawRanking();

    RankingList* ranking_ = nullptr;
    TierBadge* emblem_ = nullptr;
    Label *tierName_ = nullptr, *points_ = nullptr;
    InfoLines* lines_ = nullptr;
    Toggle* autoNext_ = nullptr;
    CostButton* enter_ = nullptr;
};
