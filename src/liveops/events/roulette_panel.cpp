/*
 * Spins a prize wheel for event coins and lists extra rewards for many spins. Spin saves, asks the
 * server, stores the new event state and then turns the wheel to a prize that is already decided.
 * The amounts drawn, the claims and the badge come from the shared `events.roulette` row and
 * state, which are dereferenced directly and so must be set before the panel is used. Bind has to
 * run before Enter and Draw, because these use the bound parts.
 */
#include "liveops/events/roulette_panel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "assets/assets.h"
#include "assets/sounds.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/events.h"
#include "data/records/api.h"
#include "data/rules/event_rules.h"
#include "engine/base/text.h"
#include "engine/draw/particles.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "session/claim.h"
#include "store/families/events.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/quest_row.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

// Half a spin is a whole number of turns, so it ends with prize 0 at the top. Adding a prize's own
// angle to it is then enough to stop at that prize.
constexpr float SegmentDegrees = 45, HalfSpinDegrees = 5 * 360;
constexpr float PrizeRadius = 150;

const dEventInfo& EventData() {
    return *events.roulette.row;
}

int SpinCount() {
    return EventRules::DrawsMade(EventData(), *events.roulette.state);
}

bool IsClaimed(const nRewardLimit& reward) {
    return EventRules::FindClaims(*events.roulette.state, reward).cond > 0;
}

bool CanClaim(const nRewardLimit& reward) {
    return SpinCount() >= reward.cnt && !IsClaimed(reward);
}

// Returns the index on the wheel of the rarest prize among `won`.
int RarestPrizeIndex(const std::vector<nGoods>& won) {
    const auto& prizes = EventData().props;
    int bestIndex = 0, bestRate = 0;
    for (int index = 0; const nRewardLimit& prize : prizes) {
        const bool isWon = std::ranges::any_of(won, [&](const nGoods& goods) {
            return goods.propertyType == prize.rewardType && goods.propertyId == prize.rewardId &&
                   goods.propertyCount == prize.rewardCount;
        });
        // A rate of 0 means that nothing has matched yet. With rates 500, 20 and 100 and the first
        // and third prizes won, the index goes from 0 to 2. Equal rates keep the earlier prize,
        // and without a match the result is 0.
        if (isWon && (bestRate == 0 || prize.prop < bestRate)) {
            bestIndex = index;
            bestRate = prize.prop;
        }
        ++index;
    }
    return bestIndex;
}

}  // namespace

void RoulettePanel::Bind(Binder& bind) {
    EventPanel::Bind(bind);
    bind.Part(Path("wheel/disc"), disc_);
    bind.Part(Path("wheel/face"), face_);
    bind.Part(Path("wheel/sparks"), sparks_);
    for (size_t n = 0; n < PrizeCount; ++n)
        bind.Part(Path("wheel/disc/prize" + std::to_string(n)), prizes_[n]);
    bind.Part(Path("rewards/count"), spinCount_);
    bind.Part(Path("rewards/list"), list_);
    buttons_.Bind(bind, Path("buttons"), [this](int count) { Spin(count); });
    for (int n = 0; Object * prize : prizes_) {
        // Prize 0 is at the top, at (0, 150), and prize 2 is at 90 degrees, at (150, 0).
        const float angle = float(n++) * SegmentDegrees * std::numbers::pi_v<float> / 180;
        prize->SetAnchoredPosition(Vec2{std::sin(angle), std::cos(angle)} * PrizeRadius);
    }
}

void RoulettePanel::Enter(eMoveType jump) {
    EventPanel::Enter(jump);
    ShowPicture(disc_, "event/roulette_panel");
    ShowPicture(face_, "event/roulette_jelly");
    DrawPrizes();
    list_->Show<QuestRow>(int(EventData().rewards.size()),
                          [this](QuestRow& row, int n) { ShowReward(row, EventData().rewards[n]); });
}

void RoulettePanel::DrawPrizes() {
    for (size_t n = 0; n < PrizeCount; ++n) {
        // Slots beyond the event's prizes are hidden and skipped, so `props` isn't read past its
        // end.
        prizes_[n]->SetActive(n < EventData().props.size());
        if (!prizes_[n]->IsActiveSelf()) continue;
        const auto& [type, id, count] = nGoods(EventData().props[n]);
        PartOf<Image>(*prizes_[n], "icon").SetSprite(Assets::GetIcon(type, id));
        PartOf<Label>(*prizes_[n], "count").SetText(GoodsLook::AmountText(type, id, count));
    }
}

void RoulettePanel::Draw() {
    // The last reward must have the highest count, because it sets the maximum. If that is 100, a
    // player with 130 spins sees 100 of 100.
    const int maxSpins = EventData().rewards.empty() ? 0 : EventData().rewards.back().cnt;
    spinCount_->SetText(
        Text::Format(GetText("event_roulette_total_count"), std::min(SpinCount(), maxSpins), maxSpins));
    list_->Redraw();
    constexpr int remaining = EventRules::MaxDraws;  // The wheel never runs out of prizes.
    buttons_.Show(EventData(), GoodsType::RouletteCoin, "event_roulette_roll",
                  EventRules::AffordableDraws(EventData(), *events.roulette.state), remaining);
}

void RoulettePanel::ShowReward(QuestRow& row, const nRewardLimit& reward) {
    // The reward is captured by value, so a later click doesn't depend on the reference passed in
    // here.
    row.onClaim = [this, reward] { ClaimReward(reward); };
    // With 30 spins of 40 the fraction is 0.75. The claim is checked first, so a reward that is
    // reached and claimed shows as Done.
    row.Show({.reward = nGoods(reward),
              .goal = Text::Format(GetText("event_spins"), reward.cnt),
              .reachedFraction = float(SpinCount()) / float(reward.cnt),
              .state = IsClaimed(reward)  ? QuestRow::State::Done
                       : CanClaim(reward) ? QuestRow::State::Claimable
                                          : QuestRow::State::InProgress});
}

void RoulettePanel::ClaimReward(const nRewardLimit& reward) {
    Claim(screen_, Api::SpinReward, {.sid = reward.id}, [](const EventServerReturn& answer) {
        // An answer without event state leaves the stored state as it was.
        if (answer.playEventRoulette) SetEventState(GoodsType::RouletteCoin, *answer.playEventRoulette);
        return answer.result;
    });
}

// The player owns the prizes when the answer arrives. The wheel only shows them.
Routine RoulettePanel::Spin(int count) {
    if (IsBusy()) co_return;
    ButtonSound::Play();
    Request request(screen_);
    // The spin is requested after a successful save. If saving fails, nothing is sent.
    const bool saved = co_await SaveService::SaveNow(AfterSave::Claim);
    if (!saved) co_return;
    const auto answer = co_await request.Send(Api::SpinWheel.WithNumber(count));
    if (!answer || !answer->playEventRoulette) co_return;
    SetEventState(GoodsType::RouletteCoin, *answer->playEventRoulette);

    constexpr float halfSpinSeconds = 1, sparksDelay = 0.5f, popupDelay = 0.9f;
    constexpr bool speedsUp = true;
    // The hold and the cover last until the routine ends, 2 seconds from here: the sparks play at
    // 0.5, the second half starts at 1 and the popup opens at 1.9.
    const Hold busy = screen_.KeepBusy();
    const auto cover = InputCover::ShowForPause(2 * halfSpinSeconds);
    request.Finish();
    screen_.Refresh();
    AnimateWheel(-HalfSpinDegrees, halfSpinSeconds, speedsUp);
    co_await RealSeconds(sparksDelay);
    sparks_->Play();
    co_await RealSeconds(halfSpinSeconds - sparksDelay);
    // For index 3 the end is -1800 + 135 = -1665 degrees. Even index 7 gives -1485, so the wheel
    // goes on turning the same way as in the first half.
    AnimateWheel(-HalfSpinDegrees + SegmentDegrees * float(RarestPrizeIndex(answer->result)), halfSpinSeconds,
                 !speedsUp);
    co_await RealSeconds(popupDelay);
    ShowReceivedGoods(answer->result);
    co_await RealSeconds(halfSpinSeconds - popupDelay);
}

// Continues from the current angle, so that the second half of a spin follows the first without a jump.
void RoulettePanel::AnimateWheel(float endDegrees, float seconds, bool speedsUp) {
    // Dropping whole turns doesn't change the picture but keeps the next distance long. After a
    // stop at -1665 the next spin starts at -225, not close to its end at -1800.
    const float startDegrees = std::fmod(angleDegrees_, 360.f);
    const auto turn = [this, startDegrees, endDegrees](float progress) {
        SetAngle(startDegrees + (endDegrees - startDegrees) * progress);
    };
    // The first half is fastest at its end and the second at its start, so the speeds roughly
    // match where they meet.
    Tween::Run(disc_->object, seconds, turn).SetEase(speedsUp ? Ease::InQuint : Ease::OutQuint).UseRealTime();
}

// Turns the wheel and keeps the prizes upright. The pointer ticks when a prize passes it.
void RoulettePanel::SetAngle(float degrees) {
    constexpr double minTickInterval = 0.06;  // Seconds.
    // Rounding changes the number midway between two prizes: -22 degrees gives 0 and -23 gives -1.
    const auto prizeAt = [](float angle) { return std::lround(std::fmod(angle, 360.f) / SegmentDegrees); };
    const bool passes = prizeAt(degrees) != prizeAt(angleDegrees_);
    // Half a spin passes about 40 prizes in a second, so the interval limits the sound to fewer
    // than 17 ticks in that time. A tick that comes too soon is dropped, not delayed.
    if (passes && Time::RealSeconds() > lastTickTime_ + minTickInterval) {
        lastTickTime_ = Time::RealSeconds();
        Sounds::PlayInterface(SoundName::LevelStep);
    }
    angleDegrees_ = degrees;
    disc_->object->SetRotation(degrees);
    for (Object* prize : prizes_) prize->SetRotation(-degrees);
}

bool RoulettePanel::HasBadge() const {
    // A reward that can be claimed is enough for the badge, even without coins for another spin.
    return TimeUtils::Now() < EventData().closeAt &&
           (EventRules::AffordableDraws(EventData(), *events.roulette.state) > 0 ||
            std::ranges::any_of(EventData().rewards, CanClaim));
}
