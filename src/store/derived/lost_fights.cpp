#include "store/derived/lost_fights.h"

#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/presets.h"

using namespace DataHandler;

// Stores the power with the player's own sets. A battle may have replaced them by others.
void LostFights::Add(eBattleType battle, int level) {
    const SetChoice sets = presets.replacedSets.value_or(GetEquippedSets());
    const StatTotals totals = StrengthWith({PlayData->weapon, sets.armor, sets.abilities, sets.pets});
    dungeons.lostFights[battle] = {level, totals.BattlePower()};
}

// A lost level is too hard until the hero has 5 % more power than when he lost.
bool LostFights::IsStillTooHard(eBattleType battle, int level) {
    const auto lost = dungeons.lostFights.find(battle);
    return lost != dungeons.lostFights.end() && lost->second.level == level &&
           StatTotals::Instance.BattlePower() * 20 < lost->second.power * 21;
}
