/*
 * Declares a side mode that keeps the HUD's duel widgets, a clock and two health bars, up to date.
 */
#pragma once

#include "battle/modes/side_mode.h"

class Label;
class Slider;

// A duel with another player's hero.
class ArenaMode : public SideMode {
public:
    ArenaMode(BattleParts& battle, Ended ended);
    void OneSecond(int left) override;
    void AddDamageRecord(bool bfriendly, const BigInt& bidmg, float left) override;

private:
    Label* txtPvpTime;
    Slider *sldPvpMyHp, *sldPvpEnemyHp;
};
