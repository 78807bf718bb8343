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
constexpr float DriftSeconds = 36, SkyWidth = 2300;  // which a cloud crosses from right to left

// In the sky.
constexpr Vec2 Hovers{-528, 4}, ComesFrom{-1500, 120}, GoesTo{1500, 260};
constexpr float InTheSky = 1.14f;  // its size there
constexpr float FlySeconds = 2.2f;

// Over the field, in its units: so the helicopter suits the hero on every screen. It lies below the panels,
// so that they stay readable, and below what he says.
constexpr int BelowPanels = -1;
constexpr float OverField = 0.0128f;                 // its size there
constexpr float Height = 6.4f;                       // above the hero's feet
constexpr float CabinFloor = 1.5f;                   // below its middle; the hero fits behind the cabin
constexpr float RopeToGround = 5, RopeToHim = 3.5f;  // from the cabin down
constexpr float HandAside = 0.9f;                    // from his middle to the hand at the rope
constexpr float FlyAway = 16;                        // with him, up beyond the screen's edge
constexpr Vec2 Approach{-18, 11}, Departure{18, 20};
constexpr float ArriveSeconds = 1.5f, RopeSeconds = 0.7f, SlideSeconds = 1.5f, HaulSeconds = 0.25f,
                LeaveSeconds = 1;
constexpr float FlareSeconds = 2.6f;

// Where the helicopter hovers, so that its rope hangs beside him.
Vec2 Above(Vec2 place) {
    const float aside = BattleManager::Field().hero.FacesRight() ? -HandAside : HandAside;
    return place + Vec2{aside, Height};
}

}  // namespace

NightFlight::~NightFlight() {
    Sounds::StopLoop();  // the scene may go in mid-air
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
    craft_->SetScale(inTheSky ? InTheSky : OverField * (OnScreen({0, 1}) - OnScreen({})).y);
    craft_->Get<Canvas>()->SetOrder(inTheSky ? 0 : BelowPanels);
    passenger_->object->SetActive(inTheSky);
    HangRope(0);
    drifting_.Kill();
    drifting_ =
        Tween::Run(craft_, DriftSeconds, [this](float part) { Drift(part); }).With(Ease::Linear).Loop();
    if (!inTheSky) return stars_->SetSprite(SpriteRef());
    Pictures::AskPicture("lobby/nightSky", [this, alive = Ref<NightFlight>(this)](const SpriteRef& sprite) {
        if (alive && sky_->ActiveSelf()) stars_->SetSprite(sprite);
    });
}

// Each cloud passes a whole number of times, so that the end fits the beginning.
void NightFlight::Drift(float part) {
    constexpr int sways = 16;
    for (size_t n = 0; n < clouds_.size(); ++n) {
        const auto times = float(n % 3 + 2);
        const float way = std::fmod(part * times + 0.37f * float(n), 1.f);
        clouds_[n]->object->SetAnchored({(0.5f - way) * SkyWidth, heights_[n]});
    }
    const float turn = part * sways * 2 * std::numbers::pi_v<float>;
    sway_->SetAnchored({4 * std::cos(turn / 2), 8 * std::sin(turn)});
    sway_->SetRotation(1.2f * std::sin(turn / 2));
}

Vec2 NightFlight::OnScreen(Vec2 field) const {
    return Canvas::FromWorld(field, craft_->Parent());
}

void NightFlight::HangRope(float length) {
    rope_->SetActive(length > 0);
    rope_->SetSize({rope_->LocalRect().width, length / OverField});
}

Routine NightFlight::TakeOff() {
    Open();
    ShowCraft(true);
    passenger_->ShowPlayer();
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
    co_await Seconds(FlySeconds - FadeSeconds);
    Tween::Fade(dark_->object, 1, FadeSeconds);
    co_await Seconds(FadeSeconds);
    Sounds::StopLoop();
}

Routine NightFlight::Hover(Vec2 over, float rope) {
    Sounds::PlayLoop(SoundName::HelicopterIdle);
    craft_->SetAnchored(OnScreen(over + Approach));
    Tween::Anchored(craft_, OnScreen(over), ArriveSeconds).With(Ease::OutCubic);
    co_await Seconds(ArriveSeconds);

    Sounds::PlayEffect(SoundName::RopeDrop);
    Tween::Run(rope_, RopeSeconds, [this, rope](float part) { HangRope(part * rope); }).With(Ease::OutBounce);
    co_await Seconds(RopeSeconds);
}

Routine NightFlight::LetDown() {
    const Hero& hero = BattleManager::Field().hero;
    const Vec2 landing = hero.Position().XY();
    HeroActor actor;
    const Vec2 cabin = landing + Vec2{0, Height - CabinFloor};
    actor.MoveTo(landing + Vec2{0, FlyAway});
    ShowCraft(false);
    Sounds::PauseMusic();
    Tween::Fade(dark_->object, 0, FadeSeconds);
    const Vec2 over = Above(landing);
    co_await Hover(over, RopeToGround);

    Sounds::PlayEffect(SoundName::RopeDown);
    actor.Play("rope", true);
    actor.Glide(cabin, landing, SlideSeconds).With(Ease::OutCirc);
    co_await Seconds(SlideSeconds);

    actor.Play("idle", true);
    Tween::Run(rope_, HaulSeconds, [this](float part) { HangRope((1 - part) * RopeToGround); });
    Tween::Anchored(craft_, OnScreen(over + Departure), LeaveSeconds).With(Ease::InQuad);
    co_await Seconds(LeaveSeconds);

    craft_->SetActive(false);
    Sounds::StopLoop();
    Sounds::PlayEffect(SoundName::SignalFlare);
    flare_->object->SetAnchored(OnScreen(landing));
    flare_->Play();
    co_await Seconds(FlareSeconds);
    Shut();
}

Routine NightFlight::PickUp() {
    const Vec2 place = BattleManager::Field().hero.Position().XY();
    HeroActor actor;
    Open();
    ShowCraft(false);
    dark_->color.a = 0;
    co_await Hover(Above(place), RopeToHim);

    actor.Play("rope", true);
    const Vec2 up{0, FlyAway};
    actor.Glide(place, place + up, SlideSeconds).With(Ease::InQuad);
    Tween::Anchored(craft_, OnScreen(Above(place + up)), SlideSeconds).With(Ease::InQuad);
    co_await Seconds(SlideSeconds);
    Shut();
}

void NightFlight::Closed() {
    Sounds::StopLoop();
    drifting_.Kill();
    flare_->Stop();
    stars_->SetSprite(SpriteRef());
}
