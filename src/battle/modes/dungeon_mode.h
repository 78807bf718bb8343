#pragma once

#include <vector>

#include "battle/modes/side_mode.h"
#include "data/records/battle_type.h"

class DungeonWaves;
struct DungeonKind;
struct nGoods;

// One level of a dungeon: waves against the clock. The screen that began it gets the result as soon as the
// fight ends. After a defeat the stages go on by themselves. After a victory the battle waits until that
// screen leaves it or begins the next level.
class DungeonMode : public SideMode {
public:
    DungeonMode(Battle& battle, eBattleType dungeon, int level);

    // Opens the window for a won level of the Trial of Awakening. The hero's new awakening has the same
    // number.
    void ShowAwakening();

    BattleSetup Setup() const override;
    void OnBegin() override;
    void SetUpEnemies() override;
    void SendWave() override;
    void OnEnemyDied(const Fighter& enemy) override;
    void OnWon() override;
    void OnLost() override;

private:
    DungeonWaves Waves() const;

    const DungeonKind& dungeon_;
    int level_;
    int sleepingBossSlot_ = -1;  // Slot of a boss that sleeps until the others are dead, or -1.
};
