#include "server/features/boosts.h"

#include "data/rules/boost_rules.h"
#include "server/tables/master_tables.h"

Reply<nAdBuffReturn> Boosts::Raise(Call& call, const nAdBuffReturn& request) {
    if (!request.playBuff) return eErrorCode::INVALID_DATA;
    const cAdBuffLevel& sent = *request.playBuff;
    cAdBuffLevel& known = *call.play().playBuff;
    const BoostRules::Boost* raised = nullptr;
    for (const BoostRules::Boost& boost : BoostRules::Boosts) {
        if (sent.*boost.level == known.*boost.level) continue;
        if (sent.*boost.level != known.*boost.level + 1 || raised) return eErrorCode::INVALID_DATA;
        raised = &boost;
    }
    if (!raised) return eErrorCode::INVALID_DATA;
    known.*raised->experience = sent.*raised->experience;
    if (!BoostRules::CanLevelUp(*call.tables.Data().sysBuff, known, *raised))
        return eErrorCode::NOT_MATCHED_COND;
    known.*raised->level += 1;
    return nAdBuffReturn{known};
}
