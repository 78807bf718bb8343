/*
 * Builds three pools of strikes at the start of a fight and hands out one that isn't in use. A
 * strike counts as free while its object is inactive, so it returns to its pool by being switched
 * off.
 */
#include "combat/effect_pools.h"

#include <algorithm>
#include <utility>

#include "combat/damage_object.h"

EffectPools::EffectPools(Combat& combat, Object& parent) {
    constexpr int thunders = 20, missiles = 3;
    const std::tuple<const char*, Pool&, int> pools[] = {{"ThunderB", thunderB_, thunders},
                                                         {"ThunderP", thunderP_, thunders},
                                                         {"HugeMisile", hugeMisile_, missiles}};
    for (auto& [name, pool, count] : pools) {
        Object* place = parent.Child(name);
        for (int i = 0; place && i < count; ++i) {
            // The first strike is the original itself, so 3 missiles take 2 copies.
            Object* made = i == 0 ? place->Child(0) : place->Child(0)->Copy(place);
            made->SetActive(false);
            pool.push_back(made->Get<DamageObject>());
            pool.back()->ObjectInit(combat);
        }
    }
}

DamageObject& EffectPools::Free(const Pool& pool) {
    const auto free =
        std::ranges::find_if(pool, [](const DamageObject* one) { return !one->object->ActiveSelf(); });
    return free == pool.end() ? *pool.front() : **free;
}
