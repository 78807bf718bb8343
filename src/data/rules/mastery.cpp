/*
 * Derives the limits of a skill or a pet from its table of awakenings. Both overloads of Of copy
 * the player's values into a Mastery and share one template. The steps of a rarity must be in
 * ascending order, because their position is their number.
 */
#include "data/rules/mastery.h"

#include "data/records/pets.h"
#include "data/records/skills.h"

namespace {

template <class Step>
Mastery ApplyAwakeningSteps(Mastery mastery, int rarity, const std::vector<Step>& steps,
                            int Step::* copiesNeeded) {
    // Keeps only the copies, so an unowned item shows the limits of the first awakening.
    if (!mastery.owned) mastery = {.copies = mastery.copies};
    for (const Step& step : steps) {
        if (step.rarity != rarity) continue;
        ++mastery.maxAwakening;
        if (mastery.maxAwakening > mastery.awakening) continue;
        // The last step that the player has reached sets both values.
        mastery.maxLevel = step.maxLv;
        mastery.copiesNeeded = step.*copiesNeeded;
    }
    return mastery;
}

}  // namespace

Mastery Mastery::Of(const cSkill& skill, int rarity, const std::vector<dSkillAwaken>& steps) {
    return ApplyAwakeningSteps({skill.have, skill.level, skill.awakenLevel, skill.haveCnt}, rarity, steps,
                               &dSkillAwaken::buyingCnt);
}

Mastery Mastery::Of(const nIdLvInfo& pet, int rarity, const std::vector<dPetAwaken>& steps) {
    return ApplyAwakeningSteps({pet.have, pet.lv, pet.awaken, pet.cnt}, rarity, steps, &dPetAwaken::useCnt);
}
