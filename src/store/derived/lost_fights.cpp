#include "store/derived/lost_fights.h"

#include "store/derived/stat_totals.h"
#include "store/families/dungeons.h"

using DataHandler::dungeons;

void LostFights::Note(eBattleType battle, int level) {
    dungeons.lost[battle] = {level, StatTotals::Instance.BattlePower()};
}

// A twentieth more power is worth another try.
bool LostFights::IsStillTooHard(eBattleType battle, int level) {
    const auto lost = dungeons.lost.find(battle);
    return lost != dungeons.lost.end() && lost->second.level == level &&
           StatTotals::Instance.BattlePower() * 20 < lost->second.power * 21;
}
