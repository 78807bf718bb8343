#pragma once

#include <vector>

#include "data/records/gacha.h"

struct cDailyRecord;
struct cPlayData;
struct cTotalRecord;
struct dConst;

// What client and server both have to know of summons.
namespace SummonRules {

constexpr int Kinds = 4, Buttons = 4;

enum Payment { Gems, Tickets, Advertisement };  // as nGachaType tells it

// Where the constants and the player's records keep the numbers of one kind of summon.
struct Kind {
    int ticket;  // a currency
    int dConst::* price;
    int dConst::* openStage;  // null: open from the start
    int cTotalRecord::* drawsEver;
    int cDailyRecord::* drawsToday;

    // Null for treasures, which have neither levels nor advertisements.
    int cPlayData::* level = nullptr;
    int cPlayData::* draws = nullptr;
    int cPlayData::* claimed = nullptr;  // the last level whose reward was taken
    int cTotalRecord::* adsEver = nullptr;
    int cDailyRecord::* adsToday = nullptr;

    bool HasLevels() const { return level != nullptr; }
};
const Kind& Of(eGachaType type);

int CountOfButton(const dConst& rules, int button);
bool IsGrouped(const dConst& rules, int count);  // whether finds are listed as amounts, not one by one
int AdDraws(const dConst& rules, int adsEver);   // each advertisement brings one more than the last

int LevelAt(const std::vector<dGachaLevel>& levels, int draws);
// The lowest level that was reached and whose reward still waits; 0 where there is none.
int WaitingReward(const Kind& kind, const std::vector<dGachaLevel>& levels, const cPlayData& player);

}  // namespace SummonRules
