#pragma once

#include "data/records/constants.h"
#include "server/call.h"

struct nSystemData;

// Signs players in, sends them the game's data, and deletes them.
namespace Account {

Reply<dGame> GameInfo(Call& call);
Reply<nMasterData> MasterLogin(Call& call, const nToken& request);  // Lists the account's players.
Reply<nIdLv> Login(Call& call, const nToken& request);              // Creates the player if he doesn't exist.
Reply<SerializedAnswer<nSystemData>> SystemData(Call& call);
Reply<nPlayData> PlayData(Call& call);
// Deletes the caller's player on this server.
Reply<nIdLvInfo> RemovePlayer(Call& call, const nToken& request);
// Deletes the caller's players on all servers.
Reply<nIdLvInfo> RemoveAccount(Call& call, const nToken& request);

}  // namespace Account
