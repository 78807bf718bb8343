#pragma once

#include <array>
#include <vector>

#include "data/records/books.h"
#include "store/level_tier.h"

// The monster book: kills, levels and sets. Books are kept by monster.
namespace DataHandler {

struct BookState {
    std::vector<dTotalLvValue> steps;
    int levels = 0;  // sum of all levels
    std::vector<dBookCount> killTables;
    OrderedMap<int, dBook> rows;         // by monster
    OrderedMap<int, int> bookOfMonster;  // book -> monster
    OrderedMap<int, int> sideKills;      // kills of the running side mode
    OrderedMap<int, dBookSet> sets;
    std::array<std::vector<int>, 7> setsByTab;  // all sets, then one list a sub-tab
};
extern BookState books;

void LoadBookGeneral(std::vector<dTotalLvValue> steps);
void LoadBookCount(std::vector<dBookCount> rows);
void LoadBook(std::vector<dBook> rows);
void LoadBookSet(std::vector<dBookSet> rows);
void LoadBookPlay(const std::vector<nIdLvInfo>& rows);
void LoadBookSetPlay(const std::vector<nIdLv>& rows);

// The list in which a set with that ability stands besides the first; 0 for none.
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
LevelTier GetBookStep();  // value: attack and health; the second one: defense
int GetBookKillsNeeded(int table, int level);
bool IsBookOpen(const dBook& book);  // its stage is cleared
bool IsBookComplete(const dBook& book);
bool CanRaiseBook(const dBook& book);
bool CanRaiseBookSet(const dBookSet& set);
void UpdateBookLevelById(int id, int level);
const OrderedMap<int, dBook>& GetBooks();
const dBook* GetBook(int key);  // of a monster
const dBook* GetBookById(int id);
int GetBookLevelById(int id);
void CountBookKill(int key);
void CountSideBookKill(int key);
void KeepSideBookKills();
void DropSideBookKills();

void UpdateBookSetLevel(int key, int level);
const dBookSet* GetBookSet(int key);
const std::vector<int>& GetBookSetIndexes(int type);
const dBookSet* GetBookSetByIndex(int type, int index);

}  // namespace DataHandler
