/*
 * Sums the hero's strength from many sources and keeps the results ready to read. Values lie in a
 * grid of source by effect type; from it come one total for each type, and attack, health and
 * battle power as big numbers of their own. The weapon and treasure functions push their worth
 * into the shared instance, either with an immediate recalculation or stored first for one full
 * calculation at the end. Getters for play read the totals, while many of the Info getters read
 * single cells of the grid, so that a screen can show where a stat comes from.
 */
#pragma once

#include <array>
#include <cstdint>

#include "data/records/effects.h"
#include "engine/base/big_int.h"

// Only pointers to armour pass through here, so the name is enough and the record's header stays
// out.
struct cArmor;

// What makes the hero strong. Each source keeps one value an effect type.
enum class BuffSource {
    Enhance,     // stats bought with gold
    LevelPoint,  // and with level points
    AwakenLevel,
    AwakenExtra,  // abilities of the awakening preset
    WeaponEquip,
    WeaponHave,   // owned weapons
    WeaponExtra,  // the equipped weapon's slots
    ArmorBase,
    ArmorExtra,
    Treasure,
    SkillLevel,
    PetEquip,
    PetPos,  // owned pets
    Makeup,
    Costume,
    Title,
    PvpTier,
    Guild,
    AdBuff,
    HotTime,
    Robot,
    Book,
    HordeNight,  // potions of the night survival
    // Must stay last: its value is the number of rows in parts_, now 23, and a source added after
    // it would have no row.
    Count
};

// The hero's totals from all sources. A plain value: a copy can be changed without touching the live one.
// A change of one source recomputes only what it feeds; with `recalc` false it is only stored, and
// CalcAllStat follows. Rates are millionths. Effect types that a source doesn't know are ignored and read as
// 0.
class StatTotals {
public:
    static StatTotals Instance;  // the live totals

    void CalcAllStat();
    void CalcCharStat(eEffectType type);
    void CalcBattlePower();
    static StatTotals CopyFrom(const StatTotals& from);  // without the robots

    void ChangeCharStat(eEffectType type, int64_t value, bool recalc);
    void ChangeCharLevelPoint(eEffectType type, int64_t value, bool recalc);
    void AwakenReset();
    // `recalc` defaults to true here, so a bulk load has to pass false itself to put the work off
    // to CalcAllStat.
    void ChangeAwakenStat(eEffectType type, int64_t value, bool recalc = true);  // adds
    void ChangeAwakenDungeonStat(int awakenLevel, bool recalc = true);
    void SetWeaponDmgFinal(int64_t value, bool recalc);
    // `value` and `previous` are one weapon's worth at its new and its old level, 0 when it wasn't
    // owned. Both are needed because the source keeps one value a type for all owned weapons
    // together: a weapon going from 30 to 40 may move that sum only by 10.
    void SetWeaponHaveEffect(eEffectType type, int64_t value, int64_t previous, bool recalc);
    // Slots run from 0 to 2. An empty one is sent as None with 0, so that the ability of the
    // weapon worn before doesn't stay.
    void SetWeaponExtra(int slot, eEffectType type, int64_t value, bool recalc);
    // Six pointers of one type in a row: the compiler can't notice two pieces swapped, so keep to
    // this order at each call.
    void SetArmorEffect(const cArmor* cap, const cArmor* uniform, const cArmor* boot, const cArmor* helmet,
                        const cArmor* vest, const cArmor* glove, bool recalc);
    // Takes the whole sum for the type, not a difference: CalcTreasureEffect adds up the owned
    // treasures before it calls this.
    void SetTreasure(eEffectType type, int64_t value, bool recalc);
    void SetSkillLevel(int value, bool recalc = true);
    void SetPetEquipEffect(eEffectType type1, int64_t value1, eEffectType type2, int64_t value2,
                           eEffectType type3, int64_t value3, bool recalc);
    void CalcPetEquip(eEffectType type1, eEffectType type2, eEffectType type3);
    // Repeating a call counts the value twice, so Clear(BuffSource::PetPos) has to come before the
    // owned pets are sent anew.
    void SetPetPosEffect(eEffectType type, int64_t value, bool recalc);  // adds
    void SetMakeup(int64_t atkBuff, int64_t hpBuff, int64_t def, int64_t normalAtk, int64_t skillDamage,
                   bool recalc);
    void AddCostumeEfc(eEffectType type, int64_t value, bool recalc);
    void AddTitleEffect(eEffectType type, int64_t value, bool recalc);
    void SetPvpTier(const std::array<int64_t, 4>& values, bool recalc = true);  // the last two feed no total
    void SetGuildEffect(eEffectType type, int64_t value, bool recalc = true);
    void SetBookEffect(eEffectType type, int64_t value, bool recalc);
    void AddBookEffect(eEffectType type, int64_t value, bool recalc);
    void SetHordeNightPotionEffect(eEffectType type, int64_t value, bool recalc);
    void OnAdBuff(eEffectType type, int64_t value, bool recalc);
    // Needs no value, since the source holds just one for each type.
    void OffAdBuff(eEffectType type, bool recalc);
    void OnHotTime();
    void OffHotTime();
    void RobotGrowReset();
    void SetRobotStat(eEffectType type, int64_t value);  // adds
    void ChangeRobotGrowStat(eEffectType type, int64_t value, bool recalc);

    // Empties a source, for filling it anew.
    void Clear(BuffSource source);
    // One source's part of a stat.
    int64_t Part(BuffSource source, eEffectType type) const;

    int64_t GetWeaponExtra(eEffectType type) const { return Part(BuffSource::WeaponExtra, type); }
    int64_t GetArmorExtra(eEffectType type) const { return Part(BuffSource::ArmorExtra, type); }
    int64_t GetArmorEffect(eEffectType type) const;
    int64_t GetBookEffect(eEffectType type) const { return Part(BuffSource::Book, type); }
    int64_t GetHordeNightPotionEffect(eEffectType type) const { return Part(BuffSource::HordeNight, type); }
    int64_t GetCostumeEfc(eEffectType type) const { return Part(BuffSource::Costume, type); }
    int64_t GetTitleEffect(eEffectType type) const { return Part(BuffSource::Title, type); }

    // A reference to the member, which follows later recalculations. To compare the power before
    // and after a change, copy it first.
    const BigInt& GetBattlePower() const { return battlePower_; }
    const BigInt& GetCharAtk() const { return totalAtk_; }
    // By value, because no member holds this figure.
    BigInt GetCharAtkExcAd() const;  // without the advertisement's buff
    const BigInt& GetCharHp() const { return totalHp_; }
    // Defence is one of the plain 64-bit totals and only widened here; attack and health have
    // BigInt members of their own.
    BigInt GetCharDef() const { return Total(eEffectType::DefBase); }
    int GetDecDmg() const { return Rate(eEffectType::DmgDec); }
    int GetCharCrtDam() const { return Rate(eEffectType::CrtDam); }
    int GetCharCrtRate() const { return Rate(eEffectType::CrtRate); }
    int GetNormalAtk() const { return Rate(eEffectType::NormalAtk); }
    int64_t GetCharMov() const { return Total(eEffectType::Mov); }
    int64_t GetCharSpd() const { return Total(eEffectType::Spd); }
    int GetCharPierce() const { return Rate(eEffectType::Pierce); }
    int64_t GetGoldDropRate() const { return Total(eEffectType::GoldDropRate); }
    int64_t GetExpDropRate() const { return Total(eEffectType::ExpDropRate); }
    int64_t GetChestDropRate() const { return Total(eEffectType::ChestDropRate); }
    int64_t GetPetBoxDropRate() const { return Total(eEffectType::PetBoxDropRate); }
    int64_t GetSkillDamage() const { return Total(eEffectType::SkillDamage); }
    int64_t GetSkillCooldownReduce() const { return 0; }  // nothing feeds these six
    int64_t GetHpHealPerSec() const { return 0; }
    int64_t GetEnemyAtkDec() const { return 0; }
    int64_t GetEnemyHpDec() const { return 0; }
    int64_t GetBossDmg() const { return 0; }
    int64_t GetTotalDmg() const { return 0; }
    int64_t GetDungeonGoldBonus() const {
        return Total(eEffectType::DgBonus);
    }  // the dungeons share one bonus
    int64_t GetDungeonReinStoneBonus() const { return Total(eEffectType::DgBonus); }
    int64_t GetDungeonPetBonus() const { return Total(eEffectType::DgBonus); }
    int64_t GetDungeonAwakenStoneBonus() const { return Total(eEffectType::DgBonus); }
    int GetNormalMonDmg() const { return Rate(eEffectType::NormalMonDmg); }
    int GetActiveLevelInc() const { return Rate(eEffectType::ActiveLvInc); }
    int GetPassiveLevelInc() const { return Rate(eEffectType::PassiveLvInc); }
    int64_t GetSummonDmg() const { return Total(eEffectType::SummonDmg); }
    int64_t GetTotalDmgFinal() const { return Total(eEffectType::DmgFinal); }

    // The parts that the information screens show apart.
    int64_t GetInfoGoldDropRate() const { return Plain(eEffectType::GoldDropRate); }  // without the hot time
    int64_t GetInfoExpDropRate() const { return Plain(eEffectType::ExpDropRate); }
    int64_t GetInfoChestDropRate() const { return Plain(eEffectType::ChestDropRate); }
    // The total counts from a whole of 1'000'000, which is taken off to show the bonus alone:
    // 1'250'000 gives 250'000, or 25%. The dungeon bonuses below work the same way.
    int64_t GetInfoSkillDamage() const { return GetSkillDamage() - 1'000'000; }
    int64_t GetInfoDungeonGoldBonus() const { return GetDungeonGoldBonus() - 1'000'000; }
    int64_t GetInfoDungeonReinStoneBonus() const { return GetDungeonReinStoneBonus() - 1'000'000; }
    int64_t GetInfoDungeonPetBonus() const { return GetDungeonPetBonus() - 1'000'000; }
    int64_t GetInfoDungeonAwakenStoneBonus() const { return GetDungeonAwakenStoneBonus() - 1'000'000; }
    int64_t GetInfoAtkBaseGold() const { return Part(BuffSource::Enhance, eEffectType::AtkBase); }
    int64_t GetInfoAtkBasePoint() const { return Part(BuffSource::LevelPoint, eEffectType::AtkBase); }
    int64_t GetInfoAtkBaseArmor() const { return Part(BuffSource::ArmorBase, eEffectType::AtkBase); }
    int64_t GetInfoAtkTreasure() const { return Part(BuffSource::Treasure, eEffectType::AtkBuff); }
    int64_t GetInfoAtkAwaken() const { return Part(BuffSource::AwakenLevel, eEffectType::AtkBuff); }
    int64_t GetInfoAtkRobot() const { return Part(BuffSource::Robot, eEffectType::AtkBuff); }
    int64_t GetInfoAtkMakeup() const { return Part(BuffSource::Makeup, eEffectType::AtkBuff); }
    int64_t GetInfoAtkPvp() const { return Part(BuffSource::PvpTier, eEffectType::AtkBuff); }
    int64_t GetInfoAtkGuild() const { return Part(BuffSource::Guild, eEffectType::AtkBuff); }
    // From all owned weapons, not the equipped one, and of type AtkFinal, unlike the AtkBuff parts
    // around it.
    int64_t GetInfoAtkWeapon() const { return Part(BuffSource::WeaponHave, eEffectType::AtkFinal); }
    int64_t GetInfoAtkAdBuff() const { return Part(BuffSource::AdBuff, eEffectType::AtkBuff); }
    int64_t GetInfoAtkPet() const { return Pets(eEffectType::AtkBuff); }
    int64_t GetInfoAtkTitle() const { return GetTitleEffect(eEffectType::AtkBuff); }
    int64_t GetInfoAtkBook() const { return GetBookEffect(eEffectType::AtkBuff); }
    int64_t GetInfoAtkHN() const { return GetHordeNightPotionEffect(eEffectType::AtkBuff); }
    int64_t GetInfoAtkCostume() const { return GetCostumeEfc(eEffectType::AtkBuff); }
    int64_t GetInfoAtkExtra() const { return Extras(eEffectType::AtkBuff); }
    // Health has no counterpart to the attack parts of awakening level, owned weapons and
    // advertisement.
    int64_t GetInfoHpBaseGold() const { return Part(BuffSource::Enhance, eEffectType::HpBase); }
    int64_t GetInfoHpBasePoint() const { return Part(BuffSource::LevelPoint, eEffectType::HpBase); }
    int64_t GetInfoHpBaseArmor() const { return Part(BuffSource::ArmorBase, eEffectType::HpBase); }
    int64_t GetInfoHpTreasure() const { return Part(BuffSource::Treasure, eEffectType::HpBuff); }
    int64_t GetInfoHpRobot() const { return Part(BuffSource::Robot, eEffectType::HpBuff); }
    int64_t GetInfoHpMakeup() const { return Part(BuffSource::Makeup, eEffectType::HpBuff); }
    int64_t GetInfoHpPvp() const { return Part(BuffSource::PvpTier, eEffectType::HpBuff); }
    int64_t GetInfoHpGuild() const { return Part(BuffSource::Guild, eEffectType::HpBuff); }
    int64_t GetInfoHpPet() const { return Pets(eEffectType::HpBuff); }
    int64_t GetInfoHpTitle() const { return GetTitleEffect(eEffectType::HpBuff); }
    int64_t GetInfoHpBook() const { return GetBookEffect(eEffectType::HpBuff); }
    int64_t GetInfoHpHN() const { return GetHordeNightPotionEffect(eEffectType::HpBuff); }
    int64_t GetInfoHpCostume() const { return GetCostumeEfc(eEffectType::HpBuff); }
    // Goes through Extras like GetInfoAtkExtra, not through the AwakenExtra source alone.
    int64_t GetInfoHpAwakenExtra() const { return Extras(eEffectType::HpBuff); }
    // Each defence part is of type DefBase, the same type that GetCharDef totals; there is no
    // separate buff as with attack and health.
    int64_t GetInfoDefBaseGold() const { return Part(BuffSource::Enhance, eEffectType::DefBase); }
    int64_t GetInfoDefBaseArmor() const { return Part(BuffSource::ArmorBase, eEffectType::DefBase); }
    int64_t GetInfoDefBaseMakeup() const { return Part(BuffSource::Makeup, eEffectType::DefBase); }
    int64_t GetInfoDefBaseBook() const { return GetBookEffect(eEffectType::DefBase); }
    int64_t GetInfoDefHN() const { return GetHordeNightPotionEffect(eEffectType::DefBase); }
    int64_t GetInfoDefPet() const { return Pets(eEffectType::DefBase); }
    int64_t GetInfoDefBaseExtra() const { return Extras(eEffectType::DefBase); }

private:
    // Both parts_ and totals_ are this wide, so a type that a source newly feeds must find a place
    // below 32.
    static constexpr int Types = 32;  // the effect types that any source feeds, counted through

    // `add` chooses between piling the value onto the stored one and replacing it, which matters
    // for sources that are filled entry by entry.
    void Store(BuffSource source, eEffectType type, int64_t value, bool add, bool recalc);
    int64_t Total(eEffectType type) const;
    // An int holds up to 2'147'483'647 millionths, a factor of about 2'147; stats that may grow
    // beyond that are read through Total.
    int Rate(eEffectType type) const;
    int64_t Plain(eEffectType type) const;  // a total before its factor
    // Pets feed two sources, PetEquip and PetPos, but the information screens show them as one
    // figure.
    int64_t Pets(eEffectType type) const;
    // Serves the three getters that show extra abilities as one figure, for attack, health and
    // defence.
    int64_t Extras(eEffectType type) const;
    void CalcAtk();
    void CalcHp();

    // First index the source, second the effect type. The braces zero it, so a source that was
    // never filled adds nothing.
    std::array<std::array<int64_t, Types>, static_cast<size_t>(BuffSource::Count)> parts_{};
    // Keeps the type beside the value, because two slots may hold the same type and a new ability
    // may bring another one: a summed cell alone can't tell what a slot gave.
    struct Slot {
        eEffectType type = eEffectType::None;
        int64_t value = 0;
    };
    std::array<Slot, 3> gearExtras_;
    // Start values come from a function because they needn't be 0: types such as SkillDamage and
    // DgBonus count from a whole, as the Info getters that subtract it show.
    std::array<int64_t, Types> totals_ = NoTotals();
    BigInt totalAtk_;
    BigInt totalHp_;
    BigInt battlePower_;

    // Static, so it can serve as a member initializer without touching an object still being
    // built.
    static std::array<int64_t, Types> NoTotals();
};
