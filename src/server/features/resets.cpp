/*
 * Puts a player's quests and currencies back to the start, so that they can be tried again. A
 * currency is removed by paying the whole amount held, through the same function as a purchase.
 */
#include "server/features/resets.h"

#include "data/records/answers/player.h"
#include "data/records/goods_kinds.h"
#include "server/answers.h"

namespace {

// Returns false for the row with id 0, which stands for the type itself.
bool IsCurrency(const GoodsKind& kind) {
    return kind.type == GoodsType::Currency && kind.id != 0;
}

void RemoveAll(Player& player, int currency) {
    const BigInt held = HeldAmount(player, GoodsType::Currency, currency);
    // The price is exactly the amount held, so the result needs no check.
    [[maybe_unused]] const bool paid = Pay(player, GoodsType::Currency, currency, held);
}

}  // namespace

Reply<nIdCnt> Resets::Missions(Call& call, const nIdCnt&) {
    nPlayData& play = call.play();
    play.playRecordTotal->missionLv = play.playRecordTotal->missionProgress = 0;
    play.playRecordTotal->missionRecord = {};
    // Only `sid` and the limit are set. The other fields, such as `cond` and `totalCnt`, return to
    // their defaults, so a claimed quest can be claimed again.
    for (cQuestDaily& quest : *play.playQuestDaily) quest = {.sid = quest.sid, .limitCnt = 1};
    for (cQuestRepeat& quest : *play.playQuestRepeat) quest = cQuestRepeat{quest.sid};
    return nIdCnt();
}

Reply<nGoodsGet> Resets::AllGoods(Call& call, const nIdCnt&) {
    for (const GoodsKind& kind : GoodsKind::All())
        if (IsCurrency(kind)) RemoveAll(call.player(), kind.id);
    return MakeAnswer<nGoodsGet>(call.player());
}

Reply<nGoodsGet> Resets::Goods(Call& call, const nIdCnt& currency) {
    const GoodsKind* kind = GoodsKind::Find(GoodsType::Currency, currency.sid);
    if (!kind || !IsCurrency(*kind)) return eErrorCode::INVALID_DATA;
    RemoveAll(call.player(), kind->id);
    return MakeAnswer<nGoodsGet>(call.player());
}
