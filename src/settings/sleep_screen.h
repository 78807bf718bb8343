#pragma once

#include "assets/mixer.h"
#include "engine/base/hold.h"
#include "session/services/frame_rate.h"
#include "ui/screens/game_screen.h"

class Group;
class Label;
class SkeletonView;
class Slider;

// Saves power during hours of idle play. The fight continues, but it is hidden, muted and runs at few frames
// a second. Only the slider ends it.
class SleepScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    void EveryIdleSecond() override;
    void EverySecond() override;

protected:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    bool ConfirmClose() override { return false; }  // WakeUp closes the screen.

private:
    void Draw();
    void SetBrightness(float brightness);
    void OnSliderPressed();
    void OnSliderMoved(float fraction);
    void OnSliderReleased();
    Routine WakeUp();

    Label *time_ = nullptr, *stage_ = nullptr;
    Slider *battery_ = nullptr, *slider_ = nullptr;
    Label* batteryText_ = nullptr;
    Group* dimmedGroup_ = nullptr;  // Brightens while the slider is moved.
    SkeletonView* heroFigure_ = nullptr;

    double openedAt_ = 0;  // In real seconds.
    Hold battleHidden_;
    Hold mute_;
    Hold lowestFrameRate_;  // Empty while a finger is on the slider.
    bool asleep_ = false, sliderHeld_ = false;
};
