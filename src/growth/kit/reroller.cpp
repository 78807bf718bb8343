/*
 * Checks, sends and repeats rolls. A single roll and an automatic one both pass CheckCanRoll and
 * then ConfirmLosingValuableAbilities before they send through sendRoll_, so SetRequest must have
 * been called first. The slots are fetched again through the callbacks for each question, so a
 * check after an answer sees what was stored from it. The flag autoRerolling_ drives the automatic
 * loop, and clearing it is how the loop is ended from outside.
 */
#include "growth/kit/reroller.h"

#include <algorithm>

#include "assets/sounds.h"
#include "core/localization_text.h"
#include "data/records/currency.h"
#include "data/records/goods.h"
#include "session/heartbeat.h"
#include "store/families/goods.h"
#include "store/families/weapons.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

namespace {

constexpr double RollDelaySeconds = 0.5;  // The pause between an answer and the next roll.

bool WillChange(const Reroller::Slot& slot) {
    return slot.lockReason.empty() && !slot.kept;
}

}  // namespace

std::vector<eEffectType> Reroller::RollableEffects() {
    std::vector<eEffectType> effects;
    // All rarities have the same effects, so the first one is enough.
    if (const auto& idsByRarity = DataHandler::GetExtraAbilityIds(); !idsByRarity.empty())
        for (const auto& [effect, id] : idsByRarity.front()) effects.push_back(effect);
    return effects;
}

// Bit n stands for slot n. The counter also advances past slots that stay, so positions hold: of
// three unlocked slots with the second kept, the mask is 1 + 4 = 5. Zero means that there is
// nothing to roll.
int Reroller::RollMask() const {
    int mask = 0;
    for (int n = 0; const Slot& slot : Slots()) mask |= int{WillChange(slot)} << n++;
    return mask;
}

int Reroller::KeptCount() const {
    return int(std::ranges::count(Slots(), true, &Slot::kept));
}

// At a base price of 10 with two slots kept, a roll costs 10 * (1 + 2) = 30.
int Reroller::Price() const {
    return callbacks_.getPrice() * (1 + KeptCount());
}

std::string Reroller::Refusal() const {
    if (RollMask() != 0) return {};
    // The first slot is unlocked first. If it is still locked, so are all others, and its reason says more.
    const std::vector<Slot> slots = Slots();
    const bool allLocked = !slots.empty() && !slots.front().lockReason.empty();
    return allLocked ? slots.front().lockReason : LocalizationText::GetText("msg_noslotchange");
}

// Empty, locked and kept slots don't count, so a wanted ability that is already kept doesn't end
// an automatic reroll.
bool Reroller::HasAbility(const std::function<bool(const dExtraAbility&)>& matches) const {
    return std::ranges::any_of(Slots(), [&](const Slot& slot) {
        return WillChange(slot) && slot.ability && matches(*slot.ability);
    });
}

bool Reroller::HasWantedAbility() const {
    return HasAbility([this](const dExtraAbility& ability) {
        return ability.rarity >= minRarity && !unwantedEffects.contains(ability.abilityType);
    });
}

void Reroller::SetKept(int slot, bool kept) {
    // The request under way already carries the mask and the number of kept slots, which a change
    // now would contradict.
    if (IsRolling()) return;
    callbacks_.setKept(slot, kept);
    NotifyChanged();
}

bool Reroller::CheckCanRoll() const {
    const bool affordable = DataHandler::GetGoodsCount(GoodsType::Currency, Currency::Dice) >= Price();
    if (RollMask() == 0)
        Toast::Open(Refusal());
    else if (!affordable)
        Toast::OpenByKey("msg_nodice");
    return RollMask() != 0 && affordable;
}

// May return before the player has answered, so whatever depends on his consent belongs in
// `onConfirmed`.
void Reroller::ConfirmLosingValuableAbilities(std::function<void()> onConfirmed) {
    if (!HasAbility([](const dExtraAbility& ability) { return ability.rarity >= ValuableRarity; }))
        return onConfirmed();
    QuestionPopup::Open({.message = LocalizationText::GetText("msg_highgrade"),
                         .yes = std::move(onConfirmed),
                         .isDestructive = true});
}

void Reroller::Roll() {
    if (!IsRolling() && CheckCanRoll()) ConfirmLosingValuableAbilities([this] { RollAndNotify(); });
}

Routine Reroller::RollAndNotify() {
    lastRoll_ = sendRoll_();
    co_await lastRoll_;
    NotifyChanged();
}

void Reroller::StartAutoReroll() {
    if (IsRolling() || !CheckCanRoll()) return;
    // This is also true if there are no rollable effects at all.
    if (std::ranges::all_of(RollableEffects(),
                            [this](eEffectType effect) { return unwantedEffects.contains(effect); }))
        return Toast::OpenByKey("msg_abilityselect");
    if (HasWantedAbility()) return Toast::OpenByKey("msg_abilityhave");
    ConfirmLosingValuableAbilities([this] {
        autoReroll_.Stop();  // A stopped automatic reroll may still be waiting after its last roll.
        // Set only after the old routine is stopped, which would otherwise find the flag true
        // again after its pause and roll alongside the new one. It must also precede
        // RunAutoReroll, whose loop tests it at once.
        autoRerolling_ = true;
        autoReroll_ = RunAutoReroll();
    });
}

Routine Reroller::RunAutoReroll() {
    NotifyChanged();
    while (autoRerolling_) {
        Heartbeat::ResetIdleTime();  // The player touches nothing while he waits.
        lastRoll_ = sendRoll_();
        co_await lastRoll_;
        if (autoRerolling_ && lastRollSucceeded_ && HasWantedAbility()) {
            Toast::OpenByKey("msg_abilityget");
            Sounds::PlayInterface(SoundName::RareFind);  // The player may not be looking.
        }
        // CheckCanRoll comes last because it opens a toast: it may only speak when nothing else
        // ends the loop. A failed request ends it too.
        autoRerolling_ = autoRerolling_ && lastRollSucceeded_ && !HasWantedAbility() && CheckCanRoll();
        NotifyChanged();
        if (autoRerolling_) co_await RealSeconds(RollDelaySeconds);
    }
}

void Reroller::StopAutoReroll() {
    if (!autoRerolling_) return;
    // The request isn't cancelled. The loop leaves once its answer is in, and until then IsRolling
    // stays true through lastRoll_.
    autoRerolling_ = false;
    NotifyChanged();
}

void Reroller::NotifyChanged() const {
    if (onChange) onChange();
}
