#pragma once

#include <span>
#include <vector>

#include "data/records/tower.h"

class Monster;

// What a monster of the tower gains and loses by its health, or by its time on the field. Each effect comes
// once: it waits, is on, and is over.
class TowerEffects {
public:
    explicit TowerEffects(Monster& monster) : monster_(monster) {}

    void Begin(std::span<const dTowerEfc> rows);  // a new life, with nothing of the last one
    void PassTime(float dt);
    void Hurt();  // and still alive

private:
    struct Effect {
        dTowerEfc row;  // its time counts down
        enum { Waiting, On, Over } state = Waiting;
        bool runsOut = false;
    };
    void Switch(Effect& effect, bool on);
    void Tick(Effect& effect, int seconds);

    Monster& monster_;
    std::vector<Effect> effects_;
    float seconds_ = 0;
};
