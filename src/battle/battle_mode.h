#pragma once

#include <string>

#include "engine/base/routine.h"

class Battle;
class BigInt;
class Fighter;
struct BattleKind;
struct FighterStatus;

// Where one battle happens, how long it may take, and what the screen calls it.
struct BattlePlan {
    int background = 1;
    int seconds = 60;
    int waves = 1;
    bool boss = false;  // the last wave is a boss's, not an elite's
    std::string title;
};

// One battle, with what its kind does in its own way. Battle runs what all have in common and asks its mode;
// the values of each kind are a row of battle_kinds.h. A mode's routines end with its battle.
class BattleMode : public RoutineHost {
public:
    BattleMode(Battle& battle, const BattleKind& kind) : battle_(battle), kind_(kind) {}
    const BattleKind& Kind() const { return kind_; }

    // The way in.
    virtual BattlePlan Plan() const = 0;
    virtual void Begun() {}           // it has replaced the last mode
    virtual void SetUpEnemies() = 0;  // the field is covered: loads their figures, places those that wait
    virtual FighterStatus StatusOfHero() const;
    virtual bool HeldBack() const { return false; }  // the field is ready, but the fight may not start yet

    // The fight.
    virtual void SendWave() {}  // the first one as the fight begins
    virtual bool ClocksRun(float /*dt*/) { return true; }
    virtual void ShowTime(int seconds);
    virtual void TimeOut();  // the hero falls
    virtual void DamageTaken(const Fighter& /*struck*/, const BigInt& /*damage*/) {}
    virtual void HealthChanged(const Fighter&) {}
    virtual void EnemyFell(const Fighter&) {}
    virtual void FieldEmptied();  // the next wave comes; after the last one the battle is won

    virtual void AskToLeave() {}  // the player wants to; nobody leaves the stages

    // The end: at most one of the first two, then the third.
    virtual void Won() = 0;
    virtual void Lost() = 0;
    virtual void Stop();  // another battle begins, or the scene goes: it gives back what it holds

protected:
    Battle& battle_;

private:
    const BattleKind& kind_;
};
