#pragma once

#include "store/families/presets.h"
#include "ui/screens/game_screen.h"

struct DungeonEntry;

// Runs a visit to a dungeon: the player chooses a loadout and fights level after level, but only one level if
// the dungeon needs no tickets. The server gets a report of each victory and defeat. Afterwards the stages
// continue. This screen shows nothing itself. Any screen starts a dungeon's next level through it:
//
//     Screens::Open("DungeonRun", {.number = int(eBattleType::AwakenDungeon)});
class DungeonRunScreen : public GameScreen {
public:
    std::string LockReason(const ScreenArguments& arguments) const override;

private:
    void Opened(const ScreenArguments& arguments) override;
    Routine Play(const DungeonEntry* dungeon, int loadout, SetChoice sets);
};
