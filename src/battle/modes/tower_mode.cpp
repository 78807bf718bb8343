#include "battle/modes/tower_mode.h"

#include "battle/battle_parts.h"
#include "data/store/books.h"

void TowerMode::OneSecond(int left) {
    battle_.hud.ShowTime(left);
}

void TowerMode::SummonWave() {
    orders_.clear();
    waves_(battle_.flow.iWave, orders_);
    for (const SpawnOrder& order : orders_) battle_.monsters.Summon(order);
}

void TowerMode::ShowWave() {
    battle_.hud.waves.Show(battle_.flow.iWave, battle_.flow.iTotalWave, false);
}

void TowerMode::EnemyDied(eCreatureClass, int monsterId, Vec3) {
    DataHandler::AddBookRecordTemp(monsterId);
}
