#pragma once

#include "liveops/quests/quest_list_panel.h"

// Quests that start again every day. The first one counts the others and is shown above their list.
class DailyQuestsPanel : public QuestListPanel {
public:
    using QuestListPanel::QuestListPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType jump) override;
    void Draw() override;
    void ClaimAll() override;

private:
    const OrderedMap<int, dQuest>& Quests() const override;
    int AvailableClaims(int quest) const override;
    QuestRow::Quest MakeRowContent(const dQuest& quest) const override;
    void ClaimOne(int quest) override;

    QuestRow* totalRow_ = nullptr;
};
