#pragma once

#include "battle/battle_mode.h"
#include "battle/dungeon_stat.h"
#include "battle/spawn_order.h"
#include "data/records/battle_type.h"

class MonsterField;

// The dungeon that was chosen, as its battle needs it: the screen that began it, and what waits inside.
class ChosenDungeon {
public:
    virtual ~ChosenDungeon() = default;

    virtual int GetDungeonBg() = 0;
    virtual void ActiveDugeonObject(eBattleType kind, bool on) = 0;  // what stands on its field
    virtual void OnOffBtnDungeonOut(bool on) = 0;                    // the way out
    virtual bool GoesOn() = 0;                                       // into its next level, by itself
    virtual void GetSuccessOrFail(bool success) = 0;

    virtual void InitMonDungeon(MonsterField& monsters) = 0;  // its figures
    virtual void SummonMonDungeon(const DungeonStat& stat, int wave, SpawnOrders& orders) = 0;
    virtual void CheckDgGimmick() {}  // somebody has fallen
};

// A resource dungeon: waves against the clock, and back to the stages.
class DungeonMode : public BattleMode {
public:
    using BattleMode::BattleMode;

    void SetBattleTypeDungeon(eBattleType type, ChosenDungeon& dungeon);
    void DungeonStart(int level);

    void OneSecond(int left) override;
    void Prepare() override;
    void SummonWave() override;
    void ShowWave() override;
    void EnemyDied(Rank cls, int monsterId, Vec3 position) override;
    void Won() override;
    void Lost() override;

private:
    void SetDungeonSetting(bool starting);

    eBattleType type_ = eBattleType::GoldDungeon;
    int level_ = 1;
    ChosenDungeon* dungeon_ = nullptr;
};
