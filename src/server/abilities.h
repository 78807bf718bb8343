#pragma once

struct Call;
struct dExtraAbility;

// Returns a random bonus ability for a weapon, a piece of armor or the awakening: a rarity by its odds, then
// any ability of that rarity.
const dExtraAbility& RollAbility(Call& call);
