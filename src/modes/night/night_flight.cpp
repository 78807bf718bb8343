/*
 * Plays the helicopter scenes around a night as coroutines that pair each animation with a wait of
 * the same length. One craft serves two settings: the sky, with drifting clouds and a visible
 * passenger, and the field, where it is scaled to the battle and carries a rope. ShowCraft
 * switches between them and restarts the looping drift. Darken, TakeOff and PickUp open the screen
 * themselves. LetDown doesn't: it counts on a screen that is open and black, as FlyOut leaves it.
 * LetDown and PickUp shut the screen when they end.
 */
#include "modes/night/night_flight.h"

#include <cmath>
#include <numbers>

#include "assets/looks/avatar.h"
#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "battle/hero_actor.h"
#include "combat/fighters/hero.h"
#include "engine/draw/particles.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(NightFlight)

namespace {

constexpr float FadeSeconds = 0.5f;
constexpr float DriftSeconds = 36;  // The clouds and the helicopter repeat their movement after this.
constexpr float SkyWidth = 2300;

// The helicopter in the sky.
constexpr Vec2 Hovers{-528, 4}, ComesFrom{-1500, 120}, GoesTo{1500, 260};
constexpr float InTheSky = 1.14f;
constexpr float FlySeconds = 2.2f;

// The helicopter over the field, in the field's units, so that its size fits the hero on every screen. It is
// drawn below the panels and the hero's speech, so that they stay readable.
constexpr int BelowPanels = -1;
// Field units per unit of the craft's own layout. HangRope divides by it, so a rope of 5 gets a
// size of 5 / 0.0128, about 391.
constexpr float OverField = 0.0128f;
constexpr float Height = 6.4f;      // From the hero's feet to its center.
constexpr float CabinFloor = 1.5f;  // From its center down. The cabin hides the hero there.
constexpr float RopeToGround = 5, RopeToHim = 3.5f;
constexpr float HandAside = 0.9f;  // From the hero's center to his hand on the rope.
constexpr float FlyAway = 16;      // Brings him above the screen.
constexpr Vec2 Approach{-18, 11}, Departure{18, 20};
constexpr float ArriveSeconds = 1.5f, RopeSeconds = 0.7f, SlideSeconds = 1.5f, HaulSeconds = 0.25f,
                LeaveSeconds = 1;
constexpr float FlareSeconds = 2.6f;

// Returns where the helicopter hovers, so that its rope hangs beside a hero at `position`.
Vec2 Above(Vec2 position) {
    // The craft shifts to the side away from his facing: a hero at x = 10 who faces right gets it
    // at 9.1, one who faces left at 10.9.
    const float offset = BattleManager::Field().hero.FacesRight() ? -HandAside : HandAside;
    return position + Vec2{offset, Height};
}

}  // namespace

NightFlight::~NightFlight() {
    Sounds::StopLoop();  // The scene may end during a flight.
}

void NightFlight::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("sky", sky_);
    bind.Part("sky/stars", stars_);
    bind.Parts("sky/clouds", clouds_);
    bind.Part("craft", craft_);
    bind.Part("craft/sway", sway_);
    bind.Part("craft/sway/rope", rope_);
    bind.Part("craft/sway/passenger", passenger_);
    bind.Part("flare", flare_);
    bind.Part("dark", dark_);
    // Drift sets both coordinates of a cloud, so the laid-out heights are kept here, in the order
    // of clouds_.
    for (const Image* cloud : clouds_) heights_.push_back(cloud->object->Anchored().y);
}

Routine NightFlight::Darken() {
    for (Object* part : {sky_, craft_}) part->SetActive(false);
    dark_->color.a = 0;
    Open();
    Tween::Fade(dark_->object, 1, FadeSeconds);
    co_await Seconds(FadeSeconds);
}

void NightFlight::ShowCraft(bool inTheSky) {
    sky_->SetActive(inTheSky);
    craft_->SetActive(true);
    // The difference between two points one field unit apart is the canvas size of that unit. If
    // it is 100, the scale is 1.28, and a rope of size 391 covers 500 canvas units, which is 5 in
    // the field.
    craft_->SetScale(inTheSky ? InTheSky : OverField * (OnScreen({0, 1}) - OnScreen({})).y);
    craft_->Get<Canvas>()->SetOrder(inTheSky ? 0 : BelowPanels);
    passenger_->object->SetActive(inTheSky);
    HangRope(0);
    // The drift loops without end, so the old one must stop before another starts, or both would
    // move the same parts.
    drifting_.Kill();
    drifting_ = Tween::Run(craft_, DriftSeconds, [this](float progress) { Drift(progress); })
                    .With(Ease::Linear)
                    .Loop();
    if (!inTheSky) return stars_->SetSprite(SpriteRef());
    // The picture may come late. The reference covers a screen that is gone by then, the sky's
    // flag a scene that has moved on to the field.
    Pictures::AskPicture("lobby/nightSky", [this, alive = Ref<NightFlight>(this)](const SpriteRef& sprite) {
        if (alive && sky_->ActiveSelf()) stars_->SetSprite(sprite);
    });
}

// Each cloud crosses the sky a whole number of times, so that the animation repeats without a jump.
void NightFlight::Drift(float progress) {
    // Must be even, because the sideways movement and the tilt use half the angle: 16 sways give
    // them 8 full turns per loop, while 15 would end in the middle of one and jump.
    constexpr int sways = 16;
    for (size_t index = 0; index < clouds_.size(); ++index) {
        // Gives 2, 3 or 4 crossings per loop, so a cloud needs 18, 12 or 9 seconds for one. The
        // 0.37 per index spreads their starting points.
        const auto crossings = float(index % 3 + 2);
        const float crossed = std::fmod(progress * crossings + 0.37f * float(index), 1.f);
        // Runs from right to left. Cloud 1 at half the loop has 0.5 * 3 + 0.37 = 1.87 crossings,
        // so 0.87 of the current one, which puts it at x = -851.
        clouds_[index]->object->SetAnchored({(0.5f - crossed) * SkyWidth, heights_[index]});
    }
    const float angle = progress * sways * 2 * std::numbers::pi_v<float>;
    sway_->SetAnchored({4 * std::cos(angle / 2), 8 * std::sin(angle)});
    sway_->SetRotation(1.2f * std::sin(angle / 2));
}

Vec2 NightFlight::OnScreen(Vec2 position) const {
    return Canvas::FromWorld(position, craft_->Parent());
}

void NightFlight::HangRope(float length) {
    rope_->SetActive(length > 0);
    rope_->SetSize({rope_->LocalRect().width, length / OverField});
}

Routine NightFlight::TakeOff() {
    Open();
    ShowCraft(true);
    passenger_->ShowPlayer();
    // Nothing is awaited before this line, so the black covers the new scene before a frame can
    // show it.
    dark_->color.a = 1;
    Tween::Fade(dark_->object, 0, FadeSeconds);
    Sounds::PlayLoop(SoundName::HelicopterMove);
    craft_->SetAnchored(ComesFrom);
    Tween::Anchored(craft_, Hovers, FlySeconds).With(Ease::OutQuad);
    co_await Seconds(FlySeconds);
    Sounds::PlayLoop(SoundName::HelicopterIdle);
}

Routine NightFlight::FlyOut() {
    Sounds::PlayLoop(SoundName::HelicopterMove);
    Tween::Anchored(craft_, GoesTo, FlySeconds).With(Ease::InQuad);
    // The fade takes up the last half second of the flight: 1.7 seconds pass here and 0.5 below.
    co_await Seconds(FlySeconds - FadeSeconds);
    Tween::Fade(dark_->object, 1, FadeSeconds);
    co_await Seconds(FadeSeconds);
    Sounds::StopLoop();
}

Routine NightFlight::Hover(Vec2 position, float ropeLength) {
    Sounds::PlayLoop(SoundName::HelicopterIdle);
    craft_->SetAnchored(OnScreen(position + Approach));
    Tween::Anchored(craft_, OnScreen(position), ArriveSeconds).With(Ease::OutCubic);
    co_await Seconds(ArriveSeconds);

    Sounds::PlayEffect(SoundName::RopeDrop);
    Tween::Run(rope_, RopeSeconds, [this, ropeLength](float progress) {
        HangRope(progress * ropeLength);
    }).With(Ease::OutBounce);
    co_await Seconds(RopeSeconds);
}

Routine NightFlight::LetDown() {
    const Hero& hero = BattleManager::Field().hero;
    // Copied before the actor moves, since everything below is measured from the spot where the
    // hero stood.
    const Vec2 landing = hero.Position().XY();
    HeroActor actor;
    const Vec2 cabin = landing + Vec2{0, Height - CabinFloor};
    actor.MoveTo(landing + Vec2{0, FlyAway});
    ShowCraft(false);
    Sounds::PauseMusic();
    Tween::Fade(dark_->object, 0, FadeSeconds);
    const Vec2 hoverPosition = Above(landing);
    co_await Hover(hoverPosition, RopeToGround);

    Sounds::PlayEffect(SoundName::RopeDown);
    actor.Play("rope", true);
    // Starts at 6.4 - 1.5 = 4.9 above the landing spot, behind the cabin, so his jump down from
    // above the screen isn't seen.
    actor.Glide(cabin, landing, SlideSeconds).With(Ease::OutCirc);
    co_await Seconds(SlideSeconds);

    actor.Play("idle", true);
    // Runs from 5 down to 0, where HangRope also switches the rope off. It takes the first quarter
    // of the departure.
    Tween::Run(rope_, HaulSeconds, [this](float progress) { HangRope((1 - progress) * RopeToGround); });
    Tween::Anchored(craft_, OnScreen(hoverPosition + Departure), LeaveSeconds).With(Ease::InQuad);
    co_await Seconds(LeaveSeconds);

    craft_->SetActive(false);
    Sounds::StopLoop();
    Sounds::PlayEffect(SoundName::SignalFlare);
    flare_->object->SetAnchored(OnScreen(landing));
    flare_->Play();
    // Closed stops the flare, so the screen stays open until it has burned.
    co_await Seconds(FlareSeconds);
    Shut();
}

Routine NightFlight::PickUp() {
    const Vec2 position = BattleManager::Field().hero.Position().XY();
    HeroActor actor;
    Open();
    ShowCraft(false);
    dark_->color.a = 0;
    co_await Hover(Above(position), RopeToHim);

    actor.Play("rope", true);
    const Vec2 up{0, FlyAway};
    actor.Glide(position, position + up, SlideSeconds).With(Ease::InQuad);
    // Same distance, time and easing as the hero's glide, so that he keeps his place on the rope.
    Tween::Anchored(craft_, OnScreen(Above(position + up)), SlideSeconds).With(Ease::InQuad);
    co_await Seconds(SlideSeconds);
    Shut();
}

void NightFlight::Closed() {
    Sounds::StopLoop();
    drifting_.Kill();
    flare_->Stop();
    stars_->SetSprite(SpriteRef());
}
