#pragma once

#include "liveops/quests/daily_quests_panel.h"
#include "liveops/quests/repeat_quests_panel.h"
#include "ui/plan/tab_panel_screen.h"

class CostButton;

// The quests: a tab for daily ones and a tab for those that can be repeated.
class QuestsScreen : public TabPanelScreen {
public:
    void Bind(Binder& bind) override;
    void NewDay() override { Refresh(); }
    void Refresh() override;

protected:
    void Opened(const ScreenArguments& arguments) override;

private:
    QuestListPanel& CurrentPanel();

    DailyQuestsPanel daily_{*this};
    RepeatQuestsPanel repeat_{*this};
    CostButton* claimAll_ = nullptr;
};
