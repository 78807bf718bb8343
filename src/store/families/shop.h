#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/records/shop.h"

// The shop's offers, with the player's purchases.
namespace DataHandler {

struct ShopState {
    OrderedMap<int, dShop> offers;
    // The ids of each section's offers, in the order in which they are shown.
    OrderedMap<eShopType, std::vector<int>> sections = {
        {eShopType::Event, {}},   {eShopType::SpecialPack, {}},  {eShopType::CostumePack, {}},
        {eShopType::Dia, {}},     {eShopType::CostumeCloth, {}}, {eShopType::CostumeWeapon, {}},
        {eShopType::General, {}}, {eShopType::Mileage, {}},      {eShopType::Arcade, {}},
        {eShopType::Guild, {}}};
};
extern ShopState shop;

// Returns the price of a product as the platform's store writes it, or an empty text if it is unknown. Only
// tests set it: the game isn't connected to that store yet.
inline std::function<std::string(const std::string& productId)> getPlatformPrice;

void LoadShopTable(std::vector<dShop> rows);
void SetShopStates(const std::vector<sShopPlay>& entries);

const std::vector<int>& GetShopIds(eShopType section);
const dShop* GetShop(int id);
void SortShopIdsOrder(eShopType section);
void SortShopIdsOrderLimit(eShopType section);  // Sold-out offers come last.
// Stores the numbers of purchases after the player has bought an offer.
void BuyShop(int id, int boughtInPeriod, int boughtInTotal, DateTime refreshAt);
void ResetShop();  // Resets the number of purchases of each offer whose period has ended.
std::string GetShopPrice(int id, int purchases = 1);
// Returns whether the player owns goods that are useless to buy a second time, such as an outfit.
bool OwnsPermanently(const nGoods& goods);
// Returns whether the player has bought an offer as often as its limit allows, or already owns everything in
// it.
bool IsSoldOut(const dShop& offer);

}  // namespace DataHandler
