#pragma once

#include <functional>
#include <map>

#include "engine/scene/component.h"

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
class SaveService : public Component {
public:
    bool IsNeedSave = false;  // one is pending
    int seconds = 0;          // since the last one began

    void Save();
    void Check(bool force);  // begins a pending save when nothing stands in its way
    // An action that waits for a running save goes on with that one's answer.
    void Then(AfterSave what, std::function<void()> saved, std::function<void()> failed);
    bool Running() const { return running_; }

private:
    struct Waiting {
        std::function<void()> saved, failed;
    };
    Routine Send();
    void Answer(bool saved);
    bool running_ = false;
    int busy_ = 0;
    std::map<AfterSave, Waiting> waiting_;
};
