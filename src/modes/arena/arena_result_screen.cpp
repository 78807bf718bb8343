/*
 * Presents the outcome of a duel and holds the flow until it is dismissed. Show expects the store
 * to be up to date: it opens the screen with the old tier, then counts from the old points to the
 * stored ones, and ShowPoints puts the new tier in place at the end. Dismissed waits on
 * dismissed_, which is set by ConfirmClose or, for automatic duels, by its own delay. Neither of
 * the two closes the screen itself.
 */
#include "modes/arena/arena_result_screen.h"

#include <algorithm>

#include "assets/sounds.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/arena/arena_texts.h"
#include "store/families/arena.h"
#include "ui/plan/tier_badge.h"

REGISTER_COMPONENT(ArenaResultScreen)

using DataHandler::arena;

namespace {

constexpr Color WonLineColor = Color::Hex(0xf1ae2a), LostLineColor = Color::Hex(0x939393);
constexpr float CountSeconds = 0.8f, RibbonSeconds = 0.25f, NewTierSeconds = 0.35f;
constexpr double AutoNextDelay = 1.5;  // Seconds after the points are counted.

}  // namespace

void ArenaResultScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Value("backdrop", backdropName_);
    bind.Part("picture", backdropImage_);
    bind.Part("band/upper", upperLine_);
    bind.Part("band/lower", lowerLine_);
    bind.Part("rays", rays_);
    bind.Part("confetti", confetti_);
    bind.Part("winner", winner_);
    bind.Part("loser", loser_);
    bind.Part("ribbon", ribbon_);
    bind.Part("ribbon/won", wonRibbon_);
    bind.Part("ribbon/lost", lostRibbon_);
    bind.Part("ribbon/label", title_);
    bind.Part("badge", emblem_);
    bind.Part("tierName", tierName_);
    bind.Part("newTier", newTier_);
    bind.Part("side/gained/value", points_);
    bind.Part("side/total/value", totalPoints_);
    bind.Part("ok", okButton_);
}

void ArenaResultScreen::LateFrame() {
    const SpriteRef& sprite = backdropImage_->GetSprite();
    // Until the picture is loaded, and after Closed has removed it, there is no size to divide by.
    if (!sprite) return;
    const Vec2 area = object->LocalRect().Size();
    // Scales by the larger ratio, so that no edge of the area stays bare. For a picture of 1000 x
    // 500 in an area of 1000 x 1000 the ratios are 1 and 2, which gives 2000 x 1000.
    backdropImage_->object->SetSize(sprite->size *
                                    std::max(area.x / sprite->size.x, area.y / sprite->size.y));
}

void ArenaResultScreen::Show(bool won, int gained, int tierBefore) {
    gainedPoints_ = gained;
    dismissed_ = false;
    // Opens first, because the picture that ShowOutcome requests is dropped if the screen is not
    // open when it arrives.
    Open();
    ShowOutcome(won);
    // Begins with the tier from before the duel. ShowPoints compares it with the stored tier
    // later, and both use 1 as the lowest value, so a change from 0 to 1 does not count as a new
    // tier.
    ShowTier(std::max(tierBefore, 1));
    newTier_->SetActive(false);
    // Sets the numbers for the time until the ribbon has unfolded, as the tween begins only then.
    ShowPoints(0);
    countTween_ = Tween::Run(object, CountSeconds, [this](float progress) { ShowPoints(progress); })
                      .SetDelay(RibbonSeconds)
                      .UseRealTime();
}

void ArenaResultScreen::ShowOutcome(bool won) {
    Pictures::LoadPictureAsync(backdropName_,
                               [this, alive = Ref<ArenaResultScreen>(this)](const SpriteRef& sprite) {
                                   // Loading may outlast the screen. The Ref is checked first,
                                   // since IsOpen may be asked only of an object that still
                                   // exists. A picture that could not be loaded hides the image.
                                   if (!alive || !IsOpen()) return;
                                   backdropImage_->SetSprite(sprite);
                                   backdropImage_->object->SetActive(sprite != nullptr);
                               });
    upperLine_->color = lowerLine_->color = won ? WonLineColor : LostLineColor;
    for (Object* part : {wonRibbon_, winner_, rays_}) part->SetActive(won);
    for (Object* part : {lostRibbon_, loser_}) part->SetActive(!won);
    title_->SetKey(won ? "stage_won" : "stage_lost");
    if (won) confetti_->Play();
    // Starts the ribbon small, so that the tween has something to grow from. OutBack overshoots
    // the full size a little before it settles.
    ribbon_->SetScale({0.4f, 0.4f});
    Tween::Scale(ribbon_, {1, 1}, RibbonSeconds).SetEase(Ease::OutBack).UseRealTime();
}

void ArenaResultScreen::ShowTier(int tier) {
    shownTier_ = tier;
    emblem_->Show(tier);
    tierName_->SetText(ArenaTexts::TierName(tier));
}

void ArenaResultScreen::ShowPoints(float progress) {
    // Rounds toward zero, so a gain of 5 shows 2 halfway. At progress 1 the whole gain is counted,
    // and the total below equals the points in the store.
    const int counted = int(float(gainedPoints_) * progress);
    points_->SetText("+" + ArenaTexts::PointsText(counted));
    totalPoints_->SetText(ArenaTexts::PointsText(arena.state->point - gainedPoints_ + counted));
    const int tier = std::max(arena.playerRank->tier, 1);
    // ShowTier updates shownTier_, so this branch runs once for each change. Going down a tier
    // also shows the new emblem, but the sound is kept for going up.
    if (progress >= 1 && tier != shownTier_) {
        if (tier > shownTier_) Sounds::PlayInterface(SoundName::UnlockThing);
        ShowTier(tier);
        newTier_->SetActive(true);
        for (Object* part : {emblem_->object, newTier_}) {
            part->SetScale({0.2f, 0.2f});
            Tween::Scale(part, {1, 1}, NewTierSeconds).SetEase(Ease::OutBack).UseRealTime();
        }
    }
}

// The OK button's visibility decides more than the looks: ConfirmClose dismisses the result only
// while the button is active, so the player cannot cut an automatic wait short with it.
Routine ArenaResultScreen::Dismissed(bool autoNext) {
    okButton_->SetActive(!autoNext);
    if (autoNext) {
        const auto counted = [this] { return !countTween_.IsAlive(); };
        co_await Until(counted);
        co_await RealSeconds(AutoNextDelay);
        dismissed_ = true;
        co_return;
    }
    // IsOpen is part of the condition so that the caller does not wait forever if the screen is
    // closed without OK.
    const auto dismissed = [this] { return dismissed_ || !IsOpen(); };
    co_await Until(dismissed);
}

// The OK button and the back key call this to dismiss the result, but the screen stays until the next duel
// begins or the lobby opens. The lobby calls this, too, and closes the screen if the result was dismissed.
bool ArenaResultScreen::ConfirmClose() {
    // The old value is returned on purpose. The press that dismisses the result gets false, so the
    // screen stays; the lobby's later call gets true and may close it.
    const bool wasDismissed = dismissed_;
    if (okButton_->IsActiveSelf()) dismissed_ = true;
    return wasDismissed;
}

void ArenaResultScreen::Closed() {
    // Stops the count, whose callback would go on changing the labels of a closed screen.
    countTween_.Kill();
    confetti_->Stop();
    // Drops the picture and hides the image, so an old backdrop does not show until the next one
    // is loaded.
    backdropImage_->SetSprite(SpriteRef());
    backdropImage_->object->SetActive(false);
}
