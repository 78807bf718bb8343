#pragma once

#include "liveops/quests/daily_quests_panel.h"
#include "liveops/quests/repeat_quests_panel.h"
#include "ui/plan/panel_screen.h"

class CostButton;

// Tasks that pay every day or again and again.
class QuestsScreen : public PanelScreen {
public:
    void Bind(Binder& bind) override;
    void NewDay() override { Refresh(); }
    void Refresh() override;

protected:
    void Opened(const Opening& opening) override;

private:
    QuestPanel& Panel();

    DailyQuestsPanel daily_{*this};
    RepeatQuestsPanel repeat_{*this};
    CostButton* claimAll_ = nullptr;
};
