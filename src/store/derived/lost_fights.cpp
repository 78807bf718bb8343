#include "store/derived/lost_fights.h"

#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/dungeons.h"
#include "store/families/player.h"
#include "store/families/presets.h"

using namespace DataHandler;

// Notes the power with the player's own sets, which the hero may have put aside for this battle.
void LostFights::Note(eBattleType battle, int level) {
    const SetChoice own = presets.putAside.value_or(WornSets());
    const StatTotals totals = StrengthWith({PlayData->weapon, own.armor, own.abilities, own.pets});
    dungeons.lost[battle] = {level, totals.BattlePower()};
}

// A twentieth more power is worth another try.
bool LostFights::IsStillTooHard(eBattleType battle, int level) {
    const auto lost = dungeons.lost.find(battle);
    return lost != dungeons.lost.end() && lost->second.level == level &&
           StatTotals::Instance.BattlePower() * 20 < lost->second.power * 21;
}
