// The player's fighter for the arena, computed from a total preset.
#include "data/records/goods.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/families/pvp.h"
#include "store/families/skills.h"
#include "store/families/weapons.h"
#include "store/rows.h"

namespace DataHandler {

// The loop runs over skillCool but also indexes skillPreset, so skillPreset must have at least as
// many slots. Negative ids get 0 without asking for a cooldown.
void FillSkillCooldowns(dPvpSpec& spec) {
    for (size_t slot = 0; slot < spec.skillCool.size(); slot++)
        spec.skillCool[slot] = spec.skillPreset[slot] >= 0 ? GetSkillCooldown(spec.skillPreset[slot]) : 0;
}

dPvpSpec GetArenaFighter(int totalPreset) {
    // The preset holds only the numbers of other sets. The armor, abilities, pets and skills are
    // each looked up through their own number, so two total presets can share a set.
    const cPlayPreset& preset = RowOf(presets.totals, totalPreset, "total preset");
    // The arena takes the best weapon that the player owns, and no robots.
    StatTotals totals = StrengthWith(
        {GetBestOwnedWeapon(), preset.useArmorPreset, preset.useExtraPreset, preset.usePetPreset});
    // The totals are computed with the robot and its values are then emptied. Any total read above
    // this line would still contain them.
    totals.Clear(StatSource::Robot);

    dPvpSpec spec;
    spec.playerIcon = PlayData->playerIcon;
    spec.playerLv = PlayData->playerLv;
    spec.weaponView = PlayCostume->weaponId;
    spec.costumeView = PlayCostume->outfitId;
    spec.totalPreset = totalPreset;
    spec.useExtraPreset = preset.useExtraPreset;
    spec.usePetPreset = preset.usePetPreset;
    // The first pet of the set is the main one.
    spec.petMain = PresetOf(PlayData->petPresets, preset.usePetPreset)[0];
    spec.usePreset = preset.useSkillPreset;
    spec.skillPreset = PresetOf(PlayData->skillPresets, preset.useSkillPreset);
    // The kind has to be found before the lookup, because it is passed along with the id. A set
    // starts with its active skills, and the passive ones follow from PresetSkillActiveLen on.
    for (size_t slot = 0; slot < spec.skillPreset.size(); slot++) {
        const int kind =
            slot < dConst::PresetSkillActiveLen ? GoodsType::ActiveSkill : GoodsType::PassiveSkill;
        if (const cSkill* skill = GetPlaySkill(kind, spec.skillPreset[slot])) {
            // Level and awakening are copied as the player has them now. The level bonuses aren't
            // added to them but travel separately in activeLvInc and passiveLvInc.
            spec.skillLv[slot] = skill->level;
            spec.skillAwaken[slot] = skill->awakenLevel;
        }
    }
    // Needs the skill ids that were copied from the set above.
    FillSkillCooldowns(spec);

    spec.decDmg = totals.Rate(eEffectType::DmgDec);
    spec.pierce = totals.Rate(eEffectType::Pierce);
    spec.speed = float(totals.Total(eEffectType::Spd));
    spec.move = float(totals.Total(eEffectType::Mov));
    spec.criticalPower = float(totals.Rate(eEffectType::CrtDam));
    spec.criticalRate = totals.Rate(eEffectType::CrtRate);
    spec.skillDamage = float(totals.Total(eEffectType::SkillDamage));
    spec.normalAtkDamage = totals.Rate(eEffectType::NormalAtk);
    spec.damageFinal = totals.Total(eEffectType::DmgFinal);
    spec.activeLvInc = totals.Rate(eEffectType::ActiveLvInc);
    spec.passiveLvInc = totals.Rate(eEffectType::PassiveLvInc);
    spec.summonDamage = totals.Total(eEffectType::SummonDmg);
    spec.charAtk = totals.AttackWithoutAdBuff();
    spec.charHp = totals.Health();
    spec.charDef = totals.Defense();
    return spec;
}

}  // namespace DataHandler
