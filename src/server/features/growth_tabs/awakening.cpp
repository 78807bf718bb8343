#include "server/features/growth_tabs/awakening.h"

#include <algorithm>
#include <bit>

#include "data/records/answers/awakening.h"
#include "data/records/currency.h"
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
    unlockedSlots = std::max(unlockedSlots, std::min(wonLevels, DungeonRules::AwakeningSlots));
}

// `slot` has a bit for each slot to roll. Each other unlocked slot keeps its ability and raises the price.
// The server counts these slots itself and ignores the request's `cnt`.
Reply<nCharAwakenReturn> Awakening::Reroll(Call& call, const nAwakenPresetSlot& request) {
    cAwakenData& awakening = *call.play().playAwaken;
    if (request.preset < 1 || request.preset > std::ssize(awakening.extras)) return eErrorCode::INVALID_DATA;
    auto& abilities = awakening.extras[request.preset - 1];
    const int unlockedSlots = std::min(awakening.awaken, int(abilities.size()));
    if (request.slot <= 0 || request.slot >= 1 << unlockedSlots) return eErrorCode::NOT_MATCHED_COND;
    const int keptSlots = unlockedSlots - std::popcount(unsigned(request.slot));
    const int price = (1 + keptSlots) * call.tables.Data().constData->awakenChangeStonePrice;
    if (!Pay(call.player(), GoodsType::Currency, Currency::Dice, price))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    for (size_t slot = 0; slot < abilities.size(); slot++)
        if (request.slot >> slot & 1) abilities[slot] = RollAbility(call).id;
    auto answer = MakeAnswer<nCharAwakenReturn>(call.player());
    answer.playAwaken = awakening;
    return answer;
}
