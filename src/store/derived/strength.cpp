/*
 * Adds up the hero's bonuses from the stored rows into a StatTotals, with one helper for each
 * group of sources. StrengthWith builds such a sum from nothing for any given equipment and leaves
 * the player's own totals alone, so it also serves to compare gear. RefreshStrength calls it with
 * the equipment in use, stores the result in playerTotals and reports Change::Strength if a value
 * differs, unless refreshDelays is held. GetSuggestedPower stands apart from the totals and
 * interpolates in a table of measured points.
 */
#include "store/derived/strength.h"

#include <cmath>

#include "data/rules/boost_rules.h"
#include "data/rules/mask_rules.h"
#include "data/rules/night_rules.h"
#include "store/changes.h"
#include "store/derived/stat_totals.h"
#include "store/families/arena.h"
#include "store/families/armor.h"
#include "store/families/awakening.h"
#include "store/families/books.h"
#include "store/families/boosts.h"
#include "store/families/char_stats.h"
#include "store/families/dungeons.h"
#include "store/families/events.h"
#include "store/families/guild.h"
#include "store/families/masks.h"
#include "store/families/pets.h"
#include "store/families/player.h"
#include "store/families/potions.h"
#include "store/families/profile.h"
#include "store/families/robots.h"
#include "store/families/skills.h"
#include "store/families/stages.h"
#include "store/families/treasures.h"
#include "store/families/wardrobe.h"
#include "store/families/weapons.h"
#include "store/rows.h"

namespace {

// Zeros until the first RefreshStrength, which alone writes to it.
StatTotals playerTotals;
Holds refreshDelays(DataHandler::RefreshStrength);

}  // namespace

// RefreshStrength assigns to the same object, so this reference shows the new totals after each
// refresh. Code that compares before and after needs a copy.
const StatTotals& StatTotals::Instance = playerTotals;

namespace DataHandler {

namespace {

using Source = StatSource;
using enum eEffectType;

// Returns a value that is `first` at level 1 and grows by `increase` with each further level.
int64_t ValueAtLevel(int64_t first, int64_t increase, int level) {
    // Level 0 gives 0 and not `first`. With a first value of 100 and an increase of 20, level 4
    // gives 100 + 20 * 3 = 160.
    return level < 1 ? 0 : first + increase * (level - 1);
}

void AddCharStats(StatTotals& totals) {
    // These stats must be added before the check for the default critical damage below, which
    // looks at what this loop left in Enhance. A level in a stat that is still locked counts for
    // nothing.
    for (auto& [id, stat] : charStats.goldStats)
        if (stat.level > 0 && IsGoldStatUnlocked(stat))
            totals.Add(Source::Enhance, stat.abilityType, GetStatValue(stat, stat.level));
    for (auto& [id, stat] : charStats.pointStats)
        if (stat.level > 0 && IsPointStatUnlocked(stat))
            totals.Add(Source::LevelPoint, stat.abilityType, GetStatValue(stat, stat.level));
    // Critical hits do the default damage until the stat for critical damage is unlocked. Bonuses add to it.
    if (totals.Value(Source::Enhance, CrtDam) == 0) totals.Add(Source::Enhance, CrtDam, Const->DefaultCrtDam);
}

// Ids for which GetExtraAbility finds nothing are skipped, so a list may contain them.
template <class Ids>
void AddAbilities(StatTotals& totals, Source source, const Ids& ids) {
    for (int id : ids)
        if (const dExtraAbility* ability = GetExtraAbility(id))
            totals.Add(source, ability->abilityType, ability->abilityValue);
}

void AddAwakening(StatTotals& totals, int preset) {
    if (const dAwakenReward* reward = awakening.rewards.Find(GetAwakenLevel()))
        totals.Add(Source::AwakenLevel, AtkBuff, reward->awakenInc);
    AddAbilities(totals, Source::AwakenExtra, PresetOf(awakening.state->extras, preset));
}

// Owning and equipping are separate sources: an owned weapon that is also equipped adds to both
// WeaponHave and WeaponEquip.
void AddWeapons(StatTotals& totals, int equippedId) {
    for (auto& [id, weapon] : weapons.rows) {
        if (!weapon.have) continue;
        totals.Add(Source::WeaponHave, weapon.abilityType1,
                   ValueAtLevel(weapon.abilityValue1, weapon.abilityValueInc1, weapon.level));
        totals.Add(Source::WeaponHave, weapon.abilityType2,
                   ValueAtLevel(weapon.abilityValue2, weapon.abilityValueInc2, weapon.level));
    }
    // Equipment has -1 as its default weapon. If the id finds no weapon, the function ends here,
    // so the bonuses of owned weapons have to be added before.
    const dGear* equipped = GetWeapon(equippedId);
    if (!equipped) return;
    totals.Add(Source::WeaponEquip, DmgFinal,
               ValueAtLevel(equipped->atkValue, equipped->atkValueInc, equipped->level));
    // The first awakening raises `awaken` from 1 to 2 and unlocks the first slot.
    if (equipped->awaken >= 2) AddAbilities(totals, Source::WeaponExtra, equipped->extraEffects);
}

void AddArmor(StatTotals& totals, int preset) {
    for (int id : PresetOf(PlayData->armorPresets, preset)) {
        const cArmor* piece = armors.pieces.Find(id);
        if (!piece) continue;
        // The base values depend on type and level alone. Two pieces that agree in both differ
        // here only in their extras.
        totals.Add(Source::ArmorBase, AtkBase, GetArmorAtk(piece->type, piece->lv));
        totals.Add(Source::ArmorBase, DefBase, GetArmorDef(piece->type, piece->lv));
        totals.Add(Source::ArmorBase, HpBase, GetArmorHp(piece->type, piece->lv));
        for (auto& extra : piece->extras)
            totals.Add(Source::ArmorExtra, extra.abilityType, extra.abilityValue);
    }
}

void AddTreasures(StatTotals& totals) {
    // Without bands, owned treasures add nothing and GetTreasureValue isn't called.
    if (treasures.bands.empty()) return;
    for (auto& [id, treasure] : treasures.rows)
        if (treasure.have)
            totals.Add(Source::Treasure, treasure.abilityType,
                       GetTreasureValue(treasure.abilityType, treasure.level));
}

// As with weapons, a pet of the preset that is also owned counts in both PetEquip and PetHave,
// with different effects and values.
void AddPets(StatTotals& totals, int preset) {
    for (int id : PresetOf(PlayData->petPresets, preset))
        if (const dPet* pet = GetPet(id))
            totals.Add(Source::PetEquip, pet->equipEffect,
                       ValueAtLevel(pet->equipValue, pet->equipValueInc, pet->level));
    for (auto& [id, pet] : pets.rows) {
        if (!pet.have) continue;
        totals.Add(Source::PetHave, pet.posEffect1,
                   ValueAtLevel(pet.posEffectValue1, pet.posEffectValueInc1, pet.level));
        totals.Add(Source::PetHave, pet.posEffect2,
                   ValueAtLevel(pet.posEffectValue2, pet.posEffectValueInc2, pet.level));
    }
}

void AddMasks(StatTotals& totals) {
    for (const auto& [type, value] : MaskRules::EffectsAt(masks.effects, masks.state->lv))
        totals.Add(Source::Makeup, type, value);
}

// StrengthWith calls this for outfits and for weapon skins. Both go into Costume, so that source
// can't tell them apart. Skins count when they are owned, whether or not they are worn.
void AddSkins(StatTotals& totals, const SkinCollection& skins) {
    for (auto& [id, skin] : skins.rows) {
        if (!skin.have) continue;
        totals.Add(Source::Costume, skin.abilityType1, skin.abilityValue1);
        totals.Add(Source::Costume, skin.abilityType2, skin.abilityValue2);
    }
    for (auto& [id, set] : skins.sets)
        if (skins.HasSet(id)) totals.Add(Source::Costume, set.abilityType, set.abilityValue);
}

// The tier's first value raises both attack and health, its second value the base defense.
void AddBooks(StatTotals& totals) {
    const LevelTier tier = GetBookTier();
    totals.Add(Source::BookStep, AtkBuff, tier.value);
    totals.Add(Source::BookStep, HpBuff, tier.value);
    totals.Add(Source::BookStep, DefBase, tier.secondValue);
    // The cast makes the product 64 bits wide. A set at level 0 adds 0.
    for (auto& [id, set] : books.sets)
        totals.Add(Source::BookSet, set.abilityType, int64_t(set.abilityValueInc) * set.lv);
}

void AddRobots(StatTotals& totals) {
    for (auto& [type, robot] : robots.states)
        for (const dAbility& ability : GetRobotAbilities(robot))
            totals.Add(Source::Robot, ability.abilityType, ability.abilityValue);
}

// `EquipType` stands for the set of equipped potions.
void AddPotions(StatTotals& totals) {
    // The first slot without a potion ends the loop, so potions after a gap wouldn't count.
    for (int slot = 0; const PotionPath* path = GetHordeNightPotion(Const->EquipType, slot); slot++) {
        const PotionStat potion = CalcPotionLevel(*path);
        totals.Add(Source::HordeNight, potion.effect, GetPotionEffect(slot, potion.effect, potion.ilevel));
    }
}

// Adds the bonuses for titles, the tier in the arena and the guild's facilities.
void AddTitlesAndRanks(StatTotals& totals) {
    for (auto& [id, title] : profile.titles)
        if (title.have) totals.Add(Source::Title, title.abilityType, title.abilityValue);
    // Without a rank or a table of tiers there is no bonus. The stored tier is lowered by one for
    // the lookup, so tier 1 passes 0.
    if (arena.playerRank && !arena.tiers.empty()) {
        const dPvpTier& tier = GetPvpTier(arena.playerRank->tier - 1);
        // Where a tier has abilities, the first two raise attack and health.
        totals.Add(Source::PvpTier, AtkBuff, tier.abilityValue[0]);
        totals.Add(Source::PvpTier, HpBuff, tier.abilityValue[1]);
    }
    // The slot is the index into the facilities, their level tables and GuildFacilityEffects, so
    // all three must keep the same order. The row for level 3 has index 2, and a facility without
    // a row is skipped.
    for (size_t slot = 0; slot < guild.facilities.size(); slot++)
        if (const auto* level = RowAt(guild.facilityLevels[slot], guild.facilities[slot].lv - 1))
            totals.Add(Source::Guild, GuildFacilityEffects[slot], level->abilityValue);
}

void AddTimedBuffs(StatTotals& totals) {
    // IsBoostRunning takes the position in the table, so `index` must also advance past boosts
    // that aren't running.
    for (int index = 0; const BoostRules::Boost& boost : BoostRules::Boosts) {
        // `level` and `value` of a boost are pointers to members. The first picks this boost's
        // field in the state, from which GetBoostLevel finds the row, and the second picks the
        // amount in that row.
        if (IsBoostRunning(index))
            totals.Add(Source::AdBuff, boost.effect,
                       GetBoostLevel((*boosts.state).*boost.level).*boost.value);
        ++index;
    }
    constexpr int happyHourEvent = 5;
    const dEvent* event = events.isHappyHour ? GetEvent(happyHourEvent) : nullptr;
    // This ends the function outside Happy Hour, so any buff added below would depend on the
    // event.
    if (!event) return;
    totals.Add(Source::HotTime, GoldDropRate, event->scale1);
    totals.Add(Source::HotTime, ExpDropRate, event->scale2);
    totals.Add(Source::HotTime, ChestDropRate, event->scale3);
}

}  // namespace

// Starting from zero means that a lost bonus needs no subtraction. No helper reads what another
// has added to `totals`, so their order doesn't matter.
StatTotals StrengthWith(const Equipment& equipment) {
    StatTotals totals;
    AddCharStats(totals);
    AddAwakening(totals, equipment.awakenPreset);
    AddWeapons(totals, equipment.weapon);
    AddArmor(totals, equipment.armorPreset);
    AddTreasures(totals);
    totals.Add(Source::SkillLevel, SkillDamage, GetSkillTier().value);
    AddPets(totals, equipment.petPreset);
    AddMasks(totals);
    AddSkins(totals, wardrobe.outfits);
    AddSkins(totals, wardrobe.weaponSkins);
    AddBooks(totals);
    AddRobots(totals);
    AddPotions(totals);
    AddTitlesAndRanks(totals);
    AddTimedBuffs(totals);
    return totals;
}

// As long as the hold lasts, RefreshStrength returns at once and StatTotals::Instance keeps the
// former totals.
Hold DelayStrength() {
    return refreshDelays.Acquire();
}

void RefreshStrength() {
    if (refreshDelays.IsHeld()) return;
    const StatTotals totals = StrengthWith(
        {PlayData->weapon, PlayData->useArmorPreset, awakening.state->usePreset, PlayData->usePetPreset});
    // Compares every value of every source, so a bonus that moves from one source to another
    // counts as a change even if the sum is the same.
    if (totals == playerTotals) return;
    playerTotals = totals;
    // Reported after the assignment, so that listeners who read StatTotals::Instance find the new
    // totals.
    Changes::Report(Change::Strength);
}

// The points were measured while the simulated player of `drive` played for ten days: `power` is what he had
// when he first won a stage with enemies of `enemyPower`. `drive` prints for each hour how much the
// suggestions differ from the player's power.
BigInt GetSuggestedPower(const BigInt& enemyPower) {
    struct Point {
        double enemyPower, power;
    };
    // The enemy powers must rise from point to point: the search below relies on it, and two equal
    // neighbors would make the slope divide by zero.
    constexpr Point measured[] = {{120, 1'500},  {300, 6'000},   {1e3, 9'000},   {1e4, 18'000},
                                  {1e5, 81'500}, {2e5, 125'000}, {1e6, 315'000}, {3e6, 640'000},
                                  {1e7, 1.2e6},  {1e8, 4.15e6},  {1e9, 13.1e6},  {1e10, 39e6},
                                  {1e11, 113e6}, {1e12, 335e6},  {1e13, 960e6}};
    // The lower limit keeps zero and negative powers out of the calculation. An enemy of power 0
    // gets a suggestion of about 1.
    const double value = std::max(enemyPower.ToDouble(), 1.);
    // Starts at the second point, so that `from` exists, and stops at the last one. Enemies below
    // 120 or above 1e13 use the line through the nearest two points, extended.
    const Point* to = measured + 1;
    while (to + 1 < std::end(measured) && to->enemyPower < value) ++to;
    const Point& from = to[-1];
    // Interpolates on logarithmic scales, because the points span many powers of ten. An enemy of
    // 3,162 lies halfway between 1e3 and 1e4 there: the slope is log(2) / log(10) = 0.30, and the
    // result is 9,000 * 3.162^0.30, about 12,700.
    const double slope = std::log(to->power / from.power) / std::log(to->enemyPower / from.enemyPower);
    return BigInt(from.power * std::pow(value / from.enemyPower, slope));
}

BigInt GetSuggestedStagePower(const dArea& stage) {
    return GetSuggestedPower(CalcBattlePower(stage.atk, stage.hp));
}

}  // namespace DataHandler
