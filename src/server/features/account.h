#pragma once

#include "data/records/constants.h"
#include "server/call.h"

struct nSystemData;

// Getting into the game, and out of it for good.
namespace Account {

Reply<dGame> GameInfo(Call& call);
Reply<nMasterData> MasterLogin(Call& call, const nToken& request);
Reply<nIdLv> Login(Call& call, const nToken& request);
Reply<Written<nSystemData>> SystemData(Call& call);
Reply<nPlayData> PlayData(Call& call);
Reply<nIdLvInfo> Remove(Call& call, const nToken& request);         // the player on this server
Reply<nIdLvInfo> RemoveAccount(Call& call, const nToken& request);  // on every server

}  // namespace Account
