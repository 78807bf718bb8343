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

constexpr int RunCode = 30101, WishesCode = 30102;

bool TakeAbilities(const nGearReturn& answer) {
    if (!answer.playGearWeapon) return false;
    ChangeWeaponExtras(answer.playGearWeapon->sid, answer.playGearWeapon->extras);
    AddRecord(eCondition::ChangeAbility, 1);
    return true;
}

}  // namespace

WeaponAbilities::WeaponAbilities()
    : reroller_({.slots = [this] { return Slots(); },
                 .keep = [this](int slot, bool kept) { kept_[slot] = kept; },
                 .price = [] { return Const->gearExtraChangeStonePrice; }}) {
    reroller_.SetRequest(
        Api::RerollWeapon, [this](int mask, int kept) { return nIdSlot{weapon_, mask, kept}; },
        TakeAbilities);
}

void WeaponAbilities::Bind(Binder& bind) {
    bind.Part("sheet/weapons/detail/abilities", panel_);
}

void WeaponAbilities::Show(int weapon) {
    if (weapon_ == 0) panel_->Attach(reroller_);
    if (weapon_ == weapon) return;
    weapon_ = weapon;
    kept_.reset();
}

void WeaponAbilities::Draw() {
    panel_->Draw();
}

void WeaponAbilities::Leave() {
    panel_->Leave();
}

int WeaponAbilities::InnerView() const {
    return reroller_.Running() ? RunCode : panel_->Automatic() ? WishesCode : 0;
}

std::vector<Reroller::Slot> WeaponAbilities::Slots() const {
    const dGear& weapon = *GetWeapon(weapon_);
    const auto unlocked = size_t(BagRules::OpenAbilitySlots(weapon, weapon.awaken));
    std::vector<Reroller::Slot> slots(size_t(BagRules::OpenAbilitySlots(weapon, weapon.maxAwaken)));
    for (size_t index = 0; index < slots.size(); ++index) {
        if (index >= unlocked)  // A weapon that was never awakened shows +1.
            slots[index].closed =
                Text::Format(LocalizationText::GetText("all_awakenopen"), "+" + std::to_string(index + 2));
        else if (index < weapon.extraEffects.size())
            slots[index] = {GetExtraAbility(weapon.extraEffects[index]), kept_[index]};
    }
    return slots;
}
