#pragma once

#include <array>
#include <vector>

#include "battle/hud/slot_face.h"
#include "engine/scene/tween.h"
#include "ui/plan/plan_screen.h"

class CostButton;
class Label;

// What a night has brought, with two bonuses for gems. Only "Send report" leaves it, for the lobby.
class NightReport : public PlanScreen {
public:
    void Bind(Binder& bind) override;

    void Show(int kills, int map);
    Routine Sent();  // by the player

private:
    void Draw() override;
    void Closed() override;
    bool ConfirmClose() override { return sent_; }

    void DrawSkills();
    void DrawBonuses();
    void Play();  // the kills count up, then the stamp falls, then the coins come
    void ShowCoins();
    Routine Report();  // to the server
    Routine Send();
    Routine Buy(int bonus);
    int Coins() const;  // for these kills

    enum class Bonus { Offered, Refused, Bought };

    int kills_ = 0, map_ = 0;
    int best_ = 0;  // kills of any earlier night
    bool paid_ = false, triedAgain_ = false, sent_ = false;
    bool counted_ = false;  // the stamp has fallen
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
