#pragma once

#include <vector>

#include "data/records/constants.h"
#include "data/records/player.h"
#include "data/store/held.h"

// The server's constants and the player's own record: level, worn costume, supply.
namespace DataHandler {

struct PlayerState {
    Held<dConst> Const;
    Held<cPlayData> PlayData;
    Held<cPlayCostume> PlayCostume;
    Held<cSupplyData> PlaySupply;
    std::vector<int> supplyRateGrades;
    std::vector<dSupply> supplyLvs;
    // What was gained that the server doesn't know yet, with the level points among it. Its currency records
    // leave those out.
    bool IsNeedDataSave = false;
    int newPoints = 0;
    // The same, on its way to the server.
    bool saveRuns = false;
    int sentPoints = 0;
    // What the last load found: the server's copy is of this time; are this device's files ahead of it?
    DateTime serverTime;
    bool localDataWins = false;
    bool localBookWins = false;
};
extern PlayerState player;

inline auto& Const = player.Const;
inline auto& PlayData = player.PlayData;
inline auto& PlayCostume = player.PlayCostume;
inline auto& PlaySupply = player.PlaySupply;
inline auto& supplyRateGrades = player.supplyRateGrades;
inline auto& supplyLvs = player.supplyLvs;
inline auto& IsNeedDataSave = player.IsNeedDataSave;
inline auto& localDataWins = player.localDataWins;
inline auto& localBookWins = player.localBookWins;

void LoadConst(std::optional<dConst> data);
void LoadPlayData(std::optional<cPlayData> playdata);
void LoadPlayCostume(std::optional<cPlayCostume> costumedata);
void LoadPlaySupply(std::optional<cSupplyData> playdata);
void LoadSupply(std::vector<int> rateGrades, std::vector<dSupply> levels);

BigInt CalcBattlePower(const BigInt& atk, const BigInt& hp);  // of any fighter
BigInt PlayerExpNeed(int level);                              // what fills the bar of that level
bool AddPlayerExp(BigInt iaddexp);                            // true when a level was gained
float GetPlayerExpRate();                                     // the filled part of the bar, 0 to 1

}  // namespace DataHandler
