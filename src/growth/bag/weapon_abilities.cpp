/*
 * Connects the extra abilities of one weapon to the reroller and its panel. The reroller asks for
 * slots and price through callbacks and reports kept slots the same way, and HandleAnswer stores
 * the new abilities. The callbacks use weaponId_, so SetWeapon has to come before drawing.
 */
#include "growth/bag/weapon_abilities.h"

#include "core/localization_text.h"
#include "data/records/answers/weapons.h"
#include "data/records/api.h"
#include "data/rules/bag_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "growth/kit/reroll_panel.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/weapons.h"

using namespace DataHandler;

namespace {

constexpr int AutoRerollViewCode = 30101, AutoRerollSettingsViewCode = 30102;

// Returns false and records nothing if the answer has no weapon.
bool HandleAnswer(const nGearReturn& answer) {
    if (!answer.playGearWeapon) return false;
    ChangeWeaponExtras(answer.playGearWeapon->sid, answer.playGearWeapon->extras);
    AddRecord(eCondition::ChangeAbility, 1);
    return true;
}

}  // namespace

WeaponAbilities::WeaponAbilities()
    : reroller_({.getSlots = [this] { return Slots(); },
                 .setKept = [this](int slot, bool kept) { keptSlots_[slot] = kept; },
                 .getPrice = [] { return Const->gearExtraChangeStonePrice; }}) {
    reroller_.SetRequest(
        Api::RerollWeapon,
        [this](int rolledSlotBits, int keptCount) { return nIdSlot{weaponId_, rolledSlotBits, keptCount}; },
        HandleAnswer);
}

void WeaponAbilities::Bind(Binder& bind) {
    bind.Part("sheet/weapons/detail/abilities", panel_);
}

void WeaponAbilities::SetWeapon(int id) {
    panel_->Attach(reroller_);
    // Kept marks belong to the slots of one weapon. They survive a repeated call for the same
    // weapon and are cleared for another.
    if (weaponId_ == id) return;
    weaponId_ = id;
    keptSlots_.reset();
}

void WeaponAbilities::Draw() {
    panel_->Draw();
}

void WeaponAbilities::CloseAutoReroll() {
    panel_->CloseAutoReroll();
}

int WeaponAbilities::InnerViewCode() const {
    // A running reroll goes before the open settings, and 0 means that neither is active.
    return reroller_.IsAutoRerolling()  ? AutoRerollViewCode
           : panel_->IsAutoRerollOpen() ? AutoRerollSettingsViewCode
                                        : 0;
}

std::vector<Reroller::Slot> WeaponAbilities::Slots() const {
    const dGear& weapon = *GetWeapon(weaponId_);
    const auto unlocked = size_t(BagRules::UnlockedAbilitySlots(weapon, weapon.awaken));
    // Creates slots up to the highest awakening. If 2 are unlocked now and 5 are possible, the
    // last 3 get a lock reason.
    std::vector<Reroller::Slot> slots(size_t(BagRules::UnlockedAbilitySlots(weapon, weapon.maxAwaken)));
    for (size_t index = 0; index < slots.size(); ++index) {
        if (index >= unlocked)  // The first slot needs awakening +2, since weapons begin at +1.
            slots[index].lockReason =
                Text::Format(LocalizationText::GetText("all_awakenopen"), "+" + std::to_string(index + 2));
        else if (index < weapon.extraEffects.size())
            slots[index] = {GetExtraAbility(weapon.extraEffects[index]), keptSlots_[index]};
    }
    return slots;
}
