/*
 * Holds a mode's fallbacks, which act through its battle; an override of Stop must still call this
 * one, or routines and delays run on.
 */
#include "battle/battle_mode.h"

#include "battle/battle.h"
#include "battle/hero_stats.h"
#include "combat/fighters/hero.h"

BaseStats BattleMode::HeroStats() const {
    return CalculateHeroStats();
}

void BattleMode::ShowTime(int seconds) {
    battle_.hud.ShowTime(seconds);
}

void BattleMode::OnTimeOut() {
    battle_.hero.Die();
}

void BattleMode::OnFieldEmpty() {
    battle_.flow.FinishWave();
}

void BattleMode::Stop() {
    StopAllRoutines();
    CancelAllDelays();
}
