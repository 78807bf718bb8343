#pragma once

#include "store/families/presets.h"
#include "ui/screens/game_screen.h"

struct DungeonEntry;

// A visit to a dungeon, from the choice of sets over its levels and their reports back to the stages. It
// shows nothing itself and never stays open. Any screen begins a dungeon's next level through it:
//
//     Screens::Open("DungeonRun", {.number = int(eBattleType::AwakenDungeon)});
class DungeonRun : public GameScreen {
public:
    std::string LockedText(const Opening& opening) const override;

private:
    void Opened(const Opening& opening) override;
    Routine Play(const DungeonEntry* dungeon, int fullSet, SetChoice sets);
};
