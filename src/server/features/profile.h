#pragma once

#include "data/records/answers/player.h"
#include "data/records/answers/profile.h"
#include "data/records/player_info.h"
#include "data/records/profile.h"
#include "server/call.h"

// Changes a player's name, icon, title and loadouts, and shows him to others.
namespace Profile {

Reply<nNameChangeReturn> Rename(Call& call, const nIdStr& request);
// The device decides whether an icon or a title was earned. The server believes it, because a title brings
// only a small bonus, and an icon none.
Reply<nIconGetReturn> ClaimIcon(Call& call, const nIdCnt& request);
Reply<nTitleGetReturn> ClaimTitle(Call& call, const nIdCnt& request);
Reply<nTitleGetReturn> WearIcon(Call& call, const nIdCnt& request);
Reply<nTitleGetReturn> WearTitle(Call& call, const nIdCnt& request);

// Both change a loadout.
Reply<nPlayPresetReturn> SavePreset(Call& call, const nPreset& request);
Reply<nPlayPresetReturn> RenamePreset(Call& call, const nPresetName& request);

Reply<nPlayerInfo> OtherPlayer(Call& call, const nUserCode& request);

}  // namespace Profile
