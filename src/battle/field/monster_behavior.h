#pragma once

class MonsterField;

// What one kind of monster does besides walking and attacking. Define a constant of this type in a file of
// its own; it works in every kind of battle.
class MonsterBehavior {
public:
    using Action = void (*)(MonsterField& field, int slot);
    struct Actions {
        Action onAttack = nullptr;  // The monster has hit the hero.
        Action onDeath = nullptr;   // Called before the battle checks whether any monster is left.
    };

    MonsterBehavior(int monsterId, Actions actions);
    MonsterBehavior(const MonsterBehavior&) = delete;
    ~MonsterBehavior();

    // Calls the monster's action, if it has one.
    static void RunAction(int monsterId, Action Actions::* action, MonsterField& field, int slot);

private:
    const int monsterId_;
    const Actions actions_;
};
