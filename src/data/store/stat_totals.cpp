/*
 * Adds up the hero's stats from many sources. Add puts a value into a table with one line a source
 * and one column an effect type, if that source is allowed to feed the type. Total then finds the
 * type's row in `rows`, sums the sources named there and applies one more as a factor where the
 * row has one. Attack and Health scale a base value by such totals. Sources and types are packed
 * into 32-bit masks, so each must have fewer than 32 places.
 */
#include "data/store/stat_totals.h"

#include <algorithm>
#include <bit>

#include "data/records/armor.h"
#include "data/store/player.h"
#include "data/store/rows.h"

using enum eEffectType;
using enum StatSource;

namespace {

// Rates are in millionths: 1,000,000 is 100%, and a rate of 250,000 adds a quarter.
constexpr int64_t Whole = 1'000'000;

// Every effect type that some source feeds; its place here is its place in the arrays.
constexpr eEffectType known[] = {
    PetBoxDropRate, GoldDropRate, ExpDropRate, ChestDropRate, SkillDamage,  AtkBase,    DefBase,
    HpBase,         AtkFinal,     DmgFinal,    AtkBuff,       HpBuff,       Mov,        Spd,
    Pierce,         CrtDam,       DmgDec,      NormalAtk,     NormalMonDmg, BossMonDmg, TotalDmg,
    DgBonus,        SummonDmg,    ActiveLvInc, PassiveLvInc,  CrtRate};
// Also the highest bit of a 32-bit mask, and the assertion below keeps the known types from
// reaching it.
constexpr size_t Unknown = 31;  // the place of all others: never written, so it reads as 0
static_assert(std::size(known) <= Unknown);

// Turns an effect type's number into its column at compile time. The table ends at CrtRate, so a
// known type with a higher number wouldn't compile until the size is raised.
constexpr auto places = [] {
    std::array<size_t, static_cast<size_t>(CrtRate) + 1> table{};
    table.fill(Unknown);
    for (size_t i = 0; i < std::size(known); i++) table[static_cast<size_t>(known[i])] = i;
    return table;
}();
constexpr size_t PlaceOf(eEffectType type) {
    const auto n = static_cast<size_t>(type);
    // A type beyond the table shares the unknown column instead of reading past the end.
    return n < places.size() ? places[n] : Unknown;
}

using Mask = uint32_t;
// One bit for each type, by its column: AtkBase, DefBase and HpBase are columns 5, 6 and 7, which
// gives 32 + 64 + 128 = 224.
template <class... Types>
constexpr Mask TypesOf(Types... types) {
    return ((Mask(1) << PlaceOf(types)) | ...);
}
// The same for sources, but by their number in the enum.
template <class... Sources>
constexpr Mask From(Sources... sources) {
    return ((Mask(1) << static_cast<int>(sources)) | ...);
}

// The types of the abilities that fill slots.
constexpr Mask extraTypes =
    TypesOf(AtkBuff, HpBuff, DefBase, GoldDropRate, ExpDropRate, ChestDropRate, DmgDec, Mov, Spd, Pierce,
            CrtDam, CrtRate, SkillDamage, NormalAtk, DgBonus);
// Shared by the equipped pet and the owned ones, so a type added here is accepted from both.
constexpr Mask petTypes = TypesOf(AtkBuff, HpBuff, DefBase, CrtRate, CrtDam, Mov, Spd, Pierce, ChestDropRate,
                                  SummonDmg, NormalMonDmg, BossMonDmg, DmgDec, TotalDmg);

// What each source knows, in the order of StatSource.
constexpr Mask accepted[] = {
    TypesOf(AtkBase, DefBase, HpBase, Pierce, CrtDam, CrtRate),                    // Enhance
    TypesOf(GoldDropRate, ExpDropRate, ChestDropRate, AtkBase, HpBase, Mov, Spd),  // LevelPoint
    TypesOf(AtkBuff),                                                              // AwakenLevel
    extraTypes,                                                                    // AwakenExtra
    TypesOf(DmgFinal),                                                             // WeaponEquip
    TypesOf(SkillDamage, AtkFinal, NormalAtk, SummonDmg),                          // WeaponHave
    extraTypes,                                                                    // WeaponExtra
    TypesOf(AtkBase, DefBase, HpBase),                                             // ArmorBase
    extraTypes,                                                                    // ArmorExtra
    TypesOf(GoldDropRate, ExpDropRate, AtkBuff, HpBuff, Mov, Spd),                 // Treasure
    TypesOf(SkillDamage),                                                          // SkillLevel
    petTypes,                                                                      // PetEquip
    petTypes,                                                                      // PetHave
    TypesOf(AtkBuff, HpBuff, DefBase, NormalAtk, SkillDamage),                     // Makeup
    TypesOf(AtkBuff, HpBuff),                                                      // Costume
    TypesOf(AtkBuff, HpBuff, CrtRate, CrtDam, SkillDamage, NormalAtk),             // Title
    TypesOf(AtkBuff, HpBuff),                                                      // PvpTier
    TypesOf(AtkBuff, HpBuff, GoldDropRate, ExpDropRate),                           // Guild
    TypesOf(GoldDropRate, ExpDropRate, AtkBuff),                                   // AdBuff
    TypesOf(GoldDropRate, ExpDropRate, ChestDropRate),                             // HotTime
    TypesOf(AtkBuff, HpBuff),                                                      // Robot
    TypesOf(AtkBuff, HpBuff, DefBase),                                             // BookStep
    TypesOf(AtkBuff, HpBuff, DefBase, Pierce, DmgDec, SkillDamage, NormalAtk, CrtRate, CrtDam),  // BookSet
    TypesOf(AtkBuff, HpBuff, DefBase, NormalMonDmg, ActiveLvInc, PassiveLvInc),                  // HordeNight
};
// A new source without a mask of its own stops the build. Only the number is checked, not the
// order, which has to follow the enum.
static_assert(std::size(accepted) == static_cast<size_t>(StatSource::Count));

// A total: the sum of its sources' parts on top of `base`, times one more source.
struct TotalRow {
    eEffectType type;
    Mask sources;
    // Whole for types that are read as a finished multiplier, so that no bonus at all gives 100%;
    // 0 for plain sums and for bonuses added to 100% later.
    int64_t base = 0;
    StatSource factor = StatSource::Count;  // none
};
// Groups of sources that many rows share; a source added to a group enters the totals of all the
// rows that name it.
constexpr Mask extras = From(ArmorExtra, AwakenExtra, WeaponExtra);
constexpr Mask books = From(BookStep, BookSet);
constexpr Mask pets = From(PetEquip, PetHave);
constexpr TotalRow rows[] = {
    {AtkBase, From(Enhance, LevelPoint, ArmorBase)},
    {DefBase, From(Enhance, ArmorBase, Makeup, HordeNight) | books | extras | pets},
    {HpBase, From(Enhance, LevelPoint, ArmorBase)},
    {AtkBuff,
     From(Treasure, AwakenLevel, Robot, Makeup, Title, Guild, PvpTier, HordeNight) | books | extras | pets},
    {HpBuff, From(Treasure, Robot, Makeup, Title, Guild, PvpTier, HordeNight) | books | extras | pets},
    {CrtDam, From(Enhance, Title) | books | extras | pets},
    {CrtRate, From(Enhance, Title) | books | extras | pets},
    {Mov, From(LevelPoint, Treasure) | extras | pets, Whole},
    {Spd, From(LevelPoint, Treasure) | extras | pets, Whole},
    {Pierce, From(Enhance) | books | extras | pets},
    {DmgDec, books | extras | pets},
    {NormalAtk, From(Makeup, Title, WeaponHave) | books | extras},
    {SkillDamage, From(Makeup, Title, WeaponHave) | books | extras, Whole, SkillLevel},
    {GoldDropRate, From(LevelPoint, Treasure, Guild, AdBuff) | extras, Whole, HotTime},
    {ExpDropRate, From(LevelPoint, Treasure, Guild, AdBuff) | extras, Whole, HotTime},
    {ChestDropRate, From(LevelPoint) | extras | pets, Whole, HotTime},
    {PetBoxDropRate, 0, Whole},
    {DgBonus, extras, Whole},
    {NormalMonDmg, From(HordeNight) | pets, Whole},
    {SummonDmg, From(WeaponHave) | pets, Whole},
    {ActiveLvInc, From(HordeNight)},
    {PassiveLvInc, From(HordeNight)},
    {DmgFinal, From(WeaponEquip), Whole},
};

const TotalRow* RowOfType(eEffectType type) {
    // Relies on the dungeon types standing next to each other in the enum.
    if (type >= DgGoldBonus && type <= DgAwakneStoneBonus) type = DgBonus;  // the dungeons share one bonus
    const auto found =
        std::find_if(std::begin(rows), std::end(rows), [&](auto& row) { return row.type == type; });
    // Null for a type without a row, such as AtkFinal, which Attack reads as a single part
    // instead.
    return found == std::end(rows) ? nullptr : found;
}

// Applies the rates one after another, so they compound: 1,000 with 500,000 and 200,000 becomes
// 1,500 and then 1,800, not 1,700.
BigInt Scale(BigInt base, std::initializer_list<int64_t> rates) {
    for (int64_t rate : rates)
        if (rate != 0) base = base * BigInt(Whole + rate) / BigInt(Whole);
    return base;
}

}  // namespace

void StatTotals::Add(StatSource source, eEffectType type, int64_t value) {
    const size_t place = PlaceOf(type);
    // The shift comes before the `&`, so this tests the type's bit. A type that the source doesn't
    // feed is dropped silently: SkillLevel takes SkillDamage and nothing else.
    if (accepted[static_cast<size_t>(source)] >> place & 1)
        parts_[static_cast<size_t>(source)][place] += value;
}

void StatTotals::Clear(StatSource source) {
    parts_[static_cast<size_t>(source)].fill(0);
}

int64_t StatTotals::Part(StatSource source, eEffectType type) const {
    // An unknown type reads the column that stays 0. Dungeon types aren't turned into DgBonus
    // here, only in RowOfType.
    return parts_[static_cast<size_t>(source)][PlaceOf(type)];
}

int64_t StatTotals::Part(std::initializer_list<StatSource> sources, eEffectType type) const {
    int64_t sum = 0;
    for (StatSource source : sources) sum += Part(source, type);
    return sum;
}

int64_t StatTotals::BeforeFactor(eEffectType type) const {
    const TotalRow* row = RowOfType(type);
    if (!row) return 0;
    int64_t sum = row->base;
    // Visits the set bits from the lowest up: countr_zero gives the source's number, and `left &
    // (left - 1)` removes that bit. A mask of binary 10010 visits sources 1 and 4.
    for (Mask left = row->sources; left != 0; left &= left - 1)
        sum += Part(static_cast<StatSource>(std::countr_zero(left)), row->type);
    return sum;
}

int64_t StatTotals::Total(eEffectType type) const {
    const TotalRow* row = RowOfType(type);
    const int64_t sum = BeforeFactor(type);
    // Multiplies before dividing, or the fraction would be lost: a GoldDropRate of 1,200,000 with
    // a HotTime part of 500,000 gives 1,800,000. The product has to fit 64 bits.
    return row && row->factor != StatSource::Count ? sum * (Whole + Part(row->factor, type)) / Whole : sum;
}

int StatTotals::Rate(eEffectType type) const {
    return ToCount(Total(type));
}

BigInt StatTotals::Attack() const {
    // The second rate gathers AtkFinal and the AtkBuff of costume and advertising. These two
    // sources are missing from the AtkBuff row on purpose of this step: named in both places, they
    // would count twice.
    return Scale(Total(AtkBase),
                 {Total(AtkBuff), Part(WeaponHave, AtkFinal) + Part({Costume, AdBuff}, AtkBuff)});
}

BigInt StatTotals::AttackWithoutAdBuff() const {
    // The same as Attack but for the AdBuff part, so a change to one formula belongs in both.
    return Scale(Total(AtkBase), {Total(AtkBuff), Part(WeaponHave, AtkFinal) + Part(Costume, AtkBuff)});
}

BigInt StatTotals::Health() const {
    // The costume's HpBuff is a rate of its own, as in Attack, and isn't among the sources of the
    // HpBuff row.
    return Scale(Total(HpBase), {Total(HpBuff), Part(Costume, HpBuff)});
}

BigInt StatTotals::BattlePower() const {
    // Uses the attack with the advertising buff, so battle power rises while that buff is on.
    return DataHandler::CalcBattlePower(Attack(), Health());
}
