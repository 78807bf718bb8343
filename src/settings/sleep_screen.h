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

// Power saving for hours of idle play: the fight goes on unseen and unheard, at few frames a second, behind a
// dark screen that tells what it has brought. The slider or any key ends it.
class SleepScreen : public GameScreen {
public:
    void Bind(Binder& bind) override;
    void Frame() override;
    void LeftAlone() override;
    void EverySecond() override;

protected:
    void Opened(const Opening& opening) override;
    void Closed() override;
    bool ConfirmClose() override { return false; }

private:
    // How far the player has come.
    struct Mark {
        BigInt gold;  // ever gained
        int level = 0, monsters = 0;
        double time = 0;

        static Mark Now();
    };

    void Draw();
    void Light(float share);
    void Grip();
    void Slide(float way);
    void LetGo();
    Routine WakeUp();

    Label *time_ = nullptr, *stage_ = nullptr, *gold_ = nullptr, *levels_ = nullptr, *monsters_ = nullptr;
    Slider *battery_ = nullptr, *slider_ = nullptr;
    Label* batteryText_ = nullptr;
    Group* shown_ = nullptr;  // brightens along the slider's way
    SkeletonView* sleeper_ = nullptr;

    Mark fellAsleep_;
    Hold battleHidden_;
    Hold mute_;
    Hold lowestFrameRate_;  // not while a finger is on the slider
    bool asleep_ = false, gripped_ = false;
};
