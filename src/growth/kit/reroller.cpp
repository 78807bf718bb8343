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

constexpr double Pause = 0.5;  // From an answer to the next roll.

bool Rolls(const Reroller::Slot& slot) {
    return slot.closed.empty() && !slot.kept;
}

}  // namespace

std::vector<eEffectType> Reroller::Kinds() {
    std::vector<eEffectType> kinds;
    if (const auto& byRarity = DataHandler::GetExtraAbilityIds(); !byRarity.empty())
        for (const auto& [kind, id] : byRarity.front()) kinds.push_back(kind);
    return kinds;
}

int Reroller::Mask() const {
    int mask = 0;
    for (int n = 0; const Slot& slot : Slots()) mask |= int{Rolls(slot)} << n++;
    return mask;
}

int Reroller::Kept() const {
    return int(std::ranges::count(Slots(), true, &Slot::kept));
}

int Reroller::Price() const {
    return DataHandler::RerollPrice(Slots(), subject_.price());
}

bool Reroller::CanFillASlot() const {
    return DataHandler::CanFillASlot(Slots(), subject_.price());
}

std::string Reroller::Refusal() const {
    return Mask() == 0 ? LocalizationText::GetText("msg_noslotchange") : std::string();
}

bool Reroller::Has(const std::function<bool(const dExtraAbility&)>& matches) const {
    return std::ranges::any_of(
        Slots(), [&](const Slot& slot) { return Rolls(slot) && slot.ability && matches(*slot.ability); });
}

bool Reroller::HasWished() const {
    return Has([this](const dExtraAbility& ability) {
        return ability.rarity >= leastRarity && !unwished.contains(ability.abilityType);
    });
}

void Reroller::Keep(int slot, bool kept) {
    if (Rolling()) return;
    subject_.keep(slot, kept);
    Changed();
}

bool Reroller::CanRoll() const {
    const bool affordable = DataHandler::GetGoodsCount(GoodsType::Currency, Currency::Dice) >= Price();
    if (Mask() == 0)
        Toast::Say("msg_noslotchange");
    else if (!affordable)
        Toast::Say("msg_nodice");
    return Mask() != 0 && affordable;
}

void Reroller::AskAboutRareOnes(std::function<void()> onConfirmed) {
    if (!Has([](const dExtraAbility& ability) { return ability.rarity >= Rare; })) return onConfirmed();
    QuestionPopup::Open({.message = LocalizationText::GetText("msg_highgrade"),
                         .yes = std::move(onConfirmed),
                         .destroys = true});
}

void Reroller::RollOnce() {
    if (!Rolling() && CanRoll()) AskAboutRareOnes([this] { Once(); });
}

Routine Reroller::Once() {
    asked_ = roll_();
    co_await asked_;
    Changed();
}

void Reroller::Start() {
    if (Rolling() || !CanRoll()) return;
    if (std::ranges::all_of(Kinds(), [this](eEffectType kind) { return unwished.contains(kind); }))
        return Toast::Say("msg_abilityselect");
    if (HasWished()) return Toast::Say("msg_abilityhave");
    AskAboutRareOnes([this] {
        run_.Stop();  // The last one may still be waiting between two rolls.
        running_ = true;
        run_ = Run();
    });
}

Routine Reroller::Run() {
    Changed();
    while (running_) {
        Heartbeat::StayAwake();  // The player only watches and touches nothing.
        asked_ = roll_();
        co_await asked_;
        if (running_ && rolled_ && HasWished()) {
            Toast::Say("msg_abilityget");
            Sounds::PlayInterface(SoundName::RareFind);  // The player may not be looking.
        }
        running_ = running_ && rolled_ && !HasWished() && CanRoll();
        Changed();
        if (running_) co_await RealSeconds(Pause);
    }
}

void Reroller::Stop() {
    if (!running_) return;
    running_ = false;
    Changed();
}

void Reroller::Changed() const {
    if (onChange) onChange();
}
