#include "data/store/stat_totals.h"

#include <algorithm>

#include "data/records/armor.h"
#include "data/store/armor.h"
#include "data/store/awakening.h"
#include "data/store/events.h"
#include "data/store/player.h"
#include "data/store/rows.h"

using enum eEffectType;
using enum BuffSource;

namespace {

constexpr int64_t Whole = 1'000'000;

// Every effect type that some source feeds; its place here is its place in the arrays.
constexpr eEffectType known[] = {
    PetBoxDropRate, GoldDropRate, ExpDropRate, ChestDropRate, SkillDamage,  AtkBase,    DefBase,
    HpBase,         AtkFinal,     DmgFinal,    AtkBuff,       HpBuff,       Mov,        Spd,
    Pierce,         CrtDam,       DmgDec,      NormalAtk,     NormalMonDmg, BossMonDmg, TotalDmg,
    DgBonus,        SummonDmg,    ActiveLvInc, PassiveLvInc,  CrtRate};
constexpr size_t Unknown = 31;  // the place of all others: never written, so it reads as 0
static_assert(std::size(known) <= Unknown);

constexpr auto places = [] {
    std::array<size_t, static_cast<size_t>(CrtRate) + 1> table{};
    table.fill(Unknown);
    for (size_t i = 0; i < std::size(known); i++) table[static_cast<size_t>(known[i])] = i;
    return table;
}();
constexpr size_t PlaceOf(eEffectType type) {
    const auto n = static_cast<size_t>(type);
    return n < places.size() ? places[n] : Unknown;
}

using Mask = uint32_t;
template <class... Types>
constexpr Mask TypesOf(Types... types) {
    return ((Mask(1) << PlaceOf(types)) | ...);
}
template <class... Sources>
constexpr Mask From(Sources... sources) {
    return ((Mask(1) << static_cast<int>(sources)) | ...);
}

// The types of the abilities that fill slots.
constexpr Mask extraTypes =
    TypesOf(AtkBuff, HpBuff, DefBase, GoldDropRate, ExpDropRate, ChestDropRate, DmgDec, Mov, Spd, Pierce,
            CrtDam, CrtRate, SkillDamage, NormalAtk, DgBonus);
constexpr Mask petTypes = TypesOf(AtkBuff, HpBuff, DefBase, CrtRate, CrtDam, Mov, Spd, Pierce, ChestDropRate,
                                  SummonDmg, NormalMonDmg, BossMonDmg, DmgDec, TotalDmg);

// What each source knows, in the order of BuffSource.
constexpr Mask accepted[] = {
    TypesOf(AtkBase, DefBase, HpBase, Pierce, CrtDam, CrtRate),         // Enhance
    TypesOf(GoldDropRate, ExpDropRate, AtkBase, HpBase, Mov, Spd),      // LevelPoint
    TypesOf(AtkBuff),                                                   // AwakenLevel
    extraTypes,                                                         // AwakenExtra
    TypesOf(DmgFinal),                                                  // WeaponEquip
    TypesOf(SkillDamage, AtkFinal, NormalAtk, SummonDmg),               // WeaponHave
    extraTypes,                                                         // WeaponExtra
    TypesOf(AtkBase, DefBase, HpBase),                                  // ArmorBase
    extraTypes,                                                         // ArmorExtra
    TypesOf(GoldDropRate, ExpDropRate, AtkBuff, HpBuff, Mov, Spd),      // Treasure
    TypesOf(SkillDamage),                                               // SkillLevel
    petTypes,                                                           // PetEquip
    petTypes,                                                           // PetPos
    TypesOf(AtkBuff, HpBuff, DefBase, NormalAtk, SkillDamage),          // Makeup
    TypesOf(AtkBuff, HpBuff),                                           // Costume
    TypesOf(AtkBuff, HpBuff, CrtRate, CrtDam, SkillDamage, NormalAtk),  // Title
    TypesOf(AtkBuff, HpBuff),                                           // PvpTier
    TypesOf(AtkBuff, HpBuff, GoldDropRate, ExpDropRate),                // Guild
    TypesOf(GoldDropRate, ExpDropRate, AtkBuff),                        // AdBuff
    TypesOf(GoldDropRate, ExpDropRate, ChestDropRate),                  // HotTime
    TypesOf(AtkBuff, HpBuff),                                           // Robot
    TypesOf(AtkBuff, HpBuff, DefBase, Pierce, DmgDec, SkillDamage, NormalAtk, CrtRate, CrtDam),  // Book
    TypesOf(AtkBuff, HpBuff, DefBase, NormalMonDmg, ActiveLvInc, PassiveLvInc),                  // HordeNight
};
static_assert(std::size(accepted) == static_cast<size_t>(BuffSource::Count));

// A total: the sum of its sources' parts on top of `base`, times one more source.
struct TotalRow {
    eEffectType type;
    Mask sources;
    int64_t base = 0;
    BuffSource factor = BuffSource::Count;  // none
};
constexpr Mask extras = From(ArmorExtra, AwakenExtra, WeaponExtra);
constexpr Mask pets = From(PetEquip, PetPos);
constexpr TotalRow rows[] = {
    {AtkBase, From(Enhance, LevelPoint, ArmorBase)},
    {DefBase, From(Enhance, ArmorBase, Makeup, Book, HordeNight) | extras | pets},
    {HpBase, From(Enhance, LevelPoint, ArmorBase)},
    {AtkBuff,
     From(Treasure, AwakenLevel, Robot, Makeup, Title, Book, Guild, PvpTier, HordeNight) | extras | pets},
    {HpBuff, From(Treasure, Robot, Makeup, Title, Book, Guild, PvpTier, HordeNight) | extras | pets},
    {CrtDam, From(Enhance, Title, Book) | extras | pets},
    {CrtRate, From(Enhance, Title, Book) | extras | pets},
    {Mov, From(LevelPoint, Treasure) | extras | pets, Whole},
    {Spd, From(LevelPoint, Treasure) | extras | pets, Whole},
    {Pierce, From(Enhance, Book) | extras | pets},
    {DmgDec, From(Book) | extras | pets},
    {NormalAtk, From(Makeup, Title, WeaponHave, Book) | extras},
    {SkillDamage, From(Makeup, Title, WeaponHave, Book) | extras, Whole, SkillLevel},
    {GoldDropRate, From(LevelPoint, Treasure, Guild, AdBuff) | extras, Whole, HotTime},
    {ExpDropRate, From(LevelPoint, Treasure, Guild, AdBuff) | extras, Whole, HotTime},
    {ChestDropRate, extras | pets, Whole, HotTime},
    {PetBoxDropRate, 0, Whole},
    {DgBonus, extras, Whole},
    {NormalMonDmg, From(HordeNight) | pets, Whole},
    {SummonDmg, From(WeaponHave) | pets, Whole},
    {ActiveLvInc, From(HordeNight)},
    {PassiveLvInc, From(HordeNight)},
    {DmgFinal, From(WeaponEquip), Whole},
};

const TotalRow* RowOfType(eEffectType type) {
    const auto found =
        std::find_if(std::begin(rows), std::end(rows), [&](auto& row) { return row.type == type; });
    return found == std::end(rows) ? nullptr : found;
}

BigInt Scale(BigInt base, std::initializer_list<int64_t> rates) {
    for (int64_t rate : rates)
        if (rate != 0) base = base * BigInt(Whole + rate) / BigInt(Whole);
    return base;
}

}  // namespace

StatTotals StatTotals::Instance;

std::array<int64_t, StatTotals::Types> StatTotals::NoTotals() {
    std::array<int64_t, Types> totals{};
    totals[PlaceOf(SummonDmg)] = Whole;
    totals[PlaceOf(DmgFinal)] = Whole;
    return totals;
}

int64_t StatTotals::Part(BuffSource source, eEffectType type) const {
    return parts_[static_cast<size_t>(source)][PlaceOf(type)];
}

int64_t StatTotals::Total(eEffectType type) const {
    return totals_[PlaceOf(type)];
}

int StatTotals::Rate(eEffectType type) const {
    return ToCount(Total(type));
}

int64_t StatTotals::Pets(eEffectType type) const {
    return Part(PetEquip, type) + Part(PetPos, type);
}

int64_t StatTotals::Extras(eEffectType type) const {
    return Part(ArmorExtra, type) + Part(AwakenExtra, type) + Part(WeaponExtra, type);
}

int64_t StatTotals::Plain(eEffectType type) const {
    const TotalRow* row = RowOfType(type);
    int64_t sum = row->base;
    for (int i = 0; i < static_cast<int>(BuffSource::Count); i++)
        if (row->sources >> i & 1) sum += Part(static_cast<BuffSource>(i), type);
    return sum;
}

void StatTotals::Store(BuffSource source, eEffectType type, int64_t value, bool add, bool recalc) {
    const size_t place = PlaceOf(type);
    if (!(accepted[static_cast<size_t>(source)] >> place & 1)) return;
    int64_t& part = parts_[static_cast<size_t>(source)][place];
    part = add ? part + value : value;
    if (recalc) CalcCharStat(type);
}

void StatTotals::Clear(BuffSource source) {
    parts_[static_cast<size_t>(source)].fill(0);
    if (source == WeaponExtra) gearExtras_ = {};
}

void StatTotals::CalcAtk() {
    const int64_t last = Part(WeaponHave, AtkFinal) + Part(Costume, AtkBuff) + Part(AdBuff, AtkBuff);
    totalAtk_ = Scale(Total(AtkBase), {Total(AtkBuff), last});
}

void StatTotals::CalcHp() {
    totalHp_ = Scale(Total(HpBase), {Total(HpBuff), Part(Costume, HpBuff)});
}

BigInt StatTotals::GetCharAtkExcAd() const {
    return Scale(Total(AtkBase), {Total(AtkBuff), Part(WeaponHave, AtkFinal) + Part(Costume, AtkBuff)});
}

void StatTotals::CalcCharStat(eEffectType type) {
    if (type >= DgGoldBonus && type <= DgAwakneStoneBonus) type = DgBonus;
    if (const TotalRow* row = RowOfType(type)) {
        int64_t total = Plain(type);
        if (row->factor != BuffSource::Count) total = total * (Whole + Part(row->factor, type)) / Whole;
        totals_[PlaceOf(type)] = total;
    }
    if (type == AtkBuff || type == AtkFinal) CalcAtk();
    if (type == HpBuff) CalcHp();
}

void StatTotals::CalcAllStat() {
    for (auto& row : rows) CalcCharStat(row.type);  // the bases stand before what builds on them
}

void StatTotals::CalcBattlePower() {
    battlePower_ = DataHandler::CalcBattlePower(totalAtk_, totalHp_);
}

StatTotals StatTotals::CopyFrom(const StatTotals& from) {
    StatTotals copy = from;
    copy.Clear(Robot);
    copy.CalcAllStat();
    copy.CalcBattlePower();
    return copy;
}

void StatTotals::ChangeCharStat(eEffectType type, int64_t value, bool recalc) {
    Store(Enhance, type, value, false, recalc);
}

void StatTotals::ChangeCharLevelPoint(eEffectType type, int64_t value, bool recalc) {
    Store(LevelPoint, type, value, false, recalc);
}

void StatTotals::AwakenReset() {
    Clear(AwakenExtra);
}

void StatTotals::ChangeAwakenStat(eEffectType type, int64_t value, bool recalc) {
    Store(AwakenExtra, type, value, true, recalc);
}

void StatTotals::ChangeAwakenDungeonStat(int awakenLevel, bool recalc) {
    const int64_t value = awakenLevel > 0 ? DataHandler::GetAwakenEffect(awakenLevel).awakenInc : 0;
    Store(AwakenLevel, AtkBuff, value, false, recalc);
}

void StatTotals::SetWeaponDmgFinal(int64_t value, bool recalc) {
    Store(WeaponEquip, DmgFinal, value, false, recalc);
}

void StatTotals::SetWeaponHaveEffect(eEffectType type, int64_t value, int64_t previous, bool recalc) {
    Store(WeaponHave, type, value - previous, true, recalc);
}

void StatTotals::SetWeaponExtra(int slot, eEffectType type, int64_t value, bool recalc) {
    if (slot < 0 || slot >= static_cast<int>(gearExtras_.size())) return;
    Slot& extra = gearExtras_[static_cast<size_t>(slot)];
    Store(WeaponExtra, extra.type, -extra.value, true, false);
    extra = {type, value};
    Store(WeaponExtra, type, value, true, false);
    if (recalc) CalcAllStat();
}

void StatTotals::SetArmorEffect(const cArmor* cap, const cArmor* uniform, const cArmor* boot,
                                const cArmor* helmet, const cArmor* vest, const cArmor* glove, bool recalc) {
    Clear(ArmorBase);
    Clear(ArmorExtra);
    for (const cArmor* piece : {cap, uniform, boot, helmet, vest, glove}) {
        if (!piece) continue;
        Store(ArmorBase, AtkBase, DataHandler::GetArmorAtk(piece->type, piece->lv), true, false);
        Store(ArmorBase, DefBase, DataHandler::GetArmorDef(piece->type, piece->lv), true, false);
        Store(ArmorBase, HpBase, DataHandler::GetArmorHp(piece->type, piece->lv), true, false);
        for (auto& extra : piece->extras)
            Store(ArmorExtra, extra.abilityType, extra.abilityValue, true, false);
    }
    if (recalc) CalcAllStat();
}

void StatTotals::SetTreasure(eEffectType type, int64_t value, bool recalc) {
    // Treasures raise the two speeds only a little.
    if (type == Mov) value /= 20;
    if (type == Spd) value /= 5;
    Store(Treasure, type, value, false, recalc);
}

void StatTotals::SetSkillLevel(int value, bool recalc) {
    Store(SkillLevel, SkillDamage, value, false, recalc);
}

void StatTotals::SetPetEquipEffect(eEffectType type1, int64_t value1, eEffectType type2, int64_t value2,
                                   eEffectType type3, int64_t value3, bool recalc) {
    Clear(PetEquip);
    Store(PetEquip, type1, value1, true, false);
    Store(PetEquip, type2, value2, true, false);
    Store(PetEquip, type3, value3, true, false);
    if (recalc) CalcAllStat();
}

void StatTotals::CalcPetEquip(eEffectType type1, eEffectType type2, eEffectType type3) {
    for (auto type : {type1, type2, type3}) CalcCharStat(type);
}

void StatTotals::SetPetPosEffect(eEffectType type, int64_t value, bool recalc) {
    Store(PetPos, type, value, true, recalc);
}

void StatTotals::SetMakeup(int64_t atkBuff, int64_t hpBuff, int64_t def, int64_t normalAtk,
                           int64_t skillDamage, bool recalc) {
    Store(Makeup, AtkBuff, atkBuff, false, recalc);
    Store(Makeup, HpBuff, hpBuff, false, recalc);
    Store(Makeup, DefBase, def, false, recalc);
    Store(Makeup, NormalAtk, normalAtk, false, recalc);
    Store(Makeup, SkillDamage, skillDamage, false, recalc);
}

void StatTotals::AddCostumeEfc(eEffectType type, int64_t value, bool recalc) {
    Store(Costume, type, value, true, recalc);
}

void StatTotals::AddTitleEffect(eEffectType type, int64_t value, bool recalc) {
    Store(Title, type, value, true, recalc);
}

void StatTotals::SetPvpTier(const std::array<int64_t, 4>& values, bool recalc) {
    Store(PvpTier, AtkBuff, values[0], false, recalc);
    Store(PvpTier, HpBuff, values[1], false, recalc);
}

void StatTotals::SetGuildEffect(eEffectType type, int64_t value, bool recalc) {
    Store(Guild, type, value, false, recalc);
}

void StatTotals::SetBookEffect(eEffectType type, int64_t value, bool recalc) {
    Store(Book, type, value, false, recalc);
}

void StatTotals::AddBookEffect(eEffectType type, int64_t value, bool recalc) {
    Store(Book, type, value, true, recalc);
}

void StatTotals::SetHordeNightPotionEffect(eEffectType type, int64_t value, bool recalc) {
    Store(HordeNight, type, value, false, recalc);
}

void StatTotals::OnAdBuff(eEffectType type, int64_t value, bool recalc) {
    Store(AdBuff, type, value, false, recalc);
}

void StatTotals::OffAdBuff(eEffectType type, bool recalc) {
    Store(AdBuff, type, 0, false, recalc);
}

void StatTotals::OnHotTime() {
    constexpr int hotTimeEvent = 5;
    const dEvent* event = DataHandler::events.eventRows.Find(hotTimeEvent);
    if (!event) return OffHotTime();
    Store(HotTime, GoldDropRate, event->scale1, false, true);
    Store(HotTime, ExpDropRate, event->scale2, false, true);
    Store(HotTime, ChestDropRate, event->scale3, false, true);
}

void StatTotals::OffHotTime() {
    for (auto type : {GoldDropRate, ExpDropRate, ChestDropRate}) Store(HotTime, type, 0, false, true);
}

void StatTotals::RobotGrowReset() {
    Clear(Robot);
}

void StatTotals::SetRobotStat(eEffectType type, int64_t value) {
    Store(Robot, type, value, true, false);
}

void StatTotals::ChangeRobotGrowStat(eEffectType type, int64_t value, bool recalc) {
    Store(Robot, type, value, true, recalc);
}

int64_t StatTotals::GetArmorEffect(eEffectType type) const {
    const bool flat = type == AtkBase || type == DefBase || type == HpBase;
    return Part(flat ? ArmorBase : ArmorExtra, type);
}
