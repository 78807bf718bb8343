#pragma once

#include <vector>

struct Combat;
class DamageObject;
class Object;

// Strikes that wait below the field until somebody needs one.
class EffectPools {
public:
    // Each child of `parent` holds one strike, which is copied.
    EffectPools(Combat& combat, Object& parent);

    // The first that is free; the first of all when none is.
    DamageObject& GetThunderB() const { return Free(thunderB_); }
    DamageObject& GetThunderP() const { return Free(thunderP_); }
    DamageObject& GetMisile() const { return Free(hugeMisile_); }

private:
    using Pool = std::vector<DamageObject*>;
    static DamageObject& Free(const Pool& pool);
    Pool thunderB_, thunderP_, hugeMisile_;
};
