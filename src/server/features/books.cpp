#include "server/features/books.h"

#include <algorithm>

#include "data/rules/book_rules.h"
#include "server/goods.h"
#include "server/tables/master_tables.h"

// The first level needs no kills. The device counts a book's kills only from then on.
Reply<nIdLv> Books::Upgrade(Call& call, const nIdCnt& kills) {
    const nSystemData& tables = call.tables.Data();
    const dConst& rules = *tables.constData;
    const auto row = std::ranges::find(*tables.sysBook, kills.sid, &dBook::id);
    if (row == tables.sysBook->end()) return eErrorCode::INVALID_DATA;
    nIdLvInfo& book = FindOrAddRow(call.play().playBook, kills.sid);
    // A book with a level stays open, even if a newer table moves its monster to later stages.
    const int openStage = book.lv > 0 ? 0 : std::max(row->openStage, rules.bookOpenStage);
    if (call.play().playUser->clearStage < openStage) return eErrorCode::NOT_MATCHED_STAGE;
    if (book.lv > 0) book.cnt = std::max(book.cnt, kills.cnt);
    if (book.lv >= rules.bookMaxLv ||
        book.cnt < BookRules::KillsNeeded(*tables.sysBookCount, row->cntId, book.lv, rules.bookMaxLv))
        return eErrorCode::INVALID_DATA;
    return nIdLv{book.sid, ++book.lv};
}

Reply<nIdLv> Books::UpgradeSet(Call& call, const nIdCnt& request) {
    const nSystemData& tables = call.tables.Data();
    const auto row = std::ranges::find(*tables.sysBookSet, request.sid, &dBookSet::id);
    if (row == tables.sysBookSet->end()) return eErrorCode::INVALID_DATA;
    const auto levelOf = [&call](int id) {
        const nIdLvInfo* book = FindRow(call.play().playBook, id);
        return book ? book->lv : 0;
    };
    nIdLv& set = FindOrAddRow(call.play().playBookSet, request.sid);
    if (!BookRules::CanLevelUpSet(row->set, set.lv, tables.constData->bookMaxLv, levelOf))
        return eErrorCode::INVALID_DATA;
    ++set.lv;
    return set;
}
