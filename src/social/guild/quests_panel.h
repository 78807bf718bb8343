#pragma once

#include <vector>

#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"
#include "ui/plan/quest_row.h"

class CostButton;
class RecyclingView;
struct cGuildQuestTotal;

// The guild's daily quests. One of them counts the others and is shown above the list.
class QuestsPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;

private:
    void DrawQuest(QuestRow& row, const cGuildQuestTotal& quest);
    std::vector<int> ClaimableQuests() const;
    Routine Claim(std::vector<int> quests);

    std::vector<int> questIds_;
    QuestRow* totalRow_ = nullptr;  // The quest that counts the others.
    RecyclingView* list_ = nullptr;
    CostButton* claimAll_ = nullptr;
};
