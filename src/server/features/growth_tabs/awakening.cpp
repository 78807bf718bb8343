/*
 * Derives the number of open awakening slots from the level stored in the player's dungeon record,
 * and rerolls the abilities of one preset within those slots. Rerolling reads the stored count as
 * it is, so a newly won level adds a slot there only after UnlockSlots has run.
 */
#include "server/features/growth_tabs/awakening.h"

#include <algorithm>

#include "data/records/answers/awakening.h"
#include "data/rules/dungeon_rules.h"
#include "server/abilities.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

// Ignores the slots that the device sends.
Reply<nCharAwakenReturn> Awakening::OpenSlots(Call& call, const cAwakenData&) {
    UnlockSlots(call.play());
    auto answer = MakeAnswer<nCharAwakenReturn>(call.player());
    answer.playAwaken = call.play().playAwaken;
    return answer;
}

void Awakening::UnlockSlots(nPlayData& play) {
    int& unlockedSlots = play.playAwaken->awaken;
    const int wonLevels = play.playDgAwaken->lv - 1;  // `lv` is the level to win next.
    // The count never shrinks. With `lv` at 4 and two slots open, three levels are won and the
    // count becomes 3; with `lv` at 1 it stays as it is.
    unlockedSlots = std::max(unlockedSlots, std::min(wonLevels, DungeonRules::AwakeningSlots));
}

// Ignores the request's count of slots.
Reply<nCharAwakenReturn> Awakening::Reroll(Call& call, const nAwakenPresetSlot& request) {
    cAwakenData& awakening = *call.play().playAwaken;
    if (request.preset < 1 || request.preset > std::ssize(awakening.extras)) return eErrorCode::INVALID_DATA;
    auto& abilities = awakening.extras[request.preset - 1];
    // The smaller of the two counts is the limit, so that no slot beyond the end of the preset is
    // offered.
    const eErrorCode refusal =
        RerollAbilities(call, abilities, std::min(awakening.awaken, int(abilities.size())), request.slot,
                        call.tables.Data().constData->awakenChangeStonePrice);
    if (refusal != eErrorCode::NONE) return refusal;
    auto answer = MakeAnswer<nCharAwakenReturn>(call.player());
    answer.playAwaken = awakening;
    return answer;
}
