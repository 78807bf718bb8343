/*
 * Keeps pools of ready-made strikes and starts one on request, so that a fight needs no new
 * objects. A strike counts as free while its object is inactive: starting it activates the object,
 * and it deactivates itself when done. Thunder hits at once, a laser hits while it flies, and a
 * missile is only a picture whose damage DropMissile deals later.
 */
#include "combat/strikes/strikes.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "combat/strikes/area_strike.h"
#include "combat/strikes/laser.h"

namespace {

constexpr int ThunderCount = 20, RingCount = 4, LaserCount = 4, MissileCount = 3;
constexpr float MissileSeconds = 1.6f;  // A missile hits after this time.

template <class T>
std::vector<T*> MakeCopies(Object& parent, const char* name, int count) {
    Object* container = parent.Child(name);
    // The child that already exists is the first of the pool, so a count of 20 makes 19 copies.
    std::vector<T*> pool{container->Child(0)->Get<T>()};
    while (std::ssize(pool) < count) pool.push_back(container->Child(0)->Copy(container)->Get<T>());
    return pool;
}

// Returns the first free object, or the first one if none is free.
template <class T>
T& FindFree(const std::vector<T*>& pool) {
    const auto free = std::ranges::find_if(pool, [](const T* each) { return !each->object->IsActiveSelf(); });
    // If all are busy, the first one is started anew, which cuts its current picture or flight
    // short.
    return free == pool.end() ? *pool.front() : **free;
}

}  // namespace

Strikes::Strikes(Combat& combat, Object& parent)
    : combat_(combat),
      thunders_(MakeCopies<AreaStrike>(parent, "thunders", ThunderCount)),
      greatThunders_(MakeCopies<AreaStrike>(parent, "greatThunders", ThunderCount)),
      rings_(MakeCopies<AreaStrike>(parent, "rings", RingCount)),
      greatRings_(MakeCopies<AreaStrike>(parent, "greatRings", RingCount)),
      missiles_(MakeCopies<AreaStrike>(parent, "missiles", MissileCount)),
      lasers_(MakeCopies<Laser>(parent, "lasers", LaserCount)),
      greatLasers_(MakeCopies<Laser>(parent, "greatLasers", LaserCount)) {}

void Strikes::StrikeThunder(Vec3 position, const Hit& hit, Side side, bool great, float stunSeconds) {
    StrikeThunder(great ? greatThunders_ : thunders_, position, hit, side, stunSeconds);
}

void Strikes::StrikeThunderAround(Vec3 position, const Hit& hit, Side side, bool great) {
    StrikeThunder(great ? greatRings_ : rings_, position, hit, side, 0);
}

void Strikes::StrikeThunder(const Pool& pool, Vec3 position, const Hit& hit, Side side, float stunSeconds) {
    AreaStrike& thunder = FindFree(pool);
    // Show moves the object to the position around which ApplyHit then looks for enemies, so this
    // order matters.
    thunder.Show(combat_, position);
    combat_.sounds.Play(FightSound::Thunder);
    thunder.ApplyHit(combat_, hit, side, stunSeconds);
}

void Strikes::ShootLaser(Vec2 from, Vec2 direction, const Hit& hit, Side side, bool great) {
    FindFree(great ? greatLasers_ : lasers_).Shoot(combat_, from, direction, hit, side);
    combat_.sounds.Play(FightSound::Laser);
}

// The missile appears where the hero stands now, but its damage reaches all enemies wherever they
// are.
Routine Strikes::DropMissile(int rate) {
    FindFree(missiles_).Show(combat_, combat_.hero.Position());
    combat_.sounds.Play(FightSound::MissileFalls);
    co_await Seconds(MissileSeconds);
    combat_.sounds.Play(FightSound::Explosion);
    // Enemies and the hero's attack are looked up after the wait, so changes during the fall
    // count.
    combat_.targets.Enemies().ApplyHit({Damage::Scaled(combat_.hero.Stats().basicAttack, rate)});
}
