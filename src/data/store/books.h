#pragma once

#include <array>
#include <vector>

#include "data/records/books.h"

// The monster book: kills, levels and sets. Books are kept by monster.
namespace DataHandler {

struct BookState {
    std::vector<dTotalLvValue> bookLvEffects;
    int totalBookLevel = 0;  // sum of all levels
    std::vector<dBookCount> bookCounts;
    OrderedMap<int, dBook> bookRows;     // by monster
    OrderedMap<int, int> bookOfMonster;  // book -> monster
    OrderedMap<int, int> countRows;      // kills of the running side mode
    OrderedMap<int, dBookSet> bookSets;
    std::array<std::vector<int>, 7> bookSetTypeIndexList;  // all sets, then one list a sub-tab
};
extern BookState books;

inline auto& bookLvEffects = books.bookLvEffects;

void LoadBookGeneral(std::vector<dTotalLvValue> lveffects);
void LoadBookCount(std::vector<dBookCount> rows);
void LoadBook(std::vector<dBook> rows);
void LoadBookSet(std::vector<dBookSet> rows);
void LoadBookPlay(const std::vector<nIdLvInfo>& datas);
void LoadBookSetPlay(const std::vector<nIdLv>& datas);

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
bool CalcBookLevelEffect(int iaddlv, bool brecalc);  // true when another step was reached
void ApplyBookLevelEffect(bool brecalc);             // the bonus of the step that stands
std::array<int, 5> GetBookTotalLevels();
int GetBookCountLevel(int icntid, int ilv);
void UpdateBookLevelById(int id, int ilv);
const OrderedMap<int, dBook>& GetBooks();
const dBook* GetBook(int key);  // of a monster
const dBook* GetBookById(int id);
int GetBookLevelById(int id);
void AddBookRecord(int key);
void AddBookRecordTemp(int key);
void AddBookRecordAll();
void ClearBookRecordAll();

void UpdateBookSetLevel(int key, int ilv);
const OrderedMap<int, dBookSet>& GetBookSets();
const dBookSet* GetBookSet(int key);
const std::vector<int>& GetBookSetIndexes(int itype);
const dBookSet* GetBookSetByIndex(int itype, int index);

}  // namespace DataHandler
