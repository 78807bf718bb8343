#pragma once

#include <vector>

#include "data/records/constants.h"
#include "data/records/player.h"
#include "data/records/supply.h"
#include "store/loaded.h"

// Keeps the server's constants and the player's own record: level, worn costume, supply.
namespace DataHandler {

struct PlayerState {
    Loaded<dConst> constants;
    Loaded<cPlayData> record;
    Loaded<cPlayCostume> costume;
    Loaded<cSupplyData> supply;
    std::vector<int> supplyGradeRates;
    std::vector<dSupply> supplyLevels;
    bool needsServerSave = false;    // the device holds something that hasn't been sent to the server
    bool changesOnTheirWay = false;  // the last save that was sent contains changes
    bool holdingsChanged = false;    // since their files were written
    bool countersChanged = false;
    DateTime day;  // the date to which the daily counters, offers and tickets belong
};
extern PlayerState player;

inline auto& Const = player.constants;
inline auto& PlayData = player.record;
inline auto& PlayCostume = player.costume;
inline auto& PlaySupply = player.supply;

void LoadConst(std::optional<dConst> data);
void LoadPlayData(cPlayData record);
void LoadPlayCostume(std::optional<cPlayCostume> record);
void LoadPlaySupply(std::optional<cSupplyData> record);
void LoadSupply(std::vector<int> rateGrades, std::vector<dSupply> levels);

BigInt CalcBattlePower(const BigInt& atk, const BigInt& hp);  // of any fighter
BigInt PlayerExpNeed(int level);   // the experience that fills the bar of that level
bool AddPlayerExp(BigInt gained);  // true when a level was gained
float GetPlayerExpRate();          // the filled part of the bar, 0 to 1

}  // namespace DataHandler
