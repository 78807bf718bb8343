/*
 * Plays the introduction of a duel as one timed routine. Play fills both halves from the ranking
 * records, moves them aside and waits briefly for their pictures. Then it lets the halves slam
 * together, drops the versus sign between them and sends them apart again. The picture callbacks
 * report to the routine through the counter pictures_, which tells it when to begin.
 */
#include "modes/arena/arena_versus.h"

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/arena/arena_texts.h"
#include "ui/kit/part_of.h"
#include "ui/plan/tier_badge.h"

REGISTER_COMPONENT(ArenaVersus)

namespace {

constexpr float SlamSeconds = 0.25f, PartSeconds = 0.25f, DropSeconds = 0.18f, ShakeSeconds = 0.35f,
                ShakeStrength = 16;
constexpr double ShownSeconds = 1.8, LongestWait = 2;  // Seconds.
// Horizontal offsets of the halves: own_ moves from -1500 to -540 and back, opponent_ does the
// same on the positive side.
constexpr float Home = 540, Aside = 1500;

void ShowDuellist(Object& half, const dRank& fighter) {
    PartOf<Avatar>(half, "figure").Show({.outfit = fighter.costumeView, .weapon = fighter.weaponView});
    Object& plate = PartOf(half, "plate");
    PartOf<Label>(plate, "nameText").SetText(fighter.playerName);
    PartOf<Label>(plate, "tierName").SetText(ArenaTexts::Tier(fighter.tier));
    PartOf<Label>(plate, "points").SetText(ArenaTexts::Points(fighter.point));
    PartOf<TierBadge>(plate, "badge").Show(fighter.tier);
}

}  // namespace

void ArenaVersus::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("ground", ground_);
    bind.Part("own", own_);
    bind.Part("own/picture", ownPicture_);
    bind.Part("opponent", opponent_);
    bind.Part("opponent/picture", opponentPicture_);
    bind.Part("seam", seam_);
    bind.Part("versus", versus_);
}

void ArenaVersus::AskPicture(Image* image, const char* name) {
    // The answer may come after this object is gone, so alive is checked before any member is
    // touched.
    Pictures::AskPicture(name, [this, image, alive = Ref<ArenaVersus>(this)](const SpriteRef& sprite) {
        if (!alive) return;
        image->SetSprite(sprite);
        ++pictures_;
    });
}

Routine ArenaVersus::Play(dRank player, dRank opponent) {
    Open();
    ShowDuellist(*own_, player);
    ShowDuellist(*opponent_, opponent);
    // Replaces the looks that ShowDuellist has just taken from the record, so it has to come after
    // that call.
    PartOf<Avatar>(*own_, "figure").ShowPlayer();
    PartOf<Avatar>(*opponent_, "figure").Face(false);
    own_->SetAnchored({-Aside, 0});
    opponent_->SetAnchored({Aside, 0});
    ground_->SetActive(true);
    for (Object* part : {seam_, versus_}) part->SetActive(false);
    pictures_ = 0;
    AskPicture(ownPicture_, "versus/blue");
    AskPicture(opponentPicture_, "versus/red");
    const double deadline = Time::Real() + LongestWait;
    // A picture that doesn't come delays the duel by about 2 seconds at most.
    const auto ready = [this, deadline] { return pictures_ == 2 || Time::Real() > deadline; };
    co_await Until(ready);

    Tween::Anchored(own_, {-Home, 0}, SlamSeconds).With(Ease::InQuad);
    Tween::Anchored(opponent_, {Home, 0}, SlamSeconds).With(Ease::InQuad);
    // The tweens run by themselves; this wait has their length, so that the sound falls on the
    // impact.
    co_await Seconds(SlamSeconds);
    Sounds::PlayEffect(SoundName::Door);
    for (Object* part : {seam_, versus_}) part->SetActive(true);
    versus_->SetScale({2.6f, 2.6f});
    Tween::Scale(versus_, {1, 1}, DropSeconds).With(Ease::InQuad).OnDone([this] {
        Tween::Shake(versus_, ShakeSeconds, ShakeStrength);
    });
    co_await Seconds(ShownSeconds);
    // The ground goes before the halves part, or it would still cover the field between them.
    for (Object* part : {ground_, seam_, versus_}) part->SetActive(false);
    Tween::Anchored(own_, {-Aside, 0}, PartSeconds).With(Ease::InQuad);
    Tween::Anchored(opponent_, {Aside, 0}, PartSeconds).With(Ease::InQuad);
    co_await Seconds(PartSeconds);
    Shut();
}

void ArenaVersus::Closed() {
    for (Image* picture : {ownPicture_, opponentPicture_}) picture->SetSprite(SpriteRef());
}
