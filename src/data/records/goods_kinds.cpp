/*
 * Keeps one table of all kinds of goods and finds rows in it by type and id or by name. The table
 * is a constant that is computed at compile time, so it needs no locks and can be used even while
 * other static objects are being initialized. Both lookups go through it from the top and return
 * pointers into it, which stay valid as long as the program runs. cGoodsData::Count relies on the
 * member pointers in the rows to get from a currency to its field.
 */
#include "data/records/goods_kinds.h"

#include "data/records/currencies.h"
#include "data/records/currency.h"
#include "data/records/goods.h"

namespace {

// The lambda keeps the short names below out of the rest of the namespace. The number of rows is
// deduced, so a row can be added without changing anything else. The order of the first part
// matters, since the list of the player's goods follows it.
constexpr auto Kinds = [] {
    using enum eMoveType;
    // These groups don't depend on the goods type: Blueprint and NightCoin are in the group
    // Currencies, although their type isn't GoodsType::Currency.
    constexpr auto Unlisted = GoodsKind::Holdings::None, Currencies = GoodsKind::Holdings::Currencies,
                   Tickets = GoodsKind::Holdings::Tickets;
    using Held = cGoodsData;
    namespace T = GoodsType;
    namespace C = Currency;
    // Rows of this type take their id from Currency, and all others have the id 0. The prefixes
    // are needed because eMoveType shares some names with the goods: T::Armor is a type of goods,
    // but a plain Armor in the last column is an eMoveType. The member pointers can only refer to
    // int fields, so Gold, which is a BigInt, has nullptr. So does Gems, which is the sum of two
    // fields.
    constexpr int Money = T::Currency;
    // clang-format off
    return std::to_array<GoodsKind>({
        // The list of the player's goods has this order.
        {Money, C::FreeGems,         "FreeGems",          &Held::diaFree,          Currencies,     {ShopDia, Pass, QuestDaily}},
        {Money, C::Gold,             "Gold",              nullptr,                 Currencies,     {Stage, DgGold}},
        {Money, C::LevelPoint,       "LevelPoint",        &Held::point,            Currencies,     {Stage}},
        {Money, C::GearStone,        "GearStone",         &Held::gearReinStone,    Currencies,     {ShopGeneral, DgStone, Stage}},
        {Money, C::SkillStone,       "SkillStone",        &Held::skillReinStone,   Currencies,     {DgStone, Stage}},
        {Money, C::Dice,             "Dice",              &Held::changeStone,      Currencies,     {ShopGeneral, Guild}},
        {Money, C::Pudding,          "Pudding",           &Held::pudding,          Currencies,     {DgPet}},
        {Money, C::Might,            "Might",             &Held::condMight,        Currencies,     {DgRelic}},
        {Money, C::Wrench,           "Wrench",            &Held::aWrench,          Currencies,     {ShopGeneral, Tower}},
        {Money, C::Bolt,             "Bolt",              &Held::bolt,             Currencies,     {DgAwaken, Mine}},
        {T::Blueprint, 0,            "Blueprint",         nullptr,                 Currencies,     {Armor}},
        {Money, C::WeaponTicket,     "WeaponTicket",      &Held::gachaWeapon,      Currencies,     {Attend, ShopArcade, Guild}},
        {Money, C::SkillTicket,      "SkillTicket",       &Held::gachaSkill,       Currencies,     {Attend, ShopArcade, Guild}},
        {Money, C::PetTicket,        "PetTicket",         &Held::gachaPet,         Currencies,     {ShopMileage, Arcade, Guild}},
        {Money, C::TreasureTicket,   "TreasureTicket",    &Held::gachaTreasure,    Currencies,     {ShopMileage, Arcade, Guild}},
        {Money, C::GuildCoin,        "GuildCoin",         &Held::guildCoin,        Currencies,     {Guild}},
        {Money, C::ArcadeCoin,       "ArcadeCoin",        &Held::arcadeCoin,       Currencies,     {Arcade}},
        {T::NightCoin, 0,            "NightCoin",         nullptr,                 Currencies,     {HordeNight}},
        {Money, C::Mileage,          "Mileage",           &Held::mileage,          Currencies,     {ShopGeneral}},
        {T::GoldVaultTicket, 0,      "GoldVaultTicket",   nullptr,                 Tickets,        {ShopGeneral}},
        {T::StoneQuarryTicket, 0,    "StoneQuarryTicket", nullptr,                 Tickets,        {ShopGeneral}},
        {T::PetMeadowTicket, 0,      "PetMeadowTicket",   nullptr,                 Tickets,        {ShopGeneral}},
        {T::BoltFactoryTicket, 0,    "BoltFactoryTicket", nullptr,                 Tickets,        {ShopGeneral}},
        {T::MaskTempleTicket, 0,     "MaskTempleTicket",  nullptr,                 Tickets,        {ShopGeneral}},
        {T::ArenaTicket, 0,          "ArenaTicket",       nullptr,                 Tickets,        {ShopGeneral}},

        // The list of the player's goods doesn't have these.
        {Money, C::Gems,             "Gems",              nullptr,                 Unlisted,       {ShopDia, Pass, QuestDaily}},
        {Money, C::BoughtGems,       "BoughtGems",        &Held::diaPaid,          Unlisted,       {ShopDia, Pass, QuestDaily}},
        {Money, C::GearAwakenStone,  "GearAwakenStone",   &Held::gearAwakenStone},
        {Money, C::SkillAwakenStone, "SkillAwakenStone",  &Held::skillAwakenStone},
        {Money, 0,                   "Currency"},
        {T::Exp, 0,                  "Exp",               nullptr,                 Unlisted,       {Stage}},
        {T::Box, 0,                  "Box",               nullptr,                 Unlisted,       {Stage}},
        {T::Supply, 0,               "Supply",            nullptr,                 Unlisted,       {ShopMileage, Supply, Guild}},
        {T::TradeCoin, 0,            "TradeCoin",         nullptr,                 Unlisted,       {Stage}},
        {T::RaiseCoin, 0,            "RaiseCoin",         nullptr,                 Unlisted,       {Stage}},
        {T::RouletteCoin, 0,         "RouletteCoin",      nullptr,                 Unlisted,       {Stage}},
        {T::EventCurrency, 0,        "EventCurrency",     nullptr,                 Unlisted,       {Stage}},
        {T::GuildExp, 0,             "GuildExp",          nullptr,                 Unlisted,       {Guild}},
        {T::GuildContribution, 0,    "GuildContribution"},
        {T::RaidTicket, 0,           "RaidTicket"},
        {T::RaidReward, 0,           "RaidReward"},
        {T::Cash, 0,                 "Cash"},
        {T::Ads, 0,                  "Ads"},
        {T::AdsRemove, 0,            "AdsRemove"},
        {T::Bag, 0,                  "Bag"},
        {T::Weapon, 0,               "Weapon"},
        {T::Armor, 0,                "Armor"},
        {T::ArmorCap, 0,             "ArmorCap"},
        {T::ArmorUniform, 0,         "ArmorUniform"},
        {T::ArmorBoot, 0,            "ArmorBoot"},
        {T::ArmorHelmet, 0,          "ArmorHelmet"},
        {T::ArmorVest, 0,            "ArmorVest"},
        {T::ArmorGlove, 0,           "ArmorGlove"},
        {T::Treasure, 0,             "Treasure"},
        {T::Pet, 0,                  "Pet"},
        {T::PetSpirit, 0,            "PetSpirit"},
        {T::ActiveSkill, 0,          "ActiveSkill"},
        {T::PassiveSkill, 0,         "PassiveSkill"},
        {T::Outfit, 0,               "Outfit"},
        {T::WeaponSkin, 0,           "WeaponSkin"},
        {T::Pass, 0,                 "Pass"},
        {T::Icon, 0,                 "Icon"},
        {T::Title, 0,                "Title"},
        {T::Robot, 0,                "Robot"},
        {T::Arcade, 0,               "Arcade"},
        {T::Tower, 0,                "Tower"},
    });
    // clang-format on
}();

// Names begin with a small letter in scene files, and with a capital in tables.
constexpr char Capital(char letter) {
    // Changes only the letters a to z, so 'g' becomes 'G', while digits and capitals stay as they
    // are.
    return letter >= 'a' && letter <= 'z' ? char(letter - 'a' + 'A') : letter;
}

}  // namespace

// The span refers to the table itself and copies nothing, so callers may keep it.
std::span<const GoodsKind> GoodsKind::All() {
    return Kinds;
}

// Prefers the row with exactly this id and otherwise falls back to the row for the whole type. For
// example, a weapon with the id 17 gets the row "Weapon", and currency 11 gets "Gold". The result
// is null for an unknown type or an unknown currency, so callers have to check it.
const GoodsKind* GoodsKind::Find(int type, int id) {
    // The fallback is only remembered at first, because a row with the exact id may still follow.
    // This way the result doesn't depend on which of the two comes first in the table.
    const GoodsKind* typeRow = nullptr;
    for (const GoodsKind& kind : Kinds) {
        if (kind.type != type) continue;
        // This comes before the check for the fallback, so currency 0 itself still finds the row
        // "Currency".
        if (kind.id == id) return &kind;
        // The row "Currency" only names the type in tables, so an unknown currency has no row.
        if (kind.id == 0 && type != GoodsType::Currency) typeRow = &kind;
    }
    return typeRow;
}

// Accepts a small or a capital first letter, but the rest must match exactly: "gold" and "Gold"
// find the same row, "GOLD" finds none. Only the given name is capitalized, so a row whose own
// name began with a small letter would never be found. If two rows had the same name, the first
// would win.
const GoodsKind* GoodsKind::Find(std::string_view name) {
    // The check for an empty name has to come first, because name[0] needs a character and
    // substr(1) throws without one.
    for (const GoodsKind& kind : Kinds)
        if (!name.empty() && Capital(name[0]) == kind.name[0] && name.substr(1) == kind.name.substr(1))
            return &kind;
    // Reached for an empty name as well as for an unknown one.
    return nullptr;
}
