#include "data/store/books.h"

#include "data/records/save_files.h"
#include "data/store/buff_mgr.h"
#include "data/store/player.h"
#include "data/store/rows.h"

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
        if (books.dicBook.Contains(monster)) continue;
        books.dicBookIdMon.Set(row.id, monster);
        books.dicBookCount.Set(monster, 0);
        books.dicBook.Set(monster, std::move(row));
    }
}

void LoadBookSet(std::vector<dBookSet> rows) {
    for (auto& row : rows) {
        const int id = row.id;
        if (books.dicBookSet.Contains(id)) continue;
        books.bookSetTypeIndexList[0].push_back(id);
        if (const int tab = GetSubTab(row.abilityType))
            books.bookSetTypeIndexList[static_cast<size_t>(tab)].push_back(id);
        books.dicBookSet.Set(id, std::move(row));
    }
}

void LoadBookPlay(const std::vector<nIdLvInfo>& datas) {
    books.iBookLv = 0;
    for (auto& play : datas)
        if (const int* monster = books.dicBookIdMon.Find(play.sid)) {
            dBook& book = books.dicBook[*monster];
            book.lv = play.lv;
            book.cnt = play.cnt;
            books.iBookLv += play.lv;
        }
    if (bLoadLocalBook)
        for (auto& [monster, book] : books.dicBook)
            book.cnt = Saves().Load(std::to_string(book.id), 0, SaveFiles::book);
}

void LoadBookGeneral(std::vector<dTotalLvValue> lveffects) {
    bookLvEffects = std::move(lveffects);
}

void LoadBookSetPlay(const std::vector<nIdLv>& datas) {
    for (auto& play : datas)
        if (dBookSet* set = books.dicBookSet.Find(play.sid)) set->lv = play.lv;
}

void ApplyBookLevelEffect(bool brecalc) {
    const dTotalLvValue* step = RowAt(bookLvEffects, StepOf(books.iBookLv));
    if (!step) return;
    BuffMgr& totals = BuffMgr::Instance;
    totals.SetBookEfc(eEffectType::AtkBuff, step->value, brecalc);
    totals.SetBookEfc(eEffectType::HpBuff, step->value, brecalc);
    totals.SetBookEfc(eEffectType::DefBase, step->value2, brecalc);
}

bool CalcBookLevelEffect(int iaddlv, bool brecalc) {
    const int before = StepOf(books.iBookLv);
    books.iBookLv += iaddlv;
    if (StepOf(books.iBookLv) <= before) return false;
    ApplyBookLevelEffect(brecalc);
    return true;
}

std::array<int, 5> GetBookTotalLevels() {
    const int index = StepOf(books.iBookLv);
    const dTotalLvValue* step = RowAt(bookLvEffects, index);
    if (!step) return {books.iBookLv};
    const dTotalLvValue* next = RowAt(bookLvEffects, index + 1);
    return {books.iBookLv, index + 1, step->value, step->value2, (next ? next : step)->totalLv};
}

int GetBookCountLv(int icntid, int ilv) {
    constexpr int never = 1'000'000;
    const dBookCount* kills = RowAt(books.bookCounts, icntid - 1);
    if (!kills || ilv >= Const->bookMaxLv) return never;
    if (ilv < 1) return 0;
    const int* count = RowAt(kills->cnts, ilv - 1);
    return count ? *count : never;
}

void UpdateBookLvById(int id, int ilv) {
    const int* monster = books.dicBookIdMon.Find(id);
    if (!monster) return;
    dBook& book = books.dicBook[*monster];
    CalcBookLevelEffect(ilv - std::exchange(book.lv, ilv), true);
}

const OrderedMap<int, dBook>& GetBooks() {
    return books.dicBook;
}

const dBook* GetBook(int key) {
    return books.dicBook.Find(key);
}

const dBook* GetBookById(int id) {
    const int* monster = books.dicBookIdMon.Find(id);
    return monster ? GetBook(*monster) : nullptr;
}

int GetBookLvById(int id) {
    const dBook* book = GetBookById(id);
    return book ? book->lv : 0;
}

void AddBookRecord(int key) {
    dBook* book = books.dicBook.Find(key);
    if (book && book->lv != 0) AddCount(book->cnt, 1);
}

void AddBookRecordTemp(int key) {
    const dBook* book = GetBook(key);
    if (book && book->lv != 0) AddCount(books.dicBookCount[key], 1);
}

void AddBookRecordAll() {
    for (auto& [monster, kills] : books.dicBookCount)
        if (dBook* book = books.dicBook.Find(monster)) AddCount(book->cnt, kills);
    ClearBookRecordAll();
}

void ClearBookRecordAll() {
    for (auto& [monster, kills] : books.dicBookCount) kills = 0;
}

void UpdateBookSetLv(int key, int ilv) {
    dBookSet* set = books.dicBookSet.Find(key);
    if (!set) return;
    const int64_t gained = ilv - std::exchange(set->lv, ilv);
    BuffMgr::Instance.AddBookEfc(set->abilityType, set->abilityValueInc * gained, true);
}

const OrderedMap<int, dBookSet>& GetBookSets() {
    return books.dicBookSet;
}

const dBookSet* GetBookSet(int key) {
    return books.dicBookSet.Find(key);
}

const std::vector<int>& GetBookSetIndexes(int itype) {
    static const std::vector<int> none;
    const auto tab = static_cast<size_t>(itype);
    return tab < books.bookSetTypeIndexList.size() ? books.bookSetTypeIndexList[tab] : none;
}

const dBookSet* GetBookSetByIndex(int itype, int index) {
    const int* id = RowAt(GetBookSetIndexes(itype), index);
    return id ? GetBookSet(*id) : nullptr;
}

}  // namespace DataHandler
