#pragma once

#include "battle/modes/side_mode.h"
#include "data/records/pvp.h"

class Label;
class Slider;

// A duel with the stored hero of another player. In the end, whoever has the larger percentage of his health
// left wins; if the rounded percentages are equal, the player wins.
class DuelMode : public SideMode {
public:
    DuelMode(Battle& battle, dPvpSpec opponent, std::string opponentName = {});

    BattleSetup Setup() const override;
    void OnBegin() override;
    void SetUpEnemies() override;
    BaseStats HeroStats() const override;
    void ShowTime(int seconds) override;
    void OnTimeOut() override;
    void OnHealthChanged(const Fighter& fighter) override;
    void OnWon() override { DecideWinner(); }
    void OnLost() override { DecideWinner(); }

private:
    BaseStats AdjustForArena(BaseStats stats) const;
    void CalculateHealthBonus();
    void DecideWinner();

    dPvpSpec opponent_;
    BigInt healthRate_;   // Multiplies both fighters' health, in millionths.
    BigInt extraHealth_;  // Added to both fighters' health after that.
    const std::string opponentName_;
    Label* time_;
    Slider *heroBar_, *opponentBar_;
};
