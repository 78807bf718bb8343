#pragma once

#include "engine/base/date_time.h"
#include "store/changes.h"
#include "ui/kit/singleton.h"

// Runs what is due every second, minute and five minutes of play, and when a new day begins. It pauses while
// the game is in the background.
class Heartbeat : public Singleton<Heartbeat> {
public:
    static void SetPlaying(bool playing);  // Playing begins in the game scene, after the title.
    static bool IsPlaying();
    // Counts as a touch of the screen, so that the sleep screen doesn't open while the player only watches.
    static void ResetIdleTime();

    void Created() override;
    void Frame() override;
    void LateFrame() override;
    void Paused(bool paused) override;

private:
    void Advance(int seconds);
    void OnSecond();
    void OnMinute();
    void OnFiveMinutes();
    void CheckForNewDay();
    Routine FetchRefills();
    Routine CheckForMaintenance();

    bool playing_ = false;
    int idleSeconds_ = 0;
    DateTime lastSecond_;  // The last second that was counted, on the steady clock.
    bool checkingForMaintenance_ = false;
    int secondsOfMinute_ = 0;
    bool paused_ = false;
    // The ids of delayed calls: one ends the pause, the other repeats FetchRefills after a failure.
    int resumeDelay_ = 0, refillsRetry_ = 0;
    bool maintenanceAnnounced_ = false;  // Then CheckForMaintenance runs every minute instead of every five.
    ListenerGuard maintenanceListener_;
};
