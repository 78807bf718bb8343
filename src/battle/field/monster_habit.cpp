#include "battle/field/monster_habit.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<const MonsterHabit*>& Habits() {
    static std::vector<const MonsterHabit*> habits;
    return habits;
}

}  // namespace

MonsterHabit::MonsterHabit(int monster, Action onDeath) : monster(monster), onDeath(onDeath) {
    Habits().push_back(this);
}

MonsterHabit::~MonsterHabit() {
    std::erase(Habits(), this);
}

const MonsterHabit* MonsterHabit::Of(int monster) {
    const auto found = std::ranges::find(Habits(), monster, &MonsterHabit::monster);
    return found == Habits().end() ? nullptr : *found;
}
