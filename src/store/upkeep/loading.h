#pragma once

#include <array>

struct nPlayData;
struct nSystemData;

// Fills the store at the start, empties it, and deletes the save files. Loading the same tables and state
// again changes nothing.
namespace DataHandler {

// Returns whether the game can be played with these tables. Others would crash or freeze it, or cost the
// player his levels. The log names the first of them.
bool ArePlayable(const nSystemData& tables);

// The steps that move the server's two answers, the tables and the player's state, into the store. The game
// draws frames between them. The last step for the player's state calculates the hero's strength.
extern const std::array<void (*)(nSystemData&), 17> SystemDataSteps;
extern const std::array<void (*)(nPlayData&), 12> PlayDataSteps;

// Fills tables and records that are still empty, if there are built-in rows for them.
void FillMissingFromBuiltIn();

void ResetAll();
// Deletes the save files of the player on this server. No player is saved until a server is selected again.
void DeletePlayerFiles(int server);
// Does the same for all servers, and forgets the accepted terms and the selected server.
void DeleteAll();

}  // namespace DataHandler
