/*
 * Shows the hero's flights into and out of a night, as routines for a caller to await in turn.
 * FadeToBlack, FlyIntoSky and FlyOutOfSky hand over through the black screen, and LowerHero fades
 * it out again over the field. ShowHelicopter prepares the shared helicopter for either setting,
 * and ArriveAndDropRope is the common start of both field scenes. Positions on the field pass
 * through FieldToCanvas before they move anything on this screen, whereas the hero himself is
 * moved in field units by a HeroActor. LowerHero doesn't open the screen, so an earlier routine
 * must have done it.
 */
#include "modes/night/night_flight_screen.h"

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

REGISTER_COMPONENT(NightFlightScreen)

namespace {

constexpr float FadeSeconds = 0.5f;
constexpr float DriftSeconds = 36;  // The clouds and the helicopter repeat their movement after this.
constexpr float SkyWidth = 2300;

constexpr bool InTheSky = true, OverField = false;  // Arguments of ShowHelicopter.

// The helicopter in the sky.
constexpr Vec2 HoverPosition{-528, 4}, EntryPosition{-1500, 120}, ExitPosition{1500, 260};
constexpr float ScaleInSky = 1.14f;
constexpr float FlySeconds = 2.2f;

// The helicopter over the field, in the field's units, so that its size fits the hero on every screen. It is
// drawn below the panels and the hero's speech, so that they stay readable.
constexpr int OrderBelowPanels = -1;
// Multiplied by the canvas size of one field unit to get the helicopter's scale. Lengths inside
// the helicopter are divided by it, which cancels it out again.
constexpr float ScaleOverField = 0.0128f;
constexpr float HoverHeight = 6.4f;      // From the hero's feet to its center.
constexpr float CabinFloorDepth = 1.5f;  // From its center down. The cabin hides the hero there.
constexpr float RopeLengthToGround = 5, RopeLengthToHero = 3.5f;
constexpr float HandOffset = 0.9f;  // From the hero's center to his hand on the rope.
constexpr float PickUpHeight = 16;  // Brings him above the screen.
constexpr Vec2 ApproachOffset{-18, 11}, DepartureOffset{18, 20};
constexpr float ArriveSeconds = 1.5f, RopeSeconds = 0.7f, SlideSeconds = 1.5f, RopeRetractSeconds = 0.25f,
                DepartSeconds = 1;
constexpr float FlareSeconds = 2.6f;

// Returns where the helicopter hovers, so that its rope hangs beside a hero at `position`.
Vec2 HoverPositionOver(Vec2 position) {
    // HandOffset moves the helicopter, not the hero: he faces right with the rope 0.9 to his left,
    // or left with it 0.9 to his right.
    const float offset = BattleManager::CurrentBattle().hero.FacesRight() ? -HandOffset : HandOffset;
    return position + Vec2{offset, HoverHeight};
}

}  // namespace

NightFlightScreen::~NightFlightScreen() {
    Sounds::StopLoop();  // The scene may end during a flight.
}

void NightFlightScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("sky", sky_);
    bind.Part("sky/stars", stars_);
    bind.Parts("sky/clouds", clouds_);
    bind.Part("craft", helicopter_);
    bind.Part("craft/sway", sway_);
    bind.Part("craft/sway/rope", rope_);
    bind.Part("craft/sway/passenger", passenger_);
    bind.Part("flare", flare_);
    bind.Part("dark", blackScreen_);
    // AnimateSky needs a height for each entry of clouds_, so this must come after the clouds are
    // bound.
    for (const Image* cloud : clouds_) cloudHeights_.push_back(cloud->object->AnchoredPosition().y);
}

Routine NightFlightScreen::FadeToBlack() {
    // Hides what an earlier flight may have left visible, so that only the black fades in over
    // whatever lies behind the screen.
    for (Object* part : {sky_, helicopter_}) part->SetActive(false);
    blackScreen_->color.a = 0;
    Open();
    Tween::Fade(blackScreen_->object, 1, FadeSeconds);
    co_await Seconds(FadeSeconds);
}

void NightFlightScreen::ShowHelicopter(bool inTheSky) {
    sky_->SetActive(inTheSky);
    helicopter_->SetActive(true);
    // Subtracting the two converted points removes the canvas origin and leaves the height of one
    // field unit, which depends on the screen. At 80 canvas units the scale is 80 * 0.0128 =
    // 1.024.
    helicopter_->SetScale(inTheSky ? ScaleInSky
                                   : ScaleOverField * (FieldToCanvas({0, 1}) - FieldToCanvas({})).y);
    helicopter_->Get<Canvas>()->SetOrder(inTheSky ? 0 : OrderBelowPanels);
    // In the sky the passenger is a picture inside the helicopter. Over the field the real hero
    // hangs on the rope, so the picture would show him twice.
    passenger_->object->SetActive(inTheSky);
    SetRopeLength(0);
    // Ends the loop of the previous setting. The new one starts at progress 0 and also runs over
    // the field, where it still sways the helicopter.
    skyTween_.Kill();
    skyTween_ = Tween::Run(helicopter_, DriftSeconds, [this](float progress) { AnimateSky(progress); })
                    .SetEase(Ease::Linear)
                    .Loop();
    if (!inTheSky) return stars_->SetSprite(SpriteRef());
    Pictures::LoadPictureAsync("lobby/nightSky",
                               [this, alive = Ref<NightFlightScreen>(this)](const SpriteRef& sprite) {
                                   // Loading may outlast the scene, so the sprite is used only if
                                   // the screen still exists and still shows the sky.
                                   if (alive && sky_->IsActiveSelf()) stars_->SetSprite(sprite);
                               });
}

// Each cloud crosses the sky a whole number of times, so that the animation repeats without a jump.
void NightFlightScreen::AnimateSky(float progress) {
    constexpr int sways = 16;
    for (size_t index = 0; index < clouds_.size(); ++index) {
        const auto crossings = float(index % 3 + 2);
        // The whole part counts finished crossings and is dropped. Cloud 2 makes 4 crossings from
        // an offset of 0.74: at progress 0.25 it has 1.74, so it stands at 0.74 again.
        const float crossed = std::fmod(progress * crossings + 0.37f * float(index), 1.f);
        clouds_[index]->object->SetAnchoredPosition({(0.5f - crossed) * SkyWidth, cloudHeights_[index]});
    }
    // 16 turns in 36 seconds: one bob up and down takes 2.25 seconds, and the sideways swing and
    // tilt at half the angle take 4.5. The half angle makes 8 whole turns, so the loop closes
    // smoothly.
    const float angle = progress * sways * 2 * std::numbers::pi_v<float>;
    sway_->SetAnchoredPosition({4 * std::cos(angle / 2), 8 * std::sin(angle)});
    sway_->SetRotation(1.2f * std::sin(angle / 2));
}

Vec2 NightFlightScreen::FieldToCanvas(Vec2 position) const {
    // Anchored positions are relative to the parent, so the conversion targets the helicopter's
    // parent and not the helicopter, which moves and is scaled.
    return Canvas::FromWorld(position, helicopter_->Parent());
}

void NightFlightScreen::SetRopeLength(float length) {
    // A length of 0 switches the rope off. Both the start of a scene and the end of the retraction
    // rely on this.
    rope_->SetActive(length > 0);
    rope_->SetSize({rope_->LocalRect().width, length / ScaleOverField});
}

Routine NightFlightScreen::FlyIntoSky() {
    Open();
    ShowHelicopter(InTheSky);
    passenger_->ShowPlayer();
    // Set before the first wait, so the screen goes from the black of FadeToBlack to this scene
    // without a bright frame.
    blackScreen_->color.a = 1;
    Tween::Fade(blackScreen_->object, 0, FadeSeconds);
    Sounds::PlayLoop(SoundName::HelicopterMove);
    helicopter_->SetAnchoredPosition(EntryPosition);
    Tween::MoveAnchored(helicopter_, HoverPosition, FlySeconds).SetEase(Ease::OutQuad);
    co_await Seconds(FlySeconds);
    Sounds::PlayLoop(SoundName::HelicopterIdle);
}

Routine NightFlightScreen::FlyOutOfSky() {
    Sounds::PlayLoop(SoundName::HelicopterMove);
    Tween::MoveAnchored(helicopter_, ExitPosition, FlySeconds).SetEase(Ease::InQuad);
    // Leaves exactly the length of the fade, so that the flight and the fade end together after
    // 2.2 seconds.
    co_await Seconds(FlySeconds - FadeSeconds);
    Tween::Fade(blackScreen_->object, 1, FadeSeconds);
    co_await Seconds(FadeSeconds);
    Sounds::StopLoop();
}

Routine NightFlightScreen::ArriveAndDropRope(Vec2 position, float ropeLength) {
    Sounds::PlayLoop(SoundName::HelicopterIdle);
    // Starts 18 to the left of the hover position and 11 above it, in field units.
    helicopter_->SetAnchoredPosition(FieldToCanvas(position + ApproachOffset));
    Tween::MoveAnchored(helicopter_, FieldToCanvas(position), ArriveSeconds).SetEase(Ease::OutCubic);
    co_await Seconds(ArriveSeconds);

    Sounds::PlayEffect(SoundName::RopeDrop);
    // The length is captured by value, so the animation doesn't depend on this routine's frame.
    // The bounce makes the rope spring back before it settles at full length.
    Tween::Run(rope_, RopeSeconds, [this, ropeLength](float progress) {
        SetRopeLength(progress * ropeLength);
    }).SetEase(Ease::OutBounce);
    co_await Seconds(RopeSeconds);
}

Routine NightFlightScreen::LowerHero() {
    const Hero& hero = BattleManager::CurrentBattle().hero;
    const Vec2 landing = hero.Position().XY();
    HeroActor actor;
    // 6.4 - 1.5 = 4.9 above the landing spot, where the cabin covers him when the slide begins.
    const Vec2 cabin = landing + Vec2{0, HoverHeight - CabinFloorDepth};
    actor.MoveTo(landing + Vec2{0, PickUpHeight});  // Hides him until the rope hangs down.
    ShowHelicopter(OverField);
    Sounds::PauseMusic();
    Tween::Fade(blackScreen_->object, 0, FadeSeconds);
    // Worked out once and used for the departure too, so that the helicopter leaves from the place
    // where it hovered.
    const Vec2 hoverPosition = HoverPositionOver(landing);
    co_await ArriveAndDropRope(hoverPosition, RopeLengthToGround);

    Sounds::PlayEffect(SoundName::RopeDown);
    actor.Play("rope");
    actor.Glide(cabin, landing, SlideSeconds).SetEase(Ease::OutCirc);
    co_await Seconds(SlideSeconds);

    actor.Play("idle");
    // Not awaited by itself: the rope is gone after 0.25 seconds, while the helicopter is still
    // leaving.
    Tween::Run(rope_, RopeRetractSeconds,
               [this](float progress) { SetRopeLength((1 - progress) * RopeLengthToGround); });
    Tween::MoveAnchored(helicopter_, FieldToCanvas(hoverPosition + DepartureOffset), DepartSeconds)
        .SetEase(Ease::InQuad);
    co_await Seconds(DepartSeconds);

    helicopter_->SetActive(false);
    Sounds::StopLoop();
    Sounds::PlayEffect(SoundName::SignalFlare);
    flare_->object->SetAnchoredPosition(FieldToCanvas(landing));
    flare_->Play();
    // Closing too early would cut the flare short, because Closed stops it.
    co_await Seconds(FlareSeconds);
    ForceClose();
}

Routine NightFlightScreen::PickUpHero() {
    const Vec2 position = BattleManager::CurrentBattle().hero.Position().XY();
    // Lives in the routine's frame, so it lasts through all the waits below.
    HeroActor actor;
    Open();
    ShowHelicopter(OverField);
    // The black screen keeps its last opacity, and this scene has no fade that would clear it.
    blackScreen_->color.a = 0;
    co_await ArriveAndDropRope(HoverPositionOver(position), RopeLengthToHero);

    actor.Play("rope");
    const Vec2 up{0, PickUpHeight};
    actor.Glide(position, position + up, SlideSeconds).SetEase(Ease::InQuad);
    // Hero and helicopter rise by the same 16 with equal time and easing, so the distance between
    // them stays constant.
    Tween::MoveAnchored(helicopter_, FieldToCanvas(HoverPositionOver(position + up)), SlideSeconds)
        .SetEase(Ease::InQuad);
    co_await Seconds(SlideSeconds);
    ForceClose();
}

void NightFlightScreen::Closed() {
    Sounds::StopLoop();
    // The sky animation loops, so it wouldn't end by itself after the screen closes.
    skyTween_.Kill();
    flare_->Stop();
    stars_->SetSprite(SpriteRef());
}
