/*
 * Shows the active and passive skills of the preset in use and counts the cooldowns of the active
 * ones down. TenthPassed lowers each slot's remaining time, SetSkillUi draws it, and with
 * automatic use on, a skill that becomes ready is queued with the hero. The sign of the remaining
 * time is the state that the methods share: above 0 the skill cools down, at 0 it is ready but
 * still to be handled by TenthPassed, and below 0 TenthPassed passes it over.
 */
#include "battle/skill_bar.h"

#include <algorithm>
#include <cmath>

#include "assets/assets.h"
#include "battle/hud_parts.h"
#include "combat/hero.h"
#include "core/global.h"
#include "data/records/goods.h"
#include "data/store/conditions.h"
#include "data/store/player.h"
#include "data/store/rows.h"
#include "data/store/skills.h"
#include "engine/base/save_store.h"
#include "engine/ui/widgets.h"

using DataHandler::PlayData;

namespace {

constexpr int GradeFrames = 200;  // frames of skills begin here

}  // namespace

SkillBar::SkillBar(const HudParts& parts)
    : bAutoSkill(Saves().Load(Global::AutoSkillKey, false, Global::ServerFile)) {
    DataHandler::conditions.autoSkills = bAutoSkill;
    int child = 0;
    // The count runs on through both loops: children 0 to 5 are the preset buttons and 6 to 9 the
    // skill slots. The loops must keep the order of the layout.
    const auto next = [&] { return "canvasRight/RB/[" + std::to_string(child++) + "]"; };
    for (Button*& preset : btnSkillPresets) preset = parts.Get<Button>(next());
    for (Slot& slot : slots_) {
        const std::string place = next();
        slot.face = FaceOf(parts, place);
        slot.button = parts.Get<Button>(place);
        slot.cover = parts.Get<Image>(place + "/cover");
        slot.txtSec = parts.Get<Label>(place + "/txtSec");
    }
    passives_ = {FaceOf(parts, "btnPassiveSkill_1"), FaceOf(parts, "btnPassiveSkill_2")};
    parts.Find("btnAuto/ring")->SetActive(bAutoSkill);
    SetSkillPreset();
}

SkillBar::Face SkillBar::FaceOf(const HudParts& parts, const std::string& place) {
    return {parts.Find(place + "/ic"), parts.Get<Image>(place + "/bg"), parts.Get<Image>(place + "/icon")};
}

void SkillBar::Show(const Face& face, int kind, int id) {
    const bool filled = id >= 0;
    face.empty->SetActive(!filled);
    face.bg->object->SetActive(filled);
    face.icon->object->SetActive(filled);
    if (!filled) return;
    face.icon->SetSprite(kind == cGoods::TSkillActive ? Assets::GetSmallSkillActiveIcon(id)
                                                      : Assets::GetSmallSkillPassiveIcon(id));
    face.bg->SetSprite(Assets::GetGradeIcon(DataHandler::GetSkillRarity(kind, id) + GradeFrames));
}

void SkillBar::SetSkillPreset() {
    for (size_t i = 0; i < btnSkillPresets.size(); ++i)
        btnSkillPresets[i]->SetInteractable(int(i) != PlayData->usePreset);
    const auto preset = PresetOf(PlayData->skillPresets, PlayData->usePreset);
    for (size_t i = 0; i < slots_.size(); ++i) {
        Slot& slot = slots_[i];
        slot.id = std::max(preset[i], -1);
        slot.length = slot.id < 0 ? 1 : DataHandler::GetSkillCooldown(slot.id);
        slot.left = slot.id < 0 ? 0 : slot.length;
        Show(slot.face, cGoods::TSkillActive, slot.id);
        // SetSkillUi changes the button only when the cover appears or disappears. A slot whose
        // cover stays as it was would otherwise keep the button state of the previous preset.
        slot.button->SetInteractable(false);
        SetSkillUi(slot);
    }
    for (size_t i = 0; i < passives_.size(); ++i) {
        // A preset lists the four active skills first, so the passive ones are at 4 and 5. Unlike
        // an active skill, a passive one with id 0 counts as none.
        const int id = preset[slots_.size() + i];
        Show(passives_[i], cGoods::TSkillPassive, id > 0 ? id : -1);
    }
}

int SkillBar::PassiveOfPreset(int slot) const {
    const auto preset = PresetOf(PlayData->skillPresets, PlayData->usePreset);
    return slot < int(passives_.size()) ? preset[slots_.size() + size_t(slot)] : -1;
}

void SkillBar::SetSkillUi(Slot& slot) {
    const bool cooling = slot.id >= 0 && slot.left > 0;
    // The button and the clearing of the text depend only on whether the skill cools down, so they
    // are handled just when that changes.
    if (cooling != slot.cover->object->ActiveSelf()) {
        slot.cover->object->SetActive(cooling);
        slot.button->SetInteractable(!cooling && slot.id >= 0 && !bAutoSkill);
        if (!cooling) slot.txtSec->SetText({});
    }
    if (!cooling) return;
    // With 2.3 of 10 seconds left, the cover is 0.23 full and the text says 3. Rounding up keeps
    // the text from showing 0 while the skill still cools down.
    slot.cover->amount = slot.left / slot.length;
    slot.txtSec->SetText(std::to_string(int(std::ceil(slot.left))));
}

void SkillBar::TenthPassed(Hero& hero, eBattleType type) {
    for (Slot& slot : slots_) {
        if (slot.id < 0 || slot.left < 0) continue;
        slot.left -= 0.1f;
        SetSkillUi(slot);
        if (slot.left > 0 || !bAutoSkill) continue;
        SetUsableSkill(slot.id, true);
        hero.AddSkillAvail(slot.id, type);
    }
}

void SkillBar::ResetSkillCooltime() {
    // The value is 0 and not less, so that the next TenthPassed still handles these slots: it
    // lowers them to -0.1, removes the cover and queues the skill if use is automatic.
    for (Slot& slot : slots_) slot.left = 0;
}

void SkillBar::DecSkillCooltime(int key, float ftime) {
    // A negative key must not reach the search, where -1 would match an empty slot.
    if (key < 0 || ftime <= 0) return;
    const auto slot = std::ranges::find(slots_, key, &Slot::id);
    if (slot == slots_.end()) return;
    slot->left = std::max(slot->left - ftime, 0.f);
    SetSkillUi(*slot);
}
