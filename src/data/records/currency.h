/*
 * Gives the ids that tell currencies apart within one goods type. Each of them has a row in the
 * table of GoodsKind, and GoodsKind::Find returns null for a currency without one, so a new id
 * needs a row too.
 */
#pragma once

// Ids of GoodsType::Currency.
namespace Currency {

constexpr int Gems = 1;  // Bought and free gems together.
constexpr int BoughtGems = 2;
constexpr int FreeGems = 3;
constexpr int Gold = 11;
constexpr int LevelPoint = 12;
constexpr int GearStone = 13;
constexpr int GearAwakenStone = 14;
constexpr int Dice = 15;
constexpr int Pudding = 16;
constexpr int SkillStone = 17;
constexpr int SkillAwakenStone = 18;
constexpr int Might = 19;
constexpr int WeaponTicket = 20;
constexpr int PetTicket = 22;
constexpr int TreasureTicket = 23;
constexpr int SkillTicket = 24;
constexpr int Bolt = 25;
constexpr int Wrench = 26;
constexpr int GuildCoin = 31;
constexpr int ArcadeCoin = 32;
constexpr int Mileage = 99;

}  // namespace Currency
