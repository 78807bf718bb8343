#pragma once

#include "engine/base/routine.h"
#include "ui/kit/play_listener.h"

// Tells the server the book's kills now and then, unseen. One that fails is sent again the next time.
class KillUpload : public PlayListener, public RoutineHost {
public:
    void Enter() override { Send(); }
    void EveryFiveMinutes() override { Send(); }

private:
    Routine Send();

    bool sending_ = false;
};
