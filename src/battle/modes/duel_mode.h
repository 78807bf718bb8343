#pragma once

#include "battle/modes/side_mode.h"
#include "data/records/pvp.h"

class Label;
class Slider;

// A duel with the stored hero of another player. In the end, whoever has more health left wins; if it is
// equal, the player wins.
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
    // Both fighters' health is multiplied by the first, in millionths, and raised by the second.
    BigInt toughness_, addedHealth_;
    const std::string name_;
    Label* time_;
    Slider *heroBar_, *opponentBar_;
};
