#include "main_layer/event_banner.h"

#include "assets/assets.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/events.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(EventBanner)

namespace {

constexpr float StaySeconds = 4, SlideSeconds = 0.3f;

// Returns whether the player can open the screen of a banner. Otherwise it isn't advertised.
bool CanOpen(eMoveType jump) {
    const GameScreen* screen = Screens::FindByJump(jump);
    return screen && screen->LockReason({.jump = jump}).empty();
}

std::vector<const dBanner*> TodaysBanners() {
    std::vector<const dBanner*> banners;
    for (int i = 0; i < DataHandler::GetBannerCount(); ++i)
        if (const dBanner* banner = DataHandler::GetShownBanner(i);
            banner && CanOpen(banner->moveType) && Assets::GetLocalizedBanner(banner->path))
            banners.push_back(banner);
    return banners;
}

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

const dBanner* EventBanner::CurrentBanner() const {
    const auto banners = TodaysBanners();
    return size_t(index_) < banners.size() ? banners[index_] : nullptr;
}

void EventBanner::Restart() {
    index_ = 0;
    ShowCurrent();
}

void EventBanner::ShowCurrent() {
    sliding_ = false;
    SetBanner(*shown_, CurrentBanner(), 0);
    SetBanner(*incoming_, nullptr, 0);
    CancelDelay(nextCall_);
    nextCall_ = Delay(StaySeconds, [this] { Slide(); });
}

void EventBanner::Slide() {
    ++index_;
    if (size_t(index_) >= TodaysBanners().size()) index_ = 0;
    sliding_ = true;
    const float width = object->LocalRect().width;
    SetBanner(*incoming_, CurrentBanner(), width);
    Tween::MoveAnchored(shown_->object, {-width, 0}, SlideSeconds);
    Tween::MoveAnchored(incoming_->object, {}, SlideSeconds);
    constexpr double margin = 0.05;  // Lets the slide end first.
    nextCall_ = Delay(SlideSeconds + margin, [this] { ShowCurrent(); });
}

void EventBanner::Tap() {
    if (const dBanner* banner = CurrentBanner(); banner && !sliding_) Router::JumpOrExplain(banner->moveType);
}
