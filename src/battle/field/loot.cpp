/*
 * Animates pictures of loot from a fixed pool: Drop makes pieces pop out, Step moves them and
 * plays the coin sounds, and FlyTo sends them to the hero. Pieces on the ground fill the front of
 * the pool up to groundCount_. FlyTo and ClearGround reset that count, so the next Drop starts
 * again at the first piece and may take over one that is still flying.
 */
#include "battle/field/loot.h"

#include <cmath>

#include "combat/battlefield.h"
#include "combat/fight_sounds.h"
#include "engine/base/random.h"
#include "engine/draw/drawable.h"
#include "engine/scene/ease.h"

namespace {

constexpr int PoolSize = 100;
constexpr float RiseSeconds = 0.25f, FallSeconds = 0.25f, HopSeconds = 0.2f;
constexpr float LandingSeconds = RiseSeconds + FallSeconds;
constexpr float RiseHeight = 2, HopHeight = 0.5f;
constexpr float FlightSpeed = 30;  // Horizontal units per second.
constexpr Color PaleColor = Color::White().WithAlpha(0.25f);

// Loot has its own generator, so that its pictures don't change the random numbers of a fight.
Random lootRandom(6);

}  // namespace

Loot::Loot(Object& parent, FightSounds& sounds) : sounds_(sounds) {
    for (int i = 0; i < KindCount; ++i)
        pictures_[i] = Pictures::FindSprite("effects/drop" + std::to_string(i));
    if (parent.ChildCount() == 0) return;  // The scene has no picture to copy.
    for (int i = 0; i < PoolSize; ++i) {
        // The first child itself becomes piece 0 and is the model for the rest.
        Object* copy = i == 0 ? parent.Child(0) : parent.Child(0)->Copy(&parent);
        copy->SetActive(false);
        pool_.push_back({copy, copy->Get<SpriteView>()});
    }
}

void Loot::Drop(Kind kind, Vec3 position, int count) {
    for (; count > 0 && size_t(groundCount_) < pool_.size(); --count)
        pool_[size_t(groundCount_++)].PopOut(position, pictures_[kind]);
}

void Loot::FlyTo(Vec3 hero) {
    for (int i = 0; i < groundCount_; ++i) pool_[size_t(i)].FlyTo(hero);
    groundCount_ = 0;
}

void Loot::ClearGround() {
    for (int i = 0; i < groundCount_; ++i) pool_[size_t(i)].Hide();
    groundCount_ = 0;
}

void Loot::Step(float dt) {
    for (Piece& piece : pool_) {
        // Lying and hidden pieces are skipped, so a piece that is hidden after its step has just
        // reached the hero.
        if (piece.state != Piece::Falling && piece.state != Piece::Flying) continue;
        // Time is compared before and after the step, so a landing sounds once: going from 0.49 to
        // 0.51 seconds plays it, from 0.51 to 0.53 doesn't.
        const bool inTheAir = piece.elapsed < LandingSeconds;
        piece.Step(dt);
        const bool lands = piece.state == Piece::Falling && inTheAir && piece.elapsed >= LandingSeconds;
        if (lands || piece.state == Piece::Hidden) sounds_.Play(FightSound::Coin);
    }
}

void Loot::Piece::PopOut(Vec3 position, const SpriteRef& picture) {
    from = position;
    to = position + Vec3(lootRandom.Float(-5, 5), lootRandom.Float(-2, 2));
    view->sprite = picture;
    view->color = PaleColor;
    state = Falling;
    elapsed = 0;
    object->SetPosition(position);
    object->SetActive(true);
}

void Loot::Piece::FlyTo(Vec3 hero) {
    from = object->Position();
    to = {hero.x, hero.y, 0};
    // Only the horizontal distance counts: 15 units take 0.5 seconds, and a piece straight above
    // the hero takes none.
    flightSeconds = std::abs(from.x - to.x) / FlightSpeed;
    view->color = Color::White();
    state = Flying;
    elapsed = 0;
}

void Loot::Piece::Hide() {
    state = Hidden;
    object->SetActive(false);
}

void Loot::Piece::Step(float dt) {
    elapsed += dt;
    if (state == Flying) {
        // Leaving here first also avoids a division by a flight time of zero.
        if (elapsed >= flightSeconds) return Hide();
        object->SetPosition(from + (to - from) * (elapsed / flightSeconds));
        return;
    }
    // The piece jumps up and aside, falls to the ground, and then makes one small hop.
    Vec3 position = to;
    if (elapsed < LandingSeconds) {
        // Sideways the piece moves evenly for 0.5 seconds, while its height rises and falls in two
        // halves of 0.25.
        position.x = Lerp(from.x, to.x, elapsed / LandingSeconds);
        const float top = from.y + RiseHeight;
        position.y = elapsed < RiseSeconds
                         ? Lerp(from.y, top, ApplyEase(Ease::OutQuart, elapsed / RiseSeconds))
                         : Lerp(top, to.y, ApplyEase(Ease::InQuart, (elapsed - RiseSeconds) / FallSeconds));
    } else if (elapsed < LandingSeconds + HopSeconds) {
        const float progress = (elapsed - LandingSeconds) / HopSeconds;
        // A parabola that is zero at both ends and reaches HopHeight halfway: 4 * 0.5 * 0.5 * 0.5
        // = 0.5.
        position.y += 4 * HopHeight * progress * (1 - progress);
    } else {
        state = Lying;
    }
    object->SetPosition(Battlefield::WithDepth(position.XY()));
}
