#pragma once

#include <vector>

#include "battle/modes/side_mode.h"
#include "data/records/battle_type.h"

class DungeonWaves;
struct DungeonKind;
struct nGoods;

// One level of a dungeon: waves against the clock. The screen that began it gets the result as soon as the
// fight ends. After a defeat the stages go on by themselves. After a victory the battle waits until that
// screen leaves it or begins the next level.
class DungeonMode : public SideMode {
public:
    DungeonMode(Battle& battle, eBattleType dungeon, int level);

    // Opens the window with what the player has won. It closes when the field turns black for the next
    // battle.
    void ShowReward(const std::vector<nGoods>& goods);
    // Opens the window for a won level of the Trial of Awakening. The hero's new awakening has the same
    // number.
    void ShowAwakening();
    // Shows two buttons below the reward: one leaves, the other begins the next level and shows the ticket
    // that it costs. Returns whether the player goes on; after some seconds without an answer he doesn't.
    Awaitable<bool> OfferNextLevel(const nGoods& ticket);

    BattleSetup Setup() const override;
    void OnBegin() override;
    void SetUpEnemies() override;
    void SendWave() override;
    void OnEnemyDied(const Fighter& enemy) override;
    void OnWon() override;
    void OnLost() override;
    void ConfirmLeave() override;  // Declines the next level if it is being offered.

private:
    DungeonWaves Waves() const;
    // Ends the offer when one of these times is up. `coveredSeconds` passes while a screen covers the offer.
    void CountDownOffer(int visibleSeconds, int coveredSeconds);

    const DungeonKind& dungeon_;
    int level_;
    int sleepingBossSlot_ = -1;  // Slot of a boss that sleeps until the others are dead, or -1.
    bool offerOpen_ = false, offerAccepted_ = false;
};
