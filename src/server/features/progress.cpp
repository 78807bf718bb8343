#include "server/features/progress.h"

#include <algorithm>

#include "server/features/mail.h"
#include "server/goods.h"
#include "server/tables/master_tables.h"

namespace {

// Play goes on past the last row, up to as many areas as there are rows.
bool IsStage(const Call& call, int id) {
    const nSystemData& tables = call.tables.Data();
    const int area = id / 100, number = id % 100;
    return area >= 1 && area <= static_cast<int>(tables.sysArea->size()) && number >= 1 &&
           number <= tables.constData->stageMax;
}

// The fields of the player's record that the device looks after; all others only change here.
void TakeUser(Call& call, const cPlayData& sent) {
    cPlayData& user = *call.play().playUser;
    const int highest = call.tables.Data().constData->playerMaxLv;
    user.playerLv = std::clamp(sent.playerLv, user.playerLv, std::max(user.playerLv, highest));
    user.playerExp = std::max(sent.playerExp, BigInt(0));
    if (IsStage(call, sent.curStage)) user.curStage = sent.curStage;
    // A clear whose own message got lost isn't lost with it.
    if (IsStage(call, sent.clearStage)) user.clearStage = std::max(user.clearStage, sent.clearStage);
    user.usePreset = sent.usePreset;
    user.skillPresets = sent.skillPresets;
    user.usePetPreset = sent.usePetPreset;
    user.petPresets = sent.petPresets;
    user.useArmorPreset = sent.useArmorPreset;
    user.armorPresets = sent.armorPresets;
    user.useExreaPreset = sent.useExreaPreset;
    user.stageRepeat = sent.stageRepeat;
    user.iSelectTotalPreset = sent.iSelectTotalPreset;
    user.lastTime = sent.lastTime;
}

// Gold and level points are earned on the device; everything else is counted here.
void TakeCurrency(cGoodsData& goods, const cGoodsData& sent) {
    goods.gold = std::max(sent.gold, BigInt(0));
    goods.goldUsed = std::max(sent.goldUsed, BigInt(0));
    goods.point = std::max(sent.point, 0);
    goods.lastTime = sent.lastTime;
}

void TakeRecord(cTotalRecord& record, cTotalRecord sent) {
    sent.missionLv = record.missionLv;
    sent.renameCnt = record.renameCnt;
    record = std::move(sent);
}

}  // namespace

Reply<nSaveReturn> Progress::Save(Call& call, const nSaveData& request) {
    nPlayData& play = call.play();
    if (request.playUser) {
        if (request.playUser->userCode != play.playUser->userCode) return eErrorCode::NOT_MATCHED_USERDATA;
        TakeUser(call, *request.playUser);
    }
    if (request.playCurrency) TakeCurrency(*play.playCurrency, *request.playCurrency);
    for (const nIdCnt& box : request.playBox) {
        const auto& boxes = *call.tables.Data().sysBox;
        if (std::any_of(boxes.begin(), boxes.end(), [&](const dBox& known) { return known.id == box.sid; }))
            RowOf(play.playBox, box.sid).cnt = std::max(box.cnt, 0);
    }
    if (request.playUserInfo) call.player().strength = *request.playUserInfo;
    if (request.playRecordTotal) TakeRecord(*play.playRecordTotal, *request.playRecordTotal);
    if (request.playRecordDaily) play.playRecordDaily = request.playRecordDaily;
    const auto takeCoins = [](std::optional<cEventItem>& event, const std::optional<cEventItem>& sent) {
        if (event && sent && event->sid == sent->sid) event->item = std::max(sent->item, 0);
    };
    takeCoins(play.playEventTrade, request.playEventTrade);
    takeCoins(play.playEventRaise, request.playEventRaise);
    takeCoins(play.playEventRoulette, request.playEventRoulette);
    return nSaveReturn{Mail::Unread(call.player(), call.now)};
}

Reply<nStageReturn> Progress::ClearStage(Call& call, const nStageRequest& request) {
    if (!IsStage(call, request.clearStage)) return eErrorCode::NOT_MATCHED_STAGE;
    cPlayData& user = *call.play().playUser;
    user.clearStage = std::max(user.clearStage, request.clearStage);
    if (IsStage(call, request.curStage)) user.curStage = request.curStage;
    return nStageReturn{user};
}

Reply<nIdLv> Progress::SaveBooks(Call& call, const nBookSaveRequest& request) {
    for (const nIdCnt& kills : request.playBook) {
        const auto& books = *call.tables.Data().sysBook;
        if (std::none_of(books.begin(), books.end(), [&](const dBook& book) { return book.id == kills.sid; }))
            continue;
        nIdLvInfo& book = RowOf(call.play().playBook, kills.sid);
        book.cnt = std::max(book.cnt, kills.cnt);
    }
    return nIdLv{1, 0};
}
