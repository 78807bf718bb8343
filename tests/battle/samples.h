#pragma once

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "battle/hero_stats.h"
#include "battle/modes/arcade_mode.h"
#include "battle/modes/duel_mode.h"
#include "battle/modes/dungeon_mode.h"
#include "battle/modes/night_mode.h"
#include "battle/modes/raid_mode.h"
#include "battle/modes/tower_mode.h"
#include "data/records/answers/tower.h"
#include "store/families/arcade.h"
#include "store/families/arena.h"

// What the server sends before duels, the arcade and the tower, and one function that begins any side battle.
namespace Samples {

// Returns an opponent with `strength` times the attack and health of the player's hero.
inline dPvpSpec Opponent(int strength = 1) {
    const BaseStats hero = CalculateHeroStats();
    return {.weaponView = 2,
            .costumeView = 3,
            .decDmg = 50'000,
            .pierce = 100'000,
            .speed = hero.attackSpeed,
            .move = hero.moveSpeed,
            .criticalRate = 300'000,
            .damageFinal = 1'000'000,
            .summonDamage = 1'000'000,
            .charAtk = hero.attack * strength,
            .charHp = hero.health * strength,
            .charDef = 500,
            .skillPreset = {-1, -1, -1, -1, -1, -1},
            .itier = 1};
}

inline dArcadeSys Season() {
    return {.bgId1 = 31, .bgId2 = 32, .monId = 20, .timeOut = 30, .def = 500};
}

inline dTowerMon TowerMonster(int id, std::vector<dTowerEfc> effects = {}) {
    return {{.id = id,
             .monHp = 30,
             .monAtk = 1,
             .atkSpeed = 1'000'000,
             .movSpeed = 350'000,
             .detRange = 100'000'000},
            std::to_string(id),  // The path of its figure.
            int(eMonsterType::SmallMonster),
            3,  // Its attack range.
            std::move(effects)};
}

// Wave 2 also asks for the monster 99, which isn't among the floor's monsters. Spot 12 is the middle of
// a grid of five by five, and 11 and 13 are beside it.
inline nTowerJoinReturn Floor() {
    return {
        .waves =
            {{.wave = 1, .monIds = {11, 12}, .monCnts = {3, 0}, .spawnSpots = {12, 0}, .spawnRanges = {2, 0}},
             {.wave = 2,
              .monIds = {11, 12, 99},
              .monCnts = {2, 2, 5},
              .spawnSpots = {11, 13, 0},
              .spawnRanges = {1, 1, 1}}},
        .monsters = {TowerMonster(11), TowerMonster(12)}};
}

inline dPvpSpec SkilledOpponent() {
    dPvpSpec opponent = Opponent();
    opponent.skillPreset = {1, 7, 19, -1, 1, -1};  // Four slots for active skills, then two for passive ones.
    opponent.skillDamage = 1'000'000;
    opponent.skillLv = {1, 1, 1, 0, 1, 0};
    opponent.skillCool = {3, 4, 5, 0};
    return opponent;
}

// Begins the tower's first floor.
inline BattleRun<TowerMode> BeginTower(nTowerJoinReturn floor = Floor()) {
    return BattleManager::Begin<TowerMode>(0, 0, std::move(floor));
}

// All kinds of side battles.
constexpr eBattleType Kinds[] = {eBattleType::GoldDungeon,   eBattleType::EnhanceStoneDungeon,
                                 eBattleType::PetDungeon,    eBattleType::AwakenStoneDungeon,
                                 eBattleType::AwakenDungeon, eBattleType::RobotDungeon,
                                 eBattleType::RelicDungeon,  eBattleType::Pvp,
                                 eBattleType::Sos,           eBattleType::Arcade,
                                 eBattleType::HordeNight,    eBattleType::Tower};

// Begins a battle of that kind. A night that offers cards goes on at once, without one.
inline BattleRun<SideMode> Begin(eBattleType kind) {
    switch (kind) {
        case eBattleType::Pvp: return BattleManager::Begin<DuelMode>(SkilledOpponent());
        case eBattleType::Sos: return BattleManager::Begin<RaidMode>();
        case eBattleType::Arcade:
            DataHandler::LoadArcadeTable(Season());
            return BattleManager::Begin<ArcadeMode>();
        case eBattleType::Tower: return BeginTower();
        case eBattleType::HordeNight: {
            auto run = BattleManager::Begin<NightMode>([](eSelectionKinds) {
                static_cast<NightMode&>(BattleManager::CurrentBattle().Mode()).Resume();
            });
            run->EnterMap(1);
            return run;
        }
        default: return BattleManager::Begin<DungeonMode>(kind, 1);
    }
}

}  // namespace Samples
