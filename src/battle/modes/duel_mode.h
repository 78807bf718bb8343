#pragma once

#include "battle/modes/side_mode.h"
#include "data/records/pvp.h"

class Label;
class Slider;

// A duel with the stored hero of another player. However it ends, the higher health wins, and so does an
// equal one.
class DuelMode : public SideMode {
public:
    DuelMode(Battle& battle, dPvpSpec opponent, std::string name = {});

    BattlePlan Plan() const override;
    void Begun() override;
    void SetUpEnemies() override;
    FighterStatus StatusOfHero() const override;
    void ShowTime(int seconds) override;
    void TimeOut() override;
    void HealthChanged(const Fighter& fighter) override;
    void Won() override { Judge(); }
    void Lost() override { Judge(); }

private:
    FighterStatus ForArena(FighterStatus status) const;
    void SetToughness();
    void Judge();

    dPvpSpec opponent_;
    BigInt toughness_, addedHealth_;  // of both; the first is a factor in millionths
    const std::string name_;          // of the opponent
    Label* time_;
    Slider *heroBar_, *opponentBar_;
};
