#pragma once

#include "data/store/changes.h"
#include "ui/kit/lasting.h"

// Counts real seconds, moves the server's clock on and does what is due every second, minute and five minutes
// of play, and at a new day. It rests while the game is in the background.
class Heartbeat : public Lasting<Heartbeat> {
public:
    static void SetPlaying(bool playing);  // the player stands in the game scene
    static bool Playing();
    static void StayAwake();  // the player is watching something: as if he had touched the screen

    void Created() override;
    void Frame() override;
    void Paused(bool paused) override;

private:
    void Pass(int seconds);
    void OneSecond();
    void OneMinute();
    void FiveMinutes();
    void NewDay();
    Routine UpdateCheck();

    bool playing_ = false;
    int secondsUntouched_ = 0;
    float tick_ = 0;  // seconds that aren't a whole one yet
    int minute_ = 0;
    bool paused_ = false;
    int resuming_ = 0;              // the delayed call
    bool updateAnnounced_ = false;  // then the notice is looked at every minute
    Listening notice_;
    int checking_ = 0;  // busy counter of that look
};
