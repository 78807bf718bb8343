#pragma once

#include <functional>
#include <map>

#include "ui/kit/input_cover.h"
#include "ui/kit/lasting.h"

// What waits for a save, in the order in which it goes on.
enum class AfterSave {
    BagConsume,
    BagSelect,
    PointEnhance,
    EventTrade,
    Setting,
    Finish,
    Mission,
    DailyQuest,
    RepeatQuest,
    GrowthQuest
};

// Brings what was gained on this device to the game server: every five minutes, on demand, and before actions
// that spend what the server may not know of yet. One save is on its way at a time.
class SaveService : public Lasting<SaveService> {
public:
    static void Now();
    static void
    Soon();  // now, unless another request that saves is on its way: then with the heartbeat's next
    // An action that waits for a running save goes on with that one's answer.
    static void Then(AfterSave what, std::function<void()> saved, std::function<void()> failed = {});

    // The window closes: the files are written, and the server has a moment to take what it lacks.
    static void BeforeClosing();

    int seconds = 0;  // since the last one began

private:
    struct Waiting {
        std::function<void()> saved, failed;
    };
    void Save();
    Routine Send();
    void Answer(bool saved);
    bool running_ = false;
    int busy_ = 0;
    std::map<AfterSave, Waiting> waiting_;
    InputCover::Held cover_;  // only while something waits
};
