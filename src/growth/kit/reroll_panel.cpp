#include "growth/kit/reroll_panel.h"

#include "assets/assets.h"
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
    reroller.onChange = [this, told = reroller.onChange] {
        Draw();
        if (told) told();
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
    const bool wishing = wishes_->ActiveSelf();
    for (CostButton* button : {automatic_, roll_}) button->object->SetActive(!running && !wishing);
    for (CostButton* button : {cancel_, start_}) button->object->SetActive(wishing);
    stop_->object->SetActive(running);
    automatic_->Offer();
    for (CostButton* button : {roll_, start_})
        button->Offer({GoodsType::Currency, Currency::Dice, reroller_->Price()});
    for (CostButton* button : {automatic_, roll_, start_}) button->Refuse(reroller_->Refusal());
    // Another roll may also make the hero weaker.
    const bool onlyGains = reroller_->CanFillASlot() && DataHandler::GetSlotToKeep(reroller_->Slots()) < 0;
    roll_->SetBadge(onlyGains);
    ShowAsMain(*roll_->button, onlyGains);
}

void RerollPanel::DrawAbility(Object& row, int n) {
    const Reroller::Slot slot = reroller_->Slots().at(size_t(n));
    const bool open = slot.closed.empty();
    const dExtraAbility* ability = open ? slot.ability : nullptr;
    row.Get<Image>()->color = open ? Ink::Plain : Ink::Closed;
    auto& keep = *row.Get<Button>();
    keep.SetEnabled(ability != nullptr);
    keep.onClick = [this, n, kept = slot.kept] {
        ButtonSound::Play();
        reroller_->Keep(n, !kept);
    };

    auto &letter = PartOf<Image>(row, "icon"), &padlock = PartOf<Image>(row, "lock");
    letter.SetEnabled(ability || !open);
    letter.SetSprite(ability ? Assets::GetGradeLetterIcon(ability->rarity) : Assets::GetLockIcon(true));
    padlock.SetEnabled(ability != nullptr);
    padlock.SetSprite(Assets::GetLockIcon(slot.kept));
    padlock.color = Color::White().WithAlpha(slot.kept ? 1 : 0.55f);

    auto &name = PartOf<Label>(row, "nameText"), &value = PartOf<Label>(row, "valueText");
    name.color = value.color = ability ? GoodsLook::InkOf(ability->rarity) : Ink::Faint;
    name.SetText(ability ? FormatString::TextEffectTitle(ability->abilityType) : "");
    PartOf<Label>(row, "closedText").SetText(slot.closed);
    if (open && !ability) name.SetKey("efc0");
    value.SetText(ability ? "+" + FormatString::TextEffectValue(ability->abilityType, ability->abilityValue)
                          : "");
}

void RerollPanel::DrawWish(Object& row, int n) {
    const eEffectType kind = Reroller::Kinds().at(size_t(n));
    PartOf<Label>(row, "label").SetText(FormatString::TextEffectTitle(kind));
    auto* toggle = row.Get<Toggle>();
    toggle->Set(!reroller_->unwished.contains(kind), false);
    toggle->onChange = [this, kind](bool wished) {
        ButtonSound::Play();
        if (wished)
            reroller_->unwished.erase(kind);
        else
            reroller_->unwished.insert(kind);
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
