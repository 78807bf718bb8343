#pragma once

#include <array>
#include <vector>

#include "battle/hud/skill_slot_icon.h"
#include "engine/scene/tween.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Label;

// The result of a night: kills, grade and coins, and two offers of more coins for gems. Only the button "Send
// report" closes it.
class NightReportScreen : public PlanScreen {
public:
    void Bind(Binder& bind) override;

    void Show(int kills, int mapNumber);
    Routine Dismissed();  // Waits until the player leaves the report.

private:
    void Draw() override;
    void Closed() override;
    bool ConfirmClose() override { return dismissed_; }

    void DrawSkills();
    void DrawBonuses();
    void PlayAnimation();  // Counts up the kills, then stamps the grade, then shows the coins.
    void ShowCoins();
    Routine SendReport();
    Routine LeaveOrRetry();  // Sends the report again if that failed before.
    Routine Buy(int index);
    int RewardCoins() const;

    enum class Bonus { Offered, Unavailable, Bought };

    int kills_ = 0, mapNumber_ = 0;
    int earlierBestKills_ = 0;
    bool rewarded_ = false, retried_ = false, dismissed_ = false;
    bool stampShown_ = false;
    std::array<Bonus, 2> bonuses_{};

    Label *name_ = nullptr, *mapName_ = nullptr, *killCount_ = nullptr, *grade_ = nullptr, *coins_ = nullptr;
    Image* playerIcon_ = nullptr;
    Object *newBestMark_ = nullptr, *stamp_ = nullptr, *coin_ = nullptr;
    std::vector<SkillSlotIcon> skillIcons_;
    std::vector<Object*> skillSlots_;
    std::array<Label*, 2> bonusCoins_{};
    std::array<CostButton*, 2> buyButtons_{};
    std::array<Object*, 2> boughtMarks_{};
    CostButton* send_ = nullptr;
    Tween countTween_;
};
