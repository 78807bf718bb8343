#include "server/features/progress.h"

#include <algorithm>

Reply<nSaveReturn> Progress::Save(Call& call, const nSaveData& request) {
    auto& user = *call.play().playUser;
    if (request.playUser) {
        const cPlayData& sent = *request.playUser;
        if (sent.userCode != user.userCode) return Refusal::NotMatchedUserData;
        user.playerLv = std::max(user.playerLv, sent.playerLv);
        user.playerExp = sent.playerExp;
        user.curStage = sent.curStage;
        user.lastTime = sent.lastTime;
    }
    if (request.playCurrency) {
        auto& goods = *call.play().playCurrency;
        goods.gold = request.playCurrency->gold;
        goods.goldUsed = request.playCurrency->goldUsed;
        goods.point = request.playCurrency->point;
        goods.lastTime = request.playCurrency->lastTime;
    }
    if (request.playRecordTotal) call.play().playRecordTotal = request.playRecordTotal;
    if (request.playRecordDaily) call.play().playRecordDaily = request.playRecordDaily;
    return nSaveReturn{static_cast<int>(call.player().mails.size())};
}

Reply<nStageReturn> Progress::Stage(Call& call, const nStageRequest& request) {
    auto& user = *call.play().playUser;
    user.curStage = request.curStage;
    user.clearStage = std::max(user.clearStage, request.clearStage);
    return nStageReturn{user};
}

Reply<nIdLv> Progress::BookSave(Call&, const nBookSaveRequest&) {
    return nIdLv{1, 0};
}

Reply<AttendInfoReturn> Progress::AttendInfo(Call&, const AttendTypeRequest& request) {
    return AttendInfoReturn{.playAttend = cAttend{.attendType = request.attendType}};
}
