#pragma once

#include <functional>

#include "engine/base/routine.h"
#include "store/families/preset_session.h"

class GameScreen;

// Starts a battle from its lobby. The player first chooses a loadout, with the one at `loadoutIndex`
// selected. The hero uses it while `fight` runs. Then he gets his former sets back, and the lobby opens
// again:
//
//     StartLobbyBattle(screen_, play->useTotalPreset, [this](int loadout) { return Fight(loadout); });
void StartLobbyBattle(GameScreen& lobby, int loadoutIndex, std::function<Routine(int loadoutIndex)> fight,
                      PresetSession::Skills skills = PresetSession::Skills::Switched);

// Closes the screens and unlock banners over the field, so that the battle can be seen.
void CloseScreensOverField();
