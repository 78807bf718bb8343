#include "store/derived/lost_fights.h"

#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/presets.h"

using namespace DataHandler;

// Stores the power with the player's own sets. A battle may have replaced them by others.
void LostFights::Note(eBattleType battle, int level) {
    const SetChoice sets = presets.putAside.value_or(WornSets());
    const StatTotals totals = StrengthWith({PlayData->weapon, sets.armor, sets.abilities, sets.pets});
    dungeons.lost[battle] = {level, totals.BattlePower()};
}

// Suggests another try once the hero has 5 % more power.
bool LostFights::IsStillTooHard(eBattleType battle, int level) {
    const auto lost = dungeons.lost.find(battle);
    return lost != dungeons.lost.end() && lost->second.level == level &&
           StatTotals::Instance.BattlePower() * 20 < lost->second.power * 21;
}
