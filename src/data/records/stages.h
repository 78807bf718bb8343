#pragma once

#include <vector>

#include "engine/base/fields.h"

// A stage. The table has fifty rows for each of the first areas. All later stages use its last row.
struct dArea {
    int id = 0;  // 310 for stage 3-10.
    int bgId = 0;
    std::vector<int> monsterNormal;
    std::vector<int> monsterEpic;
    std::vector<int> monsterBoss;
    BigInt hp;
    BigInt atk;
    BigInt def;
    int pierce = 0;
    int normalBox = 0;  // The boxes that the stage may drop. 0 is no box.
    int normalBoxCnt = 0;
    int gearBox = 0;
    int gearBoxCnt = 0;
    int accBox = 0;
    int accBoxCnt = 0;
    int petBox = 0;
    int petBoxCnt = 0;
    BigInt gold;  // The rewards for winning the stage.
    BigInt exp;
    int wave = 0;  // The number of waves.
    FIELDS(id, bgId, monsterNormal, monsterEpic, monsterBoss, hp, atk, def, pierce, normalBox, normalBoxCnt,
           gearBox, gearBoxCnt, accBox, accBoxCnt, petBox, petBoxCnt, gold, exp, wave)

    static std::vector<dArea> BuiltIn();
};

// Not used.
struct dAreaReward {
    int id = 0;
    int rewardType = 0;
    int rewardId = 0;
    int rewardCnt = 0;
    int rewardProp = 0;
    FIELDS(id, rewardType, rewardId, rewardCnt, rewardProp)
};

struct nStageRequest {
    int curStage = 0;
    int clearStage = 0;
    bool isClear = false;
    FIELDS(curStage, clearStage, isClear)
};

// A kind of monster.
struct dMonster {
    int id = 0;
    std::string path;  // The name of its skeleton.
    int range = 0;     // The reach of its attacks, in units.
    int atkSpeed = 0;  // 1000000 is the normal speed of its attack animation.
    int movSpeed = 0;  // 100000 is one unit a second.
    int detRange = 0;  // The distance at which it notices the hero, in millionths of a unit.
    int group = 0;     // Its size, an eMonsterType.
    FIELDS(id, path, range, atkSpeed, movSpeed, detRange, group)

    static std::vector<dMonster> BuiltIn();
};

// The sizes of enemies.
enum class eMonsterType {
    Invisible = -1,
    None = 0,
    SmallMonster = 1,
    MediumMonster = 2,
    BigMonster = 3,
    SmallObject = 11,
    MediumObject = 12,
    BigObject = 13
};

// The particles of a background.
enum class eBgEffect {
    None = -1,
    BubbleWhite = 1,
    BubbleBlue = 4,
    LeafGreen = 13,
    LeafPink = 16,
    LightYellow = 25,
    RainWhite = 31,
    WaveWhite = 41
};

// A background and its light.
struct dBg {
    int id = 0;
    std::string path;
    std::vector<int> globalLight;  // Red, green, blue and alpha, from 0 to 255.
    int intensity = 0;             // The strength of globalLight, in ten-thousandths.
    std::vector<int> charLight;    // Not used.
    eBgEffect bgEffect = eBgEffect::None;
    FIELDS(id, path, globalLight, intensity, charLight, bgEffect)

    static std::vector<dBg> BuiltInBg();
};

// The ids of the music table.
enum class BGM {
    intro = 1,
    stage = 2,
    goldDg = 3,
    enhanceDg = 4,
    petDg = 5,
    awakenStoneDg = 6,
    awakenDg = 7,
    robot = 8,
    relic = 9,
    pvp = 10,
    arcade = 11
};

struct dBgm {
    int id = 0;
    std::string path;
    FIELDS(id, path)

    static std::vector<dBgm> BuiltInBgm();
};
