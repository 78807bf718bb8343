#pragma once

#include <string>

#include "engine/base/routine.h"

class Battle;
class BigInt;
class Fighter;
struct BattleKind;
struct BaseStats;

// Where a battle takes place, how long it can take, and its title on the screen.
struct BattleSetup {
    int background = 1;
    int seconds = 60;
    int waves = 1;
    bool endsWithBoss = false;  // The wave bar ends with a boss's skull instead of an elite's.
    std::string title;
};

// What one kind of battle does differently from others. Battle does what all have in common and calls its
// mode; battle_kinds.h has the values of each kind. A mode's routines end with its battle.
class BattleMode : public RoutineHost {
public:
    BattleMode(Battle& battle, const BattleKind& kind) : battle_(battle), kind_(kind) {}
    const BattleKind& Kind() const { return kind_; }

    // The start.
    virtual BattleSetup Setup() const = 0;
    // Called when this mode has replaced the previous one.
    virtual void OnBegin() {}
    // Called while the field is black. Loads the monsters' figures, or places the boss or the opponent.
    virtual void SetUpEnemies() = 0;
    virtual BaseStats HeroStats() const;
    virtual bool IsStartHeld() const { return false; }  // True while the fight can't start.

    // The fight.
    virtual void SendWave() {}                               // The first wave comes when the fight starts.
    virtual bool AdvanceTime(float /*dt*/) { return true; }  // Returns whether the battle's time goes on.
    virtual void ShowTime(int seconds);
    virtual void OnTimeOut();  // By default, the hero dies.
    virtual void OnDamageTaken(const Fighter& /*target*/, const BigInt& /*damage*/) {}
    virtual void OnHealthChanged(const Fighter&) {}
    virtual void OnEnemyDied(const Fighter&) {}
    virtual void OnFieldEmpty();  // By default, the next wave comes, or the battle is won.

    // Called when the player wants to leave. The stages can't be left.
    virtual void ConfirmLeave() {}

    // The end. Only one of the first two is called, if any, and then Stop.
    virtual void OnWon() = 0;
    virtual void OnLost() = 0;
    // Called when another battle begins or the scene ends. Releases whatever the mode holds.
    virtual void Stop();

protected:
    Battle& battle_;

private:
    const BattleKind& kind_;
};
