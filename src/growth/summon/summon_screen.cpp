#include "growth/summon/summon_screen.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/player.h"
#include "data/records/currency.h"
#include "data/records/shapes.h"
#include "engine/input/input.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "growth/summon/odds_panel.h"
#include "growth/summon/result_panel.h"
#include "growth/summon/summon_kind.h"
#include "session/heartbeat.h"
#include "session/net/request.h"
#include "session/services/rewarded_ad.h"
#include "store/families/conditions.h"
#include "store/families/gacha.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/part_of.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(SummonScreen)

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr int ResultLayer = 2, RepeatLayer = 3;  // Added to the code of the tab.
// Seconds. A player who taps repeatedly to skip does so at least every half second.
constexpr float BetweenRepeats = 0.5f, ControlsWaiting = 0.55f, ControlsFading = 0.2f;

std::string Times(int count) {
    return Text::Format(GetText("all_trycnt"), count);
}

}  // namespace

void SummonScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("stage/top", level_);
    bind.Part("stage/showpiece/icon", chest_);
    bind.Part("stage/showpiece/emblem", emblem_);
    bind.Part("stage/foot/claim", claim_);
    bind.Part("sheet/odds", odds_);
    bind.Part("sheet/draws/ad", adButton_);
    bind.Parts("sheet/draws/paid", buttons_);
    bind.Part("result", result_);
    bind.Part("head/progress/level", resultLevel_);
    bind.Part("result/controls", controls_);
    bind.Parts("result/controls/again", resultButtons_);
    bind.Part("result/controls/keepOn", keepOn_);
    bind.Part("result/stop", stop_);
    bind.On("Summon", this, &SummonScreen::Summon);
    bind.On("SummonForAd", this, &SummonScreen::SummonForAd);
    bind.On("Claim", this, &SummonScreen::Claim);
    bind.On("StopRepeating", this, &SummonScreen::StopRepeating);
    bind.On("Back", this, &GameScreen::Back);
    result_->onRevealed = [this] { DrawControls(); };
    result_->object->MoveTo(object->Child("head")->Index());  // Keeps the amounts above the result.
}

const SummonKind& SummonScreen::Kind() const {
    return SummonKind::At(Tab());
}

std::string SummonScreen::LockedText(const Opening& opening) const {
    const int tab = int(opening.jump) - int(eMoveType::GachaWeapon);
    return tab >= 0 && tab < SummonRules::Kinds ? TabLock(tab) : std::string();
}

std::string SummonScreen::TabLock(int tab) const {
    return SummonKind::At(tab).Lock();
}

bool SummonScreen::TabBadge(int tab) const {
    const SummonKind& kind = SummonKind::At(tab);
    return GachaRewardWaits(kind.type) || kind.TicketsWait();
}

void SummonScreen::Opened(const Opening& opening) {
    AddRecord(eCondition::OpenGacha, 1);
    PlanScreen::Opened(opening);
}

// Closes the result when another screen opens, so that no repeated summon runs behind it.
void SummonScreen::Present(bool present) {
    if (!present) CloseResult();
    PlanScreen::Present(present);
}

void SummonScreen::Closed() {
    CheckAchievement(int(eContent::Summon));
}

void SummonScreen::TabEntered() {
    CloseResult();
    odds_->Show(Kind());
    chest_->SetSprite(Kind().chest);
    emblem_->SetSprite(Kind().emblem);
}

int SummonScreen::InnerView() const {
    if (!result_->object->ActiveSelf()) return 0;
    return Code() + (keepOn_->On() ? RepeatLayer : ResultLayer);
}

void SummonScreen::CloseInnerView() {
    ButtonSound::Play();
    if (keepOn_->On())
        StopRepeating();
    else if (result_->Revealing())
        result_->Skip();
    else
        CloseResult();
}

void SummonScreen::CloseResult() {
    if (!result_->object->ActiveSelf()) return;
    result_->object->SetActive(false);
    StopRepeating();
}

void SummonScreen::Draw() {
    odds_->Draw();
    DrawLevel(*level_);
    DrawLevel(*resultLevel_);
    claim_->SetActive(GachaRewardWaits(Kind().type));
    DrawButtons();
}

void SummonScreen::DrawLevel(Object& plate) const {
    const SummonKind& kind = Kind();
    plate.SetActive(kind.Rules().HasLevels());
    if (!plate.ActiveSelf()) return;
    const int level = kind.Level(), done = -kind.DrawsUntil(level);
    PartOf<Label>(plate, "label").SetText(FormatString::TextLevel(level));
    auto& gauge = PartOf<Gauge>(plate, "gauge");
    if (level < GetGachaMaxLevel(kind.type))
        gauge.SetCount(done, done + kind.DrawsUntil(level + 1), false);
    else
        gauge.Set(1, FormatString::TextCountPerBlank(FormatString::TextInt(done), GetText("all_max")));
}

void SummonScreen::DrawButtons() {
    const SummonKind& kind = Kind();
    for (const auto* row : {&buttons_, &resultButtons_}) {
        CostButton* largestForTickets =
            nullptr;  // The largest draw that tickets pay for. The red dot of the tab leads to it.
        for (int index = 0; CostButton * button : *row) {
            const int count = SummonRules::CountOfButton(*Const, index++);
            const nGoods price = kind.PriceOf(count);
            button->SetVerbText(Times(count));
            button->Offer(price);
            button->Refuse(kind.Refusal());
            button->SetBadge(false);
            if (kind.TicketsWait() && price.propertyId == kind.Rules().ticket) largestForTickets = button;
        }
        if (largestForTickets) largestForTickets->SetBadge(true);
    }

    adButton_->object->SetActive(kind.Rules().HasLevels());
    if (!kind.Rules().HasLevels()) return;
    adButton_->SetVerbText(Times(kind.AdDraws()));
    const std::string today = FormatString::TextCountPerBlank(kind.AdsToday(), Const->gachaAdCnt);
    if (PlayData->adRemove)
        adButton_->Offer(nullptr, GetText("all_free") + " " + today);
    else
        adButton_->Offer(Assets::GetIcon(GoodsType::Ads, 0), today);
    if (kind.AdsToday() >= Const->gachaAdCnt) adButton_->Refuse(GetText("msg_noadscnt"));
}

void SummonScreen::DrawControls() {
    const bool visible = !repeating_ && !result_->Revealing();
    if (!visible)
        controlsComing_.Stop();
    else if (!controls_->object->ActiveSelf())
        controlsComing_ = BringControls();
    controls_->object->SetActive(visible);
    stop_->SetActive(repeating_);
    resultLevel_->Parent()->SetActive(result_->object->ActiveSelf());
    ViewChanges::Note();
}

// Waits until the player stops tapping, so that another tap meant to skip, or for "Stop", buys nothing.
Routine SummonScreen::BringControls() {
    controls_->touchable = false;
    for (float secondsWithoutTap = 0; secondsWithoutTap < ControlsWaiting + ControlsFading;
         secondsWithoutTap += Time::Unscaled()) {
        if (Input::Down(0)) secondsWithoutTap = 0;
        controls_->alpha = std::max(0.f, secondsWithoutTap - ControlsWaiting) / ControlsFading;
        co_await NextFrame();
    }
    controls_->alpha = 1;
    controls_->touchable = true;
}

Routine SummonScreen::Summon(int buttonIndex) {
    const SummonKind& kind = Kind();
    const int count = SummonRules::CountOfButton(*Const, buttonIndex);
    const nGoods price = kind.PriceOf(count);
    if (Busy()) co_return;
    if (!repeating_) ButtonSound::Play();
    repeating_ = keepOn_->On();
    DrawControls();
    Heartbeat::StayAwake();

    Request request(*this, {.cover = !repeating_});  // The player must be able to tap "Stop".
    const nGachaType payment{price.propertyId == Currency::Gems ? SummonRules::Gems : SummonRules::Tickets};
    const Find::Collection before = Find::Owned();
    const auto answer = co_await request.Send(kind.draw.Times(count), payment);
    if (!answer) co_return StopRepeating();
    Receive(*answer, count, before);
    if (repeating_) repeat_ = Repeat(buttonIndex, price.propertyId);
}

// Stops when the tickets run out, and never pays with gems instead.
Routine SummonScreen::Repeat(int buttonIndex, int currency) {
    co_await Until([this] { return !result_->Revealing(); });
    co_await RealSeconds(BetweenRepeats);
    const nGoods price = Kind().PriceOf(SummonRules::CountOfButton(*Const, buttonIndex));
    const bool canPay =
        price.propertyId == currency && GetGoodsCount(GoodsType::Currency, currency) >= price.propertyCount;
    std::string refusal = canPay ? Kind().Refusal() : GetText("msg_nogood");
    if (refusal.empty()) {
        Summon(buttonIndex);
    } else {
        Toast::Open(std::move(refusal));
        StopRepeating();
    }
}

void SummonScreen::StopRepeating() {
    repeating_ = false;
    keepOn_->Set(false, false);
    repeat_.Stop();
    DrawControls();
}

Routine SummonScreen::SummonForAd() {
    if (Busy()) co_return;
    const SummonKind& kind = Kind();
    ButtonSound::Play();
    const AdResult ad = co_await RewardedAd::Watch(AdPlace::Gacha);
    if (ad != AdResult::Watched) co_return;

    Request request(*this);
    const Find::Collection before = Find::Owned();
    const auto answer = co_await request.Send(kind.drawForAd, nGachaType{SummonRules::Advertisement});
    if (!answer) co_return;
    int count = 0;
    for (const nGoods& goods : answer->result) count += goods.propertyCount.ToInt();
    AddRecord(kind.watched, 1);
    Receive(*answer, count, before);
}

void SummonScreen::Receive(const nGoodsGet& answer, int count, const Find::Collection& before) {
    const SummonKind& kind = Kind();
    const auto level = [&kind] { return kind.Rules().HasLevels() ? kind.Level() : 0; };
    const int levelBefore = level();
    std::vector<Find> items = Find::Of(answer.result, SummonRules::IsGrouped(*Const, count), before);
    if (answer.playUser) TakeGachaProgress(kind.type, *answer.playUser);
    AddRecord(kind.drawn, count);
    odds_->Show(kind);
    Refresh();
    if (!IsPresent()) return;

    result_->Begin({.finds = std::move(items), .drawn = count, .chest = kind.chest, .brisk = repeating_});
    DrawControls();
    if (level() > levelBefore) Bursts::Play(Bursts::Large, *resultLevel_);
}

Routine SummonScreen::Claim() {
    if (Busy()) co_return;
    const SummonKind& kind = Kind();
    ButtonSound::Play();
    Request request(*this);
    const auto answer = co_await request.Send(kind.claim, nIdCnt{});
    if (!answer) co_return;
    if (answer->playUser) TakeGachaProgress(kind.type, *answer->playUser);
    Refresh();
    GoodsPopup::Open(answer->result);
}
