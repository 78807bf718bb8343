#pragma once

#include <string>

#include "data/records/pvp.h"
#include "modes/arena/arena_lobby_panel.h"
#include "modes/arena/arena_rewards_panel.h"
#include "modes/challenges/challenge_screen.h"
#include "store/changes.h"

class Label;
class PlayerRow;

// The arena, where heroes fight the stored heroes of other players.
class ArenaScreen : public ChallengeScreen {
public:
    void Bind(Binder& bind) override;
    std::string LockReason(const ScreenArguments& arguments) const override;
    void Refresh() override;

private:
    bool ConfirmOpen(const ScreenArguments& arguments) override;
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    Routine Fight(int loadout) override;

    Routine FetchRanking();
    Routine SendHero(int loadout);  // Sends the hero to the server if he has changed.

    ArenaLobbyPanel lobby_{*this};
    ArenaRewardsPanel rewards_{*this};
    PlayerRow* playerRow_ = nullptr;
    Label* rank_ = nullptr;
    std::string sentHeroJson_;  // The hero as he was sent last.
    std::vector<ListenerGuard> listeners_;
};
