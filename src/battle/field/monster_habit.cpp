/*
 * Lets habits enter themselves in a shared list and looks them up by monster id to run one action.
 */
#include "battle/field/monster_habit.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<const MonsterHabit*>& Habits() {
    // The first habit to register creates the list, whichever file it is in.
    static std::vector<const MonsterHabit*> habits;
    return habits;
}

}  // namespace

MonsterHabit::MonsterHabit(int monsterId, Actions actions) : monster_(monsterId), actions_(actions) {
    Habits().push_back(this);
}

MonsterHabit::~MonsterHabit() {
    std::erase(Habits(), this);
}

void MonsterHabit::Follow(int monsterId, Action Actions::* action, MonsterField& field, int slot) {
    const auto found = std::ranges::find(Habits(), monsterId, &MonsterHabit::monster_);
    // A monster without a habit, or without this action, does nothing.
    if (found != Habits().end() && (*found)->actions_.*action) ((*found)->actions_.*action)(field, slot);
}
