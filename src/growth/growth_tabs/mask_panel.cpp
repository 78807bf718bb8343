/*
 * Lets the player paint a mask part by part, wipe it, and try to put it on once all parts are
 * painted, which may raise the level. Each action sends a request; HandleAnswer then stores the
 * new state and refreshes the screen, and only after that do effects and sounds play. Drawing
 * derives everything from the stored state and the terms at its level. The wrench toggle is the
 * one choice that lives in the panel, and it is sent along with the try.
 */
#include "growth/growth_tabs/mask_panel.h"

#include <algorithm>

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/makeup.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "data/records/goods.h"
#include "data/rules/rates.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/masks.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using namespace MaskRules;
using LocalizationText::GetText;

namespace {

constexpr float MinStepSeconds = 0.5f;  // Keeps quick taps on "Paint" from hitting "Put on".

Terms CurrentTerms() {
    return TermsAt(masks.prices, masks.state->lv);
}

bool IsFullyPainted() {
    return PaintedPartCount(*masks.state) >= PartCount;
}

std::string Percent(int64_t rate) {
    constexpr int decimals = 2;
    return FormatString::TextPercent(rate, decimals);
}

nGoods MightGoods(int count) {
    return {GoodsType::Currency, Currency::Might, count};
}

}  // namespace

void MaskPanel::Bind(Binder& bind) {
    bind.Part("stage/avatar", hero_);
    bind.Part("stage/smoke", smoke_);
    bind.Part("sheet/masks/paint/parts", partGrid_);
    // The number in a part's name is its index in parts_, which DrawParts also uses for the
    // painted rates and the pieces of the picture.
    for (int n = 0; Object * &part : parts_)
        bind.Part("sheet/masks/paint/parts/part" + std::to_string(n++), part);
    bind.Part("sheet/masks/paint/best", bestMaskPane_);
    bind.Part("sheet/masks/paint/best/picture/icon", bestMask_);
    bind.Part("sheet/masks/paint/odds", oddsPane_);
    bind.Part("sheet/masks/paint/odds/chance", chance_);
    bind.Part("sheet/masks/paint/odds/gauge", chanceBar_);
    bind.Part("sheet/masks/paint/odds/terms", chanceLines_);
    bind.Part("sheet/masks/paint/odds/wrench", wrenchToggle_);
    bind.Part("sheet/masks/paint/odds/wrench/rateText", wrenchRate_);
    bind.Part("sheet/masks/detail", detail_);
    bind.Part("sheet/masks/detail/buttons/wipe", wipe_);
    bind.Part("sheet/masks/detail/buttons/paintButton", paint_);
    bind.Part("sheet/masks/detail/buttons/putOn", putOn_);
    BindTap(bind, "Paint", [this] { Paint(); });
    BindTap(bind, "Wipe", [this] { Wipe(); });
    BindTap(bind, "PutOn", [this] { PutOn(); });
    // Without a wrench, the toggle cannot stay on: DrawChance turns it off again right after the
    // message.
    wrenchToggle_->onChange = [this](bool) {
        ButtonSound::Play();
        if (Goods->aWrench <= 0)
            Toast::Open(CostButton::MissingGoodsText(GoodsType::Currency, Currency::Wrench));
        DrawChance();
    };
}

void MaskPanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenMakeup, 1);
}

void MaskPanel::Leave() {
    // Takes off the mask that DressHero may have shown on the avatar as a preview.
    hero_->ShowPlayer();
}

bool MaskPanel::HasBadge() const {
    // Compares with the price of the next action only, not of all the parts still to be painted.
    // If painting costs 10 and a try costs 50, 49 Might gives a badge while a part is unpainted,
    // but none once all are painted.
    return !AreMasksComplete() &&
           Goods->condMight >= (IsFullyPainted() ? CurrentTerms().tryPrice : CurrentTerms().paintPrice);
}

void MaskPanel::Draw() {
    for (Object* part : {partGrid_, oddsPane_}) part->SetActive(!AreMasksComplete());
    bestMaskPane_->SetActive(AreMasksComplete());
    // Also needed at the highest level, where the parts are hidden, because it sets the picture of
    // the best mask.
    DrawParts();
    DrawChance();
    DrawEffects();
    DrawButtons();
    DressHero();
}

// Shows the parts of the mask that the next level gives.
void MaskPanel::DrawParts() {
    const cMakeup& mask = *masks.state;
    const int nextMask = Figures::MaskOfLevel(mask.lv + 1);
    // This picture is visible only at the highest level, where `nextMask` is the best mask.
    bestMask_->SetSprite(Figures::MaskPicture(nextMask));
    for (size_t index = 0; index < parts_.size(); ++index) {
        // The list of rates may be shorter than the list of parts. A missing rate counts as 0,
        // which means unpainted.
        const int rate = index < mask.rates.size() ? mask.rates[index] : 0;
        auto& icon = PartOf<Image>(*parts_[index], "icon");
        icon.SetSprite(Figures::MaskQuarter(nextMask, int(index)));
        icon.color = rate > 0 ? TextColors::Plain : TextColors::Silhouette;
        auto& text = PartOf<Label>(*parts_[index], "label");
        text.SetText(rate > 0 ? Percent(rate) : "-%");
        text.color =
            rate > 0 ? GoodsLook::TextColorOf(RarityOfPart(CurrentTerms(), rate)) : TextColors::Plain;
    }
}

void MaskPanel::DrawChance() {
    const cMakeup& mask = *masks.state;
    const Terms terms = CurrentTerms();
    // Must come before the chance is calculated. A try can use up the last wrench, and the toggle
    // would otherwise still add its bonus to the chance shown.
    if (Goods->aWrench <= 0) wrenchToggle_->Set(false, false);
    wrenchRate_->SetText("+" + Percent(terms.wrenchRate));
    const int chance = Chance(terms, mask, wrenchToggle_->IsOn());
    chance_->SetText(Percent(chance));
    // The cast keeps the fraction: a chance of a quarter of FullRate fills the bar to 0.25.
    chanceBar_->Set(float(chance) / FullRate, {});
    // The bonus for failures is the rate for one failure times their number, so a rate of 50 after
    // 3 failures is shown as the percentage for 150.
    chanceLines_->Clear()
        .AddText(GetText("makeup_part_range") + " " +
                     FormatString::TextRange(Percent(terms.minRate), Percent(terms.maxRate)),
                 TextColors::Faint)
        .AddValue(GetText("makeup_failcnt"), FormatString::TextInt(mask.failCnt), TextColors::Plain,
                  TextColors::Faint)
        .AddValue(GetText("makeup_failrate"), "+" + Percent(int64_t{terms.failRate} * mask.failCnt),
                  TextColors::Value, TextColors::Faint);
}

void MaskPanel::DrawEffects() {
    const int level = masks.state->lv, maxLevel = MaxLevel(masks.effects);
    InfoLines& lines = detail_->Show(GetText(NameKeyAt(masks.effects, level)),
                                     FormatString::TextLevelPerMax(level, maxLevel));
    // At the highest level, the next level is clamped to the current one, so both lists hold the
    // same values.
    const auto current = EffectsAt(masks.effects, level),
               next = EffectsAt(masks.effects, std::min(level + 1, maxLevel));
    lines.AddHeading("own_effect_title");
    // Pairs the effects by index, so the next level needs at least as many effects as this one, in
    // the same order.
    for (size_t n = 0; n < current.size(); ++n)
        lines.AddEffect(current[n].type, current[n].value, next[n].value);
}

void MaskPanel::DrawButtons() {
    const Terms terms = CurrentTerms();
    wipe_->object->SetActive(!AreMasksComplete());
    // This button and the one for putting on are never active together; painting the last part
    // swaps them.
    paint_->object->SetActive(!AreMasksComplete() && !IsFullyPainted());
    putOn_->object->SetActive(!AreMasksComplete() && IsFullyPainted());
    wipe_->SetPrice(MightGoods(terms.wipePrice));
    paint_->SetPrice(MightGoods(terms.paintPrice));
    putOn_->SetPrice(MightGoods(terms.tryPrice));
    // Before the first part is painted, there is nothing to wipe.
    if (PaintedPartCount(*masks.state) == 0) wipe_->SetLockReason(GetText("makeup_unpainted"));
}

// Shows the first mask on the hero as soon as one of its parts is painted. Later ones show only when he wears
// them.
void MaskPanel::DressHero() {
    if (masks.state->lv > 0 || PaintedPartCount(*masks.state) == 0) return hero_->ShowPlayer();
    HeroLooks looks = HeroLooks::OfPlayer();
    // The level is 0 here, so this is the same mask whose parts DrawParts shows.
    looks.mask = Figures::MaskOfLevel(1);
    hero_->Show(looks);
}

Routine MaskPanel::Paint() {
    // Not awaited, so the pause runs alongside the request and does not add to its time.
    BlockInput();
    Request request(screen_);
    if (!HandleAnswer(co_await request.Send(Api::PaintMask))) co_return;
    // The state already includes the new part, so the number of painted parts leads to it: with 2
    // painted, index 1 gets the burst. The clamp keeps the index within the array even if the
    // answer reports no painted parts.
    Object& part = *parts_[std::clamp(PaintedPartCount(*masks.state), 1, PartCount) - 1];
    Bursts::Play(Bursts::Small, PartOf(part, "icon"));
    ShakeParts(LightShake);
    Sounds::PlayInterface(SoundName::UnlockThing);
}

Routine MaskPanel::Wipe() {
    BlockInput();
    Request request(screen_);
    if (!HandleAnswer(co_await request.Send(Api::WipeMask))) co_return;
    ShakeParts(LightShake);
    ButtonSound::Play();
}

Routine MaskPanel::PutOn() {
    BlockInput();
    // Remembered before the request, because HandleAnswer replaces the state. A failed try is a
    // valid answer too, and only the comparison of levels tells it from a success.
    const int level = masks.state->lv;
    Request request(screen_);
    // The toggle is read before sending, since the refresh after the answer may turn it off.
    const nIdCnt body{level, wrenchToggle_->IsOn() ? 1 : 0};
    if (!HandleAnswer(co_await request.Send(Api::EnhanceMask, body))) co_return;
    if (masks.state->lv > level) {
        Bursts::Play(Bursts::Large, *hero_->object);
        screen_.PlayPose();
        Sounds::PlayInterface(SoundName::ReinforceSuccess);
    } else {
        smoke_->Get<Particles>()->Play();
        hero_->Play(Avatar::Gesture::MaskSlip);
        ShakeParts(StrongShake);
        Sounds::PlayInterface(SoundName::ReinforceFailed);
    }
}

// Stores nothing unless both the currency and the mask state have arrived; the callers then end
// without effects. The refresh happens here, so effects play over the new state.
bool MaskPanel::HandleAnswer(const std::optional<nMakeupReturn>& answer) {
    if (!answer || !answer->playCurrency || !answer->playMakeup) return false;
    SetMakeupState(answer->playMakeup);
    screen_.Refresh();
    return true;
}

Routine MaskPanel::BlockInput() {
    // The cover lasts as long as this variable, which the coroutine keeps until the wait is over.
    // Without a name, it would be released at once.
    const Hold cover = InputCover::ShowForPause(MinStepSeconds);
    co_await RealSeconds(MinStepSeconds);
}

void MaskPanel::ShakeParts(const Shake& shake) {
    // Ends a shake that is still running, so that two never move the grid at the same time.
    Tween::KillAll(partGrid_);
    Tween::Shake(partGrid_, 0.3f, shake.strength, shake.perSecond).UseRealTime();
}
