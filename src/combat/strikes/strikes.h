#pragma once

#include <vector>

#include "combat/hit.h"
#include "combat/rank.h"
#include "engine/base/geometry.h"
#include "engine/base/routine.h"

class AreaStrike;
struct Combat;
class Laser;
class Object;

// What passive skills, awakenings and the cards of a night let loose, and what then goes on by itself.
class Strikes : public RoutineHost {
public:
    // Each child of `parent` holds one strike, which is copied.
    Strikes(Combat& combat, Object& parent);
    ~Strikes() override { StopAllRoutines(); }

    void Thunder(Vec3 at, const Hit& hit, Side side, bool great, float stunSeconds = 0);
    void ThunderAround(Vec3 at, const Hit& hit, Side side, bool great);  // hits all that surround a hero
    void ShootLaser(Vec2 from, Vec2 direction, const Hit& hit, Side side, bool great);
    Routine DropMissile(int rate);  // hits all enemies with this share of the hero's normal attack

private:
    using Pool = std::vector<AreaStrike*>;

    void Thunder(const Pool& pool, Vec3 at, const Hit& hit, Side side, float stunSeconds);

    Combat& combat_;
    Pool thunders_, greatThunders_, rings_, greatRings_, missiles_;
    std::vector<Laser*> lasers_, greatLasers_;
};
