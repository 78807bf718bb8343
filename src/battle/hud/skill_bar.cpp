/*
 * Draws the slots from the state in combat_.skills and sends taps back to it. Draw compares that
 * state with what each slot showed last, so that texts and buttons change only when needed and a
 * new use sets off the flash. Both groups of slots are found at the start, and the battle's rules
 * choose which one is drawn. The passive slots are drawn at the end of the same call.
 */
#include "battle/hud/skill_bar.h"

#include <cmath>

#include "assets/sounds.h"
#include "battle/hud/hud_parts.h"
#include "combat/combat.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/ui/widgets.h"
#include "store/families/player.h"
#include "store/families/presets.h"

using DataHandler::PlayData;

namespace {

constexpr const char *SlotGroup = "skillBar", *NightSlotGroup = "nightSkills";

// Child 2 of skillBar, for example, has the path "skillBar/[2]".
std::string ChildPath(const std::string& group, size_t index) {
    return group + "/[" + std::to_string(index) + "]";
}

}  // namespace

SkillBar::SkillBar(const HudParts& parts, Combat& combat)
    : combat_(combat),
      slots_(FindSlots(parts, SlotGroup, Skills::ActiveSlotsPerSet)),
      nightSlots_(FindSlots(parts, NightSlotGroup, Skills::NightSlotCount)),
      passives_(parts, combat),
      automaticIcon_(parts.Find("skillBar/automatic/on")) {
    for (size_t i = 0; i < sets_.size(); ++i) {
        sets_[i] = parts.Get<Button>(ChildPath("skillBar/sets", i));
        // The index is captured by value, because the loop variable is gone when the button is
        // clicked.
        sets_[i]->onClick = [this, i] { SelectSet(int(i)); };
    }
    parts.Get<Button>("skillBar/automatic")->onClick = [this] { ToggleAutomatic(); };
    Draw();
}

SkillBar::Slots SkillBar::FindSlots(const HudParts& parts, const std::string& group, size_t count) {
    Slots slots;
    for (size_t i = 0; i < count; ++i) {
        const std::string path = ChildPath(group, i);
        slots.push_back({parts.Get<Button>(path), SkillSlotIcon(parts, path),
                         parts.Get<Image>(path + "/cooldownShade"), parts.Get<Label>(path + "/seconds"),
                         parts.Get<Particles>(path + "/flash")});
        // The handler keeps the index and not the address of the slot, since the vector moves its
        // slots as it grows and is itself moved into the member.
        slots.back().button->onClick = [this, i] { Tap(i); };
    }
    return slots;
}

// The button of the set in use can't be pressed. All others can.
void SkillBar::DrawSets() {
    for (size_t i = 0; i < sets_.size(); ++i)
        if (const bool selectable = int(i) != PlayData->usePreset; selectable != sets_[i]->IsInteractable())
            sets_[i]->SetInteractable(selectable);
}

void SkillBar::Draw() {
    DrawSets();
    automaticIcon_->SetActive(combat_.skills.IsAutomatic());
    // The indexes of either group refer to the same list of friendly slots in combat_.skills.
    Slots& slots = combat_.field.rules.skillsFromCards ? nightSlots_ : slots_;
    for (size_t i = 0; i < slots.size(); ++i) Draw(slots[i], i);
    passives_.Draw();
}

void SkillBar::Draw(Slot& slot, size_t index) {
    const SkillSlots::Slot& skill = combat_.skills.SlotsOf(Side::Friendly)[index];
    slot.icon.Show(GoodsType::ActiveSkill, skill.id);
    // The flash plays once for a rise in the count, however large. If the count has fallen, it is
    // taken over without a flash, so that the next use is noticed again.
    if (slot.uses < skill.uses) slot.flash->Play();
    slot.uses = skill.uses;

    // Rounding up keeps the shade and the number until the cooldown is really over: 2.1 seconds
    // left show 3, and 0.1 shows 1.
    const int seconds = int(std::ceil(skill.remaining));
    slot.cooldownShade->object->SetActive(seconds > 0);
    // With 3 of 12 seconds left, a quarter of the shade is filled.
    slot.cooldownShade->fillFraction = skill.remaining / skill.cooldown;
    if (slot.wholeSeconds != seconds) slot.seconds->SetText(seconds > 0 ? std::to_string(seconds) : "");
    slot.wholeSeconds = seconds;
    if (const bool tappable = skill.IsReady() && !combat_.skills.IsAutomatic();
        tappable != slot.button->IsInteractable())
        slot.button->SetInteractable(tappable);
}

void SkillBar::Tap(size_t index) {
    // The sound is played only if the tap was accepted.
    if (combat_.skills.Tap(index)) Sounds::PlayInterface(SoundName::ButtonPress);
}

void SkillBar::ToggleAutomatic() {
    // In a duel the switch does nothing, not even a sound.
    if (combat_.field.rules.duel) return;
    combat_.skills.ToggleAutomatic();
    Sounds::PlayInterface(SoundName::ButtonPress);
}

void SkillBar::SelectSet(int index) {
    Sounds::PlayInterface(SoundName::ButtonPress);
    if (!combat_.field.rules.canChangeSkillSettings) return;
    DataHandler::SelectSet(&SetChoice::skills, index);
}
