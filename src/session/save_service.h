#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "ui/kit/input_cover.h"
#include "ui/kit/singleton.h"

// What waits for a save, in the order in which it goes on.
enum class AfterSave { BagConsume, PointEnhance, Setting, Finish, Claim };

// Brings what was gained on this device to the game server: every five minutes, on demand, and before actions
// that spend what the server may not know of yet. One save is on its way at a time.
class SaveService : public Singleton<SaveService> {
public:
    static void Now();
    static void Soon();  // now, unless a request that saves is on its way: then with the heartbeat's next
    static bool ServerIsBehind();  // something was gained of which no answered save has told
    // Goes on when the server has all that the store holds now, or a save has failed.
    static void Then(AfterSave what, std::function<void()> saved, std::function<void()> failed = {});
    // The same for a routine: `const bool saved = co_await SaveService::SaveNow(AfterSave::Claim);`
    class SaveNow {
    public:
        explicit SaveNow(AfterSave what);
        bool Answered() const { return outcome_->has_value(); }
        bool await_ready() const { return Answered(); }
        void await_suspend(std::coroutine_handle<Routine::promise_type> waiter);
        bool await_resume() const { return **outcome_; }

    private:
        std::shared_ptr<std::optional<bool>> outcome_ = std::make_shared<std::optional<bool>>();
    };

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
    std::multimap<AfterSave, Waiting> waiting_;
    bool wantsAnother_ = false;  // what waits needs more than the running save carries
    Hold cover_;                 // only while something waits
};
