#include "server/features/tower.h"

#include <algorithm>

#include "data/records/answers/tower.h"
#include "data/rules/rates.h"
#include "data/rules/tower_floors.h"
#include "server/answers.h"
#include "server/loadout_index.h"
#include "server/tables/master_tables.h"

namespace {

// Where the kinds of monsters in a wave appear, each in another quarter of the field: indexes in a grid of
// five by five spots, row by row from the top.
constexpr int SpawnSpots[] = {15, 19, 5, 9};
constexpr float SpotRange = 4;  // How far from the spot they may appear, in units.

// Returns the stage that decides how strong the floor's monsters are.
const dArea& StageOf(const MasterTables& tables, const TowerFloors::NextFloor& floor) {
    const auto& areas = *tables.Data().sysTower;
    size_t floorIndex = size_t(floor.floor) - 1;  // Counts through all areas.
    for (int area = 1; area < floor.area; ++area) floorIndex += areas[area - 1].floors.size();
    const int rowNumber = tables.ServerData().towerStages.at(floorIndex);
    return tables.Data().sysArea->at(size_t(rowNumber - 1));
}

dTowerMon MonsterOf(const MasterTables& tables, int id, const dArea& stage, const TowerFight& fight) {
    const auto& kinds = *tables.Data().sysMonster;
    const dMonster& kind = *std::ranges::find(kinds, id, &dMonster::id);
    dTowerMon monster;
    monster.id = id;
    monster.monHp = stage.hp * fight.health / FullRate;
    monster.monAtk = stage.atk * fight.attack / FullRate;
    monster.monDef = stage.def;
    monster.pierce = stage.pierce;
    monster.atkSpeed = kind.atkSpeed;
    monster.movSpeed = kind.movSpeed;
    monster.detRange = kind.detRange;
    monster.path = kind.path;
    monster.group = kind.group;
    monster.range = kind.range;
    monster.efcs = fight.effects;
    return monster;
}

// Returns a wave with equally many monsters of each kind. If they can't be divided equally, the last,
// strongest kinds get one more each.
dTowerWave WaveOf(int waveNumber, const std::vector<int>& kinds, int monsters) {
    dTowerWave wave{.wave = waveNumber};
    const int kindCount = int(kinds.size());
    for (int i = 0; i < kindCount; ++i) {
        const int groupSize = monsters / kindCount + (kindCount - i <= monsters % kindCount ? 1 : 0);
        if (groupSize == 0) continue;
        wave.monIds.push_back(kinds[i]);
        wave.monCnts.push_back(groupSize);
        wave.spawnSpots.push_back(SpawnSpots[size_t(i) % std::size(SpawnSpots)]);
        wave.spawnRanges.push_back(SpotRange);
    }
    return wave;
}

}  // namespace

Reply<nTowerJoinReturn> Tower::Join(Call& call, const nIdLv& floor) {
    const nSystemData& tables = call.tables.Data();
    if (call.play().playUser->clearStage < tables.constData->towerOpenStage)
        return eErrorCode::NOT_MATCHED_STAGE;
    cTowerPlay& play = *call.play().playTower;
    const TowerFloors::NextFloor next = TowerFloors::FindNextFloor(*tables.sysTower, play.clearFloor);
    if (!next.row || floor.sid != next.area || floor.lv != next.floor) return eErrorCode::NOT_MATCHED_AREA;
    call.player().towerFloor = next.FloorNumber();
    ++play.joinCnt;

    const TowerFight& fight = call.tables.ServerData().towerFights.at(size_t(next.row->stageType));
    const dArea& stage = StageOf(call.tables, next);
    nTowerJoinReturn answer;
    for (const int id : next.row->mons) answer.monsters.push_back(MonsterOf(call.tables, id, stage, fight));
    for (int wave = 1; wave <= fight.waves; ++wave)
        answer.waves.push_back(WaveOf(wave, next.row->mons, fight.monsters));
    return answer;
}

Reply<nTowerResultReturn> Tower::HandleResult(Call& call, const nBattleResultRequest& report) {
    constexpr int cleared = 1, failed = 2;
    Player& player = call.player();
    cTowerPlay& play = *player.play.playTower;
    const TowerFloors::NextFloor next =
        TowerFloors::FindNextFloor(*call.tables.Data().sysTower, play.clearFloor);
    if (player.towerFloor != next.FloorNumber() || report.step != next.area || report.subStep != next.floor)
        return eErrorCode::UNABLE_REWARD;
    if (!IsLoadoutIndex(report.totalPreset) ||
        (report.battleResult != cleared && report.battleResult != failed))
        return eErrorCode::INVALID_DATA;
    player.towerFloor = 0;
    play.totalPreset = report.totalPreset;
    if (report.battleResult == cleared) {
        play.clearFloor = next.FloorNumber();
        ++play.clearCnt;
        Grant(player, std::vector{next.row->reward});
    }
    auto answer = MakeAnswer<nTowerResultReturn>(player);
    answer.playTower = play;
    return answer;
}
