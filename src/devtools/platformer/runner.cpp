/*
 * Moves a character by setting the velocity of a Box2D body and copying the body's position back
 * to the object. Each frame handles the keys, jump, lift and wall in that order, then picks the
 * clip from the resulting flags. PhysicsStep looks for the ground and decides whether he is
 * airborne, which in turn allows or blocks the next jump. An attack starts with a click, but its
 * impulse comes only when the clip reaches its damage event.
 */
#include "devtools/platformer/runner.h"

#include "combat/directions.h"
#include "devtools/platformer/platform_world.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Runner)

namespace {

constexpr Vec2 Size{0.5f, 1};
constexpr float WallJumpSeconds = 0.3f;  // The running keys and clicks are ignored for at most this time.
// The center of a standing character is about 0.52 above the ground, which is within the landing
// distance. Ground between 0.6 and 0.8 away changes nothing: he neither lands nor becomes
// airborne.
constexpr float GroundSearchDistance = 0.8f, LandingDistance = 0.6f;
constexpr float WallJumpUpwardFraction = 0.9f;
constexpr float MinAimLength = 1e-5f;

}  // namespace

void Runner::Bind(Binder& bind) {
    bind.Value("speed", runSpeed_);
    bind.Value("power", dashPower_);
    bind.Value("stands", staysInPlace_);
    bind.Value("jumpSpeed", jumpSpeed_);
    bind.Value("fallMultiplier", fallMultiplier_);
    bind.Value("jumpTime", jumpTime_);
    bind.Value("jumpMultiplier", jumpMultiplier_);
    bind.Value("wallReach", wallReach_);
    bind.Value("slidingSpeed", wallSpeedFactor_);
    bind.Value("wallJumpSpeed", wallJumpSpeed_);
    bind.Part("figure", figure_);
    bind.Part("jumpDust", jumpDust_);
    bind.Part("wallDust", wallDust_);
    bind.Part("landingDust", landingDust_);
    bind.Part("slash", slash_);
}

void Runner::Created() {
    world_ = object->GetInParents<PlatformWorld>();
    // Without a world there is no body, and the frame code uses the body unchecked.
    if (!world_) return SetEnabled(false);
    body_ = &world_->AddBody(object->WorldPosition().XY(), Size);
    figure_->onEvent = [this](int event) {
        if (figure_->Data()->EventName(event) == "AttackDamage") Slash();
    };
    figure_->onClipEnd = [this](int) { isAttacking_ = false; };
}

Vec2 Runner::Velocity() const {
    return {body_->GetLinearVelocity().x, body_->GetLinearVelocity().y};
}

void Runner::SetVelocity(Vec2 velocity) {
    body_->SetLinearVelocity({velocity.x, velocity.y});
    // Box2D puts resting bodies to sleep and doesn't move them until they wake.
    body_->SetAwake(true);
}

void Runner::Face(bool right) {
    facesRight_ = right;
    mirrored_ = !right;
}

void Runner::Frame() {
    const float seconds = Time::Delta();
    // A running key still held towards the wall would otherwise overwrite the sideways speed of
    // the wall jump.
    if (!isWallJumping_) HandleKeys();
    // Comes before SlideOnWall, so that at a wall the velocity of the wall jump replaces the one
    // set here.
    Jump();
    ApplyLift(seconds);
    SlideOnWall();
    object->SetWorldPosition(Vec2{body_->GetPosition().x, body_->GetPosition().y});
    PlayClip();
}

void Runner::HandleKeys() {
    const bool left = Input::IsKeyDown('a') || Input::IsKeyDown(Input::ArrowLeft);
    const bool right = Input::IsKeyDown('d') || Input::IsKeyDown(Input::ArrowRight);
    // Both directions held together cancel out to 0.
    direction_ = int(right) - int(left);
    isRunning_ = direction_ != 0;
    if (isRunning_) Face(direction_ > 0);
    if (Input::HasTouchBegun()) isAttacking_ = true;
    // Without a key the sideways speed is left alone: friction stops him on the ground, and in the
    // air he keeps it.
    if (isRunning_ && !staysInPlace_) SetVelocity({float(direction_) * runSpeed_, Velocity().y});
    if (const Camera* camera = Camera::Main())
        aim_ = camera->ToWorld(Input::MousePosition()) - object->WorldPosition().XY();
}

void Runner::Jump() {
    if (!Input::IsKeyPressed('w') || isAirborne_) return;
    SetVelocity({Velocity().x, jumpSpeed_});
    isLifted_ = isAirborne_ = true;
    liftedSeconds_ = 0;
    if (!isOnWall_) SpawnEffect(*jumpDust_, {0, -0.14f});
}

void Runner::ApplyLift(float seconds) {
    const Vec2 up = -PlatformWorld::Gravity();
    // This is added to the world's own gravity, so with the default of 1.5 he falls with 2.5 times
    // gravity.
    if (Velocity().y < 0) SetVelocity(Velocity() - up * (fallMultiplier_ * seconds));
    if (Velocity().y > 0 && isLifted_) {
        liftedSeconds_ += seconds;
        if (liftedSeconds_ > jumpTime_) isLifted_ = false;
        // With the default of 0.6, only 0.4 of gravity slows the rise while the lift lasts, which
        // makes a long press jump higher.
        SetVelocity(Velocity() + up * (jumpMultiplier_ * seconds));
    }
    if (Input::IsKeyReleased('w')) isLifted_ = false;
}

void Runner::SlideOnWall() {
    const float ahead = facesRight_ ? 1 : -1;
    isOnWall_ = world_->DistanceToBlock(object->WorldPosition().XY(), {ahead * wallReach_, 0}).has_value();
    if (!isOnWall_) return;
    // Reaching a wall ends the wall jump early and gives the keys back. It must precede the key
    // check, which may start a new one.
    isWallJumping_ = false;
    // The factor compounds: at 0.85, ten frames without other forces leave about a fifth of the
    // speed. It slows a rise as well as a fall.
    SetVelocity({Velocity().x, Velocity().y * wallSpeedFactor_});
    if (!Input::IsKeyPressed('w')) return;
    isWallJumping_ = true;
    SpawnEffect(*wallDust_, {ahead * 0.6f, -0.32f}).SetMirrored(mirrored_);
    Delay(WallJumpSeconds, [this] { isWallJumping_ = false; });
    // With the default speed of 7 he leaves the wall at 7 sideways and 6.3 upwards.
    SetVelocity({-ahead * wallJumpSpeed_, WallJumpUpwardFraction * wallJumpSpeed_});
    // Turning round also turns the wall search, so the wall he just left no longer counts in the
    // next frame.
    Face(!facesRight_);
}

// Looks for the ground unless the character is rising. It also does so at a speed of 0, because the ground
// may have stopped him already.
void Runner::PhysicsStep() {
    if (Velocity().y > 0) return;
    const auto ground =
        world_->DistanceToBlock({body_->GetPosition().x, body_->GetPosition().y}, {0, -GroundSearchDistance});
    if (!ground) {
        // Also covers walking off an edge without a jump. On a wall the flag keeps its value.
        if (!isOnWall_) isAirborne_ = true;
    } else if (*ground < LandingDistance && isAirborne_) {
        isAirborne_ = false;
        SpawnEffect(*landingDust_, {-0.2152977f, -0.472f});
    }
}

void Runner::Slash() {
    // A mouse on the character gives no direction to normalize, and the slash then has no impulse.
    const Vec2 direction = aim_.Length() > MinAimLength ? aim_.Normalized() : Vec2{};
    body_->ApplyLinearImpulseToCenter({direction.x * dashPower_, direction.y * dashPower_}, true);
    SpawnEffect(*slash_, {}).SetRotation(DegreesOf(aim_));
    // Turns only the picture. `facesRight_` stays, so a slash doesn't change the side on which
    // walls are searched.
    mirrored_ = direction.x <= 0;
}

Object& Runner::SpawnEffect(const Particles& effect, Vec2 offset) const {
    // The copy becomes a sibling of the character, so it doesn't move along with him.
    Object& copy = *effect.object->Copy(object->Parent());
    copy.SetWorldPosition(object->WorldPosition() + Vec3(offset));
    copy.SetActive(true);
    return copy;
}

void Runner::PlayClip() {
    // The first true flag wins: an attack hides all other states, and a wall hides being airborne.
    const std::string_view clip = isAttacking_  ? "attack"
                                  : isOnWall_   ? "rope"
                                  : isAirborne_ ? "rush"
                                  : isRunning_  ? "move"
                                                : "idle";
    // Starting the clip in each frame would hold it at its beginning.
    if (clip_ != clip) {
        clip_ = clip;
        figure_->Play(clip, !isAttacking_);
    }
    const Vec2 scale = figure_->object->Scale();
    // The scale may already be negative from an earlier frame, so the sign is set from the
    // absolute value rather than flipped.
    figure_->object->SetScale({mirrored_ ? -std::abs(scale.x) : std::abs(scale.x), scale.y});
}
