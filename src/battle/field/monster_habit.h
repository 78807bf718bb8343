#pragma once

class MonsterField;

// What one monster does beyond walking and striking. A habit is a constant in a file of its own, which is all
// that it takes: the field looks for it, in every kind of battle.
class MonsterHabit {
public:
    using Action = void (*)(MonsterField& field, int slot);

    MonsterHabit(int monster, Action onDeath);  // the id of its row
    MonsterHabit(const MonsterHabit&) = delete;
    ~MonsterHabit();

    static const MonsterHabit* Of(int monster);  // null for most

    const int monster;
    const Action onDeath;  // before the battle counts who is left
};
