/*
 * Keeps the books by monster id, an index from book id to monster id, the sets by id, and the sum
 * of all levels, from which the tier follows. The tables have to be loaded before the states,
 * because a state only fills in a row that exists. Kills go straight to a book, or in a dungeon to
 * a separate tally, which AddDungeonBookKills moves to the books and ClearDungeonBookKills drops.
 */
#include "store/families/books.h"

#include "data/rules/book_rules.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "store/rows.h"

namespace DataHandler {

void LoadBookCountTable(std::vector<dBookCount> rows) {
    books.killTables = std::move(rows);
}

void LoadBookTable(std::vector<dBook> rows) {
    for (auto& row : rows) {
        const int monster = row.monId;
        // The first row of a monster wins. The map is keyed by monster, so a second book for it
        // has no place.
        if (books.rows.Contains(monster)) continue;
        books.monsterOfBook.Set(row.id, monster);
        books.dungeonKills.Set(monster, 0);
        books.rows.Set(monster, std::move(row));
    }
}

void LoadBookSetTable(std::vector<dBookSet> rows) {
    for (auto& row : rows) {
        const int id = row.id;
        if (books.sets.Contains(id)) continue;
        books.setsByTab[0].push_back(id);
        // Tab 0 lists every set, and GetSubTab returns 0 for no tab, so the check keeps a set from
        // being listed there twice.
        if (const int tab = GetSubTab(row.abilityType)) books.setsByTab[tab].push_back(id);
        books.sets.Set(id, std::move(row));
    }
}

void SetBookStates(const std::vector<nIdLvInfo>& rows) {
    // The sum is built anew, so loading the states again doesn't count levels twice.
    books.levels = 0;
    for (auto& play : rows)
        if (const int* monster = books.monsterOfBook.Find(play.sid)) {
            dBook& book = books.rows[*monster];
            book.lv = play.lv;
            book.cnt = play.cnt;
            books.levels += play.lv;
        }
}

void LoadBookTierTable(std::vector<dTotalLvValue> tiers) {
    books.tiers = std::move(tiers);
}

void SetBookSetStates(const std::vector<nIdLv>& rows) {
    for (auto& play : rows)
        if (dBookSet* set = books.sets.Find(play.sid)) set->lv = play.lv;
}

LevelTier GetBookTier() {
    return LevelTier::Of(books.tiers, books.levels);
}

int GetBookKillsNeeded(int tableNumber, int level) {
    return BookRules::KillsNeeded(books.killTables, tableNumber, level, Const->bookMaxLv);
}

// A book that has a level stays unlocked, even if its monster now appears in a later stage.
bool IsBookUnlocked(const dBook& book) {
    return book.lv > 0 || IsStageCleared(book.openStage);
}

bool IsBookComplete(const dBook& book) {
    return book.lv >= Const->bookMaxLv;
}

bool CanLevelUpBook(const dBook& book) {
    return IsBookUnlocked(book) && !IsBookComplete(book) &&
           book.cnt >= GetBookKillsNeeded(book.cntId, book.lv);
}

bool CanLevelUpBookSet(const dBookSet& set) {
    return BookRules::CanLevelUpSet(set.set, set.lv, Const->bookMaxLv, GetBookLevelById);
}

void UpdateBookLevelById(int id, int level) {
    const int* monster = books.monsterOfBook.Find(id);
    if (!monster) return;
    dBook& book = books.rows[*monster];
    // Adds the difference before the old level is overwritten: from 3 to 4, the sum grows by 1.
    // The kills stay as they are, because the number needed is a total.
    books.levels += level - book.lv;
    book.lv = level;
    RefreshStrength();
}

const OrderedMap<int, dBook>& GetBooks() {
    return books.rows;
}

const dBook* GetBook(int monsterId) {
    return books.rows.Find(monsterId);
}

const dBook* GetBookById(int id) {
    const int* monster = books.monsterOfBook.Find(id);
    return monster ? GetBook(*monster) : nullptr;
}

int GetBookLevelById(int id) {
    const dBook* book = GetBookById(id);
    return book ? book->lv : 0;
}

void CountBookKill(int monsterId) {
    dBook* book = books.rows.Find(monsterId);
    // A book gets its first level when the player registers the monster. Kills count only from then on.
    if (!book || book->lv == 0) return;
    AddClamped(book->cnt, 1);
    MarkCountersChanged();
}

void CountDungeonBookKill(int monsterId) {
    const dBook* book = GetBook(monsterId);
    if (book && book->lv != 0) AddClamped(books.dungeonKills[monsterId], 1);
}

void AddDungeonBookKills() {
    for (auto& [monster, kills] : books.dungeonKills)
        if (dBook* book = books.rows.Find(monster)) AddClamped(book->cnt, kills);
    // Clearing the tally here keeps a second call from adding the same kills again.
    ClearDungeonBookKills();
    MarkCountersChanged();
}

void ClearDungeonBookKills() {
    // Sets the numbers to 0 but keeps an entry for each monster, as LoadBookTable made them.
    for (auto& [monster, kills] : books.dungeonKills) kills = 0;
}

void UpdateBookSetLevel(int id, int level) {
    dBookSet* set = books.sets.Find(id);
    if (!set) return;
    set->lv = level;
    RefreshStrength();
}

const dBookSet* GetBookSet(int id) {
    return books.sets.Find(id);
}

const std::vector<int>& GetBookSetIds(int tab) {
    // The result is a reference, so the empty list has to outlive the call. A negative tab becomes
    // huge in the cast and gets this list, too.
    static const std::vector<int> none;
    const auto index = size_t(tab);
    return index < books.setsByTab.size() ? books.setsByTab[index] : none;
}

const dBookSet* GetBookSetByIndex(int tab, int index) {
    const int* id = RowAt(GetBookSetIds(tab), index);
    return id ? GetBookSet(*id) : nullptr;
}

}  // namespace DataHandler
