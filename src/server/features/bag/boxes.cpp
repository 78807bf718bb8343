/*
 * Opens the player's boxes and grants what is in them. A box either gives its contents outright or
 * lets the player choose one reward, and a request is refused if the box is of the other kind.
 * Both ways of opening check the request first, then take the boxes as payment, and grant the
 * goods last.
 */
#include "server/features/bag/boxes.h"

#include <algorithm>

#include "data/records/answers/boxes.h"
#include "data/records/answers/player.h"
#include "data/rules/bag_rules.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

namespace {

const dBox* Find(const Call& call, int id, bool withChoice) {
    const auto& table = *call.tables.Data().sysBox;
    const auto box = std::ranges::find(table, id, &dBox::id);
    // A box of the other kind counts as not found, so a choice box can't be opened without a
    // choice.
    return box != table.end() && BagRules::HasChoice(*box) == withChoice ? &*box : nullptr;
}

}  // namespace

Reply<nGoodsGet> Boxes::Open(Call& call, const nIdCnt& request) {
    const dBox* box = Find(call, request.sid, false);
    if (!box || request.cnt < 1) return eErrorCode::BAD_REQUEST_VALIDATION;
    if (!Pay(call.player(), GoodsType::Box, box->id, request.cnt)) return eErrorCode::NOT_ENOUGH_CURRENCY;
    const dArea& best = call.tables.Stage(call.play().playUser->clearStage);
    return GrantAndAnswer(call.player(), BagRules::Contents(*box, request.cnt, best.gold));
}

Reply<nBoxRewListReturn> Boxes::Choices(Call& call, const nIdCnt& request) {
    const dBox* box = Find(call, request.sid, true);
    if (!box) return eErrorCode::BAD_REQUEST_VALIDATION;
    nBoxRewListReturn answer;
    // The ids count from 1 in the order of the table, and OpenChosen takes the same number back as
    // `cond`.
    for (int id = 1; const nReward& reward : box->rewards) answer.items.push_back({reward, id++});
    return answer;
}

Reply<nGoodsGet> Boxes::OpenChosen(Call& call, const nIdBuyCnt& request) {
    const dBox* box = Find(call, request.sid, true);
    if (!box || request.cnt < 1 || request.cnt > BagRules::MaxChoiceBoxes || request.cond < 1 ||
        request.cond > std::ssize(box->rewards))
        return eErrorCode::BAD_REQUEST_VALIDATION;
    if (!Pay(call.player(), GoodsType::Box, box->id, request.cnt)) return eErrorCode::NOT_ENOUGH_CURRENCY;
    // With `cond` 2 and `cnt` 3, the player gets the second reward with three times its amount.
    nGoods reward(box->rewards[request.cond - 1]);
    reward.propertyCount = reward.propertyCount * request.cnt;
    return GrantAndAnswer(call.player(), std::vector{reward});
}
