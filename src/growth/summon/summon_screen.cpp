/*
 * Runs the summon screen: it pays for draws or shows an advertisement, sends the request, stores
 * the new summon state and hands the items to the result panel. Summon and SummonForAd both end in
 * ShowResult. While repeating_ is set, Summon starts Repeat, which waits for the reveal and calls
 * Summon again, until StopRepeating breaks the circle. DrawControls derives what is visible around
 * the result from repeating_ and the state of the result panel, so it is called after each change
 * to them.
 */
#include "growth/summon/summon_screen.h"

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/player.h"
#include "data/records/common_records.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "growth/summon/summon_kind.h"
#include "growth/summon/summon_odds_panel.h"
#include "growth/summon/summon_result_panel.h"
#include "session/heartbeat.h"
#include "session/net/request.h"
#include "session/services/rewarded_ad.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/summons.h"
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

constexpr int ResultViewOffset = 2, RepeatViewOffset = 3;  // Added to the code of the tab.
constexpr float SecondsBeforeRepeat = 0.5f;
constexpr float ControlsFadeSeconds = 0.4f;

std::string DrawCountText(int drawCount) {
    return Text::Format(GetText("all_trycnt"), drawCount);
}

}  // namespace

void SummonScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    bind.Part("stage/top", levelPlate_);
    bind.Part("stage/showpiece/icon", chest_);
    bind.Part("stage/showpiece/emblem", emblem_);
    bind.Part("stage/foot/claim", claimButton_);
    bind.Part("sheet/odds", odds_);
    bind.Part("sheet/draws/ad", adButton_);
    bind.Parts("sheet/draws/paid", summonButtons_);
    bind.Part("result", result_);
    bind.Part("head/progress/level", resultLevelPlate_);
    bind.Part("result/controls", controls_);
    bind.Parts("result/controls/again", summonAgainButtons_);
    bind.Part("result/controls/keepOn", repeatToggle_);
    bind.Part("result/stop", stopButton_);
    bind.On("Summon", this, &SummonScreen::Summon);
    bind.On("SummonForAd", this, &SummonScreen::SummonForAd);
    bind.On("Claim", this, &SummonScreen::ClaimLevelReward);
    bind.On("StopRepeating", this, &SummonScreen::StopRepeating);
    bind.On("Back", this, &GameScreen::Back);
    // While cards are still appearing, DrawControls keeps the buttons hidden. This call brings
    // them up once the last card is there.
    result_->onRevealed = [this] { DrawControls(); };
    result_->object->SetIndex(object->Child("head")->Index());  // Keeps the amounts above the result.
}

const SummonKind& SummonScreen::Kind() const {
    return SummonKind::At(CurrentTab());
}

std::string SummonScreen::LockReason(const ScreenArguments& arguments) const {
    // The jump targets of the tabs must follow each other in the order of the kinds, starting with
    // GachaWeapon as tab 0. Other jumps fall outside the range and give an empty reason, so they
    // lock nothing.
    const int tab = int(arguments.jump) - int(eMoveType::GachaWeapon);
    return tab >= 0 && tab < SummonRules::KindCount ? TabLockReason(tab) : std::string();
}

std::string SummonScreen::TabLockReason(int tab) const {
    return SummonKind::At(tab).LockReason();
}

void SummonScreen::Opened(const ScreenArguments& arguments) {
    AddRecord(eCondition::OpenGacha, 1);
    PlanScreen::Opened(arguments);
}

// Closes the result when another screen opens, so that no repeated summon runs behind it.
void SummonScreen::SetPresent(bool present) {
    if (!present) CloseResult();
    PlanScreen::SetPresent(present);
}

void SummonScreen::Closed() {
    CheckAchievement(int(eContent::Summon));
}

void SummonScreen::TabEntered() {
    // An open result belongs to the tab that is being left, and so does its repetition.
    CloseResult();
    odds_->Show(Kind());
    chest_->SetSprite(Kind().chestPicture);
    emblem_->SetSprite(Kind().emblemPicture);
}

int SummonScreen::InnerViewCode() const {
    // A code of 0 means that no result is open over the tab.
    if (!result_->object->IsActiveSelf()) return 0;
    return Code() + (repeatToggle_->IsOn() ? RepeatViewOffset : ResultViewOffset);
}

void SummonScreen::CloseInnerView() {
    ButtonSound::Play();
    // With the toggle on, the first call only ends the repetition and leaves the result open, and
    // the next call closes it. StopRepeating turns the toggle off, which is what leads the next
    // call to the other branch.
    if (repeatToggle_->IsOn())
        StopRepeating();
    else
        CloseResult();
}

void SummonScreen::CloseResult() {
    if (!result_->object->IsActiveSelf()) return;
    // Turned off before StopRepeating, whose DrawControls then finds the result closed and hides
    // the level plate in the head as well.
    result_->object->SetActive(false);
    StopRepeating();
}

void SummonScreen::Draw() {
    odds_->Draw();
    DrawLevel(*levelPlate_);
    DrawLevel(*resultLevelPlate_);
    claimButton_->SetActive(CanClaimSummonReward(Kind().type));
    DrawButtons();
}

void SummonScreen::DrawLevel(Object& plate) const {
    const SummonKind& kind = Kind();
    plate.SetActive(kind.Rules().HasLevels());
    if (!plate.IsActiveSelf()) return;
    const int level = kind.Level();
    // If DrawsToLevel gives -30 for the current level and 70 for the next, 30 draws were made
    // since the level was reached and the gauge shows 30 of 100. At the highest level the gauge is
    // simply full.
    const int drawsSinceLevel = -kind.DrawsToLevel(level);  // DrawsToLevel is 0 or less for a reached level.
    PartOf<Label>(plate, "label").SetText(FormatString::TextLevel(level));
    auto& gauge = PartOf<Gauge>(plate, "gauge");
    constexpr bool ready = false;  // The next level comes by itself.
    if (level < GetMaxSummonLevel(kind.type))
        gauge.SetCount(drawsSinceLevel, drawsSinceLevel + kind.DrawsToLevel(level + 1), ready);
    else
        gauge.Set(
            1, FormatString::TextCountPerBlank(FormatString::TextInt(drawsSinceLevel), GetText("all_max")));
}

void SummonScreen::DrawButtons() {
    const SummonKind& kind = Kind();
    // Both rows offer the same draws. A button's place in its row is the index that Summon gets,
    // so DrawsOfButton must give the same number here and there.
    for (const auto* row : {&summonButtons_, &summonAgainButtons_})
        for (int index = 0; CostButton * button : *row) {
            const int drawCount = SummonRules::DrawsOfButton(*Const, index++);
            button->SetVerbText(DrawCountText(drawCount));
            button->SetPrice(kind.PriceOf(drawCount));
            button->SetLockReason(kind.Refusal());
        }

    adButton_->object->SetActive(kind.Rules().HasLevels());
    // The advertisement button is hidden for a kind without levels, so the rest is skipped.
    if (!kind.Rules().HasLevels()) return;
    adButton_->SetVerbText(DrawCountText(kind.DrawsPerAd()));
    const std::string today = FormatString::TextCountPerBlank(kind.AdsWatchedToday(), Const->gachaAdCnt);
    // Players with adRemove see the word for "free" instead of the advertisement icon. The daily
    // limit below applies to them too.
    if (PlayData->adRemove)
        adButton_->SetPrice(nullptr, GetText("all_free") + " " + today);
    else
        adButton_->SetPrice(Assets::GetIcon(GoodsType::Ads, 0), today);
    if (kind.AdsWatchedToday() >= Const->gachaAdCnt) adButton_->SetLockReason(GetText("msg_noadscnt"));
}

void SummonScreen::DrawControls() {
    // The controls are visible only when nothing repeats and no card is still appearing. The fade
    // starts only if they were hidden before, so a further call doesn't restart it. That test
    // needs the old state and must stay above the SetActive call.
    const bool visible = !repeating_ && !result_->IsRevealing();
    if (!visible)
        controlsFadeIn_.Stop();
    else if (!controls_->object->IsActiveSelf())
        controlsFadeIn_ = FadeInControls();
    controls_->object->SetActive(visible);
    stopButton_->SetActive(repeating_);
    resultLevelPlate_->Parent()->SetActive(result_->object->IsActiveSelf());
    ViewChanges::Add();
}

Routine SummonScreen::FadeInControls() {
    // Touches are refused until the fade is complete, so a tap meant for the reveal doesn't buy
    // another summon. At 0.4 seconds, a frame of 0.1 seconds adds 0.25 to the alpha.
    controls_->touchable = false;
    for (controls_->alpha = 0; controls_->alpha < 1; co_await NextFrame())
        controls_->alpha = std::min(1.f, controls_->alpha + Time::RealDelta() / ControlsFadeSeconds);
    controls_->touchable = true;
}

Routine SummonScreen::Summon(int buttonIndex) {
    const SummonKind& kind = Kind();
    const int drawCount = SummonRules::DrawsOfButton(*Const, buttonIndex);
    const nGoods price = kind.PriceOf(drawCount);
    if (IsBusy()) co_return;
    // A repeated summon comes from Repeat and not from a tap, so it makes no button sound.
    if (!repeating_) ButtonSound::Play();
    // The toggle decides at the start of each summon whether another one follows.
    repeating_ = repeatToggle_->IsOn();
    DrawControls();
    Heartbeat::ResetIdleTime();

    Request request(*this, {.coversInput = !repeating_});  // The player must be able to tap "Stop".
    // The currency of the price selects the payment: gems are paid as gems, and another currency
    // counts as tickets.
    const nGachaType payment{price.propertyId == Currency::Gems ? SummonRules::Gems : SummonRules::Tickets};
    // Taken before the request, because afterwards the new items could no longer be told from
    // those the player already had.
    const SummonedItem::OwnedItems before = SummonedItem::GetOwned();
    const auto answer = co_await request.Send(kind.draw.WithNumber(drawCount), payment);
    // A failed request also ends the repetition, or the screen would stay without its controls.
    if (!answer) co_return StopRepeating();
    ShowResult(*answer, drawCount, before);
    // Read again after the wait, since the player may have tapped "Stop" meanwhile. The summon
    // that was already sent still shows its result, but no other follows.
    if (repeating_) nextRepeat_ = Repeat(buttonIndex, price.propertyId);
}

// Pays each time with the same currency: when the tickets run out, it stops and doesn't go on with gems.
Routine SummonScreen::Repeat(int buttonIndex, int currency) {
    co_await Until([this] { return !result_->IsRevealing(); });
    co_await RealSeconds(SecondsBeforeRepeat);
    // The price is asked for again, because it can change to another currency between two summons.
    const nGoods price = Kind().PriceOf(SummonRules::DrawsOfButton(*Const, buttonIndex));
    const bool canPay =
        price.propertyId == currency && GetGoodsCount(GoodsType::Currency, currency) >= price.propertyCount;
    // An empty refusal means that the summon may go on. Missing currency is reported before other
    // reasons.
    std::string refusal = canPay ? Kind().Refusal() : GetText("msg_nogood");
    if (refusal.empty()) {
        // Not awaited: Summon runs on its own and puts the next Repeat into nextRepeat_, the place
        // of this routine.
        Summon(buttonIndex);
    } else {
        Toast::Open(std::move(refusal));
        StopRepeating();
    }
}

void SummonScreen::StopRepeating() {
    repeating_ = false;
    repeatToggle_->Set(false, false);
    // Drops a repeat that is still waiting. It doesn't take back a request that is already under
    // way.
    nextRepeat_.Stop();
    DrawControls();
}

Routine SummonScreen::SummonForAd() {
    if (IsBusy()) co_return;
    const SummonKind& kind = Kind();
    ButtonSound::Play();
    const AdResult ad = co_await RewardedAd::Watch(AdPlacement::Gacha);
    // An advertisement that was not watched to the end sends no request and changes nothing.
    if (ad != AdResult::Watched) co_return;

    Request request(*this);
    const SummonedItem::OwnedItems before = SummonedItem::GetOwned();
    const auto answer = co_await request.Send(kind.drawForAd, nGachaType{SummonRules::Advertisement});
    if (!answer) co_return;
    // The number of draws is taken from the answer: entries with amounts 3, 1 and 1 make 5 draws.
    int drawCount = 0;
    for (const nGoods& goods : answer->result) drawCount += goods.propertyCount.ToInt();
    AddRecord(kind.adCondition, 1);
    ShowResult(*answer, drawCount, before);
}

void SummonScreen::ShowResult(const nGoodsGet& answer, int drawCount,
                              const SummonedItem::OwnedItems& before) {
    const SummonKind& kind = Kind();
    // Called once before and once after the new state is stored, to notice a new level. A kind
    // without levels gives 0 both times.
    const auto level = [&kind] { return kind.Rules().HasLevels() ? kind.Level() : 0; };
    const int levelBefore = level();
    std::vector<SummonedItem> items =
        SummonedItem::Of(answer.result, SummonRules::IsGrouped(*Const, drawCount), before);
    if (answer.playUser) SetSummonState(kind.type, *answer.playUser);
    AddRecord(kind.drawCondition, drawCount);
    // The summon may have raised the level, so the odds move to the player's present one.
    odds_->Show(kind);
    Refresh();
    // The state and the records above are kept even if another screen has opened meanwhile. Only
    // the cards are left out.
    if (!IsPresent()) return;

    result_->StartReveal({.items = std::move(items), .drawCount = drawCount, .fast = repeating_});
    DrawControls();
    // Comes after DrawControls, which turns on the parent of this plate.
    if (level() > levelBefore) Bursts::Play(Bursts::Large, *resultLevelPlate_);
}

Routine SummonScreen::ClaimLevelReward() {
    if (IsBusy()) co_return;
    const SummonKind& kind = Kind();
    ButtonSound::Play();
    Request request(*this);
    const auto answer = co_await request.Send(kind.claimLevelReward, nIdCnt{});
    // Without playUser there is no new state to store, so the reward isn't shown either.
    if (!answer || !answer->playUser) co_return;
    SetSummonState(kind.type, *answer->playUser);
    Refresh();
    GoodsPopup::Open(answer->result);
}
