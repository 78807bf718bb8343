#pragma once

#include "data/records/common_records.h"
#include "data/records/quests.h"
#include "ui/plan/quest_row.h"
#include "ui/plan/tab_panel.h"

class RecyclingView;

// A tab that lists quests in the order of their table.
class QuestListPanel : public TabPanel {
public:
    using TabPanel::TabPanel;

    void Enter(eMoveType jump) override;
    void Draw() override;
    bool HasBadge() const override;

    virtual void ClaimAll() = 0;

protected:
    virtual const OrderedMap<int, dQuest>& Quests() const = 0;
    virtual int AvailableClaims(int quest) const = 0;  // Returns how often the reward can be claimed now.
    virtual QuestRow::Quest MakeRowContent(const dQuest& quest) const = 0;
    virtual void ClaimOne(int quest) = 0;

    nIdCnts FindClaimable() const;
    void ShowQuest(QuestRow& row, int id);

    RecyclingView* list_ = nullptr;
    // The id of the quest in the first row. A derived class raises it if it shows the quests before that one
    // elsewhere. Ids count from 1 without gaps.
    int firstQuest_ = 1;
};
