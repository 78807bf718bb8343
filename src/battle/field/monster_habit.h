#pragma once

class MonsterField;

// What one monster does beyond walking and striking. A habit is a constant in a file of its own, which is all
// that it takes: the field looks for it, in every kind of battle.
class MonsterHabit {
public:
    using Action = void (*)(MonsterField& field, int slot);
    struct Actions {
        Action onBlow = nullptr;   // a blow of the monster has landed on the hero
        Action onDeath = nullptr;  // called before the battle counts the survivors
    };

    MonsterHabit(int monster, Actions actions);  // the id of its row
    MonsterHabit(const MonsterHabit&) = delete;
    ~MonsterHabit();

    // Calls the monster's action, if it has one.
    static void Follow(int monster, Action Actions::* action, MonsterField& field, int slot);

private:
    const int monster_;
    const Actions actions_;
};
