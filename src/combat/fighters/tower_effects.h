#pragma once

#include <span>
#include <vector>

#include "data/records/tower.h"

class Monster;

// Effects on a monster of the tower that depend on its health or its time on the field. Each effect happens
// once: it waits, is on, and is over.
class TowerEffects {
public:
    explicit TowerEffects(Monster& monster) : monster_(monster) {}

    // Called when the monster enters the field. Replaces the effects of its previous life.
    void Begin(std::span<const dTowerEfc> rows);
    void Advance(float dt);
    void OnHealthLost();  // Called when the monster has survived a hit or a loss of health.

private:
    struct Effect {
        dTowerEfc row;  // The time in the row counts down.
        enum { Waiting, On, Over } state = Waiting;
        bool runsOut = false;
    };
    void Switch(Effect& effect, bool on);
    void Tick(Effect& effect, int seconds);

    Monster& monster_;
    std::vector<Effect> effects_;
    float elapsed_ = 0;
};
