#pragma once

struct Call;
struct dExtraAbility;

// A bonus ability as weapons, armor and the awakening get them: a rarity by its odds, then any of its kinds.
const dExtraAbility& RollAbility(Call& call);
