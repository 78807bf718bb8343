#pragma once

#include <memory>

#include "ui/kit/singleton.h"

enum class AdPlace { Shop, Buff, Supply, Gacha };  // what the reward is for
enum class AdResult { Watched, Skipped, Failed };

// A film for a reward:
//
//     const AdResult ad = co_await RewardedAd::Watch(AdPlace::Supply);
//     if (ad != AdResult::Watched) co_return;  // of a failure the player has been told
//
// There is exactly one result, whatever the advertisers say or don't. Meanwhile the game is covered and
// silent. A player who has bought the removal of advertisements has watched at once. Once the client is
// stopped no film counts as watched.
class RewardedAd : public Singleton<RewardedAd> {
    struct Showing;

public:
    class [[nodiscard]] Outcome {
    public:
        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<Routine::promise_type> waiter);
        AdResult await_resume() const;

    private:
        friend class RewardedAd;
        std::shared_ptr<Showing> showing_;
    };

    static void Start();  // has the first film fetched
    static Outcome Watch(AdPlace place);

    void Paused(bool paused) override;

private:
    Routine Run(std::shared_ptr<Showing> showing);
    Routine Show(std::shared_ptr<Showing> showing);

    bool running_ = false;
};
