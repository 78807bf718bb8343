#include "server/features/growth_tabs/masks.h"

#include "data/records/answers/makeup.h"
#include "data/records/currency.h"
#include "data/rules/mask_rules.h"
#include "data/rules/rates.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

using namespace MaskRules;

namespace {

Terms TermsOf(const Call& call) {
    return TermsAt(*call.tables.Data().sysMakeupEnhance, call.play().playMakeup->lv);
}

// Takes the price for painting, wiping or enhancing the mask, or returns why the request is refused. `ready`
// tells whether the mask is in the state that the request needs.
eErrorCode Charge(Call& call, bool ready, int price) {
    const nSystemData& tables = call.tables.Data();
    if (call.play().playUser->clearStage < tables.constData->makeupOpenStage)
        return eErrorCode::NOT_MATCHED_STAGE;
    if (!ready || call.play().playMakeup->lv >= MaxLevel(*tables.sysMakeup))
        return eErrorCode::NOT_MATCHED_COND;
    return Pay(call.player(), GoodsType::Currency, Currency::Might, price) ? eErrorCode::NONE
                                                                           : eErrorCode::NOT_ENOUGH_CURRENCY;
}

nMakeupReturn MakeMaskAnswer(const Call& call) {
    return {call.play().playCurrency, call.play().playMakeup};
}

}  // namespace

Reply<nMakeupReturn> Masks::Paint(Call& call) {
    cMakeup& mask = *call.play().playMakeup;
    const Terms terms = TermsOf(call);
    const int part = PaintedPartCount(mask);
    if (const eErrorCode refusal = Charge(call, part < PartCount, terms.paintPrice);
        refusal != eErrorCode::NONE)
        return refusal;
    // Uses whole hundredths of a percent, so that the shown rates add up.
    constexpr int step = FullRate / 10'000;
    mask.rates.at(size_t(part)) = step * call.random.IntInclusive(terms.minRate / step, terms.maxRate / step);
    return MakeMaskAnswer(call);
}

Reply<nMakeupReturn> Masks::Wipe(Call& call) {
    cMakeup& mask = *call.play().playMakeup;
    const eErrorCode refusal = Charge(call, PaintedPartCount(mask) > 0, TermsOf(call).wipePrice);
    if (refusal != eErrorCode::NONE) return refusal;
    mask.rates.assign(PartCount, 0);
    return MakeMaskAnswer(call);
}

// A failed try keeps the paint. The wrench is only used up if the try could fail without it.
Reply<nMakeupReturn> Masks::Enhance(Call& call, const nIdCnt& request) {
    if (request.cnt != 0 && request.cnt != 1) return eErrorCode::BAD_REQUEST_VALIDATION;
    cMakeup& mask = *call.play().playMakeup;
    const Terms terms = TermsOf(call);
    const bool ready = PaintedPartCount(mask) == PartCount && request.sid == mask.lv;  // `sid` is a level.
    const bool wrench = request.cnt == 1 && Chance(terms, mask, false) < FullRate;
    if (const eErrorCode refusal = Charge(call, ready, terms.tryPrice); refusal != eErrorCode::NONE)
        return refusal;
    if (wrench && !Pay(call.player(), GoodsType::Currency, Currency::Wrench, 1))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    if (call.random.Chance(Chance(terms, mask, wrench)))
        mask = {.lv = mask.lv + 1};
    else
        ++mask.failCnt;
    return MakeMaskAnswer(call);
}
