// The player's fighter for the arena, computed from a total preset.
#include "data/records/goods.h"
#include "data/store/armor.h"
#include "data/store/awakening.h"
#include "data/store/player.h"
#include "data/store/presets.h"
#include "data/store/pvp.h"
#include "data/store/rows.h"
#include "data/store/skills.h"
#include "data/store/stat_totals.h"
#include "data/store/weapons.h"

namespace DataHandler {

namespace {

// The arena has a strength of its own for weapons, and takes the best one that the player owns.
void UseBestWeapon(StatTotals& totals) {
    // Without a weapon, the copied totals keep their weapon values.
    const dGear* weapon = GetWeapon(GetWeaponLastHaveId());
    if (!weapon) return;
    // The product is 64-bit and is divided last, so the growth for each level is a whole number.
    // With an attack of 5000 and an increase of 2000 that is 100, and level 11 gives 5000 + 10 *
    // 100 = 6000.
    const int64_t increase = int64_t(weapon->atkValue) * weapon->atkValueInc / 100000;
    totals.SetWeaponDmgFinal(weapon->atkValue + (weapon->level - 1) * increase, false);
    // The copy still has the extras from the live totals. They go before the return below, so a
    // weapon under awakening 2 ends up with none.
    totals.Clear(BuffSource::WeaponExtra);
    if (weapon->awaken < 2) return;
    for (int slot = 0; slot < static_cast<int>(weapon->extraEffects.size()); slot++)
        if (const auto* ability = GetExtraAbility(weapon->extraEffects[static_cast<size_t>(slot)]))
            totals.SetWeaponExtra(slot, ability->abilityType, ability->abilityValue, false);
}

}  // namespace

// A negative id is an empty slot and gets 0. The spec's skillPreset must be filled before this is
// called.
void CalcSkillCool(dPvpSpec& spec) {
    for (size_t slot = 0; slot < spec.skillCool.size(); slot++)
        spec.skillCool[slot] = spec.skillPreset[slot] >= 0 ? GetSkillCool(spec.skillPreset[slot]) : 0;
}

// Works on a copy of the live totals: weapon, armour and awakening are replaced, the stats are
// computed again, and the results are read into the spec. Whatever isn't replaced counts as it
// does in the live totals.
dPvpSpec GetMyBestSpec(int totalPreset) {
    const cPlayPreset& preset = RowOf(PlayPresets, totalPreset, "total preset");
    StatTotals totals = StatTotals::CopyFrom(StatTotals::Instance);
    UseBestWeapon(totals);

    const auto worn = PresetOf(PlayData->armorPresets, preset.useArmorPreset);
    auto piece = [&](int slot) {
        // Slot 0 is the cap and the other slots follow it, so the armour kinds must be consecutive
        // and in the order of the preset.
        return GetArmorById(cGoods::TArmorCap + slot, worn[static_cast<size_t>(slot)]);
    };
    totals.SetArmorEffect(piece(0), piece(1), piece(2), piece(3), piece(4), piece(5), false);

    ApplyAwakenPreset(totals, preset.useExtraPreset);
    // Runs once all replacements are in, as the getters below read its results.
    totals.CalcAllStat();
    totals.CalcBattlePower();

    dPvpSpec spec;
    spec.playerIcon = PlayData->playerIcon;
    spec.playerLv = PlayData->playerLv;
    spec.weaponView = PlayCostume->weaponId;
    spec.costumeView = PlayCostume->outfitId;
    spec.totalPreset = totalPreset;
    spec.useExtraPreset = preset.useExtraPreset;
    spec.usePetPreset = preset.usePetPreset;
    // The first pet of the preset is the main one.
    spec.petMain = PresetOf(PlayData->petPresets, preset.usePetPreset)[0];
    spec.usePreset = preset.useSkillPreset;
    spec.skillPreset = PresetOf(PlayData->skillPresets, preset.useSkillPreset);
    for (size_t slot = 0; slot < spec.skillPreset.size(); slot++) {
        // The preset lists the active skills first and the passive ones after them. A slot without
        // a matching skill keeps the spec's initial level and awakening.
        const int kind = slot < dConst::PresetSkillActiveLen ? cGoods::TSkillActive : cGoods::TSkillPassive;
        if (const cSkill* skill = GetPlaySkill(kind, spec.skillPreset[slot])) {
            spec.skillLv[slot] = skill->level;
            spec.skillAwaken[slot] = skill->awakenLevel;
        }
    }
    // Reads the skill ids set above, so it can't move before them.
    CalcSkillCool(spec);

    spec.decDmg = totals.GetDecDmg();
    spec.pierce = totals.GetCharPierce();
    spec.speed = static_cast<float>(totals.GetCharSpd());
    spec.move = static_cast<float>(totals.GetCharMov());
    spec.criticalPower = static_cast<float>(totals.GetCharCrtDam());
    spec.criticalRate = totals.GetCharCrtRate();
    spec.skillDamage = static_cast<float>(totals.GetSkillDamage());
    spec.normalAtkDamage = totals.GetNormalAtk();
    spec.damageFinal = totals.GetTotalDmgFinal();
    spec.activeLvInc = totals.GetActiveLevelInc();
    spec.passiveLvInc = totals.GetPassiveLevelInc();
    spec.summonDamage = totals.GetSummonDmg();
    spec.charAtk = totals.GetCharAtkExcAd();
    spec.charHp = totals.GetCharHp();
    spec.charDef = totals.GetCharDef();
    return spec;
}

}  // namespace DataHandler
