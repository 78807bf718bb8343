#pragma once

#include "data/records/answers/player.h"
#include "data/records/answers/profile.h"
#include "data/records/player_info.h"
#include "data/records/profile.h"
#include "server/call.h"

// The player's name, icon, title and presets, and how others see it.
namespace Profile {

Reply<nNameChangeReturn> Rename(Call& call, const nIdStr& request);
// The game says that an icon or a title was earned, and is believed: it brings little, and comes once.
Reply<nIconGetReturn> ClaimIcon(Call& call, const nIdCnt& request);
Reply<nTitleGetReturn> ClaimTitle(Call& call, const nIdCnt& request);
Reply<nTitleGetReturn> WearIcon(Call& call, const nIdCnt& request);
Reply<nTitleGetReturn> WearTitle(Call& call, const nIdCnt& request);
Reply<nPlayPresetReturn> SavePreset(Call& call, const nPreset& request);
Reply<nPlayPresetReturn> RenamePreset(Call& call, const nPresetName& request);
Reply<nPlayerInfo> Other(Call& call, const nUserCode& request);

}  // namespace Profile
