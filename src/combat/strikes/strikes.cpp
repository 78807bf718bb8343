#include "combat/strikes/strikes.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "combat/strikes/area_strike.h"
#include "combat/strikes/laser.h"

namespace {

constexpr int Thunders = 20, Rings = 4, Lasers = 4, Missiles = 3;
constexpr float MissileSeconds = 1.6f;  // A missile hits after this time.

template <class T>
std::vector<T*> Copies(Object& parent, const char* name, int count) {
    Object* container = parent.Child(name);
    std::vector<T*> pool{container->Child(0)->Get<T>()};
    while (std::ssize(pool) < count) pool.push_back(container->Child(0)->Copy(container)->Get<T>());
    return pool;
}

// Returns the first free object, or the first one if none is free.
template <class T>
T& Free(const std::vector<T*>& pool) {
    const auto free = std::ranges::find_if(pool, [](const T* each) { return !each->object->ActiveSelf(); });
    return free == pool.end() ? *pool.front() : **free;
}

}  // namespace

Strikes::Strikes(Combat& combat, Object& parent)
    : combat_(combat),
      thunders_(Copies<AreaStrike>(parent, "thunders", Thunders)),
      greatThunders_(Copies<AreaStrike>(parent, "greatThunders", Thunders)),
      rings_(Copies<AreaStrike>(parent, "rings", Rings)),
      greatRings_(Copies<AreaStrike>(parent, "greatRings", Rings)),
      missiles_(Copies<AreaStrike>(parent, "missiles", Missiles)),
      lasers_(Copies<Laser>(parent, "lasers", Lasers)),
      greatLasers_(Copies<Laser>(parent, "greatLasers", Lasers)) {}

void Strikes::Thunder(Vec3 position, const Hit& hit, Side side, bool great, float stunSeconds) {
    Thunder(great ? greatThunders_ : thunders_, position, hit, side, stunSeconds);
}

void Strikes::ThunderAround(Vec3 position, const Hit& hit, Side side, bool great) {
    Thunder(great ? greatRings_ : rings_, position, hit, side, 0);
}

void Strikes::Thunder(const Pool& pool, Vec3 position, const Hit& hit, Side side, float stunSeconds) {
    AreaStrike& thunder = Free(pool);
    thunder.Show(combat_, position);
    combat_.sounds.Play(FightSound::Thunder);
    thunder.Strike(combat_, hit, side, stunSeconds);
}

void Strikes::ShootLaser(Vec2 from, Vec2 direction, const Hit& hit, Side side, bool great) {
    Free(great ? greatLasers_ : lasers_).Shoot(combat_, from, direction, hit, side);
    combat_.sounds.Play(FightSound::Laser);
}

Routine Strikes::DropMissile(int rate) {
    Free(missiles_).Show(combat_, combat_.hero.Position());
    combat_.sounds.Play(FightSound::MissileFalls);
    co_await Seconds(MissileSeconds);
    combat_.sounds.Play(FightSound::Explosion);
    combat_.dispatch.Enemies().Strike({Damage::Part(combat_.hero.Stats().blowAttack, rate)});
}
