/*
 * Keeps a hero's passive skills in fixed slots and feeds them time and battle events. Equip or Add
 * fills the slots, the next Advance outside the switch cooldown sends each new skill its Start
 * event, and from then on Advance passes it the elapsed time. Notify hands events to the skills
 * together with fresh facts about the hero. For the player's hero, changes in the store lead back
 * to Equip. Join must come before any skill is set, since a Passive is built on the joined hero.
 */
#include "combat/passives/passive_slots.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "data/records/pvp.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace {

constexpr float SwitchCooldownSeconds = 15;

}  // namespace

// In a preset, active skills come first.
PassiveSlots::Set PassiveSlots::OfPreset() {
    const auto set = PresetOf(DataHandler::PlayData->skillPresets, DataHandler::PlayData->usePreset);
    Set skills;
    for (size_t i = Skills::ActiveSlotsPerSet; i < set.size(); ++i)
        skills[i - Skills::ActiveSlotsPerSet] = PassiveSkill::OfPlayer(set[i]);
    return skills;
}

PassiveSlots::Set PassiveSlots::Of(const dPvpSpec& opponent) {
    Set skills;
    // The arrays of the record run in parallel. A skill of level 10 with a passiveLvInc of 5
    // fights at level 15.
    for (size_t i = Skills::ActiveSlotsPerSet; i < opponent.skillPreset.size(); ++i)
        skills[i - Skills::ActiveSlotsPerSet] = {
            opponent.skillPreset[i], opponent.skillLv[i] + opponent.passiveLvInc, opponent.skillAwaken[i]};
    return skills;
}

void PassiveSlots::Join(Combat& combat, Hero& hero) {
    combat_ = &combat;
    hero_ = &hero;
    if (hero.GetSide() != Side::Friendly) return;
    skillChanges_ = Changes::Listen(Change::Skills, [this](int) { UpdateFromStore(); });
    strengthChanges_ = Changes::Listen(Change::Strength, [this](int) { UpdateFromStore(); });
}

// A new level of an equipped skill starts the switch cooldown, too.
void PassiveSlots::UpdateFromStore() {
    const Set preset = OfPreset();
    // Many store changes don't touch the equipped skills. Without the comparison, each would reset
    // their progress and pause them.
    if (combat_->field.rules.skillsFromCards || preset == Equipped()) return;
    Equip(preset);
    // Must follow Equip, which stops this timer.
    StartSwitchCooldown();
}

// Builds the skill anew even if it is the same one, so its earlier state is lost. An id of 0 or
// less leaves the slot empty.
void PassiveSlots::SetSkill(Slot& slot, const PassiveSkill& skill) {
    slot.started = false;
    slot.passive.reset();
    if (skill.id > 0) slot.passive.emplace(*hero_, skill);
}

void PassiveSlots::Equip(const Set& skills) {
    for (size_t i = 0; i < Count; ++i) SetSkill(slots_[i], skills[i]);
    switchCooldown_.Stop();
}

void PassiveSlots::StartSwitchCooldown() {
    switchCooldown_.Start(SwitchCooldownSeconds);
}

void PassiveSlots::Add(const PassiveSkill& skill) {
    // If all slots are taken, the skill is dropped.
    const auto empty = std::ranges::find_if(slots_, [](const Slot& slot) { return !slot.passive; });
    if (empty != slots_.end()) SetSkill(*empty, skill);
}

void PassiveSlots::RestartForBattle() {
    for (Slot& slot : slots_) {
        if (slot.passive) slot.passive->Reset();
        slot.started = false;
    }
    switchCooldown_.Stop();
    battleSeconds_ = 0;
}

void PassiveSlots::Advance(float dt) {
    switchCooldown_.Step(dt);
    if (switchCooldown_.IsRunning()) return;
    for (Slot& slot : slots_) {
        if (!slot.passive) continue;
        // The first frame brings only the Start event. Time counts from the next frame on.
        if (slot.started) {
            slot.passive->Advance(dt);
        } else {
            slot.started = true;
            slot.passive->HandleEvent(PassiveEvent::Start, Facts());
        }
    }
}

void PassiveSlots::Notify(PassiveEvent event) {
    // Counts before the early return, so battle time goes on while the skills are paused or the
    // hero can't fight.
    battleSeconds_ += event == PassiveEvent::Second;
    if (switchCooldown_.IsRunning() || !hero_->CanFight()) return;
    for (Slot& slot : slots_)
        if (slot.passive) slot.passive->HandleEvent(event, Facts());
}

// Gathered again for each slot, so a skill sees what the slots before it have just changed.
PassiveFacts PassiveSlots::Facts() const {
    return {.isPlayersHero = hero_->GetSide() == Side::Friendly,
            .healthFraction = hero_->HealthFraction(),
            .skillsCast = hero_->SkillsUsed(),
            .shields = hero_->ShieldCount(),
            .summons = combat_->skills.SummonCount(hero_->GetSide()),
            .seconds = battleSeconds_};
}

PassiveSlots::Set PassiveSlots::Equipped() const {
    Set skills;
    for (size_t slot = 0; slot < Count; ++slot)
        if (At(slot)) skills[slot] = At(slot)->Skill();
    return skills;
}

int64_t PassiveSlots::SlotBonus(size_t slot, eEffectType type) const {
    return At(slot) ? At(slot)->CurrentBonus(type) : 0;
}

int64_t PassiveSlots::TotalBonus(eEffectType type) const {
    int64_t sum = 0;
    for (size_t slot = 0; slot < Count; ++slot) sum += SlotBonus(slot, type);
    return sum;
}

// Doesn't look at `started`, so it also works before the first Advance.
int64_t PassiveSlots::PermanentBonus(eEffectType type) const {
    int64_t sum = 0;
    for (size_t slot = 0; slot < Count; ++slot)
        if (At(slot)) sum += At(slot)->PermanentBonus(type);
    return sum;
}

PassiveVisuals PassiveSlots::Visuals() const {
    PassiveVisuals visuals;
    for (const Slot& slot : slots_)
        if (slot.passive) slot.passive->AddVisuals(visuals);
    return visuals;
}
