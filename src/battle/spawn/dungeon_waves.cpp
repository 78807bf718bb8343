/*
 * Turns one level of a dungeon into orders for monsters. TroopOf asks the dungeon's kind for the
 * roles of a wave, MakeOrder gives a role its monster, strength and slots, and Orders adds
 * positions from the kind's formation. MonsterKinds and RequiredPower go through the same troops
 * and orders, so they agree with what appears. The class keeps references to the kind and the row,
 * which must outlive it. Waves and levels count from 1.
 */
#include "battle/spawn/dungeon_waves.h"

#include <algorithm>
#include <set>

#include "combat/hit.h"
#include "data/records/dungeons.h"
#include "engine/base/random.h"
#include "store/derived/strength.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace {

constexpr float Jitter = 0.7f;  // Units by which a monster's x and y may differ from its spot.

// The monster that a dungeon has for a role, its slots, and what makes it stronger.
struct DungeonMonster {
    std::vector<int> dDungeonInfo::* ids;
    size_t index;
    SlotRange slots;
    // If null, the level's strength is used unchanged.
    MonsterStrength (MonsterStrength::*applyRank)() const = nullptr;
};

DungeonMonster MonsterOf(Role role) {
    switch (role) {
        case Role::Elite: return {&dDungeonInfo::monsterEpic, 0, EliteSlots, &MonsterStrength::AsElite};
        case Role::Boss: return {&dDungeonInfo::monsterBoss, 0, BossSlot, &MonsterStrength::AsBoss};
        case Role::Giant: return {&dDungeonInfo::monsterNormal, 0, BossSlot};
        case Role::Robot: return {&dDungeonInfo::monsterNormal, 0, BossSlot, &MonsterStrength::AsBoss};
        // The common roles have the values 0 to 4, which serve both as index into the list and as
        // part of the slots: Common3 is the third monster and uses the third fifth. Reordering the
        // enum would break this.
        default: return {&dDungeonInfo::monsterNormal, size_t(role), CommonSlots.Part(int(role), 5)};
    }
}

}  // namespace

DungeonWaves::DungeonWaves(const DungeonKind& kind, const dDungeonInfo& info, int level)
    : kind_(kind), info_(info), level_(level) {}

Troop DungeonWaves::TroopOf(int wave) const {
    return kind_.troop({.number = wave, .isLast = wave >= info_.wave, .level = level_});
}

SpawnOrder DungeonWaves::MakeOrder(Role role, int wave) const {
    const nMon& level = RowOf(info_.diffs, level_ - 1, "dungeon level");
    const DungeonMonster monster = MonsterOf(role);
    MonsterStrength strength{level.monAtk, level.monHp, level.monDef, level.pierce};
    // The first wave already gets one increase: with health 1000 and an increase of 50, wave 3 has
    // 1150. This comes before the rank, so that the rank's factor would apply to the increase too.
    if (kind_.wavesGetHarder) strength.health += BigInt(level.hpInc) * wave;
    if (monster.applyRank) strength = (strength.*monster.applyRank)();

    SpawnOrder order = MakeSpawnOrder(MonsterAt(info_.*monster.ids, monster.index), strength, monster.slots);
    // The level's values are rates that scale those of the monster's row. A rate equal to FullRate
    // changes nothing.
    order.baseStats.moveSpeed *= float(level.movSpeed) / FullRate;
    order.baseStats.attackSpeed *= float(level.atkSpeed) / FullRate;
    order.baseStats.sight *= float(level.detRange) / FullRate;
    return order;
}

// Returns the power of a hero who kills the waves in time and survives their hits. His attack is a fraction
// of their total health, and his health is enough for a number of hits. Skills hit a whole troop at once, so
// the health of a small troop counts a third more.
BigInt DungeonWaves::RequiredPower() const {
    constexpr int hitsToKill = 128, hitsToSurvive = 18;
    constexpr size_t smallTroop = 3;
    BigInt health, attack;
    for (int wave = 1; wave <= info_.wave; ++wave) {
        const Troop troop = TroopOf(wave);
        for (const Role role : troop) {
            const BaseStats monster = MakeOrder(role, wave).baseStats;
            // Multiplying first matters in whole numbers: 1000 becomes 4000 and then 1333, whereas
            // 4 / 3 alone would be 1.
            health += troop.size() <= smallTroop ? monster.health * 4 / 3 : monster.health;
            attack = std::max(attack, monster.attack);
        }
    }
    return DataHandler::CalcBattlePower(health / hitsToKill, attack * hitsToSurvive);
}

BigInt SuggestedPower(eBattleType dungeon, int level) {
    const dDungeonInfo* info = DataHandler::GetDungeonRow(dungeon);
    // The level is checked first because MakeOrder reads the row at level - 1.
    if (!info || !DungeonRules::FindLevel(*info, level)) return {};
    return DataHandler::GetSuggestedPower(DungeonWaves(DungeonKindOf(dungeon), *info, level).RequiredPower());
}

SpawnOrders DungeonWaves::MonsterKinds() const {
    std::set<Role> roles;
    for (int wave = 1; wave <= info_.wave; ++wave)
        for (Role role : TroopOf(wave)) roles.insert(role);
    SpawnOrders kinds;
    // Where waves get harder, these orders have the health of wave 1, even for a role that first
    // appears later.
    for (Role role : roles) kinds.push_back(MakeOrder(role, 1));
    return kinds;
}

SpawnOrders DungeonWaves::Orders(int wave, Vec2 hero, Random& random) const {
    const Rect& ground = kind_.battle.ground;
    Formation formation = kind_.formation(wave, hero, random);
    SpawnOrders orders;
    for (Role role : TroopOf(wave)) {
        // Each spot is used once, so a troop larger than the formation loses the monsters at its
        // end.
        if (formation.spots.empty()) break;
        const auto spot = formation.spots.begin() + random.Int(0, int(formation.spots.size()));
        SpawnOrder& order = orders.emplace_back(MakeOrder(role, wave));
        order.position = formation.centers[size_t(random.Int(0, 2))] + *spot;
        order.position += Vec2{random.Float(-Jitter, Jitter), random.Float(-Jitter, Jitter)};
        // Clamping follows the jitter, which could otherwise push a monster off the ground.
        order.position = {std::clamp(order.position.x, ground.x, ground.Right()),
                          std::clamp(order.position.y, ground.y, ground.Top())};
        formation.spots.erase(spot);
        // Boss, Giant and Robot come last in the enum and pass this check. Their fixed position,
        // if there is one, replaces the random one without jitter or clamping.
        if (role < Role::Boss) continue;
        order.position = kind_.bossPosition.value_or(order.position);
        order.asleep = kind_.bossSleeps;
    }
    return orders;
}
