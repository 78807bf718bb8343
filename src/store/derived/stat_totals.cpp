#include "store/derived/stat_totals.h"

#include <algorithm>
#include <bit>

#include "data/records/armor.h"
#include "store/families/player.h"
#include "store/rows.h"

using enum eEffectType;
using enum StatSource;

namespace {

constexpr int64_t Whole = 1'000'000;

// The effect types that the sources use, in the order of StatTotals::values_.
constexpr eEffectType Known[] = {
    PetBoxDropRate, GoldDropRate, ExpDropRate, ChestDropRate, SkillDamage,  AtkBase,    DefBase,
    HpBase,         AtkFinal,     DmgFinal,    AtkBuff,       HpBuff,       Mov,        Spd,
    Pierce,         CrtDam,       DmgDec,      NormalAtk,     NormalMonDmg, BossMonDmg, TotalDmg,
    DgBonus,        SummonDmg,    ActiveLvInc, PassiveLvInc,  CrtRate};
constexpr size_t Unknown = 31;  // The index of all other types. Nothing is written there, so it reads as 0.
static_assert(std::size(Known) <= Unknown);

constexpr auto Places = [] {
    std::array<size_t, size_t(CrtRate) + 1> table{};
    table.fill(Unknown);
    for (size_t i = 0; i < std::size(Known); i++) table[size_t(Known[i])] = i;
    return table;
}();
constexpr size_t PlaceOf(eEffectType type) {
    const auto number = size_t(type);
    return number < Places.size() ? Places[number] : Unknown;
}

using Mask = uint32_t;
template <class... Types>
constexpr Mask TypesOf(Types... types) {
    return ((Mask(1) << PlaceOf(types)) | ...);
}
template <class... Sources>
constexpr Mask From(Sources... sources) {
    return ((Mask(1) << int(sources)) | ...);
}

// The types of the abilities in slots.
constexpr Mask ExtraTypes =
    TypesOf(AtkBuff, HpBuff, DefBase, GoldDropRate, ExpDropRate, ChestDropRate, DmgDec, Mov, Spd, Pierce,
            CrtDam, CrtRate, SkillDamage, NormalAtk, DgBonus);
constexpr Mask PetTypes = TypesOf(AtkBuff, HpBuff, DefBase, CrtRate, CrtDam, Mov, Spd, Pierce, ChestDropRate,
                                  SummonDmg, NormalMonDmg, BossMonDmg, DmgDec, TotalDmg);

// The types that each source supports, in the order of StatSource.
constexpr Mask Accepted[] = {
    TypesOf(AtkBase, DefBase, HpBase, Pierce, CrtDam, CrtRate),                    // Enhance
    TypesOf(GoldDropRate, ExpDropRate, ChestDropRate, AtkBase, HpBase, Mov, Spd),  // LevelPoint
    TypesOf(AtkBuff),                                                              // AwakenLevel
    ExtraTypes,                                                                    // AwakenExtra
    TypesOf(DmgFinal),                                                             // WeaponEquip
    TypesOf(SkillDamage, AtkFinal, NormalAtk, SummonDmg),                          // WeaponHave
    ExtraTypes,                                                                    // WeaponExtra
    TypesOf(AtkBase, DefBase, HpBase),                                             // ArmorBase
    ExtraTypes,                                                                    // ArmorExtra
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
static_assert(std::size(Accepted) == size_t(StatSource::Count));

// A total is `base` plus the values of its sources. If it has a `factor`, that source's value is added as a
// percentage.
struct TotalRow {
    eEffectType type;
    Mask sources;
    int64_t base = 0;
    StatSource factor = StatSource::Count;  // Count means none.
};
constexpr Mask Extras = From(ArmorExtra, AwakenExtra, WeaponExtra);
constexpr Mask Books = From(BookStep, BookSet);
constexpr Mask Pets = From(PetEquip, PetHave);
constexpr TotalRow Rows[] = {
    {AtkBase, From(Enhance, LevelPoint, ArmorBase)},
    {DefBase, From(Enhance, ArmorBase, Makeup, HordeNight) | Books | Extras | Pets},
    {HpBase, From(Enhance, LevelPoint, ArmorBase)},
    {AtkBuff,
     From(Treasure, AwakenLevel, Robot, Makeup, Title, Guild, PvpTier, HordeNight) | Books | Extras | Pets},
    {HpBuff, From(Treasure, Robot, Makeup, Title, Guild, PvpTier, HordeNight) | Books | Extras | Pets},
    {CrtDam, From(Enhance, Title) | Books | Extras | Pets},
    {CrtRate, From(Enhance, Title) | Books | Extras | Pets},
    {Mov, From(LevelPoint, Treasure) | Extras | Pets, Whole},
    {Spd, From(LevelPoint, Treasure) | Extras | Pets, Whole},
    {Pierce, From(Enhance) | Books | Extras | Pets},
    {DmgDec, Books | Extras | Pets},
    {NormalAtk, From(Makeup, Title, WeaponHave) | Books | Extras},
    {SkillDamage, From(Makeup, Title, WeaponHave) | Books | Extras, Whole, SkillLevel},
    {GoldDropRate, From(LevelPoint, Treasure, Guild, AdBuff) | Extras, Whole, HotTime},
    {ExpDropRate, From(LevelPoint, Treasure, Guild, AdBuff) | Extras, Whole, HotTime},
    {ChestDropRate, From(LevelPoint) | Extras | Pets, Whole, HotTime},
    {PetBoxDropRate, 0, Whole},
    {DgBonus, Extras, Whole},
    {NormalMonDmg, From(HordeNight) | Pets, Whole},
    {SummonDmg, From(WeaponHave) | Pets, Whole},
    {ActiveLvInc, From(HordeNight)},
    {PassiveLvInc, From(HordeNight)},
    {DmgFinal, From(WeaponEquip), Whole},
};

const TotalRow* RowOfType(eEffectType type) {
    if (type >= DgGoldBonus && type <= DgAwakenStoneBonus)
        type = DgBonus;  // All dungeons use the same bonus.
    const auto found =
        std::find_if(std::begin(Rows), std::end(Rows), [&](auto& row) { return row.type == type; });
    return found == std::end(Rows) ? nullptr : found;
}

BigInt Scale(BigInt base, std::initializer_list<int64_t> rates) {
    for (int64_t rate : rates)
        if (rate != 0) base = base * BigInt(Whole + rate) / BigInt(Whole);
    return base;
}

}  // namespace

void StatTotals::Add(StatSource source, eEffectType type, int64_t value) {
    const size_t index = PlaceOf(type);
    if (Accepted[size_t(source)] >> index & 1) parts_[size_t(source)][index] += value;
}

void StatTotals::Clear(StatSource source) {
    parts_[size_t(source)].fill(0);
}

int64_t StatTotals::Part(StatSource source, eEffectType type) const {
    return parts_[size_t(source)][PlaceOf(type)];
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
    for (Mask remaining = row->sources; remaining != 0; remaining &= remaining - 1)
        sum += Part(static_cast<StatSource>(std::countr_zero(remaining)), row->type);
    return sum;
}

int64_t StatTotals::Total(eEffectType type) const {
    const TotalRow* row = RowOfType(type);
    const int64_t sum = BeforeFactor(type);
    return row && row->factor != StatSource::Count ? sum * (Whole + Part(row->factor, type)) / Whole : sum;
}

int StatTotals::Rate(eEffectType type) const {
    return ToCount(Total(type));
}

BigInt StatTotals::Attack() const {
    return Scale(Total(AtkBase),
                 {Total(AtkBuff), Part(WeaponHave, AtkFinal) + Part({Costume, AdBuff}, AtkBuff)});
}

BigInt StatTotals::AttackWithoutAdBuff() const {
    return Scale(Total(AtkBase), {Total(AtkBuff), Part(WeaponHave, AtkFinal) + Part(Costume, AtkBuff)});
}

BigInt StatTotals::Health() const {
    return Scale(Total(HpBase), {Total(HpBuff), Part(Costume, HpBuff)});
}

BigInt StatTotals::BattlePower() const {
    return DataHandler::CalcBattlePower(Attack(), Health());
}
