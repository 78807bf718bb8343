/*
 * Keeps the books, their kill counts and the book sets, and turns levels into stat bonuses.
 * LoadBook and LoadBookSet must run before LoadBookPlay and LoadBookSetPlay, which lay the
 * player's levels over the rows and skip ids without one. Rows are stored by monster, so calls
 * that bring a book's id go through bookOfMonster first. A change of level moves the shared total,
 * and when that reaches a higher step the new bonus goes to StatTotals.
 */
#include "data/store/books.h"

#include "data/records/save_files.h"
#include "data/store/player.h"
#include "data/store/rows.h"
#include "data/store/stat_totals.h"

namespace DataHandler {

namespace {

int StepOf(int totalLevel) {
    return BandOf(bookLvEffects, totalLevel, &dTotalLvValue::totalLv);
}

}  // namespace

void LoadBookCount(std::vector<dBookCount> rows) {
    books.bookCounts = std::move(rows);
}

void LoadBook(std::vector<dBook> rows) {
    for (auto& row : rows) {
        const int monster = row.monId;
        // The first row of a monster wins; a later book of the same monster is not entered in
        // bookOfMonster either, so its id stays unknown.
        if (books.bookRows.Contains(monster)) continue;
        books.bookOfMonster.Set(row.id, monster);
        books.countRows.Set(monster, 0);
        books.bookRows.Set(monster, std::move(row));
    }
}

void LoadBookSet(std::vector<dBookSet> rows) {
    for (auto& row : rows) {
        const int id = row.id;
        if (books.bookSets.Contains(id)) continue;
        books.bookSetTypeIndexList[0].push_back(id);
        // GetSubTab gives 0 for an ability without a list of its own; without this test such a set
        // would stand twice in list 0.
        if (const int tab = GetSubTab(row.abilityType))
            books.bookSetTypeIndexList[static_cast<size_t>(tab)].push_back(id);
        books.bookSets.Set(id, std::move(row));
    }
}

void LoadBookPlay(const std::vector<nIdLvInfo>& datas) {
    // Starts from zero so that a second load does not count the levels twice.
    books.totalBookLevel = 0;
    for (auto& play : datas)
        if (const int* monster = books.bookOfMonster.Find(play.sid)) {
            dBook& book = books.bookRows[*monster];
            book.lv = play.lv;
            book.cnt = play.cnt;
            books.totalBookLevel += play.lv;
        }
    // These counts replace the ones just loaded, and they are stored under the book's id, not the
    // monster's.
    if (localBookWins)
        for (auto& [monster, book] : books.bookRows)
            book.cnt = Saves().Load(std::to_string(book.id), 0, SaveFiles::book);
}

void LoadBookGeneral(std::vector<dTotalLvValue> lveffects) {
    bookLvEffects = std::move(lveffects);
}

void LoadBookSetPlay(const std::vector<nIdLv>& datas) {
    for (auto& play : datas)
        if (dBookSet* set = books.bookSets.Find(play.sid)) set->lv = play.lv;
}

void ApplyBookLevelEffect(bool brecalc) {
    const dTotalLvValue* step = RowAt(bookLvEffects, StepOf(books.totalBookLevel));
    if (!step) return;
    StatTotals& totals = StatTotals::Instance;
    totals.SetBookEffect(eEffectType::AtkBuff, step->value, brecalc);
    totals.SetBookEffect(eEffectType::HpBuff, step->value, brecalc);
    totals.SetBookEffect(eEffectType::DefBase, step->value2, brecalc);
}

bool CalcBookLevelEffect(int iaddlv, bool brecalc) {
    // Taken before the total moves. With steps at 10 and 20, going from 18 to 21 applies the
    // bonus, while 12 to 15 only changes the total.
    const int before = StepOf(books.totalBookLevel);
    books.totalBookLevel += iaddlv;
    if (StepOf(books.totalBookLevel) <= before) return false;
    ApplyBookLevelEffect(brecalc);
    return true;
}

std::array<int, 5> GetBookTotalLevels() {
    const int index = StepOf(books.totalBookLevel);
    const dTotalLvValue* step = RowAt(bookLvEffects, index);
    // Only the total is filled in here; the other four values become 0.
    if (!step) return {books.totalBookLevel};
    const dTotalLvValue* next = RowAt(bookLvEffects, index + 1);
    // The step is numbered from 1 for the caller. The last step has no next one, so its own
    // threshold is given.
    return {books.totalBookLevel, index + 1, step->value, step->value2, (next ? next : step)->totalLv};
}

int GetBookCountLevel(int icntid, int ilv) {
    constexpr int never = 1'000'000;
    const dBookCount* kills = RowAt(books.bookCounts, icntid - 1);
    if (!kills || ilv >= Const->bookMaxLv) return never;
    if (ilv < 1) return 0;
    const int* count = RowAt(kills->cnts, ilv - 1);
    // Level 3 of table 2 reads bookCounts[1].cnts[2].
    return count ? *count : never;
}

void UpdateBookLevelById(int id, int ilv) {
    const int* monster = books.bookOfMonster.Find(id);
    if (!monster) return;
    dBook& book = books.bookRows[*monster];
    // The new level is stored and the old one comes back in one go: from 3 to 5 the total grows by
    // 2.
    CalcBookLevelEffect(ilv - std::exchange(book.lv, ilv), true);
}

const OrderedMap<int, dBook>& GetBooks() {
    return books.bookRows;
}

const dBook* GetBook(int key) {
    return books.bookRows.Find(key);
}

const dBook* GetBookById(int id) {
    const int* monster = books.bookOfMonster.Find(id);
    return monster ? GetBook(*monster) : nullptr;
}

int GetBookLevelById(int id) {
    const dBook* book = GetBookById(id);
    return book ? book->lv : 0;
}

void AddBookRecord(int key) {
    dBook* book = books.bookRows.Find(key);
    if (book && book->lv != 0) AddCount(book->cnt, 1);
}

void AddBookRecordTemp(int key) {
    const dBook* book = GetBook(key);
    // Kept apart from book->cnt until AddBookRecordAll adds it or ClearBookRecordAll drops it.
    if (book && book->lv != 0) AddCount(books.countRows[key], 1);
}

void AddBookRecordAll() {
    for (auto& [monster, kills] : books.countRows)
        if (dBook* book = books.bookRows.Find(monster)) AddCount(book->cnt, kills);
    // Without this a second call would add the same kills again.
    ClearBookRecordAll();
}

void ClearBookRecordAll() {
    for (auto& [monster, kills] : books.countRows) kills = 0;
}

void UpdateBookSetLevel(int key, int ilv) {
    dBookSet* set = books.bookSets.Find(key);
    if (!set) return;
    // Only the levels gained are added: from 2 to 5 adds three times abilityValueInc.
    const int64_t gained = ilv - std::exchange(set->lv, ilv);
    StatTotals::Instance.AddBookEffect(set->abilityType, set->abilityValueInc * gained, true);
}

const OrderedMap<int, dBookSet>& GetBookSets() {
    return books.bookSets;
}

const dBookSet* GetBookSet(int key) {
    return books.bookSets.Find(key);
}

const std::vector<int>& GetBookSetIndexes(int itype) {
    static const std::vector<int> none;
    // A negative type turns into a huge number, so the one comparison below covers both ends.
    const auto tab = static_cast<size_t>(itype);
    return tab < books.bookSetTypeIndexList.size() ? books.bookSetTypeIndexList[tab] : none;
}

const dBookSet* GetBookSetByIndex(int itype, int index) {
    const int* id = RowAt(GetBookSetIndexes(itype), index);
    return id ? GetBookSet(*id) : nullptr;
}

}  // namespace DataHandler
