/*
 * Lists the screens that lead to each kind of goods, and cuts the rows for two tabs out of that
 * one list. The cuts go by position: rows 0 to 19 are for the first tab and rows 20 to 25 are the
 * tickets. Adding, removing or moving a row before index 26 therefore means adjusting the numbers
 * in both functions below.
 */
#include "data/records/where_to_get.h"

#include "data/records/goods.h"

std::vector<GoodsData> GoodsData::LoadAllGoodsData() {
    using namespace cGoods;
    using enum eMoveType;
    // A row that names fewer than three screens keeps eMoveType::None in the others.
    return {
        {TCurrency, CDiaF, ShopGeneral, Pass, QuestDaily},
        {TCurrency, CDiaP, ShopGeneral, Pass, QuestDaily},
        {TCurrency, CGold, Stage, DgGold},
        {TCurrency, CLvPoint, Stage},
        {TCurrency, CEnhanceStoneGear, ShopGeneral, DgStone, Guild},
        {TCurrency, CEnhanceStoneSkill, ShopGeneral, DgStone, Guild},
        {TCurrency, CChangeStone, ShopGeneral, Guild},
        {TCurrency, CPudding, DgPet},
        {TCurrency, CCondMight, DgRelic},
        {TCurrency, CAWrench, ShopGeneral, Tower},
        {TCurrency, CBolt, ShopMileage, DgAwaken, Mine},
        {TBlueprint, 0, Armor},
        {TCurrency, CGachaTokenWeapon, ShopArcade, Guild},
        {TCurrency, CGachaTokenSkill, ShopArcade, Guild},
        {TCurrency, CGachaTokenPet, ShopArcade, Guild},
        {TCurrency, CGachaTokenTreasure, ShopArcade, Guild},
        {TCurrency, CGuildCoin, Guild},
        {TCurrency, CArcadeCoin, Arcade},
        {THNCoin, 0, HordeNight},
        {TCurrency, CMileage, ShopDia},
        {TDgTicketGold, 0, ShopGeneral},
        {TDgTicketEnhance, 0, ShopGeneral},
        {TDgTicketPet, 0, ShopGeneral},
        {TDgTicketAwaken, 0, ShopGeneral},
        {TDgTicketRelic, 0, ShopGeneral},
        {TPvpTicket, 0, ShopGeneral},
        {TExp, 0, Stage},
        {TBox, 1, Stage},
        {TSupply, 0, ShopMileage, Supply, Guild},
        {TEventCurrency, CTrade, Stage},
        {TEventCurrency, CRoulette, Stage},
        {TEventCurrency, CRaise, Stage},
        {TGuildExp, 2, Guild},
    };
}

std::vector<GoodsData> GoodsData::LoadCurrencyData() {
    auto rows = LoadAllGoodsData();
    // The tail has to go first. Without row 1, the tickets would start at 19, and this cut would
    // leave one in.
    rows.erase(rows.begin() + 20, rows.end());
    rows.erase(rows.begin() + 1);  // bought gems aren't listed beside the free ones
    return rows;
}

std::vector<GoodsData> GoodsData::LoadTicketData() {
    auto rows = LoadAllGoodsData();
    // The end is exclusive, so this copies six rows, from TDgTicketGold to TPvpTicket.
    return {rows.begin() + 20, rows.begin() + 26};
}
