#pragma once

#include <vector>

#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"
#include "ui/plan/quest_row.h"

class CostButton;
class RecyclingView;
struct cGuildQuestTotal;

// What members do for their guild every day. One of the quests counts the others and stands above their list.
class QuestsPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override;  // something can be claimed

private:
    void Show(QuestRow& row, const cGuildQuestTotal& quest);
    std::vector<int> AllClaims() const;
    Routine Claim(std::vector<int> quests);

    std::vector<int> listed_;
    QuestRow* total_ = nullptr;
    RecyclingView* list_ = nullptr;
    CostButton* claimAll_ = nullptr;
};
