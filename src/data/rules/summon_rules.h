#pragma once

#include <vector>

#include "data/records/gacha.h"

struct cDailyRecord;
struct cPlayData;
struct cTotalRecord;
struct dConst;

// The rules for summons, which client and server share. A summon makes one draw or several, and each draw
// brings one item.
namespace SummonRules {

constexpr int KindCount = 4, ButtonCount = 4;

enum Payment { Gems, Tickets, Advertisement };  // The values in nGachaType.

// The fields for one kind of summon in the constants and in the player's records.
struct Kind {
    int ticket;  // The id of a currency.
    int dConst::* price;
    int dConst::* openStage;  // Null if it is unlocked from the start.
    int cTotalRecord::* drawsEver;
    int cDailyRecord::* drawsToday;

    // Null for treasures, which have neither levels nor advertisements.
    int cPlayData::* level = nullptr;
    int cPlayData::* draws = nullptr;    // The draws that count towards the level.
    int cPlayData::* claimed = nullptr;  // The last level whose reward was claimed.
    int cTotalRecord::* adsEver = nullptr;
    int cDailyRecord::* adsToday = nullptr;

    bool HasLevels() const { return level != nullptr; }
};
const Kind& KindOf(eGachaType type);

int DrawsOfButton(const dConst& rules, int buttonIndex);
bool IsGrouped(const dConst& rules, int draws);    // Returns whether equal goods come as one amount.
int DrawsPerAd(const dConst& rules, int adsEver);  // Grows by one with each advertisement, up to a limit.

int LevelAt(const std::vector<dGachaLevel>& levels, int draws);
// Returns the lowest level whose reward can be claimed; 0 if there is none.
int FindClaimableLevel(const Kind& kind, const std::vector<dGachaLevel>& levels, const cPlayData& player);

}  // namespace SummonRules
