#include "combat/strikes/strikes.h"

#include <algorithm>

#include "combat/combat.h"
#include "combat/fighters/hero.h"
#include "combat/strikes/area_strike.h"

namespace {

constexpr int Thunders = 20, Missiles = 3;
constexpr float MissileSeconds = 1.6f;  // until it strikes

template <class T>
std::vector<T*> Copies(Object& parent, const char* name, int count) {
    Object* place = parent.Child(name);
    std::vector<T*> pool{place->Child(0)->Get<T>()};
    while (std::ssize(pool) < count) pool.push_back(place->Child(0)->Copy(place)->Get<T>());
    return pool;
}

// The first that is free; the first of all when none is.
template <class T>
T& Free(const std::vector<T*>& pool) {
    const auto free = std::ranges::find_if(pool, [](const T* one) { return !one->object->ActiveSelf(); });
    return free == pool.end() ? *pool.front() : **free;
}

}  // namespace

Strikes::Strikes(Combat& combat, Object& parent)
    : combat_(combat),
      thunders_(Copies<AreaStrike>(parent, "thunders", Thunders)),
      greatThunders_(Copies<AreaStrike>(parent, "greatThunders", Thunders)),
      missiles_(Copies<AreaStrike>(parent, "missiles", Missiles)) {}

void Strikes::Thunder(Vec3 at, const Hit& hit, Side side, bool great, float stunSeconds) {
    AreaStrike& thunder = Free(great ? greatThunders_ : thunders_);
    thunder.Show(combat_, at);
    thunder.Strike(combat_, hit, side, stunSeconds);
}

Routine Strikes::DropMissile(int rate) {
    Free(missiles_).Show(combat_, combat_.hero.Position());
    co_await Seconds(MissileSeconds);
    combat_.dispatch.Enemies().Strike({Damage::Part(combat_.hero.Stats().blowAttack, rate)});
}

Routine Strikes::HealOverTime(Side side, float seconds, int rate) {
    for (float past = 0; past <= seconds; ++past) {
        combat_.HeroOf(side).HealShare(rate);
        co_await Seconds(1);
    }
}
