#include "combat/fighters/figure.h"

#include "engine/scene/ease.h"
#include "engine/skeleton/skeleton_view.h"

namespace {

// In the order of Activity and of ClipEvent.
constexpr std::string_view ClipNames[] = {"idle", "move",    "attack",   "damage",
                                          "die",  "warp_in", "warp_out", "rush"};
constexpr std::string_view EventNames[] = {"AttackDamage", "CheckAttackState", "CheckDamageState",
                                           "CheckPInState", "CheckPOutState"};

constexpr float FlashSeconds = 0.2f;
constexpr float ShadowFade = 4;  // The shadow of a fighter who warps away fades first.
// A fighter who is hit flashes in bright light with a touch of red, whatever his own colors are.
constexpr Color FlashColor{1, 0.75f, 0.75f, 1}, FlashGlow{1, 0.5f, 0.45f, 1};
constexpr float BlanchSeconds = 0.06f;
constexpr Color BlanchGlow{1, 1, 1, 4};
constexpr Color ChillColor{0.75f, 0.9f, 1, 1}, ChillGlow{0.1f, 0.6f, 1, 0.45f};

}  // namespace

void Figure::Attach(Object& body, SkeletonView& skeleton, SpriteView& shadow) {
    body_ = &body;
    skeleton_ = &skeleton;
    shadow_ = &shadow;
    skeleton.onEvent = [this](int event) {
        const auto found = std::ranges::find(events_, event);
        if (found != events_.end()) onEvent(ClipEvent(found - events_.begin()));
    };
    skeleton.onClipEnd = [this](int clip) {
        if (clip == gesture_) Begin(Activity::Idle);
    };
    Learn();
}

void Figure::Wear(const SkeletonRef& data) {
    if (!data || data == skeleton_->Data()) return;
    skeleton_->SetData(data);
    Learn();
    Begin(activity_ == Activity::Die ? Activity::Die : Activity::Idle);
}

void Figure::Learn() {
    const SkeletonData* data = skeleton_->Data().get();
    for (size_t i = 0; i < Activities; ++i) clips_[i] = data ? data->FindClip(ClipNames[i]) : -1;
    for (size_t i = 0; i < Events; ++i) events_[i] = data ? data->FindEvent(EventNames[i]) : -1;
}

void Figure::Resize(float size) {
    skeleton_->object->SetScale(size);
    shadow_->object->SetScale(shadow_->object->Scale() * size);
}

void Figure::Do(Activity activity) {
    if (activity != activity_ || activity == Activity::Attack) Begin(activity);
}

void Figure::Begin(Activity activity) {
    gesture_ = -1;
    activity_ = activity;
    skeleton_->timeScale = activity == Activity::Attack ? attackSpeed : 1;
    skeleton_->Play(clips_[size_t(activity)], activity == Activity::Idle || activity == Activity::Move);
}

void Figure::PlayClip(std::string_view name, bool loop) {
    skeleton_->timeScale = 1;
    skeleton_->Play(name, loop);
}

void Figure::Gesture(std::string_view name) {
    Begin(Activity::Idle);
    gesture_ = skeleton_->Data() ? skeleton_->Data()->FindClip(name) : -1;
    if (gesture_ >= 0) skeleton_->Play(gesture_, false);
}

void Figure::Face(bool facesRight) {
    if (right_ == facesRight) return;
    right_ = facesRight;
    Scale();
}

void Figure::FaceTowards(float dx) {
    if (dx != 0) Face(dx > 0);
}

void Figure::Appear(float growSeconds) {
    flash_.Stop();
    blanch_.Stop();
    chilled_ = false;
    SetAlpha(1);
    growing_.Start(growSeconds);
    Scale();
}

void Figure::Flash() {
    if (flash_.Running()) return;
    flash_.Start(FlashSeconds);
    Tint();
}

void Figure::Blanch() {
    flash_.Stop();
    blanch_.Start(BlanchSeconds);
    Tint();
}

void Figure::SetAlpha(float alpha) {
    shadow_->color.a = alpha_ = alpha;
    Tint();
}

void Figure::SetChilled(bool chilled) {
    chilled_ = chilled;
    Tint();
}

void Figure::Step(float dt) {
    if (growing_.Running()) {
        growing_.Step(dt);
        Scale();
    }
    if (flash_.Step(dt)) Tint();
    if (blanch_.Step(dt)) Tint();
    if (activity_ == Activity::WarpOut) shadow_->color.a = std::max(shadow_->color.a - ShadowFade * dt, 0.f);
}

void Figure::Scale() {
    const float size = FighterScale * Lerp(0.01f, 1, Eased(Ease::OutQuad, growing_.Part()));
    body_->SetScale({right_ ? size : -size, size});
}

void Figure::Tint() {
    const Color color = flash_.Running() ? FlashColor : chilled_ ? ChillColor : Color::White();
    skeleton_->color = color.WithAlpha(alpha_);
    skeleton_->glow = blanch_.Running()  ? BlanchGlow
                      : flash_.Running() ? FlashGlow
                      : chilled_         ? ChillGlow
                                         : Color::Clear();
}
