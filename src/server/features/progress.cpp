#include "server/features/progress.h"

#include <algorithm>

#include "data/records/answers/char_stats.h"
#include "data/records/answers/stages.h"
#include "data/rules/game_calendar.h"
#include "data/rules/gold_stat_levels.h"
#include "data/rules/owners.h"
#include "server/features/mail.h"
#include "server/features/passes.h"
#include "server/game_starts.h"
#include "server/goods.h"
#include "server/tables/master_tables.h"

namespace {

using StatTable = std::vector<dCharStat>;

const dCharStat* FindStat(const StatTable& stats, int id) {
    const auto stat = std::ranges::find(stats, id, &dCharStat::id);
    return stat == stats.end() ? nullptr : &*stat;
}

Rows<nIdLv> Sanitize(Rows<nIdLv> levels, const StatTable& stats) {
    if (!levels) return {};
    std::erase_if(*levels, [&](const nIdLv& level) { return !FindStat(stats, level.sid); });
    for (nIdLv& level : *levels) level.lv = std::clamp(level.lv, 1, FindStat(stats, level.sid)->maxLv);
    return levels;
}

Rows<nIdLv> SanitizeGoldLevels(const Rows<nIdLv>& stored, const StatTable& stats) {
    if (!stored) return {};
    return GoldStatLevels::ToStored(*Sanitize(GoldStatLevels::FromStored(*stored), stats));
}

// Returns a save as a copy of the player's data, without impossible values.
nPlayData Sanitize(Call& call, const nSaveData& sent) {
    const nSystemData& tables = call.tables.Data();
    const cPlayData& stored = *call.play().playUser;
    nPlayData copy{
        .playUser = sent.playUser,
        .playCurrency = sent.playCurrency,
        .playBox = std::vector<nIdCnt>(),
        .playCharEnhanceGold = SanitizeGoldLevels(sent.playCharEnhanceGold, *tables.sysCharEnhanceGold),
        .playCharEnhancePoint = Sanitize(sent.playCharEnhancePoint, *tables.sysCharEnhancePoint),
        .playPass = Passes::Sanitize(sent.playPass, call.tables),
        .playRecordTotal = sent.playRecordTotal,
        .playRecordDaily = sent.playRecordDaily,
        .playEventTrade = sent.playEventTrade,
        .playEventRaise = sent.playEventRaise,
        .playEventRoulette = sent.playEventRoulette,
        .playLedger = sent.playLedger};
    if (auto& user = copy.playUser) {
        user->playerLv = std::min(user->playerLv, tables.constData->playerMaxLv);
        user->playerExp = std::max(user->playerExp, BigInt(0));
        if (!call.tables.HasStage(user->curStage)) user->curStage = stored.curStage;
        if (!call.tables.HasStage(user->clearStage)) user->clearStage = stored.clearStage;
        if (user->lastTime < GameCalendar::DayStart(call.now)) copy.playRecordDaily.reset();
    }
    if (auto& goods = copy.playCurrency) {
        goods->gold = std::max(goods->gold, BigInt(0));
        goods->goldUsed = std::max(goods->goldUsed, BigInt(0));
        goods->point = std::max(goods->point, 0);
    }
    for (const nIdCnt& box : sent.playBox)
        if (std::ranges::count(*tables.sysBox, box.sid, &dBox::id))
            copy.playBox->push_back({box.sid, std::max(box.cnt, 0)});
    return copy;
}

// Returns the level that the device has paid for with its own goods. It is not stored here, because levels
// and their price arrive together with the next save.
std::optional<nIdLv> PaidLevel(const StatTable& stats, const nIdEnhance& request) {
    const dCharStat* stat = FindStat(stats, request.sid);
    if (!stat || request.aftLv < 1 || request.aftLv > stat->maxLv) return {};
    return nIdLv{request.sid, request.aftLv};
}

// Returns whether a save is older than the stored state, by its level or by its time. A few seconds don't
// count, because a device may set its clock back by them when it follows the server's. A stored time in the
// future is ignored.
bool IsOutdated(const cPlayData& sent, const cPlayData& stored, DateTime now) {
    constexpr double maxClockCorrection = 30;  // Seconds.
    return Owners::IsBehind(sent, stored) ||
           (sent.lastTime.AddSeconds(maxClockCorrection) < stored.lastTime && stored.lastTime <= now);
}

}  // namespace

Reply<nSaveReturn> Progress::Save(Call& call, const nSaveData& request) {
    nPlayData& play = call.play();
    if (request.playUser && request.playUser->userCode != play.playUser->userCode)
        return eErrorCode::NOT_MATCHED_USERDATA;
    const nPlayData sent = Sanitize(call, request);
    const bool outdated = sent.playUser && IsOutdated(*sent.playUser, *play.playUser, call.now);
    const int levelBefore = play.playUser->playerLv;
    Owners::Merge(play, sent, outdated ? Owners::NewerCopy::Server : Owners::NewerCopy::Device);
    if (outdated) {
        // Even an outdated save can raise the level, and each level brings a point.
        play.playCurrency->point += play.playUser->playerLv - levelBefore;
    } else {
        if (request.playUserInfo) call.player().strength = *request.playUserInfo;
        GameStarts::RecordSave(call.database, call.card.player);
    }
    return nSaveReturn{Mail::CountUnclaimed(call)};
}

Reply<nCharEnhanceGoldReturn> Progress::CheckGoldLevel(Call& call, const nIdEnhance& request) {
    const auto level = PaidLevel(*call.tables.Data().sysCharEnhanceGold, request);
    if (!level) return eErrorCode::INVALID_DATA;
    return nCharEnhanceGoldReturn{call.play().playCurrency, level};
}

Reply<nCharEnhancePointReturn> Progress::CheckPointLevel(Call& call, const nIdEnhance& request) {
    const auto level = PaidLevel(*call.tables.Data().sysCharEnhancePoint, request);
    if (!level) return eErrorCode::INVALID_DATA;
    return nCharEnhancePointReturn{call.play().playCurrency, call.play().playCurrencyUsed, level};
}

Reply<nStageReturn> Progress::ClearStage(Call& call, const nStageRequest& request) {
    if (!call.tables.HasStage(request.clearStage)) return eErrorCode::NOT_MATCHED_STAGE;
    cPlayData& user = *call.play().playUser;
    if (request.clearStage >= user.clearStage) {  // Late reports of lower stages are ignored.
        user.clearStage = request.clearStage;
        if (call.tables.HasStage(request.curStage)) user.curStage = request.curStage;
    }
    return nStageReturn{user};
}

Reply<nIdLv> Progress::SaveBooks(Call& call, const nBookSaveRequest& request) {
    for (const nIdCnt& kills : request.playBook) {
        const auto& books = *call.tables.Data().sysBook;
        if (std::none_of(books.begin(), books.end(), [&](const dBook& book) { return book.id == kills.sid; }))
            continue;
        nIdLvInfo& book = FindOrAddRow(call.play().playBook, kills.sid);
        book.cnt = std::max(book.cnt, kills.cnt);
    }
    return nIdLv{1, 0};  // The client only needs to know that the kills have arrived.
}
