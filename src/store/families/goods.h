#pragma once

#include <array>
#include <vector>

#include "data/records/boxes.h"
#include "data/records/currencies.h"
#include "data/records/goods_changes.h"
#include "store/loaded.h"
#include "store/new_marks.h"

// Currencies, boxes, and functions to add or count goods of several types.
namespace DataHandler {

struct InventoryState {
    Loaded<cGoodsData> currencies;
    Loaded<cGoodsData> spent;  // What the server has charged so far, except gold: see currencies->goldUsed.
    Loaded<cBoxData> boxes;
    // The server's grants and charges that are included in the goods that the device owns. Not loaded if the
    // server keeps no ledger.
    Loaded<cLedger> ledger;
    OrderedMap<int, dBox> boxRows;
    NewMarks boxMarks;
};
extern InventoryState inventory;

inline auto& Goods = inventory.currencies;
inline auto& UsedGoods = inventory.spent;

void LoadBoxTable(std::vector<dBox> rows);
void SetBoxStates(const std::vector<nIdCnt>& rows);

// Applies what an answer has granted or charged. If the server keeps a ledger (data/records/ledger.h), goods
// that the device owns change only by it.
void ApplyGoodsChanges(const nGoodsChanges& changes);
// For servers without a ledger: adds goods that an answer only lists or that follow from the tables, or
// spends them if the count is negative. With a ledger it does nothing, because ApplyGoodsChanges has applied
// all changes.
void AddGoodsWithoutLedger(const std::vector<nGoods>& goods);
void AddGoods(const std::vector<nGoods>& granted);
void ApplyLedger(const cLedger& answer);
// Adds goods that the device owns, or spends them if the count is negative.
void AddDeviceGoods(const nGoods& goods);
void SetCurrencyState(cGoodsData answer);
void SetSpentCurrencyState(cGoodsData answer);
BigInt GetGoodsCount(int type, int id);  // Returns 0 for collections, such as weapons and boxes.

int GetGems();               // Returns the bought and the free gems together.
void SpendGems(int amount);  // Spends free gems before bought ones. Not used by the game today.
void AddGold(const BigInt& amount);
void SpendGold(const BigInt& amount);

// `id` is one of Currency, except Gold and Gems, which have their own functions above.
void SetCurrency(int id, int value);
void AddCurrency(int id, int count);
void AddLevelPoints(int count);

void AddBox(int id, int count);
const dBox* GetBox(int id);
int GetBoxCount(int id);
const OrderedMap<int, int>& GetBoxCounts();  // Box id -> count
std::vector<nIdCnt> GetBoxList();

}  // namespace DataHandler
