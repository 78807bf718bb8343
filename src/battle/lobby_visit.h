#pragma once

#include <functional>

#include "engine/base/routine.h"
#include "store/families/preset_session.h"

class GameScreen;

// Goes from a lobby into its battle, and back. It asks the player for a full set and offers `fullSet` first.
// The hero borrows that set while `fight` runs. Afterwards he always wears his own sets again, and the lobby
// is back:
//
//     VisitBattle(screen_, play->useTotalPreset, [this](int set) { return Fight(set); });
void VisitBattle(GameScreen& lobby, int fullSet, std::function<Routine(int fullSet)> fight,
                 PresetSession::Skills skills = PresetSession::Skills::Switched);

void ShowField();  // every screen makes room for the battle that has begun
