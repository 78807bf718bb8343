#pragma once

#include <optional>

#include "data/records/constants.h"
#include "data/records/player.h"
#include "store/loaded.h"

// The server's constants, and the player's record and worn outfit.
namespace DataHandler {

struct PlayerState {
    Loaded<dConst> constants;
    Loaded<cPlayData> record;
    Loaded<cPlayCostume> costume;
    bool needsServerSave = false;     // Something has changed since the last save to the server.
    bool sentSaveHasChanges = false;  // If the save that was sent last fails, needsServerSave is set again.
    bool hasNewPoints = false;        // The server may not know yet of all level points.
    bool holdingsChanged = false;  // Values that the device owns have changed since their files were written.
    bool countersChanged = false;  // The same for counters, which have files of their own.
    DateTime day;                  // The date of the daily counters, offers and tickets.
};
extern PlayerState player;

inline auto& Const = player.constants;
inline auto& PlayData = player.record;
inline auto& PlayCostume = player.costume;

void LoadConstants(std::optional<dConst> constants);
void SetPlayData(cPlayData record);
// Stores what the hero wears. (SetOwnedCostumes, in wardrobe.h, stores what the player owns.)
void SetPlayCostume(std::optional<cPlayCostume> record);

BigInt CalcBattlePower(const BigInt& attack, const BigInt& health);
BigInt GetExpForNextLevel(int level);
bool AddPlayerExp(BigInt added);  // Returns true if the player has leveled up.
float GetPlayerExpFraction();  // Returns how much of the current level's experience is gained, from 0 to 1.

}  // namespace DataHandler
