#pragma once

#include "liveops/quests/quest_panel.h"

// Quests that can be claimed again each time the player reaches the goal again.
class RepeatQuestsPanel : public QuestPanel {
public:
    using QuestPanel::QuestPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void ClaimAll() override;

private:
    const OrderedMap<int, dQuest>& Quests() const override;
    int AvailableClaims(int quest) const override;
    QuestRow::Quest MakeRowContent(const dQuest& quest) const override;
    void ClaimOne(int quest) override;
};
