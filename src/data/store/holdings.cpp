#include "data/store/armor.h"
#include "data/store/awakening.h"
#include "data/store/books.h"
#include "data/store/buff_mgr.h"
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
#include "data/store/treasures.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

int64_t ValueOf(const dCharStat& stat) {
    return stat.abilityValue + int64_t(stat.abilityValueInc) * stat.level;
}

void AddCharStats(BuffMgr& totals) {
    for (auto& [id, stat] : charStats.dicCharStat) {
        const dCharStat* first = charStats.dicCharStat.Find(stat.condType);
        const bool met = stat.condType == 0 || (first && first->level >= stat.condValue);
        if (stat.level > 0 && met) totals.ChangeCharStat(stat.abilityType, ValueOf(stat), false);
    }
    for (auto& [id, stat] : charStats.dicCharLvPoint)
        if (stat.level > 0 && PlayData->playerLv >= stat.condValue)
            totals.ChangeCharLvPoint(stat.abilityType, ValueOf(stat), false);
}

void AddAwakening(BuffMgr& totals) {
    // The dungeon's record is younger than the awakening's once a level was won there.
    const bool won = PlayDgAwaken && PlayDgAwaken->lv != 1;
    totals.ChangeAwakenDungeonStat(won ? PlayDgAwaken->lv - 1 : AwakenSlot->awaken, false);
}

void AddLooks(BuffMgr& totals, const Looks& looks) {
    for (auto& [id, look] : looks.rows) {
        if (!look.have) continue;
        totals.AddCostumeEfc(look.abilityType1, look.abilityValue1, false);
        totals.AddCostumeEfc(look.abilityType2, look.abilityValue2, false);
    }
    for (auto& [id, set] : looks.sets)
        if (looks.HaveSet(id)) totals.AddCostumeEfc(set.abilityType, set.abilityValue, false);
}

void AddBooks(BuffMgr& totals) {
    ApplyBookLevelEffect(false);
    for (auto& [id, set] : books.dicBookSet)
        if (set.lv > 0) totals.AddBookEfc(set.abilityType, int64_t(set.abilityValueInc) * set.lv, false);
}

}  // namespace

void CalcHoldings() {
    BuffMgr& totals = BuffMgr::Instance;
    using enum BuffSource;
    for (auto source : {Enhance, LvPoint, WeaponEquip, WeaponHave, WeaponExtra, Treasure, PetPos, Costume,
                        Title, Book, HordeNight})
        totals.Clear(source);

    AddCharStats(totals);
    AddAwakening(totals);
    for (auto& [id, weapon] : weapons.dicWeapon)
        if (weapon.have) CalcWeaponHaveEffect(weapon, 0, false);
    CalcWeaponEffect(false);
    CalcWeaponExtraEffect();
    CalcArmorEffect(PlayData->useArmorPreset);
    for (auto& [id, treasure] : treasures.dicGearTreasure)
        if (treasure.have) CalcTreasureEffect(treasure.abilityType, false);
    CalcSkillLevelEffect(0, true);
    CalcPetEquipEfc(PlayData->usePetPreset, false);
    CalcPetPosEfc();
    CalcMakeupEffect(false);
    AddLooks(totals, costumes.cloth);
    AddLooks(totals, costumes.weapon);
    for (auto& [id, title] : profile.sysProfileTitle)
        if (title.have) totals.AddTitleEfc(title.abilityType, title.abilityValue, false);
    AddBooks(totals);
    CalcPotionStat();
    StartSetAwakenPreset();  // ends with the totals of everything
}

}  // namespace DataHandler
