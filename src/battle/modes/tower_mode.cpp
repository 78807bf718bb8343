/*
 * Fights a tower floor with the waves in floor_. A victory ends in two steps: OnWon publishes the
 * result while the field stays visible, and ShowReward, called by the screen, starts the fade. A
 * defeat takes the usual way of SideMode.
 */
#include "battle/modes/tower_mode.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/spawn/tower_waves.h"
#include "core/localization_text.h"
#include "data/records/answers/tower.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "store/families/player.h"
#include "store/families/tower.h"
#include "store/rows.h"

namespace {

constexpr float RewardSeconds = 2, CheerSeconds = 1.2f;

}  // namespace

TowerMode::TowerMode(Battle& battle, int areaIndex, int floorIndex, nTowerJoinReturn floor)
    : SideMode(battle, BattleKinds::Tower),
      areaIndex_(areaIndex),
      floorIndex_(floorIndex),
      floor_(std::move(floor)) {}

BattleSetup TowerMode::Setup() const {
    // Both indices count from zero, but the title counts from one: area 0 and floor 4 are shown as
    // 1 and 5.
    return {
        .background = RowOf(DataHandler::tower.areas, areaIndex_, "tower area").bgId,
        .seconds = DataHandler::Const->towerTimeOut,
        .waves = int(floor_.waves.size()),
        .title = Text::Format(LocalizationText::GetText("tower_floortext"), areaIndex_ + 1, floorIndex_ + 1)};
}

void TowerMode::SetUpEnemies() {
    for (const SpawnOrder& kind : TowerWaves::MonsterKinds(floor_))
        battle_.monsters.LoadFigures(kind.slots, kind.row);
}

void TowerMode::SendWave() {
    battle_.monsters.Spawn(TowerWaves::Orders(floor_, battle_.flow.WaveNumber(), GameRandom()));
}

// Doesn't call EndBattle, which would start the fade before the reward is there.
void TowerMode::OnWon() {
    CleanUpFight();
    PublishResult(BattleResult::Outcome::Won);
}

void TowerMode::ShowReward(const std::vector<nGoods>& goods) {
    SideMode::ShowReward(goods);
    if (!IsCurrent()) return;  // The stages already go on.
    // Must come before the Delay below, because it stops all running routines. The hero leaves
    // after 1.2 seconds, and the fade begins after 2.
    EndBattle(BattleResult::Outcome::Won, RewardSeconds);
    // The hero cheers and leaves before the field fades out.
    Delay(CheerSeconds, [this] {
        battle_.RemoveHero();
        battle_.background.LightFighters(false);
    });
}
