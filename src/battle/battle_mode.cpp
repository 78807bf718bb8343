#include "battle/battle_mode.h"

#include "battle/battle.h"
#include "battle/hero_status.h"
#include "combat/fighters/hero.h"

FighterStatus BattleMode::StatusOfHero() const {
    return HeroStatus();
}

void BattleMode::ShowTime(int seconds) {
    battle_.hud.ShowTime(seconds);
}

void BattleMode::TimeOut() {
    battle_.hero.Die();
}

void BattleMode::FieldEmptied() {
    battle_.flow.NextWave();
}

void BattleMode::Stop() {
    StopAllRoutines();
    CancelAllDelays();
}
