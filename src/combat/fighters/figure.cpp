/*
 * Shows what a fighter does through its clip, scale and colors. Attach must run first, since it
 * stores the skeleton and shadow that the other methods use. Activities are turned into clip
 * indices, and the skeleton's callbacks turn event indices back into ClipEvents for the owner.
 * Facing, growth, flashes and chill are only stored as state, and UpdateScale and UpdateColors
 * work out the look from all of it, so effects that overlap can end in any order.
 */
#include "combat/fighters/figure.h"

#include "engine/scene/ease.h"
#include "engine/skeleton/skeleton_view.h"

namespace {

// The names of clips and events in the figures' files, in the order of Activity and of ClipEvent.
constexpr std::string_view ClipNames[] = {"idle", "move",    "attack",   "damage",
                                          "die",  "warp_in", "warp_out", "rush"};
constexpr std::string_view EventNames[] = {"AttackDamage", "CheckAttackState", "CheckDamageState",
                                           "CheckPInState", "CheckPOutState"};

constexpr float FlashSeconds = 0.2f;
constexpr float ShadowFadePerSecond = 4;  // The shadow of a fighter who warps away fades first.
// A fighter who is hit flashes in bright light with a touch of red, whatever his own colors are.
constexpr Color FlashColor{1, 0.75f, 0.75f, 1}, FlashGlow{1, 0.5f, 0.45f, 1};
constexpr float WhiteFlashSeconds = 0.06f;
constexpr Color WhiteFlashGlow{1, 1, 1, 4};  // The high alpha turns the whole figure white.
constexpr Color ChillColor{0.75f, 0.9f, 1, 1}, ChillGlow{0.1f, 0.6f, 1, 0.45f};

}  // namespace

void Figure::Attach(Object& body, SkeletonView& skeleton, SpriteView& shadow) {
    body_ = &body;
    skeleton_ = &skeleton;
    shadow_ = &shadow;
    // Both callbacks hold this figure's address, so it must not move or end while the skeleton can
    // still call them.
    skeleton.onEvent = [this](int event) {
        // The position in the list is the ClipEvent itself: index 2 is HitReactionEnds. Events
        // that aren't in the list are dropped.
        const auto found = std::ranges::find(eventIndices_, event);
        if (found != eventIndices_.end()) onEvent(ClipEvent(found - eventIndices_.begin()));
    };
    skeleton.onClipEnd = [this](int clip) {
        // Only a gesture returns to idling here. StartActivity resets gestureClip_, so a gesture
        // that was cut short has no such effect later.
        if (clip == gestureClip_) StartActivity(Activity::Idle);
    };
    FindClipsAndEvents();
}

void Figure::Wear(const std::shared_ptr<const SkeletonData>& data) {
    if (!data || data == skeleton_->Data()) return;
    skeleton_->SetData(data);
    // Indices are valid for one skeleton's data only, so they must be found again before
    // StartActivity plays a clip by its index.
    FindClipsAndEvents();
    StartActivity(Activity::Idle);
}

void Figure::FindClipsAndEvents() {
    const SkeletonData* data = skeleton_->Data().get();
    for (size_t i = 0; i < ActivityCount; ++i) clipIndices_[i] = data ? data->FindClip(ClipNames[i]) : -1;
    for (size_t i = 0; i < EventCount; ++i) eventIndices_[i] = data ? data->FindEvent(EventNames[i]) : -1;
}

void Figure::Resize(float size) {
    skeleton_->object->SetScale(size);
    // The shadow's scale builds on its present one, so a second call with 0.5 would leave it at a
    // quarter while the skeleton stays at a half.
    shadow_->object->SetScale(shadow_->object->Scale() * size);
}

void Figure::SetActivity(Activity activity) {
    if (activity != activity_ || activity == Activity::Attack) StartActivity(activity);
}

void Figure::StartActivity(Activity activity) {
    gestureClip_ = -1;
    activity_ = activity;
    skeleton_->timeScale = activity == Activity::Attack ? attackSpeed : 1;
    skeleton_->Play(clipIndices_[size_t(activity)], activity == Activity::Idle || activity == Activity::Move);
}

void Figure::PlayClip(std::string_view name, bool loop) {
    skeleton_->timeScale = 1;
    skeleton_->Play(name, loop);
}

void Figure::PlayGesture(std::string_view name) {
    // Idling comes first: it clears gestureClip_, and it is what remains if the skeleton lacks the
    // gesture's clip.
    StartActivity(Activity::Idle);
    gestureClip_ = skeleton_->Data() ? skeleton_->Data()->FindClip(name) : -1;
    if (gestureClip_ >= 0) skeleton_->Play(gestureClip_, false);
}

void Figure::Face(bool facesRight) {
    if (facesRight_ == facesRight) return;
    facesRight_ = facesRight;
    UpdateScale();
}

void Figure::FaceTowards(float dx) {
    if (dx != 0) Face(dx > 0);
}

void Figure::Appear(float growSeconds) {
    flash_.Stop();
    whiteFlash_.Stop();
    chilled_ = false;
    SetAlpha(1);
    growing_.Start(growSeconds);
    UpdateScale();
}

void Figure::Flash() {
    if (flash_.IsRunning()) return;
    flash_.Start(FlashSeconds);
    UpdateColors();
}

void Figure::FlashWhite() {
    flash_.Stop();
    whiteFlash_.Start(WhiteFlashSeconds);
    UpdateColors();
}

void Figure::SetAlpha(float alpha) {
    shadow_->color.a = alpha_ = alpha;
    UpdateColors();
}

void Figure::SetChilled(bool chilled) {
    chilled_ = chilled;
    UpdateColors();
}

void Figure::Step(float dt) {
    if (growing_.IsRunning()) {
        growing_.Step(dt);
        // This also runs in the step that ends the timer, so the figure reaches its full size.
        UpdateScale();
    }
    if (flash_.Step(dt)) UpdateColors();
    if (whiteFlash_.Step(dt)) UpdateColors();
    // Only the shadow's own alpha falls, from 1 to 0 in a quarter of a second. alpha_ stays, and
    // the next SetAlpha makes the shadow visible again.
    if (activity_ == Activity::WarpOut)
        shadow_->color.a = std::max(shadow_->color.a - ShadowFadePerSecond * dt, 0.f);
}

void Figure::UpdateScale() {
    // Growth runs from 0.0075 to 0.75. Halfway through, the ease gives 0.75, which makes the size
    // about 0.56.
    const float size = FighterScale * Lerp(0.01f, 1, ApplyEase(Ease::OutQuad, growing_.Progress()));
    body_->SetScale({facesRight_ ? size : -size, size});
}

void Figure::UpdateColors() {
    const Color color = flash_.IsRunning() ? FlashColor : chilled_ ? ChillColor : Color::White();
    skeleton_->color = color.WithAlpha(alpha_);
    // The white flash outranks the red one, and that outranks the chill, which shows again once
    // the flashes are over.
    skeleton_->glow = whiteFlash_.IsRunning() ? WhiteFlashGlow
                      : flash_.IsRunning()    ? FlashGlow
                      : chilled_              ? ChillGlow
                                              : Color::Transparent();
}
