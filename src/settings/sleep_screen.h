#pragma once

#include "assets/mixer.h"
#include "engine/base/big_int.h"
#include "engine/base/hold.h"
#include "session/services/frame_rate.h"
#include "ui/screens/game_screen.h"

class Group;
class Label;
class SkeletonView;
class Slider;

// Saves power during hours of idle play. The fight continues, but it is hidden, muted and runs at few frames
// a second. A dark screen shows what the player has gained. The slider, a key or a mouse click ends it.
class SleepScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    void Frame() override;
    void EveryIdleSecond() override;
    void EverySecond() override;

protected:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    bool ConfirmClose() override { return false; }  // WakeUp closes the screen.

private:
    // What the player had at a point in time.
    struct Totals {
        BigInt gold;  // All gold that was ever gained.
        int level = 0, killedMonsters = 0;
        double seconds = 0;  // Seconds of real time.

        static Totals Now();
    };

    void Draw();
    void SetBrightness(float brightness);
    void OnSliderPressed();
    void OnSliderMoved(float fraction);
    void OnSliderReleased();
    Routine WakeUp();

    Label *time_ = nullptr, *stage_ = nullptr, *gold_ = nullptr, *levels_ = nullptr, *monsters_ = nullptr;
    Slider *battery_ = nullptr, *slider_ = nullptr;
    Label* batteryText_ = nullptr;
    Group* dimmedGroup_ = nullptr;  // Brightens while the slider is moved.
    SkeletonView* heroFigure_ = nullptr;

    Totals initialTotals_;
    Hold battleHidden_;
    Hold mute_;
    Hold lowestFrameRate_;  // Empty while a finger is on the slider.
    bool asleep_ = false, sliderHeld_ = false;
};
