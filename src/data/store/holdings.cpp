/*
 * Rebuilds the player's stat totals from everything held. CalcHoldings empties the sources first,
 * then goes through levels, gear, pets, looks, titles and books, and finishes with the awakening
 * preset. It reads the stores of the other modules, so their tables and play records have to be
 * loaded before it runs.
 */
#include "data/store/armor.h"
#include "data/store/awakening.h"
#include "data/store/books.h"
#include "data/store/char_stats.h"
#include "data/store/costumes.h"
#include "data/store/dungeons.h"
#include "data/store/guild.h"
#include "data/store/loading.h"
#include "data/store/makeup.h"
#include "data/store/pets.h"
#include "data/store/player.h"
#include "data/store/potions.h"
#include "data/store/profile.h"
#include "data/store/pvp.h"
#include "data/store/skills.h"
#include "data/store/stat_totals.h"
#include "data/store/treasures.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

// Base value plus growth per level: 5 with a growth of 2 gives 25 at level 10. The cast comes
// before the product, so that large values do not overflow an int.
int64_t ValueOf(const dCharStat& stat) {
    return stat.abilityValue + int64_t(stat.abilityValueInc) * stat.level;
}

void AddCharStats(StatTotals& totals) {
    for (auto& [id, stat] : charStats.goldLines) {
        // condType is the id of another gold line, which must have reached condValue. 0 means no
        // condition, and a line that is not found counts as not met.
        const dCharStat* first = charStats.goldLines.Find(stat.condType);
        const bool met = stat.condType == 0 || (first && first->level >= stat.condValue);
        if (stat.level > 0 && met) totals.ChangeCharStat(stat.abilityType, ValueOf(stat), false);
    }
    // Here condValue is a player level, not the level of another line.
    for (auto& [id, stat] : charStats.pointLines)
        if (stat.level > 0 && PlayData->playerLv >= stat.condValue)
            totals.ChangeCharLevelPoint(stat.abilityType, ValueOf(stat), false);
}

void AddAwakening(StatTotals& totals) {
    // The dungeon's record is younger than the awakening's once a level was won there.
    const bool won = PlayDungeonAwaken && PlayDungeonAwaken->lv != 1;
    // The dungeon's level is the one to be played next, so level 3 there means awakening 2. At
    // level 1, or with no dungeon record, the awakening's own value counts.
    totals.ChangeAwakenDungeonStat(won ? PlayDungeonAwaken->lv - 1 : AwakenSlot->awaken, false);
}

// Each owned look gives two effects, and a set adds its own on top once HaveSet accepts it.
void AddLooks(StatTotals& totals, const Looks& looks) {
    for (auto& [id, look] : looks.rows) {
        if (!look.have) continue;
        totals.AddCostumeEfc(look.abilityType1, look.abilityValue1, false);
        totals.AddCostumeEfc(look.abilityType2, look.abilityValue2, false);
    }
    for (auto& [id, set] : looks.sets)
        if (looks.HaveSet(id)) totals.AddCostumeEfc(set.abilityType, set.abilityValue, false);
}

void AddBooks(StatTotals& totals) {
    ApplyBookLevelEffect(false);
    // A set's effect is its growth times its level, so level 0 would add nothing and is skipped.
    for (auto& [id, set] : books.bookSets)
        if (set.lv > 0) totals.AddBookEffect(set.abilityType, int64_t(set.abilityValueInc) * set.lv, false);
}

}  // namespace

void CalcHoldings() {
    StatTotals& totals = StatTotals::Instance;
    using enum BuffSource;
    // Emptied before anything is added, so that a second run starts from nothing instead of
    // building on the last one.
    for (auto source : {Enhance, LevelPoint, WeaponEquip, WeaponHave, WeaponExtra, Treasure, PetPos, Costume,
                        Title, Book, HordeNight})
        totals.Clear(source);

    AddCharStats(totals);
    AddAwakening(totals);
    for (auto& [id, weapon] : weapons.weaponRows)
        if (weapon.have) CalcWeaponHaveEffect(weapon, 0, false);
    CalcWeaponEffect(false);
    CalcWeaponExtraEffect();
    CalcArmorEffect(PlayData->useArmorPreset);
    // The calculation goes by effect type, so owned treasures of one type run it more than once
    // for that type.
    for (auto& [id, treasure] : treasures.treasureRows)
        if (treasure.have) CalcTreasureEffect(treasure.abilityType, false);
    CalcSkillLevelEffect(0, true);
    CalcPetEquipEffect(PlayData->usePetPreset, false);
    CalcPetPosEffect();
    CalcMakeupEffect(false);
    AddLooks(totals, costumes.cloth);
    AddLooks(totals, costumes.weapon);
    for (auto& [id, title] : profile.sysProfileTitle)
        if (title.have) totals.AddTitleEffect(title.abilityType, title.abilityValue, false);
    AddBooks(totals);
    CalcPotionStat();
    StartSetAwakenPreset();  // ends with the totals of everything
}

}  // namespace DataHandler
