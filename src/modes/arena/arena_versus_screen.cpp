/*
 * Shows the two fighters of a duel while the caller waits for Play to end. Play sets up everything
 * out of sight first, then waits until both picture callbacks have counted up loadedPictures_ or
 * the time is over. From there on, fixed waits keep the tweens, the sound and the hiding of parts
 * in step, so a changed duration shifts all that follows. Without the loading, it takes about 2.3
 * seconds: 0.25 + 1.8 + 0.25.
 */
#include "modes/arena/arena_versus_screen.h"

#include <algorithm>

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/arena/arena_texts.h"
#include "ui/kit/part_of.h"
#include "ui/plan/tier_badge.h"

REGISTER_COMPONENT(ArenaVersusScreen)

namespace {

constexpr float SlamSeconds = 0.25f, LeaveSeconds = 0.25f, DropSeconds = 0.18f, ShakeSeconds = 0.35f,
                ShakeStrength = 16;
constexpr double ShownSeconds = 1.8, MaxLoadSeconds = 2;
constexpr float ShownX = 540, HiddenX = 1500;  // From the middle of the screen to each half's center.

void ShowDuelist(Object& half, const dRank& fighter) {
    PartOf<Avatar>(half, "figure").Show({.outfit = fighter.costumeView, .weapon = fighter.weaponView});
    Object& plate = PartOf(half, "plate");
    PartOf<Label>(plate, "nameText").SetText(fighter.playerName);
    PartOf<Label>(plate, "tierName").SetText(ArenaTexts::TierName(fighter.tier));
    PartOf<Label>(plate, "points").SetText(ArenaTexts::PointsText(fighter.point));
    PartOf<TierBadge>(plate, "badge").Show(fighter.tier);
}

}  // namespace

void ArenaVersusScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("ground", background_);
    bind.Part("own", playerHalf_);
    bind.Part("own/picture", playerPicture_);
    bind.Part("opponent", opponentHalf_);
    bind.Part("opponent/picture", opponentPicture_);
    bind.Part("seam", seam_);
    bind.Part("versus", versus_);
}

void ArenaVersusScreen::LoadPicture(Image* image, const char* name) {
    Pictures::LoadPictureAsync(name,
                               [this, image, alive = Ref<ArenaVersusScreen>(this)](const SpriteRef& sprite) {
                                   // Loading can outlast the screen, and then neither the image
                                   // nor the counter exists any more.
                                   if (!alive) return;
                                   image->SetSprite(sprite);
                                   ++loadedPictures_;
                               });
}

// Both records are taken by value because the routine is suspended several times, and a reference
// might outlive the caller's object.
Routine ArenaVersusScreen::Play(dRank player, dRank opponent) {
    Open();
    ShowDuelist(*playerHalf_, player);
    ShowDuelist(*opponentHalf_, opponent);
    PartOf<Avatar>(*playerHalf_, "figure").ShowPlayer();   // The ranking may have older looks.
    PartOf<Avatar>(*opponentHalf_, "figure").Face(false);  // To the left.
    playerHalf_->SetAnchoredPosition({-HiddenX, 0});
    opponentHalf_->SetAnchoredPosition({HiddenX, 0});
    background_->SetActive(true);
    for (Object* part : {seam_, versus_}) part->SetActive(false);
    // Has to come before both requests, or a picture that arrives at once would not be counted.
    loadedPictures_ = 0;
    const float height = playerPicture_->object->LocalRect().height;
    // Enlarges the pictures only if the screen is higher than they are: with a height of 1,920, a
    // screen of 2,400 gives a scale of 1.25, and one of 1,800 leaves it at 1.
    for (const Image* picture : {playerPicture_, opponentPicture_})
        picture->object->SetScale(std::max(1.f, object->LocalRect().height / height));
    LoadPicture(playerPicture_, "versus/blue");
    LoadPicture(opponentPicture_, "versus/red");
    const double deadline = Time::RealSeconds() + MaxLoadSeconds;
    const auto ready = [this, deadline] { return loadedPictures_ == 2 || Time::RealSeconds() > deadline; };
    co_await Until(ready);

    Tween::MoveAnchored(playerHalf_, {-ShownX, 0}, SlamSeconds).SetEase(Ease::InQuad);
    Tween::MoveAnchored(opponentHalf_, {ShownX, 0}, SlamSeconds).SetEase(Ease::InQuad);
    co_await Seconds(SlamSeconds);
    Sounds::PlayEffect(SoundName::Door);
    for (Object* part : {seam_, versus_}) part->SetActive(true);
    versus_->SetScale({2.6f, 2.6f});
    // The shake waits for the end of the drop, so it moves a sign that already has its final size.
    Tween::Scale(versus_, {1, 1}, DropSeconds).SetEase(Ease::InQuad).OnDone([this] {
        Tween::Shake(versus_, ShakeSeconds, ShakeStrength);
    });
    co_await Seconds(ShownSeconds);
    for (Object* part : {background_, seam_, versus_}) part->SetActive(false);
    Tween::MoveAnchored(playerHalf_, {-HiddenX, 0}, LeaveSeconds).SetEase(Ease::InQuad);
    Tween::MoveAnchored(opponentHalf_, {HiddenX, 0}, LeaveSeconds).SetEase(Ease::InQuad);
    co_await Seconds(LeaveSeconds);
    // ConfirmClose refuses every time, so the routine closes the screen by force.
    ForceClose();
}

void ArenaVersusScreen::Closed() {
    for (Image* picture : {playerPicture_, opponentPicture_}) picture->SetSprite(SpriteRef());
}
