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

std::string Child(const std::string& group, size_t n) {
    return group + "/[" + std::to_string(n) + "]";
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
    Places places;
    for (size_t slot = 0; slot < count; ++slot) {
        const std::string path = Child(group, slot);
        places.push_back({parts.Get<Button>(path), SlotFace(parts, path), parts.Get<Image>(path + "/cover"),
                          parts.Get<Label>(path + "/seconds"), parts.Get<Particles>(path + "/flash")});
        places.back().button->onClick = [this, slot] { Tap(slot); };
    }
    return places;
}

// A player without a skill has nothing to put into a set.
void SkillBar::DrawSets() {
    setsGroup_->SetActive(DataHandler::skills.skillsOwned > 0);
    for (size_t i = 0; i < sets_.size(); ++i)
        if (const bool other = int(i) != PlayData->usePreset; other != sets_[i]->Interactable())
            sets_[i]->SetInteractable(other);
}

void SkillBar::Draw() {
    DrawSets();
    automaticFace_->SetActive(combat_.skills.Automatic());
    const auto& slots = combat_.skills.SlotsOf(Side::Friendly).All();
    call_->SetActive(!combat_.skills.Automatic() && std::ranges::any_of(slots, &SkillSlots::Slot::Ready));
    Places& places = combat_.field.rules.pickedSkills ? night_ : preset_;
    for (size_t slot = 0; slot < places.size(); ++slot) Draw(places[slot], slot);
    passives_.Draw();
}

void SkillBar::Draw(Place& place, size_t slot) {
    const SkillSlots::Slot& skill = combat_.skills.SlotsOf(Side::Friendly)[slot];
    place.face.Show(GoodsType::ActiveSkill, skill.id);
    if (place.uses < skill.uses) place.flash->Play();
    place.uses = skill.uses;

    const int seconds = int(std::ceil(skill.left));
    place.cover->object->SetActive(seconds > 0);
    place.cover->amount = skill.left / skill.cooldown;
    if (place.wholeSeconds != seconds) place.seconds->SetText(seconds > 0 ? std::to_string(seconds) : "");
    place.wholeSeconds = seconds;
    if (const bool tappable = skill.Ready() && !combat_.skills.Automatic();
        tappable != place.button->Interactable())
        place.button->SetInteractable(tappable);
}

void SkillBar::Tap(size_t slot) {
    if (combat_.skills.Tap(slot)) Sounds::PlayInterface(SoundName::ButtonPress);
}

void SkillBar::ToggleAutomatic() {
    if (combat_.field.rules.duel) return;
    combat_.skills.ToggleAutomatic();
    Sounds::PlayInterface(SoundName::ButtonPress);
}

void SkillBar::ChooseSet(int set) {
    Sounds::PlayInterface(SoundName::ButtonPress);
    if (!combat_.field.rules.ownSkills) return;
    DataHandler::PickSet(&SetChoice::skills, set);
}
