#pragma once

#include <vector>

#include "engine/base/fields.h"

// What a skill does to the enemies that it hits.
enum class eSkillDebuff {
    None = 0,
    DecMove = 1,
    DamageSec = 2,
    Stun = 3,
    Push = 4,
    Pull = 5,
    DecSpd = 6,    // Not used.
    DecAtk = 7,    // Not used.
    incHitDmg = 8  // The enemies take more damage.
};

// What an active skill gains by an awakening.
enum class eActiveType {
    None = 0,
    AddValue = 2,  // Not used.
    MultiValue = 3,
    DecCooltime = 4,
    AddUseCount = 10,  // Repeats the skill's steps more often in each cast.
    AddRange = 11,     // Enlarges the areas and shots of the skill.
    DecAtkInterval = 12,
    AddTarget = 13,    // Lets the skill's bombs hop to more enemies.
    AddUseRange = 14,  // Lets the skill be cast from farther away.
    DecMove = 20,
    DamageSec = 21,
    Stun = 22,
    Push = 23,
    Pull = 24,
    DecSpd = 25,  // Not used.
    DecAtk = 26,  // Not used.
    IncHitDmg = 27,
    addDebuffValue = 30,
    decDebuffInterval = 31,
    AllCrt = 41,
    ThunderB = 50,  // Adds thunder to the skill's hits.
    ThunderP = 51,  // Adds great thunder.
    StunRock = 52,  // Adds thunder that stuns.
    SummonAtk = 60,
    SummonCrtRate = 61,
    SummonCrtDam = 62,
    SummonPierce = 63,
    SummonMov = 64,
    SummonCooltime = 65,
    SummonRange = 66,
    SummonDmg = 67,
    SummonTime = 68,
    SummonAtkAdd = 69,
    MoreSummon = 70,
    SummonCrtDamMulti = 71,
    SummonCure = 80,  // Summoned fighters that heal the hero also end his slows, stuns and burns.
    SummonHeal = 81,  // The attacks of summoned fighters also heal their own side.
    incAtk = 100,
    incDef = 101,
    incCrt = 102,
    incCrtDam = 103,
    incPierce = 104,
    incMove = 105,
    incSpd = 106,
    incSkillDmg = 107,
    incNAtkDmg = 108,
    setShield = 110,
    addNormalAttack = 120,
    addNormalAttackDmg = 121,
    decCooltimePer20 = 130,  // A chance that a cast shortens its cooldown by 20 percent.
    decCooltimePer30 = 131,
    decCooltimePer50 = 132,
    attackDecCooltime = 135
};

// What triggers an effect of a passive skill or of a monster in the tower: a condition (below 100) or a
// number of events.
enum class ePassiveType {
    None = 0,
    HpLess = 10,
    HpMore = 11,
    UseSkillCntMore = 12,
    UseSkillCntLess = 13,
    enableShield = 14,
    TimeMore = 15,
    TimeLess = 16,  // Not used.
    enableSummon = 17,
    HitCount = 100,  // Hits that the hero takes.
    AtkCount = 101,  // Not used.
    UseSkillCount = 103,
    NormalAtkCount = 106,
    SummonCnt = 107,  // Not used.
    Position = 200    // Not used.
};

// The effects of passive skills and of monsters in the tower. The damage of thunder and lasers depends on the
// last skill if their name ends with S, and otherwise on the basic attack.
enum class ePassiveEffect {
    None = 0,
    Atk = 100,
    Hp = 101,
    Def = 102,
    Pierce = 103,
    AtkSpd = 104,
    MovSpd = 105,
    CrtRate = 106,
    CrtDmg = 107,
    SkillDmg = 108,
    NormalAtk = 110,
    NormalCrtDmg = 111,
    AtkRange = 112,
    DecDmg = 113,
    SkillCrt = 114,
    DetRange = 115,
    GoldRate = 300,
    ExpRate = 301,
    DGSkip = 350,       // Raises the rewards of dungeons.
    EffectMulti = 400,  // Multiplies other effects of the same skill.
    Heal = 500,
    Shield = 501,
    AtkAdd = 700,  // Raises the damage of the next basic attack.
    NormalAtkAdd = 701,
    NormalAtkAddDmg = 702,
    NormalAtkTarget = 703,
    ThunderForward = 710,
    ThunderAround = 711,
    ThunderTarget = 712,
    ShotBullet = 715,  // Not used.
    ThunderForwardS = 720,
    ThunderAroundS = 721,
    ThunderTargetS = 722,
    LaserForward = 730,
    LaserTarget = 731,
    LaserForwardS = 740,
    LaserTargetS = 741,
    DmgSec = 800,
    Knockback = 801,  // Not used.
    Slow = 802,
    SummonAtk = 900,
    SummonCrtRate = 901,
    SummonCrtDam = 902,
    SummonMov = 903,
    SummonCooltime = 904,
    SummonRange = 905,
    SummonDmg = 906,
    SummonPierce = 907,
    SummonTime = 910,
    SummonAtkAdd = 911,
    SummonAtkDouble = 912,
    MoreSummon = 920,
    AtkSpdLimit = 1000,  // Removes the limit of the attack speed.
    Immortal = 1001,
    DmgOne = 1002,  // Each hit costs the monster one point of health.
    RunAway = 1003
};

// An active skill.
struct dSkillActive {
    int id = 0;
    int rarity = 0;
    int coolTime = 0;  // Seconds.
    // The hits of one use on a single enemy, without awakenings. Only the formulas of the table use it.
    int hits = 1;
    // The damage of a hit, in millionths of the hero's attack, or the value of a buff or of healing.
    int64_t atkValue = 0;
    int64_t atkValueInc = 0;
    eSkillDebuff debuffType = eSkillDebuff::None;
    int debuffValue = 0;  // In millionths: the seconds of a stun, the force of a push, otherwise a rate.
    int debuffValueInc = 0;
    float debuffTime = 0;  // Seconds that all debuffs but a stun last, also those of awakenings.
    eActiveType awakenType1 = eActiveType::None;  // Gained at the awakening level dConst::FirstAwaken.
    int awakenValue1 = 0;
    eActiveType awakenType2 = eActiveType::None;  // Gained at dConst::SecondAwaken.
    int awakenValue2 = 0;
    int buyingCnt = 0;  // The price of the first level-up, in skill stones.
    int buyingCntInc = 0;
    int maxAwaken = 0;  // Not used: the rows of dSkillAwaken are the steps.
    FIELDS(id, rarity, coolTime, hits, atkValue, atkValueInc, debuffType, debuffValue, debuffValueInc,
           debuffTime, awakenType1, awakenValue1, awakenType2, awakenValue2, buyingCnt, buyingCntInc,
           maxAwaken)

    static std::vector<dSkillActive> BuiltIn();
};

// A step of the awakening of skills of one rarity.
struct dSkillAwaken {
    int lv = 0;
    int rarity = 0;
    int maxLv = 0;
    int buyingCnt = 0;  // The spare copies that the next step costs.
    FIELDS(lv, rarity, maxLv, buyingCnt)
};

// The player's state of a skill.
struct cSkill {
    cSkill() = default;
    cSkill(int id, bool isOwned) : sid(id), level(1), have(isOwned), awakenLevel(1) {}

    int sid = 0;
    int level = 0;
    bool have = false;
    int haveCnt = 0;  // Spare copies.
    int awakenLevel = 0;
    FIELDS(sid, level, have, haveCnt, awakenLevel)
};

// An effect of a passive skill.
struct PassiveEffect {
    int sid = 0;          // The id of the skill.
    int awakenGrade = 0;  // 1 from the start, 2 and 3 after the awakenings.
    ePassiveType passiveType = ePassiveType::None;
    int typeValue = 0;  // A rate, a number or seconds, as `passiveType` needs it.
    ePassiveEffect passiveEffect = ePassiveEffect::None;
    int effectValue = 0;
    int effectValueInc = 0;
    int cooltime = 0;    // Seconds.
    int duration = 0;    // Seconds. If it is 0 or less, the effect has no time limit.
    bool loop = false;   // Starts again after each cooldown until a minute has passed.
    int stackLimit = 0;  // The highest number of triggers that the battle shows.
    // These three travel with the row, but neither they nor Init() are used. Battles keep their state in
    // combat/passives.
    int condCount = 0;
    bool isActive = false;
    bool isStart = false;
    FIELDS(sid, awakenGrade, passiveType, typeValue, passiveEffect, effectValue, effectValueInc, cooltime,
           duration, loop, stackLimit, condCount, isActive, isStart)

    void Init() {
        condCount = 0;
        isActive = isStart = false;
    }
    static std::vector<PassiveEffect> BuiltIn();  // Not used.
};

// A passive skill. The store adds its effects to the three lists.
struct dSkillPassive {
    int id = 0;
    int rarity = 0;
    int buyingCnt = 0;
    int buyingCntInc = 0;
    int maxAwakenLv = 0;  // Not used, and neither is the next one: dSkillAwaken has the steps.
    int buyingAwakenCnt = 0;
    std::vector<PassiveEffect> NormalEffect;
    std::vector<PassiveEffect> FirstAwaken;
    std::vector<PassiveEffect> SecondAwaken;
    FIELDS(id, rarity, buyingCnt, buyingCntInc, maxAwakenLv, buyingAwakenCnt, NormalEffect, FirstAwaken,
           SecondAwaken)

    void setEffect(int grade, const PassiveEffect& effect);
    static std::vector<dSkillPassive> BuiltIn();  // Not used.
};
