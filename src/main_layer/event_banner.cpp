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

constexpr float Stays = 4, Slides = 0.3f;  // Seconds.

// Returns whether the player can open the screen of a banner. Otherwise it isn't advertised.
bool LeadsSomewhere(eMoveType jump) {
    const GameScreen* screen = Screens::Target(jump);
    return screen && screen->LockedText({.jump = jump}).empty();
}

std::vector<const dBanner*> BannersOfToday() {
    std::vector<const dBanner*> banners;
    for (int i = 0; i < DataHandler::GetBannerCount(); ++i)
        if (const dBanner* banner = DataHandler::GetShownBanner(i);
            banner && LeadsSomewhere(banner->moveType) && Assets::GetLocalizedBanner(banner->path))
            banners.push_back(banner);
    return banners;
}

void Place(Image& image, const dBanner* banner, float x) {
    Tween::KillAll(image.object);
    if (banner) image.SetSprite(Assets::GetLocalizedBanner(banner->path));
    image.object->SetAnchored({x, 0});
    image.object->SetActive(banner != nullptr);
}

}  // namespace

void EventBanner::Bind(Binder& bind) {
    bind.Part("[0]", shown_);
    bind.Part("[1]", coming_);
    bind.On("Tap", this, &EventBanner::Tap);
}

const dBanner* EventBanner::Present() const {
    const auto banners = BannersOfToday();
    return size_t(index_) < banners.size() ? banners[index_] : nullptr;
}

void EventBanner::Restart() {
    index_ = 0;
    Rest();
}

void EventBanner::Rest() {
    sliding_ = false;
    Place(*shown_, Present(), 0);
    Place(*coming_, nullptr, 0);
    CancelDelay(next_);
    next_ = Delay(Stays, [this] { Slide(); });
}

void EventBanner::Slide() {
    ++index_;
    if (size_t(index_) >= BannersOfToday().size()) index_ = 0;
    sliding_ = true;
    const float width = object->LocalRect().width;
    Place(*coming_, Present(), width);
    Tween::Anchored(shown_->object, {-width, 0}, Slides);
    Tween::Anchored(coming_->object, {}, Slides);
    next_ = Delay(Slides + 0.05, [this] { Rest(); });
}

void EventBanner::Tap() {
    if (const dBanner* banner = Present(); banner && !sliding_) Router::JumpOrExplain(banner->moveType);
}
