#pragma once

#include <span>
#include <string>

#include "data/records/answers/dungeons.h"
#include "data/records/battle_type.h"
#include "data/records/dungeons.h"
#include "data/records/endpoint.h"

// One of the seven dungeons as the player stands with it: a row of the table in dungeon_entry.cpp. Its battle
// is a row of battle/spawn/dungeons.cpp, its levels are in content/tables/dungeons.xml.
struct DungeonEntry {
    eBattleType type;
    const Endpoint<nDungeonTryInfo, nDungeonResultReturn>& path;
    int ticket = GoodsType::None;  // a trial needs none: it is never swept, and never goes on by itself
    eEffectType bonus = eEffectType::None;

    static std::span<const DungeonEntry> OfMenu();  // in the order of its tabs
    static const DungeonEntry* Of(eBattleType type);

    const dDungeonInfo& Row() const;
    const cPlayerDungeonInfo& Progress() const;
    int Levels() const { return int(Row().diffs.size()); }
    int NextLevel() const;  // one beyond the last when all are won
    bool IsTrial() const { return ticket == GoodsType::None; }
    float Bonus() const;            // 0.2 is 20 % more of each reward
    bool PaysWhatIsNeeded() const;  // masks and robots are complete one day, and take nothing any more

    // What a player is told; empty where nothing stands in the way.
    std::string WhyClosed() const;
    std::string WhyNotEntered() const;  // at its next level
    std::string WhyNotSwept() const;

    void RememberSet(int fullSet) const;  // which it is entered with, and offers at the next visit

    // The reports of its next level, and of sweeps of the last one that was won.
    nDungeonTryInfo Played(bool won, int fullSet) const;
    nDungeonTryInfo Swept(int count) const;
    // Takes the answer to one into the store; what was won is answered.
    std::vector<nGoods> Take(const nDungeonTryInfo& report, nDungeonResultReturn answer) const;
};
