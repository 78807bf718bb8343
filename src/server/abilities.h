#pragma once

struct Call;
struct dExtraAbility;

// Returns a random extra ability for a weapon, a piece of armor or the awakening. Draws a rarity by its odds,
// then any ability of that rarity.
const dExtraAbility& RollAbility(Call& call);
