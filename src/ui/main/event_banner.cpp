/*
 * Runs a cycle of delayed calls over two images. SetMainBanner puts the first banner on image 0
 * and plans a change; ChangeMainBanner slides the next one in on image 1; ChangeMainBannerComp
 * moves it to image 0 and plans the next change. The list is built anew at each step, so only the
 * index is kept between them.
 */
#include "ui/main/event_banner.h"

#include "assets/assets.h"
#include "data/store/events.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/main/game_ui_mgr.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(EventBanner)

namespace {

constexpr Vec2 LeftOut{-184, 0}, RightOut{184, 0};
constexpr float Stays = 4, Slides = 0.3f;

std::vector<const dBanner*> BannersOfToday() {
    std::vector<const dBanner*> banners;
    for (int i = 0; i < DataHandler::GetBannerCount(); ++i)
        if (const dBanner* banner = DataHandler::GetShownBanner(i);
            banner && Screens::Target(banner->moveType))
            banners.push_back(banner);
    return banners;
}

void Show(Image* image, const dBanner* banner, Vec2 place) {
    image->SetSprite(Assets::GetLocalizedBanner(banner ? banner->path : ""));
    image->object->SetAnchored(place);
    image->object->SetActive(true);
}

}  // namespace

void EventBanner::Bind(Binder& bind) {
    bind.Part("[0]", imgBanner0);
    bind.Part("[1]", imgBanner1);
    bind.On("BtnMainBanner", this, &EventBanner::BtnMainBanner);
}

const dBanner* EventBanner::Current() const {
    const auto banners = BannersOfToday();
    return iBanner < 0 || iBanner >= static_cast<int>(banners.size()) ? nullptr : banners[size_t(iBanner)];
}

void EventBanner::SetMainBanner() {
    CancelDelay(retry_);
    if (bBannerMoving) {
        // The 0.4 seconds outlast the slide, which is over after 0.35, so the retry finds the
        // banner at rest.
        retry_ = Delay(0.4, [this] { SetMainBanner(); });
    } else if (BannersOfToday().empty()) {
        iBanner = -1;
        imgBanner0->object->SetActive(false);
        imgBanner1->object->SetActive(false);
        CancelDelay(change_);
        retry_ = Delay(Stays, [this] { SetMainBanner(); });
    } else if (change_) {
        // Until that change Current answers null, because -1 is no place in the list.
        iBanner = -1;  // the next change begins with the first one
    } else {
        iBanner = 0;
        Show(imgBanner0, Current(), {});
        imgBanner1->object->SetActive(false);
        change_ = Delay(Stays, [this] { ChangeMainBanner(); });
    }
}

void EventBanner::ChangeMainBanner() {
    bBannerMoving = true;
    // With 3 banners index 2 becomes 3 and then 0. The same test catches a list that has become
    // shorter since the last change.
    if (++iBanner >= static_cast<int>(BannersOfToday().size())) iBanner = 0;
    Show(imgBanner1, Current(), RightOut);
    Tween::Anchored(imgBanner0->object, LeftOut, Slides);
    Tween::Anchored(imgBanner1->object, {}, Slides);
    change_ = Delay(Slides + 0.05, [this] { ChangeMainBannerComp(); });
}

void EventBanner::ChangeMainBannerComp() {
    // Image 0 takes over the banner in the middle before image 1 is hidden, so the picture stays
    // and the next slide starts from the same places.
    Show(imgBanner0, Current(), {});
    imgBanner1->object->SetActive(false);
    bBannerMoving = false;
    change_ = Delay(Stays, [this] { ChangeMainBanner(); });
}

void EventBanner::BtnMainBanner() {
    if (!bBannerMoving) GameUIMgr::current->OpenBanner(Current());
}
