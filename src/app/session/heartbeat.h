#pragma once

#include "data/store/changes.h"
#include "engine/scene/component.h"

class SaveService;

// Counts real seconds, moves the server's clock on and does what is due every second, minute and five minutes
// of play, and at a new day. It rests while the game is in the background.
class Heartbeat : public Component {
public:
    explicit Heartbeat(SaveService& saving) : saving_(saving) {}

    bool playing = false;        // the player stands in the game scene
    bool advertisement = false;  // one is shown: play rests
    int secondsUntouched = 0;

    void NewDay();
    Routine UpdateCheck();
    float Tick() const { return tick_; }

    void Created() override;
    void Frame() override;
    void Paused(bool paused) override;

private:
    bool AtPlay() const { return playing && !advertisement; }
    void Pass(int seconds);
    void OneSecond();
    void OneMinute();
    void FiveMinutes();

    SaveService& saving_;
    float tick_ = 0;  // seconds that aren't a whole one yet
    int minute_ = 0;
    bool paused_ = false;
    int resuming_ = 0;              // the delayed call
    bool updateAnnounced_ = false;  // then the notice is looked at every minute
    Listening notice_;
    int checking_ = 0;  // busy counter of that look
};
