// Calculates the player's fighter for the arena from a loadout.
#include "data/records/goods.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/families/arena.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/families/skills.h"
#include "store/families/weapons.h"
#include "store/rows.h"

namespace DataHandler {

// Reads the ids in skillPreset, so it has to run after they are set. A negative id marks an empty
// slot, whose cooldown becomes 0.
void FillSkillCooldowns(dPvpSpec& spec) {
    for (size_t slot = 0; slot < spec.skillCool.size(); slot++)
        spec.skillCool[slot] = spec.skillPreset[slot] >= 0 ? GetSkillCooldown(spec.skillPreset[slot]) : 0;
}

dPvpSpec GetArenaFighter(int loadout) {
    const SetChoice sets = GetLoadout(loadout);
    // The best weapon counts here, whatever the loadout holds, while weaponView below shows the
    // weapon of the costume. The two can differ.
    StatTotals totals = StrengthWith({GetBestWeapon(), sets.armor, sets.abilities, sets.pets});
    // Has to come before the totals are read below. It changes only this local copy, so the hero's
    // own totals keep the robot.
    totals.Clear(StatSource::Robot);  // The hero has no robot when other players fight him.

    dPvpSpec spec;
    spec.playerIcon = PlayData->playerIcon;
    spec.playerLv = PlayData->playerLv;
    spec.weaponView = PlayCostume->weaponId;
    spec.costumeView = PlayCostume->outfitId;
    spec.totalPreset = loadout;
    spec.useExtraPreset = sets.abilities;
    spec.usePetPreset = sets.pets;
    spec.petMain = PresetOf(PlayData->petPresets, sets.pets)[0];
    spec.usePreset = sets.skills;
    spec.skillPreset = PresetOf(PlayData->skillPresets, sets.skills);
    for (size_t slot = 0; slot < spec.skillPreset.size(); slot++) {
        // The slot's position decides the kind: slots below PresetSkillActiveLen hold active
        // skills, and the later ones passive skills.
        const int kind =
            slot < dConst::PresetSkillActiveLen ? GoodsType::ActiveSkill : GoodsType::PassiveSkill;
        // Without a state, as for an empty slot, the level and the awakening keep the defaults of
        // dPvpSpec.
        if (const cSkill* skill = GetSkillState(kind, spec.skillPreset[slot])) {
            spec.skillLv[slot] = skill->level;
            spec.skillAwaken[slot] = skill->awakenLevel;
        }
    }
    FillSkillCooldowns(spec);

    // TotalInt limits a total to the range of an int, so a huge value ends at the limit and
    // doesn't wrap around.
    spec.decDmg = totals.TotalInt(eEffectType::DmgDec);
    spec.pierce = totals.TotalInt(eEffectType::Pierce);
    spec.speed = float(totals.Total(eEffectType::Spd));
    spec.move = float(totals.Total(eEffectType::Mov));
    spec.criticalPower = float(totals.TotalInt(eEffectType::CrtDam));
    spec.criticalRate = totals.TotalInt(eEffectType::CrtRate);
    spec.skillDamage = float(totals.Total(eEffectType::SkillDamage));
    spec.normalAtkDamage = totals.TotalInt(eEffectType::NormalAtk);
    spec.damageFinal = totals.Total(eEffectType::DmgFinal);
    spec.activeLvInc = totals.TotalInt(eEffectType::ActiveLvInc);
    spec.passiveLvInc = totals.TotalInt(eEffectType::PassiveLvInc);
    spec.summonDamage = totals.Total(eEffectType::SummonDmg);
    // Leaves out the attack that AdBuff gives, unlike Attack.
    spec.charAtk = totals.AttackWithoutBoost();
    spec.charHp = totals.Health();
    spec.charDef = totals.Defense();
    return spec;
}

}  // namespace DataHandler
