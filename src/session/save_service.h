#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "ui/kit/input_cover.h"
#include "ui/kit/singleton.h"

// The kinds of actions that wait for a save. When it has ended, their callbacks are called in this order.
enum class AfterSave {
    BagConsume,    // Opens boxes of the bag.
    PointEnhance,  // Spends level points, or resets what they have bought.
    Setting,       // Belongs to the save button in the settings, or to a tool for developers.
    Finish,        // Ends the game.
    Claim          // Claims a reward.
};

// Saves the player's progress on the game server: every five minutes, when the player asks for it or quits,
// and before requests that need something of which the server may not know yet. Only one save runs at a time.
class SaveService : public Singleton<SaveService> {
public:
    static void StartSave();
    // Leaves the save to the heartbeat if a request with Turn::OneAtATime is running.
    static void StartSaveIfIdle();
    static bool IsServerBehind();  // The server may lack the latest changes.
    // Calls `onSaved` when the server has everything that the store has now, or `onFailed` if a save fails.
    static void RunAfterSave(AfterSave kind, std::function<void()> onSaved,
                             std::function<void()> onFailed = {});
    // The same for a routine: `const bool saved = co_await SaveService::SaveNow(AfterSave::Claim);`
    class SaveNow {
    public:
        explicit SaveNow(AfterSave kind);
        bool HasResult() const { return outcome_->has_value(); }
        bool await_ready() const { return HasResult(); }
        void await_suspend(std::coroutine_handle<Routine::promise_type> waiter);
        bool await_resume() const { return **outcome_; }

    private:
        std::shared_ptr<std::optional<bool>> outcome_ = std::make_shared<std::optional<bool>>();
    };

    // Writes the save files when the game closes, and gives the server up to two seconds for a last save.
    static void SaveBeforeClosing();

    int secondsSinceSave = 0;  // Since the last save began.

private:
    struct WaitingAction {
        std::function<void()> onSaved, onFailed;
    };
    void Save();
    Routine Send();
    void RunWaitingActions(bool saved);
    bool running_ = false;
    std::multimap<AfterSave, WaitingAction> waitingActions_;
    bool needsAnotherSave_ = false;  // The running save lacks something that the waiting actions need.
    Hold cover_;                     // Held while an action waits.
};
