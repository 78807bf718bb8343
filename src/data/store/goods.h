#pragma once

#include <array>
#include <vector>

#include "data/records/boxes.h"
#include "data/records/currencies.h"
#include "data/records/where_to_get.h"
#include "data/store/held.h"
#include "data/store/new_marks.h"

// Currencies and boxes, and everything that is gained or counted as goods of a type and an id.
namespace DataHandler {

struct GoodsState {
    Held<cGoodsData> Goods;
    Held<cGoodsData> UsedGoods;
    Held<cBoxData> Box;
    OrderedMap<int, dBox> boxRows;
    NewMarks boxNew;
    OrderedMap<eGoodsType, OrderedMap<int, GoodsData>> whereToGet;  // where to get them
};
extern GoodsState goods;

inline auto& Goods = goods.Goods;
inline auto& UsedGoods = goods.UsedGoods;
inline auto& Box = goods.Box;

void LoadBox(std::vector<dBox> rows);
void LoadGoodsInfo();
void LoadGoods(std::optional<cGoodsData> goodsdata);
void LoadGoodsUsed(std::optional<cGoodsData> goodsdata);
void LoadPlayBox(Rows<nIdCnt> boxdatas);

// Applies what an answer granted, then its currency record. `localexclude` keeps the gold of this device:
// the server's may not know the latest battle yet.
void AddGoods(const std::vector<nGoods>& result, std::optional<cGoodsData> playcurrency, bool blocalexclude);
void SetGoods(cGoodsData playcurrency, bool localexclude);
void SetGoodsUsed(cGoodsData playcurrency);
BigInt GetGoodsCount(int itype, int icode);  // what the player holds of any goods
const GoodsData* GetGoodsData(int type, int icode);

int Dia();  // gems, bought and free
void SetGems(int curvaluep, int curvaluef);
inline void AddGems(int, int curvaluep, int curvaluef) {  // the server's new amounts count
    SetGems(curvaluep, curvaluef);
}
inline void SubGems(int, int curvaluep, int curvaluef) {
    SetGems(curvaluep, curvaluef);
}
void SubGems(int subvalue);  // free ones first
void AddGold(eGoodsGetUse type, const BigInt& addvalue);
void SubGold(const BigInt& subvalue);
void SetGold(const BigInt& curvalue, const BigInt& usedvalue);

// The currencies that are plain counts, by their cGoods id.
void SetCurrency(int id, int value);
void AddCurrency(int id, int value);
void AddLevelPoint(int value);  // gained on this device: the server has to be told

inline void SetLevelPoint(int value) {
    SetCurrency(cGoods::CLvPoint, value);
}
inline void SubLevelPoint(int value) {
    AddCurrency(cGoods::CLvPoint, -value);
}
#define CURRENCY(Name, id)             \
    inline void Set##Name(int value) { \
        SetCurrency(id, value);        \
    }                                  \
    inline void Add##Name(int value) { \
        AddCurrency(id, value);        \
    }                                  \
    inline void Sub##Name(int value) { \
        AddCurrency(id, -value);       \
    }
CURRENCY(EnhanceStone, cGoods::CEnhanceStoneGear)
CURRENCY(SkillStone, cGoods::CEnhanceStoneSkill)
CURRENCY(AwakenStone, cGoods::CAwakenStoneGear)
CURRENCY(AwakenSkillStone, cGoods::CAwakenStoneSkill)
CURRENCY(ChangeStone, cGoods::CChangeStone)
CURRENCY(Pudding, cGoods::CPudding)
CURRENCY(Bolt, cGoods::CBolt)
#undef CURRENCY

void AddBox(int key, int addvalue);
void SubBox(int key, int subvalue);
const dBox* GetBox(int key);
int GetBoxCount(int key);
const OrderedMap<int, int>& GetBoxCounts();
std::vector<nIdCnt> GetBoxPlayDatas();
inline bool IsBoxNewHave() {
    return goods.boxNew.Any();
}
inline bool IsBoxNew(int key) {
    return goods.boxNew.Has(key);
}
inline bool RemoveBoxNew(int key) {
    return goods.boxNew.Remove(key);
}
inline void ClearBoxNew() {
    goods.boxNew.Clear();
}

}  // namespace DataHandler
