#pragma once

#include <array>
#include <vector>

#include "battle/drop_items.h"
#include "combat/rank.h"
#include "data/records/goods.h"

class BattleHud;

// What a stage will pay is thrown once, when it begins: the fight only shows what was won, and the win grants
// it.
class StageRewards {
public:
    StageRewards(DropItems& drops, BattleHud& hud) : drops_(drops), hud_(hud) {}

    void GetStageItemGetPercent();  // throws the dice for the current stage
    void EnemyFell(Rank cls, Vec3 position);
    void ClearReward(Vec3 hero);
    void NoReward();
    void NoRewardRepeatDungeon();  // the window stays

    // What a won stage pays at once, with the hero's rates. True when the player has gained a level.
    static bool AddStageExpGold(int64_t goldBonus, int64_t expBonus);

    std::vector<int> Chests() const;  // the boxes that were won

private:
    void Forget();
    void DropAll(DropItems::DropItemKind kind, Vec3 position);

    DropItems& drops_;
    BattleHud& hud_;
    std::array<int, DropItems::Kinds> dropItemCount{};  // still to be shown
    std::vector<nGoods> won_;                           // boxes and event coins; the window shows them, too
    int waveMonCount = 0;                               // common monsters since the last gold
};
