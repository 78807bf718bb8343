#pragma once

#include <array>
#include <vector>

#include "battle/field/loot.h"
#include "combat/rank.h"
#include "data/records/goods.h"

class Hero;
struct dArea;

// The rewards of a stage. Boxes and event coins are rolled when the stage begins. Monsters drop them as
// loot, but only the victory grants them.
class StageRewards {
public:
    explicit StageRewards(Loot& loot) : loot_(loot) {}

    // A box or an event's coin that a victory may bring. The rate is in millionths and includes the hero's
    // bonuses.
    struct Chance {
        int type, id;
        int64_t rate;
    };
    static std::vector<Chance> Chances(const dArea& row);

    void RollRewards(const dArea& row);
    void DropLoot(Rank rank, Vec3 position);
    // Grants the row's gold and experience with the hero's bonuses, and what was rolled. Returns all of it.
    std::vector<nGoods> Grant(const dArea& row, const Hero& hero);
    void Discard();

private:
    void Reset();

    Loot& loot_;
    std::vector<nGoods> rolledGoods_;
    // Loot that no monster has dropped yet.
    std::array<int, Loot::KindCount> pendingLoot_{};
    // Common monsters since the last one that dropped gold.
    int killsSinceGold_ = 0;
};
