#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/records/shop.h"

// The shop's offers with what the player bought.
namespace DataHandler {

struct ShopState {
    OrderedMap<int, dShop> offers;
    OrderedMap<eShopType, std::vector<int>> sections = {  // in display order
        {eShopType::Event, {}},   {eShopType::SpecialPack, {}},  {eShopType::CostumePack, {}},
        {eShopType::Dia, {}},     {eShopType::CostumeCloth, {}}, {eShopType::CostumeWeapon, {}},
        {eShopType::General, {}}, {eShopType::Mileage, {}},      {eShopType::Arcade, {}},
        {eShopType::Guild, {}}};
};
extern ShopState shop;

// The platform's text for a product's price; empty where it knows none.
inline std::function<std::string(const std::string& productId)> platformPrice;

void LoadShop(std::vector<dShop> rows);
void LoadShopPlay(const std::vector<sShopPlay>& entries);

const std::vector<int>& GetShopIds(eShopType section);
const dShop* GetShop(int key);
void SortShopIdsOrder(eShopType section);
void SortShopIdsOrderLimit(eShopType section);  // sold-out offers last
void BuyShop(int key, int bought, int boughtInAll, DateTime refreshAt);
void ResetShop();
std::string GetShopPrice(int key, int count);
bool OwnsForGood(const nGoods& goods);  // the player has it, and a second one would be worth nothing
bool IsSoldOut(const dShop& offer);     // for this period, or because its goods are all owned

}  // namespace DataHandler
