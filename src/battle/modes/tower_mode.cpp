#include "battle/modes/tower_mode.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/spawn/tower_waves.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/tower.h"
#include "engine/base/random.h"
#include "store/families/player.h"
#include "store/families/tower.h"
#include "store/rows.h"

namespace {

constexpr float RewardSeconds = 2, CheerSeconds = 1.2f;

}  // namespace

TowerMode::TowerMode(Battle& battle, int areaIndex, int floorIndex, nTowerJoinReturn waves)
    : SideMode(battle, BattleKinds::Tower), area_(areaIndex), floor_(floorIndex), waves_(std::move(waves)) {}

BattlePlan TowerMode::Plan() const {
    return {.background = RowOf(DataHandler::tower.areas, area_, "tower area").bgId,
            .seconds = DataHandler::Const->towerTimeOut,
            .waves = int(waves_.waves.size()),
            .boss = TowerWaves::EndsWithBoss(waves_),
            .title = Text::Format(LocalizationText::GetText("tower_floortext"), area_ + 1, floor_ + 1)};
}

void TowerMode::SetUpEnemies() {
    for (const SpawnOrder& kind : TowerWaves::Kinds(waves_)) battle_.monsters.Dress(kind.slots, kind.row);
}

void TowerMode::SendWave() {
    battle_.monsters.Summon(TowerWaves::Orders(waves_, battle_.flow.Wave(), Dice()));
}

void TowerMode::Won() {
    Withdraw();
    Tell(BattleResult::Outcome::Won);
}

void TowerMode::ShowReward(const std::vector<nGoods>& goods) {
    battle_.hud.results.ShowReward(goods);
    Close(BattleResult::Outcome::Won, RewardSeconds);
    Delay(CheerSeconds, [this] {
        battle_.HeroLeaves();
        battle_.background.LightFighters(false);
    });
}
