/*
 * Shows what a duel has brought and lets the caller wait until the player is done with it. Show
 * opens the screen in the state before the duel, with the old tier and the old points, and starts
 * a tween that counts up to the values in the store. At its end ShowCounted swaps in a new tier,
 * if there is one. Left then waits for the player or for a delay, and left_ carries the dismissal
 * between it and ConfirmClose.
 */
#include "modes/arena/arena_result.h"

#include <algorithm>

#include "assets/sounds.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/arena/arena_texts.h"
#include "store/families/pvp.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/lines.h"
#include "ui/plan/tier_badge.h"

REGISTER_COMPONENT(ArenaResult)

using DataHandler::pvp;

namespace {

constexpr Color WonLines = Color::Hex(0xf1ae2a), LostLines = Color::Hex(0x939393);
constexpr float CountSeconds = 0.8f, RibbonSeconds = 0.25f, BurstSeconds = 0.35f;
constexpr double GoesOnAfter = 1.5, GoesOnAfterNewTier = 4;  // Seconds after the points are counted.

}  // namespace

void ArenaResult::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Value("backdrop", backdrop_);
    bind.Part("picture", picture_);
    bind.Part("band/upper", upper_);
    bind.Part("band/lower", lower_);
    bind.Part("rays", rays_);
    bind.Part("confetti", confetti_);
    bind.Part("winner", winner_);
    bind.Part("loser", loser_);
    bind.Part("ribbon", ribbon_);
    bind.Part("ribbon/won", won_);
    bind.Part("ribbon/lost", lost_);
    bind.Part("ribbon/label", title_);
    bind.Part("badge", badge_);
    bind.Part("tierName", tierName_);
    bind.Part("newTier", newTier_);
    bind.Part("side/gained/value", points_);
    bind.Part("side/total/value", total_);
    bind.Part("side/gauge", gauge_);
    bind.Part("side/lines", lines_);
    bind.Part("tickets/goodsText", tickets_);
    bind.Part("ok", ok_);
}

void ArenaResult::Show(bool won, int gained, int tierBefore) {
    gained_ = gained;
    left_ = false;
    // The screen has to be open before ShowOutcome asks for the picture, because the callback
    // drops a picture that finds the screen closed.
    Open();
    ShowOutcome(won);
    // Sets shownTier_, which ShowBonuses below and the comparison in ShowCounted use. A tier of 0
    // counts as 1, as it does for the new tier there.
    ShowTier(std::max(tierBefore, 1));
    newTier_->SetActive(false);
    tickets_->SetText(std::to_string(pvp.play->ticket));
    ShowBonuses(shownTier_);
    // The tween starts after the ribbon's delay, so the numbers before the count are set here.
    ShowCounted(0);
    counting_ = Tween::Run(object, CountSeconds, [this](float progress) { ShowCounted(progress); })
                    .After(RibbonSeconds)
                    .OnRealTime();
}

void ArenaResult::ShowOutcome(bool won) {
    // The picture can arrive after the screen was closed or destroyed. The Ref tells whether the
    // object still exists, and has to be checked before IsOpen touches it.
    Pictures::AskPicture(backdrop_, [this, alive = Ref<ArenaResult>(this)](const SpriteRef& sprite) {
        if (!alive || !IsOpen()) return;
        picture_->SetSprite(sprite);
        picture_->object->SetActive(sprite != nullptr);
        if (!sprite) return;
        const Vec2 area = object->LocalRect().Size();
        // The larger ratio makes the picture cover the area without distortion. A picture of 800 x
        // 600 in an area of 1600 x 900 has the ratios 2 and 1.5, so it becomes 1600 x 1200 and
        // sticks out above and below.
        picture_->object->SetSize(sprite->size * std::max(area.x / sprite->size.x, area.y / sprite->size.y));
    });
    upper_->color = lower_->color = won ? WonLines : LostLines;
    for (Object* part : {won_, winner_, rays_}) part->SetActive(won);
    for (Object* part : {lost_, loser_}) part->SetActive(!won);
    title_->SetKey(won ? "stage_won" : "stage_lost");
    if (won) confetti_->Play();
    ribbon_->SetScale({0.4f, 0.4f});
    Tween::Scale(ribbon_, {1, 1}, RibbonSeconds).With(Ease::OutBack).OnRealTime();
}

void ArenaResult::ShowTier(int tier) {
    shownTier_ = tier;
    badge_->Show(tier);
    tierName_->SetText(ArenaTexts::Tier(tier));
}

// Lists the bonuses of the shown tier beside those of `next`.
void ArenaResult::ShowBonuses(int next) {
    lines_->Clear().Heading("pvp_effect");
    ArenaTexts::ListBonuses(*lines_, shownTier_, next);
}

void ArenaResult::ShowCounted(float progress) {
    const int counted = int(float(gained_) * progress);
    // The store already holds the points after the duel, so the gain is taken off and added back
    // bit by bit. With 1020 points in the store and a gain of 20, the count starts at 1000, shows
    // 1010 halfway and ends at 1020.
    const int points = pvp.play->point - gained_ + counted;
    points_->SetText("+" + ArenaTexts::Points(counted));
    total_->SetText(ArenaTexts::Points(points));
    const int tier = std::max(pvp.ownRank->tier, 1);
    // Waits for the end of the count. ShowTier then sets shownTier_ to the new tier, so a further
    // call does not repeat the burst. A lower tier is shown in the same way, but without the
    // sound.
    if (progress >= 1 && tier != shownTier_) {
        if (tier > shownTier_) Sounds::PlayInterface(SoundName::UnlockThing);
        // Has to come before ShowTier: it lists the bonuses of the old tier beside the new ones,
        // and afterwards shownTier_ would already be the new tier.
        ShowBonuses(tier);
        ShowTier(tier);
        newTier_->SetActive(true);
        for (Object* part : {badge_->object, newTier_}) {
            part->SetScale({0.2f, 0.2f});
            Tween::Scale(part, {1, 1}, BurstSeconds).With(Ease::OutBack).OnRealTime();
        }
    }
    // Comes after the change of tier, so the last step of the count draws the gauge for the new
    // tier.
    ArenaTexts::ShowWay(*gauge_, points, shownTier_);
}

// With autoNext the OK button is hidden, and the result dismisses itself after the count and a
// pause, which is 4 seconds instead of 1.5 if a new tier is to be seen. Otherwise the wait ends
// when ConfirmClose sets left_ or when the screen is closed in another way.
Routine ArenaResult::Left(bool autoNext) {
    ok_->SetActive(!autoNext);
    if (autoNext) {
        const auto counted = [this] { return !counting_.Alive(); };
        co_await Until(counted);
        co_await RealSeconds(newTier_->ActiveSelf() ? GoesOnAfterNewTier : GoesOnAfter);
        left_ = true;
        co_return;
    }
    const auto dismissed = [this] { return left_ || !IsOpen(); };
    co_await Until(dismissed);
}

// While the OK button is visible, the back key does the same as the button. The screen stays until the lobby
// or the next duel replaces it.
bool ArenaResult::ConfirmClose() {
    // Returns the state from before this call. The first press on OK sets left_ but returns false,
    // and a later call returns true.
    const bool wasDismissed = left_;
    if (ok_->ActiveSelf()) left_ = true;
    return wasDismissed;
}

void ArenaResult::Closed() {
    // The tween writes to this screen's labels, so it must not run on after closing.
    counting_.Kill();
    confetti_->Stop();
    // Lets go of the picture and hides its image, so the next Show does not begin with the old one
    // while its own is loading.
    picture_->SetSprite(SpriteRef());
    picture_->object->SetActive(false);
}
