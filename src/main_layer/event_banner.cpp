/*
 * Rotates the banners with two images: shown_ rests in view, and incoming_ slides in beside it.
 * ShowCurrent and Slide take turns by scheduling each other through nextCall_. After a slide,
 * shown_ takes over the banner at index_ and returns to x 0, and incoming_ is hidden.
 */
#include "main_layer/event_banner.h"

#include "assets/assets.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/events.h"
#include "ui/screens/router.h"

REGISTER_COMPONENT(EventBanner)

namespace {

constexpr float StaySeconds = 4, SlideSeconds = 0.3f;

// A null banner hides the image. Running tweens are ended first, or they would move the image away
// from x.
void SetBanner(Image& image, const dBanner* banner, float x) {
    Tween::KillAll(image.object);
    if (banner) image.SetSprite(Assets::GetLocalizedBanner(banner->path));
    image.object->SetAnchoredPosition({x, 0});
    image.object->SetActive(banner != nullptr);
}

}  // namespace

void EventBanner::Bind(Binder& bind) {
    bind.Part("[0]", shown_);
    bind.Part("[1]", incoming_);
    bind.On("Tap", this, &EventBanner::Tap);
}

void EventBanner::Restart() {
    index_ = 0;
    ShowCurrent();
}

void EventBanner::ShowCurrent() {
    sliding_ = false;
    SetBanner(*shown_, DataHandler::GetShownBanner(index_), 0);
    SetBanner(*incoming_, nullptr, 0);
    // Restart can interrupt a wait or a slide. Without this, two chains of calls would run side by
    // side.
    CancelDelay(nextCall_);
    nextCall_ = Delay(StaySeconds, [this] { Slide(); });
}

void EventBanner::Slide() {
    // This also gives 0 if there are no banners.
    if (++index_ >= DataHandler::GetBannerCount()) index_ = 0;
    sliding_ = true;
    const float width = object->LocalRect().width;
    SetBanner(*incoming_, DataHandler::GetShownBanner(index_), width);
    Tween::MoveAnchored(shown_->object, {-width, 0}, SlideSeconds);
    Tween::MoveAnchored(incoming_->object, {}, SlideSeconds);
    constexpr double margin = 0.05;  // Lets the slide end first.
    nextCall_ = Delay(SlideSeconds + margin, [this] { ShowCurrent(); });
}

void EventBanner::Tap() {
    const dBanner* banner = DataHandler::GetShownBanner(index_);
    // During a slide, index_ already means the incoming banner, so taps are ignored until it
    // rests.
    if (banner && !sliding_) Router::JumpOrExplain(banner->moveType);
}
