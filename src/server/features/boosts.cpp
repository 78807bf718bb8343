/*
 * Compares the levels that the device sent with the stored ones to find the boost to raise, and
 * raises it if its experience is enough.
 */
#include "server/features/boosts.h"

#include "data/rules/boost_rules.h"
#include "server/tables/master_tables.h"

Reply<nAdBuffReturn> Boosts::Raise(Call& call, const nAdBuffReturn& request) {
    if (!request.playBuff) return eErrorCode::INVALID_DATA;
    const cAdBuffLevel& sent = *request.playBuff;
    cAdBuffLevel& stored = *call.play().playBuff;
    const BoostRules::Boost* raised = nullptr;
    for (const BoostRules::Boost& boost : BoostRules::Boosts) {
        if (sent.*boost.level == stored.*boost.level) continue;
        // A second changed boost, a lower level or a jump by two refuses the whole request.
        if (sent.*boost.level != stored.*boost.level + 1 || raised) return eErrorCode::INVALID_DATA;
        raised = &boost;
    }
    if (!raised) return eErrorCode::INVALID_DATA;
    // CanLevelUp reads `stored`, so the experience must be copied before the check.
    stored.*raised->experience = sent.*raised->experience;
    if (!BoostRules::CanLevelUp(*call.tables.Data().sysBuff, stored, *raised))
        return eErrorCode::NOT_MATCHED_COND;
    stored.*raised->level += 1;
    return nAdBuffReturn{stored};
}
