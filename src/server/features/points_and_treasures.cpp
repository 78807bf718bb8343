/*
 * Changes level points and treasures after checking the request against the stored rows and the
 * tables. Payments come before the changes they pay for, so a refused payment leaves everything as
 * it was. Treasures are paid for with their own copies, both for tries and for sales.
 */
#include "server/features/points_and_treasures.h"

#include <algorithm>

#include "data/records/answers/char_stats.h"
#include "data/records/answers/treasures.h"
#include "data/records/currency.h"
#include "data/rules/ledger.h"
#include "data/rules/owners.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

namespace {

const dTreasure* FindTreasure(const Call& call, int id) {
    const auto& rows = *call.tables.Data().sysGearTreasure;
    const auto row = std::ranges::find(rows, id, &dTreasure::id);
    return row == rows.end() ? nullptr : &*row;
}

}  // namespace

Reply<nCharEnhancePointReturn> PointsAndTreasures::ResetPoints(Call& call) {
    const auto raised = [](const nIdLv& stat) { return stat.lv > 1; };
    // Stats begin at level 1. If none is higher, there is nothing to reset, and the player gets
    // the normal answer without paying. So a repeated request doesn't cost gems twice.
    if (std::ranges::any_of(*call.play().playCharEnhancePoint, raised)) {
        if (!Pay(call.player(), GoodsType::Currency, Currency::Gems,
                 call.tables.Data().constData->lvPointResetPrice))
            return eErrorCode::NOT_ENOUGH_CURRENCY;
        Owners::ResetPoints(call.play());
        Ledger::AddChange(*call.play().playLedger, Ledger::PointReset, 0, 1);
    }
    return MakeAnswer<nCharEnhancePointReturn>(call.player());
}

// The device has already drawn which tries succeed, so the server only checks that its result is possible. If
// the device began with another level or number of copies than the server's, it gets the server's and pays
// nothing.
Reply<nTreasureEnhanceReturn> PointsAndTreasures::EnhanceTreasure(Call& call, const nIdEnhance& request) {
    const dTreasure* row = FindTreasure(call, request.sid);
    nIdLvInfo* treasure = FindRow(call.play().playGearTreasure, request.sid);
    if (!row || !treasure || !treasure->have) return eErrorCode::INVALID_DATA;
    if (request.befLv != treasure->lv || request.befCnt != treasure->cnt)
        return nTreasureEnhanceReturn{*treasure};
    // A try raises the level by one at most: from level 5 to 8 takes at least 3 tries. An
    // unchanged level is possible, because all tries may fail. A negative number of tries is
    // refused here too.
    if (request.aftLv < request.befLv || request.aftLv > row->maxLv ||
        request.aftLv - request.befLv > request.tryCount)
        return eErrorCode::INVALID_DATA;
    // Each try costs one copy, whether it succeeded or not.
    if (!Pay(call.player(), GoodsType::Treasure, request.sid, request.tryCount))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    treasure->lv = request.aftLv;
    return nTreasureEnhanceReturn{*treasure};
}

Reply<nTreasureSellReturn> PointsAndTreasures::SellTreasure(Call& call, const nIdCnt& request) {
    const dTreasure* row = FindTreasure(call, request.sid);
    const nIdLvInfo* treasure = FindRow(call.play().playGearTreasure, request.sid);
    // Copies can be sold only when the treasure has reached its highest level and no longer needs
    // them.
    if (!row || !treasure || treasure->lv < row->maxLv) return eErrorCode::INVALID_DATA;
    // Kept in a variable because Pay takes the copies, and the gems are calculated after that. At
    // a price of 50, 4 spares bring 200 gems.
    const int spares = treasure->cnt;
    if (Pay(call.player(), GoodsType::Treasure, request.sid, spares))
        Grant(call.player(), GoodsType::Currency, Currency::FreeGems,
              BigInt(spares) * call.tables.Data().constData->gearTreasureSellPrice);
    auto answer = MakeAnswer<nTreasureSellReturn>(call.player());
    // Copied after the sale, so the answer has the remaining number of copies.
    answer.playGearTreasure = *treasure;
    return answer;
}
