#pragma once

#include <array>
#include <vector>

#include "data/records/bookings.h"
#include "data/records/boxes.h"
#include "data/records/currencies.h"
#include "store/loaded.h"
#include "store/new_marks.h"

// Keeps currencies and boxes, and adds or counts any goods by their type and id.
namespace DataHandler {

struct InventoryState {
    Loaded<cGoodsData> currencies;
    Loaded<cGoodsData> spent;
    Loaded<cBoxData> boxes;
    cLedger ledger;  // the server's grants and charges that the device's own goods include
    OrderedMap<int, dBox> boxRows;
    NewMarks boxMarks;
};
extern InventoryState inventory;

inline auto& Goods = inventory.currencies;
inline auto& UsedGoods = inventory.spent;

void LoadBox(std::vector<dBox> rows);
void LoadPlayBox(const std::vector<nIdCnt>& rows);

// Applies what an answer has granted and taken. The device's own goods change only by the ledger
// (records/ledger.h).
void TakeBookings(const nBookings& bookings);
void AddGoods(const std::vector<nGoods>& granted);
void TakeLedger(const cLedger& told);
void AddOwnGoods(const nGoods& goods);  // a negative count is spent
void TakeCurrencies(cGoodsData answer);
void TakeSpentCurrencies(cGoodsData record);
BigInt GetGoodsCount(int type, int id);  // what the player holds of any goods

int GetGems();               // gems, bought and free
void SpendGems(int amount);  // free ones first
void AddGold(const BigInt& amount);
void SpendGold(const BigInt& amount);

// The currencies that are plain counts, by their id.
void SetCurrency(int id, int value);
void AddCurrency(int id, int value);
void AddLevelPoints(int count);

void AddBox(int key, int amount);
const dBox* GetBox(int key);
int GetBoxCount(int key);
const OrderedMap<int, int>& GetBoxCounts();
std::vector<nIdCnt> GetBoxList();

}  // namespace DataHandler
