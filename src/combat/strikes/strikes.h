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

// Creates the thunder, lasers and missiles of skills and night cards. Each then runs by itself and hits the
// enemies of `side`. A `great` one hits a larger area.
class Strikes : public RoutineHost {
public:
    // Each child of `parent` contains one strike, which is copied.
    Strikes(Combat& combat, Object& parent);
    ~Strikes() override { StopAllRoutines(); }

    void StrikeThunder(Vec3 position, const Hit& hit, Side side, bool great, float stunSeconds = 0);
    // Hits all enemies around a hero.
    void StrikeThunderAround(Vec3 position, const Hit& hit, Side side, bool great);
    void ShootLaser(Vec2 from, Vec2 direction, const Hit& hit, Side side, bool great);
    // Damages all enemies by `rate` millionths of the hero's basic attack.
    Routine DropMissile(int rate);

private:
    using Pool = std::vector<AreaStrike*>;

    void StrikeThunder(const Pool& pool, Vec3 position, const Hit& hit, Side side, float stunSeconds);

    Combat& combat_;
    Pool thunders_, greatThunders_, rings_, greatRings_, missiles_;
    std::vector<Laser*> lasers_, greatLasers_;
};
