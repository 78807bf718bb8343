#pragma once

#include <functional>

#include "engine/base/routine.h"
#include "store/families/preset_session.h"

class GameScreen;

// From a lobby into its battle, and back. The player is asked for a full set, of which `fullSet` is offered
// first, and the hero borrows it for all that `fight` does. However that ends, he wears his own sets again
// and the lobby is back:
//
//     VisitBattle(screen_, play->useTotalPreset, [this](int set) { return Fight(set); });
void VisitBattle(GameScreen& lobby, int fullSet, std::function<Routine(int fullSet)> fight,
                 PresetSession::Skills skills = PresetSession::Skills::Switched);

void ShowField();  // every screen makes room for the battle that has begun
