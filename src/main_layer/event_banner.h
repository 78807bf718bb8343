#pragma once

#include "engine/scene/component.h"
#include "ui/kit/play_listener.h"

class Image;
struct dBanner;

// Shows today's banners one after the other. A tap opens the screen that the current one advertises. Banners
// without a picture or a screen that the player can open are left out.
class EventBanner : public Component, public PlayListener {
public:
    void Bind(Binder& bind) override;
    void Prepare() override { Restart(); }
    void NewDay() override { Restart(); }

private:
    void Restart();
    void Rest();
    void Slide();
    void Tap();
    const dBanner* Present() const;

    Image *shown_ = nullptr, *coming_ = nullptr;
    int index_ = 0;
    bool sliding_ = false;
    int next_ = 0;  // The delayed call that shows the next banner.
};
