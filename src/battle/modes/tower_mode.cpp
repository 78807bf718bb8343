#include "battle/modes/tower_mode.h"

#include "battle/battle_parts.h"
#include "data/store/books.h"

void TowerMode::OneSecond(int left) {
    battle_.hud.ShowTime(left);
}

void TowerMode::SummonWave() {
    waves_(battle_.flow.iWave, battle_.monsters.NewWave());
    battle_.monsters.SendWave();
}

void TowerMode::ShowWave() {
    battle_.hud.waves.Show(battle_.flow.iWave, battle_.flow.iTotalWave, false);
}

void TowerMode::EnemyDied(Rank, int monsterId, Vec3) {
    DataHandler::CountSideBookKill(monsterId);
}
