#include "battle/field/monster_habit.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<const MonsterHabit*>& Habits() {
    static std::vector<const MonsterHabit*> habits;
    return habits;
}

}  // namespace

MonsterHabit::MonsterHabit(int monster, Actions actions) : monster_(monster), actions_(actions) {
    Habits().push_back(this);
}

MonsterHabit::~MonsterHabit() {
    std::erase(Habits(), this);
}

void MonsterHabit::Follow(int monster, Action Actions::* action, MonsterField& field, int slot) {
    const auto found = std::ranges::find(Habits(), monster, &MonsterHabit::monster_);
    if (found != Habits().end() && (*found)->actions_.*action) ((*found)->actions_.*action)(field, slot);
}
