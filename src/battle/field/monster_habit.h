#pragma once

class MonsterField;

// What one kind of monster does besides walking and attacking. Define a constant of this type in a file of
// its own; it works in every kind of battle.
class MonsterHabit {
public:
    using Action = void (*)(MonsterField& field, int slot);
    struct Actions {
        Action onBlow = nullptr;   // The monster has hit the hero.
        Action onDeath = nullptr;  // Called before the battle counts the monsters that are alive.
    };

    MonsterHabit(int monsterId, Actions actions);
    MonsterHabit(const MonsterHabit&) = delete;
    ~MonsterHabit();

    // Calls the monster's action, if it has one.
    static void Follow(int monsterId, Action Actions::* action, MonsterField& field, int slot);

private:
    const int monster_;
    const Actions actions_;
};
