/*
 * Shows one animated figure, which is either a hero dressed by a Dresser or a plain skeleton
 * chosen by key. Both ways lead through SetFigure, which drops the old dresser, loads the skeleton
 * and starts the resting clip. Gestures play once on top of that, and the end of a clip brings the
 * resting clip back. Draw measures the figure and fits it into the rectangle.
 */
#include "assets/looks/avatar.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "assets/looks/dresser.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(Avatar)

namespace {

constexpr float PointsPerUnit = 100;  // Layout points for each unit of a figure that isn't scaled.
constexpr float HopSeconds = 0.26f;
constexpr float HopHeight = 0.08f;  // A fraction of the figure's height.

}  // namespace

Avatar::Avatar() = default;
Avatar::~Avatar() = default;

void Avatar::Bind(Binder& bind) {
    std::string figure;
    bind.Value("figure", figure);
    bind.Value("clip", restingClip_);
    if (!figure.empty()) ShowFigure(figure);
}

void Avatar::Shown() {
    // The hero is only the default: a figure chosen earlier, by Bind or by a caller, stays.
    if (!hasFigure_) ShowPlayer();
    PlayRestingClip();
}

SkeletonView& Avatar::Figure() {
    if (figure_) return *figure_;
    // Two nested objects keep the movements apart: Draw places and scales the stand, while Hop
    // moves and stretches the figure on it.
    stand_ = object->AddChild("stand");
    figure_ = stand_->AddChild("figure")->Add<SkeletonView>();
    figure_->usesRealTime = true;
    figure_->onClipEnd = [this](int) { PlayRestingClip(); };
    return *figure_;
}

void Avatar::ShowPlayer() {
    SetHeroFigure().FollowPlayer();
}

void Avatar::Show(const HeroLooks& looks) {
    SetHeroFigure().Wear(looks);
}

void Avatar::ShowFigure(std::string key) {
    // A hero also has the key "hero", so the key alone can't tell whether the same plain figure is
    // already shown.
    if (hasFigure_ && !dresser_ && key == key_) return;
    SetFigure(std::move(key));
}

Dresser& Avatar::SetHeroFigure() {
    if (!dresser_) {
        // This must come first, because SetFigure destroys the dresser and the new one needs the
        // hero's skeleton in place.
        SetFigure("hero");
        dresser_ = std::make_unique<Dresser>(Figure());
    }
    return *dresser_;
}

void Avatar::SetFigure(std::string key) {
    hasFigure_ = true;
    // Dropping the dresser also cancels its pending loads, which would otherwise dress the next
    // figure.
    dresser_.reset();
    key_ = std::move(key);
    // An empty height makes the next Draw measure the new figure.
    bounds_ = {};
    Figure().SetData(key_.empty() ? nullptr : SkeletonData::Load(key_));
    PlayRestingClip();
}

void Avatar::Play(Gesture gesture) {
    if (!hasFigure_) ShowPlayer();
    const SkeletonRef& data = figure_->Data();
    if (!data || (gesture == Gesture::Enter && restingClip_ != StandingClip)) return;
    int clip = -1;
    switch (gesture) {
        case Gesture::Enter: clip = data->FindClip("warp_in"); break;
        case Gesture::Pose: clip = data->FindClip(dresser_ ? "ceremony" : "attack"); break;
        case Gesture::MaskSlip: clip = data->FindClip("mask_slip"); break;
        case Gesture::Hop: break;
    }
    // The clip is negative for Hop and for a gesture whose clip wasn't found, so such figures hop
    // instead.
    if (clip >= 0)
        figure_->Play(clip, false);
    else
        Hop();
}

// Hops without changing the clip, so that a held button can call it ten times a second.
void Avatar::Hop() {
    if (hop_.IsAlive()) return;
    hop_ = Tween::Run(figure_->object, HopSeconds, [this](float progress) {
        // The sine rises from 0 to 1 and falls back. Halfway, the figure is 8% of its height up,
        // 0.96 times as wide and 1.05 times as tall. The end is set to exactly 0, because the
        // rounded sine of pi isn't.
        const float lift = progress < 1 ? std::sin(progress * std::numbers::pi_v<float>) : 0;
        figure_->object->SetPosition(Vec2{0, lift * HopHeight * bounds_.height * PointsPerUnit});
        figure_->object->SetScale({1 - 0.04f * lift, 1 + 0.05f * lift});
        figure_->glow = {1, 0.95f, 0.7f, 0.5f * (1 - progress)};
    });
    hop_.SetEase(Ease::Linear).UseRealTime();
}

void Avatar::SetWalking(bool walking) {
    // Without this check, repeated calls would start the clip again each time.
    if (isWalking_ == walking) return;
    isWalking_ = walking;
    PlayRestingClip();
}

void Avatar::Face(bool right) {
    facesRight_ = right;
}

void Avatar::PlayRestingClip() {
    Figure().Play(isWalking_ ? std::string_view("move") : restingClip_, true);
}

// Places the figure, which is drawn next as a child. Only drawing does this, because measuring the figure
// needs its pictures, which a game without a window never loads.
void Avatar::Draw(Painter&) {
    if (!figure_ || !figure_->Data()) return;
    if (bounds_.height <= 0) bounds_ = figure_->Data()->Bounds();
    if (bounds_.height <= 0) return;
    const Rect area = object->LocalRect();
    // The tighter side decides: a figure of 2 by 4 units in an area of 300 by 340 gets min(150,
    // 85) = 85 points per unit, so the scale is 0.85.
    const float fit = std::min(area.width / bounds_.width, area.height / bounds_.height);
    const float scale = fit / PointsPerUnit;
    // Parts below the figure's origin raise it, so that its lowest point touches the lower edge.
    stand_->SetPosition(Vec2{area.Center().x, area.y - std::min(bounds_.y, 0.f) * fit});
    stand_->SetScale({facesRight_ ? scale : -scale, scale});
    figure_->color = color;
}
