#pragma once

#include "liveops/quests/quest_list_panel.h"

// Quests that can be claimed again each time the player reaches the goal again.
class RepeatQuestsPanel : public QuestListPanel {
public:
    using QuestListPanel::QuestListPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void ClaimAll() override;

private:
    const OrderedMap<int, dQuest>& Quests() const override;
    int AvailableClaims(int quest) const override;
    QuestRow::Quest MakeRowContent(const dQuest& quest) const override;
    void ClaimOne(int quest) override;
};
