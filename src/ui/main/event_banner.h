#pragma once

#include "engine/scene/component.h"

class Image;
struct dBanner;

// Shows the banners of the day one after the other; a tap opens what the present one is about. Banners for
// screens that aren't there wait until they are.
class EventBanner : public Component {
public:
    void Bind(Binder& bind) override;
    void SetMainBanner();  // begins anew, with the banners that there are now
    const dBanner* Current() const;

private:
    void ChangeMainBanner();
    void ChangeMainBannerComp();
    void BtnMainBanner();

    Image *imgBanner0 = nullptr, *imgBanner1 = nullptr;  // the one that is shown, the one that slides in
    int iBanner = -1;
    bool bBannerMoving = false;
    int change_ = 0, retry_ = 0;  // delayed calls
};
