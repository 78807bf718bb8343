#include "battle/hud/skill_bar.h"

#include <algorithm>
#include <cmath>

#include "assets/sounds.h"
#include "battle/hud/hud_parts.h"
#include "combat/combat.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/ui/widgets.h"
#include "store/families/player.h"
#include "store/families/presets.h"
#include "store/families/skills.h"

using DataHandler::PlayData;

namespace {

constexpr const char *PresetGroup = "hudRight/skillBar", *NightGroup = "nightSkills";

std::string Child(const std::string& group, size_t index) {
    return group + "/[" + std::to_string(index) + "]";
}

}  // namespace

SkillBar::SkillBar(const HudParts& parts, Combat& combat)
    : combat_(combat),
      preset_(Find(parts, PresetGroup, Skills::PresetSlots)),
      night_(Find(parts, NightGroup, Skills::NightSlots)),
      passives_(parts, combat),
      setsGroup_(parts.Find("skillBar/sets")),
      automaticFace_(parts.Find("skillBar/automatic/on")),
      call_(parts.Find("skillBar/call")) {
    for (size_t i = 0; i < sets_.size(); ++i) {
        sets_[i] = parts.Get<Button>(Child("skillBar/sets", i));
        sets_[i]->onClick = [this, i] { ChooseSet(int(i)); };
    }
    parts.Get<Button>("skillBar/automatic")->onClick = [this] { ToggleAutomatic(); };
    Draw();
}

SkillBar::Places SkillBar::Find(const HudParts& parts, const std::string& group, size_t count) {
    Places slots;
    for (size_t i = 0; i < count; ++i) {
        const std::string path = Child(group, i);
        slots.push_back({parts.Get<Button>(path), SlotFace(parts, path), parts.Get<Image>(path + "/cover"),
                         parts.Get<Label>(path + "/seconds"), parts.Get<Particles>(path + "/flash")});
        slots.back().button->onClick = [this, i] { Tap(i); };
    }
    return slots;
}

// Hides the sets as long as the player has no skill to put into them.
void SkillBar::DrawSets() {
    setsGroup_->SetActive(DataHandler::skills.skillsOwned > 0);
    for (size_t i = 0; i < sets_.size(); ++i)
        if (const bool other = int(i) != PlayData->usePreset; other != sets_[i]->Interactable())
            sets_[i]->SetInteractable(other);
}

void SkillBar::Draw() {
    DrawSets();
    automaticFace_->SetActive(combat_.skills.Automatic());
    const auto& skills = combat_.skills.SlotsOf(Side::Friendly).All();
    call_->SetActive(!combat_.skills.Automatic() && std::ranges::any_of(skills, &SkillSlots::Slot::Ready));
    Places& slots = combat_.field.rules.pickedSkills ? night_ : preset_;
    for (size_t i = 0; i < slots.size(); ++i) Draw(slots[i], i);
    passives_.Draw();
}

void SkillBar::Draw(Place& slot, size_t index) {
    const SkillSlots::Slot& skill = combat_.skills.SlotsOf(Side::Friendly)[index];
    slot.face.Show(GoodsType::ActiveSkill, skill.id);
    if (slot.uses < skill.uses) slot.flash->Play();
    slot.uses = skill.uses;

    const int seconds = int(std::ceil(skill.left));
    slot.cover->object->SetActive(seconds > 0);
    slot.cover->amount = skill.left / skill.cooldown;
    if (slot.wholeSeconds != seconds) slot.seconds->SetText(seconds > 0 ? std::to_string(seconds) : "");
    slot.wholeSeconds = seconds;
    if (const bool tappable = skill.Ready() && !combat_.skills.Automatic();
        tappable != slot.button->Interactable())
        slot.button->SetInteractable(tappable);
}

void SkillBar::Tap(size_t index) {
    if (combat_.skills.Tap(index)) Sounds::PlayInterface(SoundName::ButtonPress);
}

void SkillBar::ToggleAutomatic() {
    if (combat_.field.rules.duel) return;
    combat_.skills.ToggleAutomatic();
    Sounds::PlayInterface(SoundName::ButtonPress);
}

void SkillBar::ChooseSet(int index) {
    Sounds::PlayInterface(SoundName::ButtonPress);
    if (!combat_.field.rules.ownSkills) return;
    DataHandler::PickSet(&SetChoice::skills, index);
}
