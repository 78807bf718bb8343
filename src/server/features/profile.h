#pragma once

#include "data/records/player_info.h"
#include "server/call.h"

// The player's name and presets, and how others see it.
namespace Profile {

Reply<nNameChangeReturn> Rename(Call& call, const nIdStr& request);
Reply<nPlayPresetReturn> SavePreset(Call& call, const nPreset& request);
Reply<nPlayPresetReturn> RenamePreset(Call& call, const nPresetName& request);
Reply<nPlayerInfo> Other(Call& call, const nUserCode& request);

}  // namespace Profile
