#pragma once

class MonsterField;

// What one monster does beyond walking and striking. A habit is a constant in a file of its own, which is all
// that it takes: the field looks for it, in every kind of battle.
class MonsterHabit {
public:
    using Deed = void (*)(MonsterField& field, int slot);

    MonsterHabit(int monster, Deed fallen);  // the id of its row
    MonsterHabit(const MonsterHabit&) = delete;
    ~MonsterHabit();

    static const MonsterHabit* Of(int monster);  // null for most

    const int monster;
    const Deed fallen;  // before the battle counts who is left
};
