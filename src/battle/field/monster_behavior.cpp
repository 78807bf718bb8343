/*
 * Keeps a list of behaviors that add and remove themselves, and runs the action listed for a
 * monster's id.
 */
#include "battle/field/monster_behavior.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<const MonsterBehavior*>& Behaviors() {
    // Created on first use, so constants in other files can register during startup in any order.
    static std::vector<const MonsterBehavior*> behaviors;
    return behaviors;
}

}  // namespace

MonsterBehavior::MonsterBehavior(int monsterId, Actions actions) : monsterId_(monsterId), actions_(actions) {
    Behaviors().push_back(this);
}

MonsterBehavior::~MonsterBehavior() {
    std::erase(Behaviors(), this);
}

void MonsterBehavior::RunAction(int monsterId, Action Actions::* action, MonsterField& field, int slot) {
    // If an id is registered twice, the first one found acts.
    const auto found = std::ranges::find(Behaviors(), monsterId, &MonsterBehavior::monsterId_);
    if (found != Behaviors().end() && (*found)->actions_.*action) ((*found)->actions_.*action)(field, slot);
}
