#pragma once

#include <array>
#include <vector>

#include "data/records/common_records.h"
#include "data/records/goods.h"

// The kinds of cards in Horde Night.
enum class eSelectionKinds {
    None = 0,
    ActiveSkill = 1,
    PassiveSkill = 2,
    Maps = 3,
    buff = 11,
    debuff = 12,
    dmgObject = 13,  // Missiles and thunder.
    Utility = 14
};

// The effects of cards.
enum class eSelection {
    None = 0,
    DamInc = 1,  // Without effect.
    DefInc = 2,  // Without effect.
    CrtInc = 3,
    CrtDmgInc = 4,
    MovInc = 5,
    SpdInc = 6,
    PierceInc = 7,
    NormalAtkInc = 8,
    SkillDmgInc = 9,
    NormalAtkTarget = 10,
    Heal = 15,
    Shield = 16,
    TimeStop = 17,
    ResetCool = 18,
    SlowEnemy = 19,
    Slot1CoolDec = 20,
    Slot2CoolDec = 21,
    Slot3CoolDec = 22,
    Slot4CoolDec = 23,
    Slot5CoolDec = 24,
    Slot6CoolDec = 25,
    Slot1DmgInc = 30,
    Slot2DmgInc = 31,
    Slot3DmgInc = 32,
    Slot4DmgInc = 33,
    Slot5DmgInc = 34,
    Slot6DmgInc = 35,
    DmgPer = 50,  // The hero loses a part of his health.
    MonAtkInc = 71,
    MonDefInc = 72,
    MonMovInc = 73,
    MonSpdInc = 74,
    MonPierceInc = 75,
    MonDecDmgInc = 76,  // Monsters take less damage.
    Missile = 90,
    DoubleTab = 91,        // Without effect.
    NormalDoubleTab = 92,  // Thunder follows each basic attack.
    addSelectChance = 100  // The cards can be redrawn more often.
};

// The player's state in Horde Night.
struct cHordeNight {
    DateTime refreshAt;  // Not used.
    int joinCnt = 0;     // The remaining entries of today.
    int bestRank = 0;    // The best grade, from 1.
    int bestKillCnt = 0;
    int grd = 0;             // The coins of Horde Night.
    int useTotalPreset = 0;  // The index of the chosen loadout.
    FIELDS(joinCnt, bestRank, bestKillCnt, grd, useTotalPreset)

    static cHordeNight BuiltIn() { return {.joinCnt = 1}; }
};

// A set of six potions.
struct cHordeNightEnhance {
    int potionType = 0;                      // dConst::EquipType or SaveType.
    std::array<std::vector<int>, 6> potion;  // Paths of cells on the potion board. An empty step is -1.
    FIELDS(potionType, (potion, "potion#"))

    cHordeNightEnhance() : cHordeNightEnhance(0) {}
    explicit cHordeNightEnhance(int type) : potionType(type) {
        // Six steps are only the default. Paths from the server have dConst::hordeNightEnhanceChance steps.
        for (auto& path : potion) path.assign(6, -1);
    }
    static cHordeNightEnhance BuiltIn(int type) { return cHordeNightEnhance(type); }
};

// A level that the hero reaches in a run. It brings a choice of cards.
struct dHordeNightLevels {
    int level = 0;
    int count = 0;  // The kills that lead from the previous level to this one.
    eSelectionKinds selectionType = eSelectionKinds::None;  // The kind of these cards.
    FIELDS(level, count, selectionType)
};

// A card that is offered in a run.
struct HordeNightSelection {
    eSelectionKinds kind = eSelectionKinds::None;
    eSelection effect = eSelection::None;
    // A skill's id, a map's number or a rate in millionths. TimeStop has seconds. DefInc, MonDefInc,
    // NormalAtkTarget and addSelectChance have plain amounts.
    int effectValue = 0;
    int weight = 0;
    bool isUnique = false;  // Can be selected once in a run.
    FIELDS(kind, effect, effectValue, weight, isUnique)
};

// A group of monsters that appears on a map.
struct dHordeNightArea {
    int sid = 0;        // The map, from 1.
    int spawnTime = 0;  // Ten-thousandths of a second since the run began.
    int monsterCount = 0;
    int monsterKinds = 0;  // The monster's id.
    // The side from which they come: 1 is the right of map 2 or the top of map 3, 2 is the opposite side, and
    // 0 is either one. Map 1 ignores it.
    int respawnPoint = 0;
    int respawnOffset = 0;  // Units by which the monsters are spread.
    bool isSpawn = false;   // Not used.
    BigInt hp;
    BigInt atk;
    BigInt def;
    int pierce = 0;  // Pierce and both speeds are in millionths.
    int mov = 0;
    int spd = 0;
    FIELDS(sid, spawnTime, monsterCount, monsterKinds, respawnPoint, respawnOffset, isSpawn, hp, atk, def,
           pierce, mov, spd)
};

// The bonuses of potions at one level, for six effects. The "Enhanced" value is used if the effect and the
// potion have the same number: the first effect in the first potion, and so on.
struct dHordeNightEnhance {
    int atk = 0;
    int atkEnhanced = 0;
    int hp = 0;
    int hpEnhanced = 0;
    int def = 0;
    int defEnhanced = 0;
    int normalAtk = 0;
    int normalAtkEnhanced = 0;
    int activeLv = 0;
    int activeLvEnhanced = 0;
    int passiveLv = 0;
    int passiveLvEnhanced = 0;
    FIELDS(atk, atkEnhanced, hp, hpEnhanced, def, defEnhanced, normalAtk, normalAtkEnhanced, activeLv,
           activeLvEnhanced, passiveLv, passiveLvEnhanced)
};

// The reward for a grade in Horde Night, and the most kills that the grade stands for.
struct HordeNightRew {
    int killCount = 0;
    std::vector<nReward> rewards;
    FIELDS(killCount, rewards)
};

struct RequestHNResult {
    int totalPreset = 0;
    int killCnt = 0;
    int rank = 0;  // The grade, from 1.
    FIELDS(totalPreset, killCnt, rank)
};

struct RequestHNBonus {
    int killCnt = 0;
    int rank = 0;
    int bonusType = 0;  // 0 buys half of the night's coins once more, and 1 all of them.
    FIELDS(killCnt, rank, bonusType)
};

struct nPotionRequest {
    int sid = 0;   // The potion, from 1.
    int cnt = 0;   // Used by BrewPotion: the index of the first empty step.
    int cell = 0;  // Used by BrewPotion: the cell for this step.
    FIELDS(sid, cnt, cell)
};

// A potion's effect and its level.
struct PotionStat {
    eEffectType effect = eEffectType::None;
    int ilevel = 0;
};

// A wave of monsters in Horde Night. NightWaves calls it a section.
struct HordeNightWaveInfo {
    std::vector<int> Waves;           // Indexes of dHordeNightArea rows.
    OrderedMap<int, int> dWaveCount;  // Monster id -> count
};
