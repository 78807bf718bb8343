#pragma once

#include <vector>

#include "combat/hit.h"
#include "combat/rank.h"
#include "engine/base/geometry.h"
#include "engine/base/routine.h"

class AreaStrike;
struct Combat;
class Object;

// What passive skills, awakenings and the cards of a night let loose, and what then goes on by itself.
class Strikes : public RoutineHost {
public:
    // Each child of `parent` holds one strike, which is copied.
    Strikes(Combat& combat, Object& parent);
    ~Strikes() override { StopAllRoutines(); }

    void Thunder(Vec3 at, const Hit& hit, Side side, bool great, float stunSeconds = 0);
    Routine DropMissile(int rate);  // on all enemies, with so much of the hero's normal attack
    Routine HealOverTime(Side side, float seconds, int rate);  // at once and every second until then

private:
    using Pool = std::vector<AreaStrike*>;

    Combat& combat_;
    Pool thunders_, greatThunders_, missiles_;
};
