#pragma once

#include <array>
#include <vector>

#include "battle/hud/slot_face.h"
#include "engine/scene/tween.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Label;

// The result of a night: kills, grade and coins, and two bonuses for gems. Only the button "Send report"
// closes it.
class NightReport : public PlanScreen {
public:
    void Bind(Binder& bind) override;

    void Show(int kills, int mapNumber);
    Routine Sent();  // Waits until the player has pressed "Send report".

private:
    void Draw() override;
    void Closed() override;
    bool ConfirmClose() override { return sent_; }

    void DrawSkills();
    void DrawBonuses();
    void Play();  // Counts up the kills, then stamps the grade, then shows the coins.
    void ShowCoins();
    Routine Report();
    Routine Send();
    Routine Buy(int index);
    int Coins() const;

    enum class Bonus { Offered, Refused, Bought };

    int kills_ = 0, map_ = 0;
    int best_ = 0;
    bool paid_ = false, triedAgain_ = false, sent_ = false;
    bool counted_ = false;
    std::array<Bonus, 2> bonuses_{};

    Label *name_ = nullptr, *operation_ = nullptr, *count_ = nullptr, *grade_ = nullptr, *coins_ = nullptr;
    Image* face_ = nullptr;
    Object *record_ = nullptr, *stamp_ = nullptr, *coin_ = nullptr;
    std::vector<SlotFace> skills_;
    std::vector<Object*> slots_;
    std::array<Label*, 2> gains_{};
    std::array<CostButton*, 2> buy_{};
    std::array<Object*, 2> ticks_{};
    CostButton* send_ = nullptr;
    Tween counting_;
};
