#pragma once

#include "engine/scene/component.h"
#include "ui/kit/game_listener.h"

class Image;

// Shows today's banners one after the other. A tap opens the screen that the current one advertises.
class EventBanner : public Component, public GameListener {
public:
    void Bind(Binder& bind) override;
    void Prepare() override { Restart(); }
    void NewDay() override { Restart(); }

private:
    void Restart();
    void ShowCurrent();
    void Slide();
    void Tap();

    Image *shown_ = nullptr, *incoming_ = nullptr;
    int index_ = 0;
    bool sliding_ = false;
    int nextCall_ = 0;  // The delayed call that shows the next banner.
};
