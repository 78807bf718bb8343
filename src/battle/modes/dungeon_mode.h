#pragma once

#include <vector>

#include "battle/modes/side_mode.h"
#include "data/records/battle_type.h"

class DungeonWaves;
struct DungeonKind;
struct nGoods;

// One level of a dungeon: waves against the clock. Its result comes at once. A lost level goes back to the
// stages by itself; a won one waits until its screen leaves it or begins the next.
class DungeonMode : public SideMode {
public:
    DungeonMode(Battle& battle, eBattleType dungeon, int level);

    // The windows of a won level. They stay until the next battle covers the field.
    void ShowReward(const std::vector<nGoods>& goods);
    void ShowAwakening();  // with the number of this level
    // Two buttons under the reward, one with the ticket that the next level costs; true for that level, false
    // for leaving or after some seconds.
    Answer<bool> OfferNextLevel(const nGoods& ticket);

    BattlePlan Plan() const override;
    void Begun() override;
    void SetUpEnemies() override;
    void SendWave() override;
    void EnemyFell(const Fighter& fallen) override;
    void Won() override;
    void Lost() override;
    void AskToLeave() override;  // or answers the offer

private:
    DungeonWaves Waves() const;
    void CountOfferDown(int inSight, int covered);  // the seconds that are left of each

    const DungeonKind& dungeon_;
    int level_;
    int sleeper_ = -1;  // the slot of a boss that waits for the others to fall
    bool offering_ = false, goesOn_ = false;
};
