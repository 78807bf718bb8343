#pragma once

#include <vector>

#include "data/records/dungeons.h"
#include "data/records/skills.h"

struct dTowerFloor {
    nReward reward;
    int stageType = 0;      // The kind of the fight, such as a swarm. The server has a table of them.
    std::vector<int> mons;  // The kinds of monsters, by their ids in dMonster.
    FIELDS(reward, stageType, mons)
};

// An area of the tower.
struct dTowerSys {
    int area = 0;
    int bgId = 0;
    std::vector<dTowerFloor> floors;
    FIELDS(area, bgId, floors)
};

// The player's state in the tower.
struct cTowerPlay {
    int clearFloor = 0;   // Area x 100 + floor.
    int totalPreset = 0;  // The loadout of the last fight.
    int joinCnt = 0;      // Fights so far.
    int clearCnt = 0;     // Victories so far.
    FIELDS(clearFloor, totalPreset, joinCnt, clearCnt)
};

// The monsters of a wave. The lists have an entry for each kind of monster.
struct dTowerWave {
    int wave = 0;  // Counts from 1.
    std::vector<int> monIds;
    std::vector<int> monCnts;
    std::vector<int> spawnSpots;     // Indexes in a grid of five by five spots, row by row from the top.
    std::vector<float> spawnRanges;  // How far from the spot the monsters may appear, in units.
    FIELDS(wave, monIds, monCnts, spawnSpots, spawnRanges)
};

// An effect that a monster of the tower has under a condition.
struct dTowerEfc {
    ePassiveType condType = ePassiveType::None;
    int condValue = 0;
    ePassiveEffect efcType = ePassiveEffect::None;
    int efcValue = 0;
    // How many seconds the effect lasts. From 999 on, it has no time limit. For Slow, this is how long each
    // attack of the monster slows the hero.
    int efcTime = 0;
    FIELDS(condType, condValue, efcType, efcValue, efcTime)
};

// A monster of the tower. `path`, `group` and `range` mean the same as in dMonster.
struct dTowerMon : nMon {
    std::string path;
    int group = 0;
    int range = 0;
    std::vector<dTowerEfc> efcs;
    FIELDS_AFTER(nMon, path, group, range, efcs)
};
