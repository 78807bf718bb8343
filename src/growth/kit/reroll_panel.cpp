/*
 * Shows the slots of a Reroller and passes the player's taps on to it. Bind wires the buttons,
 * Attach connects the reroller, and from then on each of its changes calls Draw. The panel is in
 * one of three states, which Draw derives anew each time: single rolls, the pane with the wishes
 * for automatic rolls, or automatic rolls running. The state isn't stored here but read from the
 * pane's visibility and from the reroller.
 */
#include "growth/kit/reroll_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "data/records/currency.h"
#include "data/records/weapons.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "growth/kit/reroller.h"
#include "growth/kit/stat_line.h"
#include "store/derived/texts.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/part_of.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/tabs.h"

REGISTER_COMPONENT(RerollPanel)

void RerollPanel::Bind(Binder& bind) {
    bind.Part("abilities", abilities_);
    bind.Part("wishes", autoRerollPane_);
    bind.Part("buttons/progress", progressNote_);
    // The actions read `reroller_` only when tapped, so the buttons can be wired before Attach has
    // set it. A part that wasn't found stays without an action.
    const auto button = [&bind](std::string_view path, CostButton*& part, std::function<void()> action) {
        bind.Part(path, part);
        if (!part) return;
        part->object->Get<Button>()->onClick = [action = std::move(action)] {
            ButtonSound::Play();
            action();
        };
    };
    button("buttons/auto", autoReroll_, [this] { OpenAutoReroll(); });
    button("buttons/rerollButton", reroll_, [this] { reroller_->Roll(); });
    button("buttons/cancel", cancel_, [this] { CloseAutoReroll(); });
    button("buttons/startButton", start_, [this] { reroller_->StartAutoReroll(); });
    button("buttons/stop", stop_, [this] { CloseAutoReroll(); });
    if (!autoRerollPane_) return;
    minRarityTabs_ = &PartOf<Tabs>(*autoRerollPane_, "rarity");
    wishSwitches_ = &PartOf<RecyclingView>(*autoRerollPane_, "switches");
    // The tabs start at the lowest valuable rarity: tab 0 stands for ValuableRarity, tab 2 for two
    // above it.
    minRarityTabs_->onSelect = [this](int tab) { reroller_->minRarity = Reroller::ValuableRarity + tab; };
}

void RerollPanel::Attach(Reroller& reroller) {
    // Makes repeated calls with the same reroller harmless. The pointer is kept, and the callback
    // captures this panel, so both must live as long as they are connected.
    if (reroller_ == &reroller) return;
    reroller_ = &reroller;
    reroller.onChange = [this] { Draw(); };
    // Starts without rows, since Draw sets their number from the slots.
    abilities_->Show(0, [this](Object& row, int n) { DrawAbility(row, n); });
    // The button looks the same whether a roll fills a slot or replaces the ability in it.
    reroll_->button->describeAction = [this] {
        // A locked slot has no ability either, but can't be filled, so it doesn't count. One open
        // slot without an ability is enough for "fill".
        const auto isEmpty = [](const Reroller::Slot& slot) {
            return slot.lockReason.empty() && !slot.ability;
        };
        return std::string(std::ranges::any_of(reroller_->Slots(), isEmpty) ? "fill" : "replace");
    };
}

bool RerollPanel::IsAutoRerollOpen() const {
    // Both tests are needed, because Draw hides the pane once automatic rolls are running.
    return autoRerollPane_->IsActiveSelf() || (reroller_ && reroller_->IsAutoRerolling());
}

void RerollPanel::Draw() {
    abilities_->SetCount(int(reroller_->Slots().size()));
    wishSwitches_->Redraw();
    const bool running = reroller_->IsAutoRerolling();
    // Must happen before `paneOpen` is read. Otherwise the buttons to cancel and start would show
    // next to the one that stops.
    if (running) autoRerollPane_->SetActive(false);
    const bool paneOpen = autoRerollPane_->IsActiveSelf();
    for (CostButton* button : {autoReroll_, reroll_}) button->object->SetActive(!running && !paneOpen);
    for (CostButton* button : {cancel_, start_}) button->object->SetActive(paneOpen);
    for (Object* part : {progressNote_, stop_->object}) part->SetActive(running);
    autoReroll_->SetPrice();
    for (CostButton* button : {reroll_, start_})
        button->SetPrice({GoodsType::Currency, Currency::Dice, reroller_->Price()});
    if (!reroll_->IsInteractable())
        autoReroll_->SetLockReason(CostButton::MissingGoodsText(GoodsType::Currency, Currency::Dice));
    for (CostButton* button : {autoReroll_, reroll_, start_}) button->SetLockReason(reroller_->Refusal());
}

void RerollPanel::DrawAbility(Object& row, int index) {
    const Reroller::Slot slot = reroller_->Slots().at(size_t(index));
    const bool unlocked = slot.lockReason.empty();
    // Below, a non-null ability means that the slot is both open and filled. The row has three
    // looks: locked with a reason, open but empty, and filled.
    const dExtraAbility* ability = unlocked ? slot.ability : nullptr;
    row.Get<Image>()->color = unlocked ? TextColors::Plain : TextColors::LockedPicture;
    auto& keep = *row.Get<Button>();
    keep.SetEnabled(ability != nullptr);
    // Captures the state as drawn, and a tap asks for the opposite. So the row must be redrawn
    // after a change, or the next tap would ask for the same again.
    keep.onClick = [this, index, kept = slot.kept] {
        ButtonSound::Play();
        reroller_->SetKept(index, !kept);
    };

    auto &letter = PartOf<Image>(row, "icon"), &padlock = PartOf<Image>(row, "lock");
    // This picture has two uses: the letter of the ability's rarity, or a closed lock if the slot
    // is locked. An empty slot shows neither. The other padlock tells whether the ability is kept.
    letter.SetEnabled(ability || !unlocked);
    letter.SetSprite(ability ? Assets::GetGradeLetterIcon(ability->rarity) : Assets::GetLockIcon(true));
    padlock.SetEnabled(ability != nullptr);
    padlock.SetSprite(Assets::GetLockIcon(slot.kept));
    padlock.color = Color::White().WithAlpha(slot.kept ? 1 : 0.55f);

    auto &name = PartOf<Label>(row, "nameText"), &value = PartOf<Label>(row, "valueText");
    name.color = value.color = GoodsLook::TextColorOf(ability ? ability->rarity : 0);
    name.SetText(
        ability ? FormatString::TextEffectTitle(ability->abilityType) + LimitNote(ability->abilityType) : "");
    PartOf<Label>(row, "closedText").SetText(slot.lockReason);
    // Comes after SetText, which has just cleared the name of a slot without an ability.
    if (unlocked && !ability) name.SetKey("efc0");  // "Empty".
    value.SetText(ability ? "+" + FormatString::TextEffectValue(ability->abilityType, ability->abilityValue)
                          : "");
}

void RerollPanel::DrawWishSwitch(Object& row, int index) {
    // The index is a position in RollableEffects, whose size also sets the number of rows in
    // OpenAutoReroll.
    const eEffectType effect = Reroller::RollableEffects().at(size_t(index));
    PartOf<Label>(row, "label").SetText(FormatString::TextEffectTitle(effect) + LimitNote(effect));
    auto* toggle = row.Get<Toggle>();
    // The reroller stores what is unwanted, so the switch shows the inverse: with an empty set,
    // all switches are on.
    toggle->Set(!reroller_->unwantedEffects.contains(effect), false);
    toggle->onChange = [this, effect](bool wanted) {
        ButtonSound::Play();
        if (wanted)
            reroller_->unwantedEffects.erase(effect);
        else
            reroller_->unwantedEffects.insert(effect);
    };
}

void RerollPanel::OpenAutoReroll() {
    autoRerollPane_->SetActive(true);
    // Unless the reroller keeps its minimum rarity, the pane opens on the lowest tab.
    if (!reroller_->keepsMinRarity) minRarityTabs_->Select(0);
    wishSwitches_->Show(int(Reroller::RollableEffects().size()),
                        [this](Object& row, int n) { DrawWishSwitch(row, n); });
    // Draw chooses the buttons by the pane's visibility, so the pane must be active by now.
    Draw();
    ViewChanges::Add();
}

void RerollPanel::CloseAutoReroll() {
    // Serves both the cancel and the stop button, and does nothing if neither state applies, so
    // that no view change is added for it.
    if (!IsAutoRerollOpen()) return;
    autoRerollPane_->SetActive(false);
    // Must precede Draw, which would otherwise still find the rolls running and keep the stop
    // button.
    reroller_->StopAutoReroll();
    Draw();
    ViewChanges::Add();
}
