#include "combat/passives/passive_slots.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "data/records/pvp.h"
#include "store/families/player.h"
#include "store/rows.h"

namespace {

constexpr float WaitSeconds = 15;

}  // namespace

// In a preset, active skills come first.
PassiveSlots::Set PassiveSlots::OfPreset() {
    const auto set = PresetOf(DataHandler::PlayData->skillPresets, DataHandler::PlayData->usePreset);
    Set skills;
    for (size_t i = Skills::PresetSlots; i < set.size(); ++i)
        skills[i - Skills::PresetSlots] = PassiveSkill::OfPlayer(set[i]);
    return skills;
}

PassiveSlots::Set PassiveSlots::Of(const dPvpSpec& opponent) {
    Set skills;
    for (size_t i = Skills::PresetSlots; i < opponent.skillPreset.size(); ++i)
        skills[i - Skills::PresetSlots] = {
            opponent.skillPreset[i], opponent.skillLv[i] + opponent.passiveLvInc, opponent.skillAwaken[i]};
    return skills;
}

void PassiveSlots::Join(Combat& combat, Hero& hero) {
    combat_ = &combat;
    hero_ = &hero;
    if (hero.GetSide() != Side::Friendly) return;
    skills_ = Changes::Listen(Change::Skills, [this](int) { FollowStore(); });
    levelBonus_ = Changes::Listen(Change::Strength, [this](int) { FollowStore(); });
}

void PassiveSlots::FollowStore() {
    const Set preset = OfPreset();
    if (combat_->field.rules.pickedSkills || preset == Equipped()) return;
    Equip(preset);
    Wait();
}

void PassiveSlots::Put(Slot& slot, const PassiveSkill& skill) {
    slot.started = false;
    slot.passive.reset();
    if (skill.id > 0) slot.passive.emplace(*hero_, skill);
}

void PassiveSlots::Equip(const Set& skills) {
    for (size_t i = 0; i < Count; ++i) Put(slots_[i], skills[i]);
    waiting_.Stop();
}

void PassiveSlots::Wait() {
    waiting_.Start(WaitSeconds);
}

void PassiveSlots::Add(const PassiveSkill& skill) {
    const auto empty = std::ranges::find_if(slots_, [](const Slot& slot) { return !slot.passive; });
    if (empty != slots_.end()) Put(*empty, skill);
}

void PassiveSlots::NewBattle() {
    for (Slot& slot : slots_) {
        if (slot.passive) slot.passive->End();
        slot.started = false;
    }
    waiting_.Stop();
    seconds_ = 0;
}

void PassiveSlots::PassTime(float dt) {
    waiting_.Step(dt);
    if (waiting_.Running()) return;
    for (Slot& slot : slots_) {
        if (!slot.passive) continue;
        if (slot.started) {
            slot.passive->PassTime(dt);
        } else {
            slot.started = true;
            slot.passive->Hear(PassiveTrigger::Start, Facts());
        }
    }
}

void PassiveSlots::Trigger(PassiveTrigger trigger) {
    seconds_ += trigger == PassiveTrigger::Second;
    if (waiting_.Running() || !hero_->CanFight()) return;
    for (Slot& slot : slots_)
        if (slot.passive) slot.passive->Hear(trigger, Facts());
}

PassiveFacts PassiveSlots::Facts() const {
    return {.playersHero = hero_->GetSide() == Side::Friendly,
            .healthLeft = hero_->HealthLeft(),
            .skillsCast = hero_->SkillsUsed(),
            .shields = hero_->ShieldCount(),
            .summons = combat_->skills.SummonCount(hero_->GetSide()),
            .seconds = seconds_};
}

PassiveSlots::Set PassiveSlots::Equipped() const {
    Set skills;
    for (size_t slot = 0; slot < Count; ++slot)
        if (In(slot)) skills[slot] = In(slot)->Skill();
    return skills;
}

int64_t PassiveSlots::Stat(size_t slot, eEffectType type) const {
    return In(slot) ? In(slot)->Stat(type) : 0;
}

int64_t PassiveSlots::Sum(eEffectType type) const {
    int64_t sum = 0;
    for (size_t slot = 0; slot < Count; ++slot) sum += Stat(slot, type);
    return sum;
}

int64_t PassiveSlots::Standing(eEffectType type) const {
    int64_t sum = 0;
    for (size_t slot = 0; slot < Count; ++slot)
        if (In(slot)) sum += In(slot)->Standing(type);
    return sum;
}

PassiveSigns PassiveSlots::Signs() const {
    PassiveSigns signs;
    for (const Slot& slot : slots_)
        if (slot.passive) slot.passive->AddSigns(signs);
    return signs;
}
