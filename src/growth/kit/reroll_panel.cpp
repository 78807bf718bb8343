#include "growth/kit/reroll_panel.h"

#include "assets/assets.h"
#include "data/records/currency.h"
#include "data/records/weapons.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "growth/kit/reroller.h"
#include "store/derived/texts.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/ink.h"
#include "ui/kit/part_of.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/main_button.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/tabs.h"

REGISTER_COMPONENT(RerollPanel)

void RerollPanel::Bind(Binder& bind) {
    bind.Part("abilities", abilities_);
    bind.Part("wishes", wishes_);
    const auto button = [&bind](std::string_view path, CostButton*& part, std::function<void()> action) {
        bind.Part(path, part);
        if (!part) return;
        part->object->Get<Button>()->onClick = [action = std::move(action)] {
            ButtonSound::Play();
            action();
        };
    };
    button("buttons/auto", automatic_, [this] { OpenWishes(); });
    button("buttons/rerollButton", roll_, [this] { reroller_->RollOnce(); });
    button("buttons/cancel", cancel_, [this] { Leave(); });
    button("buttons/startButton", start_, [this] { reroller_->Start(); });
    button("buttons/stop", stop_, [this] { Leave(); });
    if (!wishes_) return;
    rarity_ = &PartOf<Tabs>(*wishes_, "rarity");
    switches_ = &PartOf<RecyclingView>(*wishes_, "switches");
    rarity_->onChoose = [this](int tab) { reroller_->leastRarity = Reroller::Rare + tab; };
}

void RerollPanel::Attach(Reroller& reroller) {
    reroller_ = &reroller;
    reroller.onChange = [this, previous = reroller.onChange] {
        Draw();
        if (previous) previous();
    };
    abilities_->Show(0, [this](Object& row, int n) { DrawAbility(row, n); });
}

bool RerollPanel::Automatic() const {
    return wishes_->ActiveSelf() || (reroller_ && reroller_->Running());
}

void RerollPanel::Draw() {
    abilities_->SetCount(int(reroller_->Slots().size()));
    switches_->Redraw();
    const bool running = reroller_->Running();
    if (running) wishes_->SetActive(false);
    const bool paneOpen = wishes_->ActiveSelf();
    for (CostButton* button : {automatic_, roll_}) button->object->SetActive(!running && !paneOpen);
    for (CostButton* button : {cancel_, start_}) button->object->SetActive(paneOpen);
    stop_->object->SetActive(running);
    automatic_->Offer();
    for (CostButton* button : {roll_, start_})
        button->Offer({GoodsType::Currency, Currency::Dice, reroller_->Price()});
    for (CostButton* button : {automatic_, roll_, start_}) button->Refuse(reroller_->Refusal());
    // Only a roll that can't make the hero weaker gets the red dot and the main color.
    const bool onlyGains = reroller_->CanFillASlot() && DataHandler::GetSlotToKeep(reroller_->Slots()) < 0;
    roll_->SetBadge(onlyGains);
    ShowAsMain(*roll_->button, onlyGains);
}

void RerollPanel::DrawAbility(Object& row, int index) {
    const Reroller::Slot slot = reroller_->Slots().at(size_t(index));
    const bool unlocked = slot.closed.empty();
    const dExtraAbility* ability = unlocked ? slot.ability : nullptr;
    row.Get<Image>()->color = unlocked ? Ink::Plain : Ink::Closed;
    auto& keep = *row.Get<Button>();
    keep.SetEnabled(ability != nullptr);
    keep.onClick = [this, index, kept = slot.kept] {
        ButtonSound::Play();
        reroller_->Keep(index, !kept);
    };

    auto &letter = PartOf<Image>(row, "icon"), &padlock = PartOf<Image>(row, "lock");
    letter.SetEnabled(ability || !unlocked);
    letter.SetSprite(ability ? Assets::GetGradeLetterIcon(ability->rarity) : Assets::GetLockIcon(true));
    padlock.SetEnabled(ability != nullptr);
    padlock.SetSprite(Assets::GetLockIcon(slot.kept));
    padlock.color = Color::White().WithAlpha(slot.kept ? 1 : 0.55f);

    auto &name = PartOf<Label>(row, "nameText"), &value = PartOf<Label>(row, "valueText");
    name.color = value.color = ability ? GoodsLook::InkOf(ability->rarity) : Ink::Faint;
    name.SetText(ability ? FormatString::TextEffectTitle(ability->abilityType) : "");
    PartOf<Label>(row, "closedText").SetText(slot.closed);
    if (unlocked && !ability) name.SetKey("efc0");
    value.SetText(ability ? "+" + FormatString::TextEffectValue(ability->abilityType, ability->abilityValue)
                          : "");
}

void RerollPanel::DrawWish(Object& row, int index) {
    const eEffectType effect = Reroller::Kinds().at(size_t(index));
    PartOf<Label>(row, "label").SetText(FormatString::TextEffectTitle(effect));
    auto* toggle = row.Get<Toggle>();
    toggle->Set(!reroller_->unwished.contains(effect), false);
    toggle->onChange = [this, effect](bool wished) {
        ButtonSound::Play();
        if (wished)
            reroller_->unwished.erase(effect);
        else
            reroller_->unwished.insert(effect);
    };
}

void RerollPanel::OpenWishes() {
    wishes_->SetActive(true);
    rarity_->Choose(0);
    switches_->Show(int(Reroller::Kinds().size()), [this](Object& row, int n) { DrawWish(row, n); });
    Draw();
    ViewChanges::Note();
}

void RerollPanel::Leave() {
    if (!Automatic()) return;
    wishes_->SetActive(false);
    reroller_->Stop();
    Draw();
    ViewChanges::Note();
}
