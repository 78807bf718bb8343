/*
 * Keeps the hero's values apart by source and effect type, and adds them up only when a total is
 * asked for. Add drops values that their source doesn't support. Total finds the row of a type,
 * sums the sources named there and applies the factor, and the attack, health and battle power are
 * built from such totals. No sums are stored, so a change to one source shows in the next total.
 * The tables depend on the order of StatSource and on the indexes from KnownTypes.
 */
#include "store/derived/stat_totals.h"

#include <algorithm>
#include <bit>

#include "data/records/armor.h"
#include "data/rules/rates.h"
#include "store/families/player.h"
#include "store/rows.h"

using enum eEffectType;
using enum StatSource;

namespace {

// The effect types that StatTotals::values_ has room for, in its order.
constexpr eEffectType KnownTypes[] = {
    PetBoxDropRate, GoldDropRate, ExpDropRate, ChestDropRate, SkillDamage,  AtkBase,    DefBase,
    HpBase,         AtkFinal,     DmgFinal,    AtkBuff,       HpBuff,       Mov,        Spd,
    Pierce,         CrtDam,       DmgDec,      NormalAtk,     NormalMonDmg, BossMonDmg, TotalDmg,
    DgBonus,        SummonDmg,    ActiveLvInc, PassiveLvInc,  CrtRate};
// The index of all other types. Nothing is written there, so it reads as 0.
constexpr size_t UnknownIndex = 31;
// Keeps the spare index out of reach of the known types. It is also the highest bit that a BitMask
// has, so the masks can't take more types either.
static_assert(std::size(KnownTypes) <= UnknownIndex);

// Turns a type into its index without a search. The table ends at CrtRate, so a known type with a
// higher number would be written outside it and stop the build.
constexpr auto TypeIndexes = [] {
    std::array<size_t, size_t(CrtRate) + 1> table{};
    table.fill(UnknownIndex);
    for (size_t i = 0; i < std::size(KnownTypes); i++) table[size_t(KnownTypes[i])] = i;
    return table;
}();
constexpr size_t TypeIndex(eEffectType type) {
    const auto number = size_t(type);
    // Types beyond the table get the spare index too, which makes any type valid to look up.
    return number < TypeIndexes.size() ? TypeIndexes[number] : UnknownIndex;
}

using BitMask = uint32_t;
// Pass only types from KnownTypes. Another one would set bit 31, and Add would then write to the
// index that has to stay 0. AtkBase and DefBase have the indexes 5 and 6, so together they give 32
// + 64 = 96.
template <class... Types>
constexpr BitMask TypesOf(Types... types) {
    return ((BitMask(1) << TypeIndex(types)) | ...);
}
// Uses the source's own number as its bit, so sources must stay below 32.
template <class... Sources>
constexpr BitMask SourcesOf(Sources... sources) {
    return ((BitMask(1) << int(sources)) | ...);
}

// The types of the extra abilities that armor, weapons and the awakening can have.
constexpr BitMask ExtraAbilityTypes =
    TypesOf(AtkBuff, HpBuff, DefBase, GoldDropRate, ExpDropRate, ChestDropRate, DmgDec, Mov, Spd, Pierce,
            CrtDam, CrtRate, SkillDamage, NormalAtk, DgBonus);
constexpr BitMask PetTypes = TypesOf(AtkBuff, HpBuff, DefBase, CrtRate, CrtDam, Mov, Spd, Pierce,
                                     ChestDropRate, SummonDmg, NormalMonDmg, BossMonDmg, DmgDec, TotalDmg);

// The types that each source supports, in the order of StatSource.
constexpr BitMask AcceptedTypes[] = {
    TypesOf(AtkBase, DefBase, HpBase, Pierce, CrtDam, CrtRate),                    // Enhance
    TypesOf(GoldDropRate, ExpDropRate, ChestDropRate, AtkBase, HpBase, Mov, Spd),  // LevelPoint
    TypesOf(AtkBuff),                                                              // AwakenLevel
    ExtraAbilityTypes,                                                             // AwakenExtra
    TypesOf(DmgFinal),                                                             // WeaponEquip
    TypesOf(SkillDamage, AtkFinal, NormalAtk, SummonDmg),                          // WeaponHave
    ExtraAbilityTypes,                                                             // WeaponExtra
    TypesOf(AtkBase, DefBase, HpBase),                                             // ArmorBase
    ExtraAbilityTypes,                                                             // ArmorExtra
    TypesOf(GoldDropRate, ExpDropRate, AtkBuff, HpBuff, Mov, Spd),                 // Treasure
    TypesOf(SkillDamage),                                                          // SkillLevel
    PetTypes,                                                                      // PetEquip
    PetTypes,                                                                      // PetHave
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
// Checks only the number of rows. Two rows in the wrong order would still compile, and Add would
// filter by the wrong types.
static_assert(std::size(AcceptedTypes) == size_t(StatSource::Count));

// A total is `base` plus the values of its sources. If it has a `factor`, the rate of that source
// then raises the sum.
struct TotalRow {
    eEffectType type;
    BitMask sources;
    int64_t base = 0;
    StatSource factor = StatSource::Count;  // Count means none.
};
// Groups are joined with | in the rows below. A source that appears twice in a row is still one
// bit and counts once.
constexpr BitMask AbilitySources = SourcesOf(ArmorExtra, AwakenExtra, WeaponExtra);
constexpr BitMask BookSources = SourcesOf(BookStep, BookSet);
constexpr BitMask PetSources = SourcesOf(PetEquip, PetHave);
// AtkFinal needs no row, because Attack reads its value. Nothing reads BossMonDmg and TotalDmg.
constexpr TotalRow TotalRows[] = {
    {AtkBase, SourcesOf(Enhance, LevelPoint, ArmorBase)},
    {DefBase, SourcesOf(Enhance, ArmorBase, Makeup, HordeNight) | BookSources | AbilitySources | PetSources},
    {HpBase, SourcesOf(Enhance, LevelPoint, ArmorBase)},
    {AtkBuff, SourcesOf(Treasure, AwakenLevel, Robot, Makeup, Title, Guild, PvpTier, HordeNight) |
                  BookSources | AbilitySources | PetSources},
    {HpBuff, SourcesOf(Treasure, Robot, Makeup, Title, Guild, PvpTier, HordeNight) | BookSources |
                 AbilitySources | PetSources},
    {CrtDam, SourcesOf(Enhance, Title) | BookSources | AbilitySources | PetSources},
    {CrtRate, SourcesOf(Enhance, Title) | BookSources | AbilitySources | PetSources},
    {Mov, SourcesOf(LevelPoint, Treasure) | AbilitySources | PetSources, FullRate},
    {Spd, SourcesOf(LevelPoint, Treasure) | AbilitySources | PetSources, FullRate},
    {Pierce, SourcesOf(Enhance) | BookSources | AbilitySources | PetSources},
    {DmgDec, BookSources | AbilitySources | PetSources},
    {NormalAtk, SourcesOf(Makeup, Title, WeaponHave) | BookSources | AbilitySources},
    {SkillDamage, SourcesOf(Makeup, Title, WeaponHave) | BookSources | AbilitySources, FullRate, SkillLevel},
    {GoldDropRate, SourcesOf(LevelPoint, Treasure, Guild, AdBuff) | AbilitySources, FullRate, HotTime},
    {ExpDropRate, SourcesOf(LevelPoint, Treasure, Guild, AdBuff) | AbilitySources, FullRate, HotTime},
    {ChestDropRate, SourcesOf(LevelPoint) | AbilitySources | PetSources, FullRate, HotTime},
    {PetBoxDropRate, 0, FullRate},
    {DgBonus, AbilitySources, FullRate},
    {NormalMonDmg, SourcesOf(HordeNight) | PetSources, FullRate},
    {SummonDmg, SourcesOf(WeaponHave) | PetSources, FullRate},
    {ActiveLvInc, SourcesOf(HordeNight)},
    {PassiveLvInc, SourcesOf(HordeNight)},
    {DmgFinal, SourcesOf(WeaponEquip), FullRate},
};

const TotalRow* RowOfType(eEffectType type) {
    // All dungeons use the same bonus.
    if (type >= DgGoldBonus && type <= DgAwakenStoneBonus) type = DgBonus;
    // Types without a row give null, which the callers treat as a total of 0.
    const auto found =
        std::find_if(std::begin(TotalRows), std::end(TotalRows), [&](auto& row) { return row.type == type; });
    return found == std::end(TotalRows) ? nullptr : found;
}

// Each rate raises the result of the one before. Rates of 50 % and 20 % turn 1000 into 1500 and
// then 1800, where their sum would give only 1700. A rate of 0 changes nothing and is skipped.
BigInt Scale(BigInt base, std::initializer_list<int64_t> rates) {
    for (int64_t rate : rates)
        if (rate != 0) base = base * BigInt(FullRate + rate) / BigInt(FullRate);
    return base;
}

}  // namespace

void StatTotals::Add(StatSource source, eEffectType type, int64_t value) {
    const size_t index = TypeIndex(type);
    // Values of the same source and type add up. A source that is filled anew has to be cleared
    // first, or its old values would count again.
    if (AcceptedTypes[size_t(source)] >> index & 1) values_[size_t(source)][index] += value;
}

void StatTotals::Clear(StatSource source) {
    values_[size_t(source)].fill(0);
}

int64_t StatTotals::Value(StatSource source, eEffectType type) const {
    return values_[size_t(source)][TypeIndex(type)];
}

int64_t StatTotals::Value(std::initializer_list<StatSource> sources, eEffectType type) const {
    int64_t sum = 0;
    for (StatSource source : sources) sum += Value(source, type);
    return sum;
}

int64_t StatTotals::TotalBeforeFactor(eEffectType type) const {
    const TotalRow* row = RowOfType(type);
    if (!row) return 0;
    // The base counts even if no source has a value, so Mov starts at FullRate and not at 0.
    int64_t sum = row->base;
    // Each round takes the lowest set bit as a source and then removes it. A mask of 20 gives
    // source 2, leaves 16, gives source 4 and ends. The row's type is read because dungeon types
    // share DgBonus.
    for (BitMask remaining = row->sources; remaining != 0; remaining &= remaining - 1)
        sum += Value(static_cast<StatSource>(std::countr_zero(remaining)), row->type);
    return sum;
}

int64_t StatTotals::Total(eEffectType type) const {
    const TotalRow* row = RowOfType(type);
    const int64_t sum = TotalBeforeFactor(type);
    // Multiplies before dividing, so that the integer division drops a fraction only once. A sum
    // of 1.2 times FullRate and a factor of half of FullRate give 1.8 times FullRate.
    return row && row->factor != StatSource::Count ? sum * (FullRate + Value(row->factor, type)) / FullRate
                                                   : sum;
}

int StatTotals::TotalInt(eEffectType type) const {
    return ClampToInt(Total(type));
}

BigInt StatTotals::Attack() const {
    // The attack buffs of Costume and AdBuff are missing from the AtkBuff row because they belong
    // to the second step. In both places they would count twice.
    return Scale(Total(AtkBase),
                 {Total(AtkBuff), Value(WeaponHave, AtkFinal) + Value({Costume, AdBuff}, AtkBuff)});
}

BigInt StatTotals::AttackWithoutBoost() const {
    // Has to follow the formula of Attack except for AdBuff, so a change to one usually concerns
    // the other.
    return Scale(Total(AtkBase), {Total(AtkBuff), Value(WeaponHave, AtkFinal) + Value(Costume, AtkBuff)});
}

BigInt StatTotals::Health() const {
    // The costume raises the health in a step of its own, after the other buffs.
    return Scale(Total(HpBase), {Total(HpBuff), Value(Costume, HpBuff)});
}

BigInt StatTotals::BattlePower() const {
    // Uses the attack with AdBuff, so the power rises while that source has a value.
    return DataHandler::CalcBattlePower(Attack(), Health());
}
