#pragma once

#include <memory>

#include "ui/kit/singleton.h"

enum class AdPlacement { Shop, Buff, Supply, Gacha };
enum class AdResult { Watched, Skipped, Failed };

// Shows an advertisement for a reward:
//
//     const AdResult ad = co_await RewardedAd::Watch(AdPlacement::Supply);
//     if (ad != AdResult::Watched) co_return;  // The player has seen why.
//
// There is exactly one result, even if the advertiser's service never answers. Until then the game is muted
// and ignores touches. For players who have bought the removal of advertisements the result is Watched at
// once. Without a network, or after ServerClient::Stop, it is never Watched.
class RewardedAd : public Singleton<RewardedAd> {
    struct ShownAd;

public:
    class [[nodiscard]] PendingResult {
    public:
        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<Routine::promise_type> waiter);
        AdResult await_resume() const;

    private:
        friend class RewardedAd;
        std::shared_ptr<ShownAd> ad_;
    };

    static void Start();  // Loads the first advertisement.
    static PendingResult Watch(AdPlacement placement);

    void Paused(bool paused) override;

private:
    Routine Run(std::shared_ptr<ShownAd> ad);
    Routine Show(std::shared_ptr<ShownAd> ad);

    bool running_ = false;
};
