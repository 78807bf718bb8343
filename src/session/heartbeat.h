#pragma once

#include "engine/base/date_time.h"
#include "store/changes.h"
#include "ui/kit/singleton.h"

// Does what is due every second, minute and five minutes of play, and at a new day. It rests while the game
// is in the background.
class Heartbeat : public Singleton<Heartbeat> {
public:
    static void SetPlaying(bool playing);  // the player stands in the game scene
    static bool Playing();
    static void StayAwake();  // the player is watching something: as if he had touched the screen

    void Created() override;
    void Frame() override;
    void LateFrame() override;
    void Paused(bool paused) override;

private:
    void Pass(int seconds);
    void OneSecond();
    void OneMinute();
    void FiveMinutes();
    void LookForNewDay();
    Routine FetchRefills();
    Routine UpdateCheck();

    bool playing_ = false;
    int secondsUntouched_ = 0;
    DateTime beat_;            // the last whole second, on the steady clock
    bool checking_ = false;    // whether an update is announced
    bool refillsDue_ = false;  // the server hasn't told yet what the new day gave
    int minute_ = 0;
    bool paused_ = false;
    int resuming_ = 0;              // the delayed call that ends the pause
    bool updateAnnounced_ = false;  // then the notice is looked at every minute
    ListenerGuard notice_;
};
