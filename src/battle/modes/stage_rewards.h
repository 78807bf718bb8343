#pragma once

#include <array>
#include <vector>

#include "battle/field/loot.h"
#include "combat/rank.h"
#include "data/records/goods.h"

class Hero;
struct dArea;

// The chests and event coins of a stage are thrown once, when it begins: the fight only shows what was won,
// and the win grants it.
class StageRewards {
public:
    explicit StageRewards(Loot& loot) : loot_(loot) {}

    // A box or an event's coin that a win may bring, in millionths at the hero's rates.
    struct Chance {
        int type, id;
        int64_t rate;
    };
    static std::vector<Chance> Chances(const dArea& row);

    void ThrowDice(const dArea& row);
    void EnemyFell(Rank rank, Vec3 position);
    // Pays the row's gold and experience at the hero's rates, and what was thrown. All of it is answered.
    std::vector<nGoods> Grant(const dArea& row, const Hero& hero);
    void Discard();

private:
    void Forget();

    Loot& loot_;
    std::vector<nGoods> thrown_;
    std::array<int, Loot::Kinds> unseen_{};  // pieces of it that no monster has dropped yet
    int kills_ = 0;                          // of common monsters since the last gold
};
