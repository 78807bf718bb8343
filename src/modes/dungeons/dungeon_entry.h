#pragma once

#include <span>
#include <string>

#include "data/records/answers/dungeons.h"
#include "data/records/battle_type.h"
#include "data/records/dungeons.h"
#include "data/records/endpoint.h"

// One of the seven dungeons with the player's state in it: a row of the table in dungeon_entry.cpp. Its
// battle is a row of battle/spawn/dungeons.cpp, its levels are in content/tables/dungeons.xml.
struct DungeonEntry {
    eBattleType type;
    const Endpoint<nDungeonTryInfo, nDungeonResultReturn>& endpoint;
    int ticketType = GoodsType::None;  // None for a trial, which can't be swept or repeated automatically.
    eEffectType bonusEffect = eEffectType::None;

    // The dungeons of the battle menu, in the order of its tabs.
    static std::span<const DungeonEntry> MenuDungeons();
    static const DungeonEntry* Of(eBattleType type);

    const dDungeonInfo& Row() const;
    const cPlayerDungeonInfo& State() const;
    int LevelCount() const { return int(Row().diffs.size()); }
    int NextLevel() const;  // Counts from 1. When all levels are won, it is LevelCount() + 1.
    bool IsTrial() const { return ticketType == GoodsType::None; }
    float Bonus() const;  // 0.2 adds 20 % to each reward.

    // Tell the player why he can't open, enter or sweep the dungeon. The text is empty if he can.
    std::string LockReason() const;
    std::string EnterRefusal() const;  // For its next level.
    std::string SweepRefusal() const;

    void SaveLoadout(int loadout) const;  // Selects this loadout at the next visit, too.

    // Reports for the server: a fight at the next level, or `count` sweeps, which win the last won level
    // again without a fight.
    nDungeonTryInfo MakeReport(bool won, int loadout) const;
    nDungeonTryInfo MakeSweepReport(int count) const;
    // Stores the answer to a report and returns the rewards.
    std::vector<nGoods> HandleAnswer(const nDungeonTryInfo& report, nDungeonResultReturn answer) const;
};
