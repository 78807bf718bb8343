/*
 * Keeps a frame and a swinging hand on one button, found by a search and then followed frame by
 * frame. The search takes the current mission and the view on top, and looks in that view's screen
 * or, for view 0, in the main layer. LateFrame holds the result in target_ and calls MoveToTarget
 * only while that object is active.
 */
#include "liveops/guide/guide_pointer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll_view.h"
#include "liveops/guide/guide_targets.h"
#include "store/families/quests.h"
#include "ui/kit/view_changes.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

REGISTER_COMPONENT(GuidePointer)

namespace {

constexpr double SearchInterval = 0.5;  // Real seconds.
constexpr float FrameMargin = 8;
constexpr Vec2 Fingertip{-4, 40};  // From the middle of the hand's picture.
constexpr float HandDistance = 12, SwingDistance = 10, SwingsPerSecond = 1.4f;

const Object* FindScreen(int view) {
    for (const GameScreen* screen : Screens::All())
        if (screen->IsPresent() && screen->TopViewCode() == view) return screen->object;
    return nullptr;
}

Object* FindTarget(const Object& mainLayer) {
    const dMission* mission = DataHandler::GetCurrentMission();
    const int view = Views::TopCode();
    if (!mission || DataHandler::CheckMission()) return nullptr;
    if (view == 0 && Router::currentBattle() != eBattleType::Stage) return nullptr;
    const Object* screen = view == 0 ? &mainLayer : FindScreen(view);
    return screen ? FindGuideTarget(*mission, view, *screen) : nullptr;
}

bool IsScrolledAway(const Object& button) {
    const auto* list = button.GetInParents<ScrollView>();
    return list && !list->AllowsTouch(button.WorldRect().Center());
}

}  // namespace

void GuidePointer::Bind(Binder& bind) {
    bind.Part("pointer", pointer_);
    bind.Part("pointer/frame", frame_);
    bind.Part("pointer/hand", hand_);
}

void GuidePointer::LateFrame() {
    if (const double now = Time::RealSeconds();
        ViewChanges::Count() != viewChangeCount_ || now > lastSearchTime_ + SearchInterval) {
        viewChangeCount_ = ViewChanges::Count();
        lastSearchTime_ = now;
        target_ = FindTarget(*object->Parent());
    }
    // A target dropped here comes back only through the next search, so after scrolling back the
    // pointer can stay hidden for up to half a second.
    if (target_ && IsScrolledAway(*target_)) target_ = {};
    const bool shown = target_ && target_->IsActive();
    pointer_->SetActive(shown);
    if (shown) MoveToTarget();
}

// The fingertip lies beside the button's lower right corner, so that the hand hides neither the button's text
// nor what stands around it. At the edges of the screen the hand moves inward.
void GuidePointer::MoveToTarget() {
    const Rect area = target_->WorldRect();
    const Vec2 from = Canvas::FromScreen({area.x, area.y}, pointer_);
    const Vec2 to = Canvas::FromScreen({area.Right(), area.Top()}, pointer_);
    frame_->SetPosition((from + to) / 2);
    frame_->SetSize(to - from + Vec2{FrameMargin, FrameMargin} * 2);
    const auto phase = float(std::fmod(Time::RealSeconds() * SwingsPerSecond, 1.0));
    // Runs from 0 at phase 0 to 10 at phase 0.5 and back, so the swing has no jump where the phase
    // restarts.
    const float swing = SwingDistance * (1 - std::cos(phase * 2 * std::numbers::pi_v<float>)) / 2;
    const Vec2 hand = Vec2{to.x + HandDistance, from.y} - Fingertip;
    // How far the hand's middle can go from the layer's middle before its edge leaves the layer:
    // 300 for a layer 700 wide and a hand 100 wide. The lower limit starts SwingDistance higher,
    // so that the full swing downward still fits.
    const Vec2 room = (object->LocalRect().Size() - hand_->LocalRect().Size()) / 2;
    hand_->SetPosition(Vec2{std::min(hand.x, room.x), std::max(hand.y, SwingDistance - room.y) - swing});
}
