#pragma once

#include "engine/base/routine.h"
#include "ui/kit/game_listener.h"

// Reports the kills of the Monster Book to the server from time to time, in the background. After an error,
// the next call of EveryFiveMinutes tries again.
class KillUpload : public GameListener, public RoutineHost {
public:
    ~KillUpload() override { StopAllRoutines(); }

    void GameEntered() override { Send(); }
    void EveryFiveMinutes() override { Send(); }

private:
    Routine Send();

    bool sending_ = false;
};
