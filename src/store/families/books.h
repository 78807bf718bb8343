#pragma once

#include <array>
#include <vector>

#include "data/records/books.h"
#include "store/level_tier.h"

// The Monster Book: a book for each kind of monster, with its kills and level, and sets of books.
namespace DataHandler {

struct BookState {
    std::vector<dTotalLvValue> tiers;
    int levels = 0;  // The sum of all books' levels.
    std::vector<dBookCount> killTables;
    OrderedMap<int, dBook> rows;         // Keys are the ids of monsters.
    OrderedMap<int, int> monsterOfBook;  // Book id -> monster id
    OrderedMap<int, int> dungeonKills;   // Monster id -> kills in the dungeon's level that is being played
    OrderedMap<int, dBookSet> sets;
    std::array<std::vector<int>, 7> setsByTab;  // The ids of all sets, then those of each tab of GetSubTab.
};
extern BookState books;

void LoadBookTierTable(std::vector<dTotalLvValue> tiers);
void LoadBookCountTable(std::vector<dBookCount> rows);
void LoadBookTable(std::vector<dBook> rows);
void LoadBookSetTable(std::vector<dBookSet> rows);
void SetBookStates(const std::vector<nIdLvInfo>& rows);
void SetBookSetStates(const std::vector<nIdLv>& rows);

// Returns the tab that lists sets with this ability, in addition to the tab of all sets. Returns 0 if there
// is none.
constexpr int GetSubTab(eEffectType type) {
    switch (type) {
        case eEffectType::Pierce: return 1;
        case eEffectType::DmgDec: return 2;
        case eEffectType::SkillDamage: return 3;
        case eEffectType::NormalAtk: return 4;
        case eEffectType::CrtRate: return 5;
        case eEffectType::CrtDam: return 6;
        default: return 0;
    }
}
// Returns the tier of the sum of all books' levels. `value` is the bonus to attack and health, `secondValue`
// to defense.
LevelTier GetBookTier();
// Returns how many kills a book needs in total to rise above this level. `tableNumber` is its `cntId`.
int GetBookKillsNeeded(int tableNumber, int level);
bool IsBookUnlocked(const dBook& book);
bool IsBookComplete(const dBook& book);
bool CanLevelUpBook(const dBook& book);
bool CanLevelUpBookSet(const dBookSet& set);
void UpdateBookLevelById(int id, int level);
const OrderedMap<int, dBook>& GetBooks();
const dBook* GetBook(int monsterId);
const dBook* GetBookById(int id);
int GetBookLevelById(int id);
void CountBookKill(int monsterId);
// Kills in a dungeon count only if its level is won. They are added to the books then.
void CountDungeonBookKill(int monsterId);
void AddDungeonBookKills();
void ClearDungeonBookKills();

void UpdateBookSetLevel(int id, int level);
const dBookSet* GetBookSet(int id);
const std::vector<int>& GetBookSetIds(int tab);  // The ids of the sets that a tab lists.
const dBookSet* GetBookSetByIndex(int tab, int index);

}  // namespace DataHandler
