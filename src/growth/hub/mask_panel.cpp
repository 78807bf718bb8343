/*
 * Runs the tab where the player paints a mask part by part and then tries to put it on to gain the
 * next makeup level. A tap starts a routine that sends one request; Take stores its answer in the
 * shared `makeup` record and refreshes the screen, and the Draw methods work from that record.
 * Painting and putting on exclude each other: the first is offered until all parts are painted,
 * the second from then on.
 */
#include "growth/hub/mask_panel.h"

#include <algorithm>

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/makeup.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "data/records/goods.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/widgets.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/makeup.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using namespace MaskRules;
using LocalizationText::GetText;

namespace {

constexpr float StepSeconds = 0.5f;  // Keeps quick taps on "Paint" from hitting "Put on".

Terms TermsNow() {
    return TermsAt(makeup.prices, makeup.play->lv);
}

bool SureWithoutWrench() {
    return Chance(TermsNow(), *makeup.play, false) >= Certain;
}

bool AllPainted() {
    return PaintedParts(*makeup.play) >= Parts;
}

// "12.5%", with at most two decimals.
std::string Percent(int64_t rate) {
    // Rounds a positive rate down to a multiple of 100, so 125,099 is shown as 125,000, and a
    // chance just short of certain isn't rounded up to it.
    return FormatString::TextPercentExact(int(rate - rate % 100));
}

nGoods Might(int count) {
    return {GoodsType::Currency, Currency::Might, count};
}

}  // namespace

void MaskPanel::Bind(Binder& bind) {
    bind.Part("stage/avatar", hero_);
    bind.Part("stage/smoke", smoke_);
    bind.Part("sheet/masks/paint/parts", partGrid_);
    for (int n = 0; Object * &part : parts_)
        bind.Part("sheet/masks/paint/parts/part" + std::to_string(n++), part);
    bind.Part("sheet/masks/paint/best", best_);
    bind.Part("sheet/masks/paint/best/picture/icon", bestMask_);
    bind.Part("sheet/masks/paint/odds", odds_);
    bind.Part("sheet/masks/paint/odds/chance", chance_);
    bind.Part("sheet/masks/paint/odds/gauge", chanceBar_);
    bind.Part("sheet/masks/paint/odds/terms", terms_);
    bind.Part("sheet/masks/paint/odds/wrench", wrench_);
    bind.Part("sheet/masks/paint/odds/wrench/rateText", wrenchRate_);
    bind.Part("sheet/masks/detail", detail_);
    bind.Part("sheet/masks/detail/buttons/wipe", wipe_);
    bind.Part("sheet/masks/detail/buttons/paintButton", paint_);
    bind.Part("sheet/masks/detail/buttons/putOn", putOn_);
    OnTap(bind, "Paint", [this] { Paint(); });
    OnTap(bind, "Wipe", [this] { Wipe(); });
    OnTap(bind, "PutOn", [this] { PutOn(); });
    if (!wrench_) return;
    wrench_->onChange = [this](bool on) {
        ButtonSound::Play();
        // A missing wrench, or a chance that is certain anyway, leaves the wish unchanged.
        // DrawChance below then sets the toggle from the wish, which undoes the tap.
        if (Goods->aWrench <= 0)
            Toast::Open(CostButton::Missing(GoodsType::Currency, Currency::Wrench));
        else if (SureWithoutWrench())
            Toast::Say("makeup_perfect");
        else
            wantsWrench_ = on;
        DrawChance();
    };
}

void MaskPanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenMakeup, 1);
}

void MaskPanel::Leave() {
    // DressHero may have shown a mask that the hero doesn't wear yet, so his real looks are put
    // back on leaving.
    hero_->ShowPlayer();
}

bool MaskPanel::Badge() const {
    return !AreMasksComplete() &&
           Goods->condMight >= (AllPainted() ? TermsNow().tryPrice : TermsNow().paintPrice);
}

void MaskPanel::Draw() {
    for (Object* part : {partGrid_, odds_}) part->SetActive(!AreMasksComplete());
    best_->SetActive(AreMasksComplete());
    DrawParts();
    DrawChance();
    DrawEffects();
    DrawButtons();
    DressHero();
}

// Shows the parts of the mask that the next level gives.
void MaskPanel::DrawParts() {
    const cMakeup& mask = *makeup.play;
    // The parts being painted belong to the level above the current one: at level 0 they are those
    // of level 1's mask.
    const int nextMask = Figures::MaskOfLevel(mask.lv + 1);
    bestMask_->SetSprite(Figures::MaskPicture(nextMask));
    for (size_t index = 0; index < parts_.size(); ++index) {
        // The record may list fewer rates than there are parts. A part without one counts as 0, so
        // it is drawn in shadow with "-%".
        const int rate = index < mask.rates.size() ? mask.rates[index] : 0;
        auto& icon = PartOf<Image>(*parts_[index], "icon");
        icon.SetSprite(Figures::MaskQuarter(nextMask, int(index)));
        icon.color = rate > 0 ? Ink::Plain : Ink::Shadow;
        auto& text = PartOf<Label>(*parts_[index], "label");
        text.SetText(rate > 0 ? Percent(rate) : "-%");
        text.color = rate > 0 ? GoodsLook::InkOf(RarityOfPart(TermsNow(), rate)) : Ink::Plain;
    }
}

void MaskPanel::DrawChance() {
    const cMakeup& mask = *makeup.play;
    const Terms terms = TermsNow();
    const bool certain = SureWithoutWrench();
    // Without a wrench left, the wish is dropped until the player taps again. A certain chance
    // only switches the toggle off: the wish returns once the chance is no longer certain.
    if (Goods->aWrench <= 0) wantsWrench_ = false;
    wrench_->Set(wantsWrench_ && !certain, false);
    PartOf<Image>(*wrench_->object, "box").color = certain ? Ink::Closed : Ink::Plain;
    PartOf<Label>(*wrench_->object, "label").color = certain ? Ink::Faint : Ink::Plain;
    wrenchRate_->SetText("+" + Percent(terms.wrenchRate));
    // Reads the toggle, so it must come after Set: otherwise the chance could still include a
    // wrench that has just been dropped.
    const int chance = Chance(terms, mask, wrench_->On());
    chance_->SetText(Percent(chance));
    chanceBar_->Set(float(chance) / Certain, {});
    terms_->Clear()
        .Text(GetText("makeup_part_range") + " " +
                  FormatString::TextRange(Percent(terms.leastRate), Percent(terms.mostRate)),
              Ink::Faint)
        .Value(GetText("makeup_failcnt"), FormatString::TextInt(mask.failCnt), Ink::Plain, Ink::Faint)
        .Value(GetText("makeup_failrate"), "+" + Percent(int64_t{terms.failRate} * mask.failCnt), Ink::Value,
               Ink::Faint);
}

void MaskPanel::DrawEffects() {
    const int level = makeup.play->lv, maxLevel = BestLevel(makeup.effects);
    Lines& lines = detail_->Show(GetText(NameKeyAt(makeup.effects, level)),
                                 FormatString::TextLevelPerMax(level, maxLevel));
    // At the highest level `next` is capped to the same level as `now`, so no gain appears. The
    // loop below pairs the two lists by index, so the next level must list at least as many
    // effects, in the same order.
    const auto now = EffectsAt(makeup.effects, level),
               next = EffectsAt(makeup.effects, std::min(level + 1, maxLevel));
    lines.Heading("own_effect_title");
    for (size_t n = 0; n < now.size(); ++n) lines.Effect(now[n].type, now[n].value, next[n].value);
}

void MaskPanel::DrawButtons() {
    const Terms terms = TermsNow();
    wipe_->object->SetActive(!AreMasksComplete());
    paint_->object->SetActive(!AreMasksComplete() && !AllPainted());
    putOn_->object->SetActive(!AreMasksComplete() && AllPainted());
    wipe_->Offer(Might(terms.wipePrice));
    paint_->Offer(Might(terms.paintPrice));
    putOn_->Offer(Might(terms.tryPrice));
    // Wiping is refused when there is nothing to wipe, and when the parts already make success
    // certain without a wrench, since new ones couldn't better that.
    if (PaintedParts(*makeup.play) == 0) wipe_->Refuse(GetText("makeup_unpainted"));
    if (SureWithoutWrench()) wipe_->Refuse(GetText("makeup_perfect"));
    for (CostButton* button : {paint_, putOn_}) button->SetBadge(button->Possible());
}

// Shows the first mask on the hero as soon as one of its parts is painted. Later ones show only when he wears
// them.
void MaskPanel::DressHero() {
    if (makeup.play->lv > 0 || PaintedParts(*makeup.play) == 0) return hero_->ShowPlayer();
    HeroLooks looks = HeroLooks::OfPlayer();
    looks.mask = Figures::MaskOfLevel(1);
    hero_->Show(looks);
}

Routine MaskPanel::Paint() {
    // This isn't awaited: the pause for taps runs alongside the request, not before it.
    LetItShow();
    Request request(screen_);
    if (!Take(co_await request.Send(Api::PaintMask))) co_return;
    // Take has already stored the answer, so the count includes the new part: 3 painted parts give
    // index 2. The clamp keeps the index within the grid even if the count is 0.
    Object& part = *parts_[std::clamp(PaintedParts(*makeup.play), 1, Parts) - 1];
    Bursts::Play(Bursts::Small, PartOf(part, "icon"));
    ShakeParts(5, 5);
    Sounds::PlayInterface(SoundName::UnlockThing);
}

Routine MaskPanel::Wipe() {
    LetItShow();
    Request request(screen_);
    if (!Take(co_await request.Send(Api::WipeMask))) co_return;
    ShakeParts(5, 5);
    ButtonSound::Play();
}

Routine MaskPanel::PutOn() {
    LetItShow();
    // Kept from before the request, because Take overwrites the stored level. The answer decides
    // the outcome: starting from 4, a stored 5 means success and a stored 4 means failure.
    const int level = makeup.play->lv;
    Request request(screen_);
    const nIdCnt body{level, wrench_->On() ? 1 : 0};
    if (!Take(co_await request.Send(Api::EnhanceMask, body))) co_return;
    if (makeup.play->lv > level) {
        Bursts::Play(Bursts::Large, *hero_->object);
        screen_.Pose();
        Sounds::PlayInterface(SoundName::ReinforceSuccess);
    } else {
        smoke_->Get<Particles>()->Play();
        hero_->Play(Avatar::Gesture::MaskSlip);
        ShakeParts(10, 8);
        Sounds::PlayInterface(SoundName::ReinforceFailed);
    }
}

bool MaskPanel::Take(const std::optional<nMakeupReturn>& answer) {
    // Without an answer or either of its records nothing is changed, and the caller stops without
    // its effects. The makeup is stored before the refresh, since drawing reads it.
    if (!answer || !answer->playCurrency || !answer->playMakeup) return false;
    LoadMakeupPlay(answer->playMakeup);
    screen_.Refresh();
    return true;
}

Routine MaskPanel::LetItShow() {
    const Hold cover = InputCover::Pause(StepSeconds);
    co_await RealSeconds(StepSeconds);
}

void MaskPanel::ShakeParts(float strength, int vibrato) {
    Tween::KillAll(partGrid_);
    Tween::Shake(partGrid_, 0.3f, strength, vibrato).OnRealTime();
}
