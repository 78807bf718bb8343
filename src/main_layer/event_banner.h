#pragma once

#include "engine/scene/component.h"
#include "ui/kit/play_listener.h"

class Image;
struct dBanner;

// Shows the banners of the day one after the other; a tap opens what the present one is about. Banners whose
// screen or picture isn't there are left out.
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
    int next_ = 0;  // the delayed call
};
