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
constexpr float DeafSeconds = 0.3f;  // Keys are ignored for so long.
constexpr float LookDown = 0.8f, Landed = 0.6f;
constexpr float WallJumpRise = 0.9f;
constexpr float NoAim = 1e-5f;

}  // namespace

void Runner::Bind(Binder& bind) {
    bind.Value("speed", speed_);
    bind.Value("power", power_);
    bind.Value("stands", stands_);
    bind.Value("jumpSpeed", jumpSpeed_);
    bind.Value("fallMultiplier", fallMultiplier_);
    bind.Value("jumpTime", jumpTime_);
    bind.Value("jumpMultiplier", jumpMultiplier_);
    bind.Value("wallReach", wallReach_);
    bind.Value("slidingSpeed", slidingSpeed_);
    bind.Value("wallJumpSpeed", wallJumpSpeed_);
    bind.Part("figure", figure_);
    bind.Part("jumpDust", jumpDust_);
    bind.Part("wallDust", wallDust_);
    bind.Part("landingDust", landingDust_);
    bind.Part("slash", slash_);
}

void Runner::Created() {
    world_ = object->GetAbove<PlatformWorld>();
    if (!world_) return SetEnabled(false);
    body_ = &world_->Add(object->WorldPosition().XY(), Size);
    figure_->onEvent = [this](int event) {
        if (figure_->Data()->EventName(event) == "AttackDamage") Slash();
    };
    figure_->onClipEnd = [this](int) { attacks_ = false; };
}

Vec2 Runner::Speed() const {
    return {body_->GetLinearVelocity().x, body_->GetLinearVelocity().y};
}

void Runner::SetSpeed(Vec2 speed) {
    body_->SetLinearVelocity({speed.x, speed.y});
    body_->SetAwake(true);
}

void Runner::Face(bool right) {
    right_ = right;
    mirrored_ = !right;
}

void Runner::Frame() {
    const float seconds = Time::Delta();
    if (!wallJump_) Steer();
    Jump();
    Fly(seconds);
    Cling();
    object->SetWorldPosition(Vec2{body_->GetPosition().x, body_->GetPosition().y});
    Show();
}

void Runner::Steer() {
    const bool left = Input::KeyDown('a') || Input::KeyDown(Input::ArrowLeft);
    const bool right = Input::KeyDown('d') || Input::KeyDown(Input::ArrowRight);
    heading_ = int(right) - int(left);
    run_ = heading_ != 0;
    if (run_) Face(heading_ > 0);
    if (Input::TouchBegan()) attacks_ = true;
    if (run_ && !stands_) SetSpeed({float(heading_) * speed_, Speed().y});
    if (const Camera* camera = Camera::Main())
        aim_ = camera->ToWorld(Input::MousePosition()) - object->WorldPosition().XY();
}

void Runner::Jump() {
    if (!Input::KeyPressed('w') || jump_) return;
    SetSpeed({Speed().x, jumpSpeed_});
    lifting_ = jump_ = true;
    lifted_ = 0;
    if (!wall_) Leave(*jumpDust_, {0, -0.14f});
}

void Runner::Fly(float seconds) {
    const Vec2 up = -PlatformWorld::Gravity();
    if (Speed().y < 0) SetSpeed(Speed() - up * (fallMultiplier_ * seconds));
    if (Speed().y > 0 && lifting_) {
        lifted_ += seconds;
        if (lifted_ > jumpTime_) lifting_ = false;
        SetSpeed(Speed() + up * (jumpMultiplier_ * seconds));
    }
    if (Input::KeyReleased('w')) lifting_ = false;
}

void Runner::Cling() {
    const float ahead = right_ ? 1 : -1;
    wall_ = world_->Look(object->WorldPosition().XY(), {ahead * wallReach_, 0}).has_value();
    if (!wall_) return;
    wallJump_ = false;
    SetSpeed({Speed().x, Speed().y * slidingSpeed_});
    if (!Input::KeyPressed('w')) return;
    wallJump_ = true;
    Leave(*wallDust_, {ahead * 0.6f, -0.32f}).SetTurned(mirrored_);
    Delay(DeafSeconds, [this] { wallJump_ = false; });
    SetSpeed({-ahead * wallJumpSpeed_, WallJumpRise * wallJumpSpeed_});
    Face(!right_);
}

// Looks for the ground only while the character isn't rising. The ground may have stopped him already.
void Runner::PhysicsStep() {
    if (Speed().y > 0) return;
    const auto ground = world_->Look({body_->GetPosition().x, body_->GetPosition().y}, {0, -LookDown});
    if (!ground) {
        if (!wall_) jump_ = true;
    } else if (*ground < Landed && jump_) {
        jump_ = false;
        Leave(*landingDust_, {-0.2152977f, -0.472f});
    }
}

void Runner::Slash() {
    const Vec2 direction = aim_.Length() > NoAim ? aim_.Normalized() : Vec2{};
    body_->ApplyLinearImpulseToCenter({direction.x * power_, direction.y * power_}, true);
    Leave(*slash_, {}).SetRotation(DegreesOf(aim_));
    mirrored_ = direction.x <= 0;
}

Object& Runner::Leave(const Particles& effect, Vec2 offset) const {
    Object& copy = *effect.object->Copy(object->Parent());
    copy.SetWorldPosition(object->WorldPosition() + Vec3(offset));
    copy.SetActive(true);
    return copy;
}

void Runner::Show() {
    const std::string_view clip = attacks_ ? "attack"
                                  : wall_  ? "rope"
                                  : jump_  ? "rush"
                                  : run_   ? "move"
                                           : "idle";
    if (clip_ != clip) {
        clip_ = clip;
        figure_->Play(clip, !attacks_);
    }
    const Vec2 scale = figure_->object->Scale();
    figure_->object->SetScale({mirrored_ ? -std::abs(scale.x) : std::abs(scale.x), scale.y});
}
