#include "server/abilities.h"

#include "server/call.h"
#include "server/tables/master_tables.h"

namespace {

int RollRarity(const std::vector<dExtraRarity>& odds, Random& random) {
    int sum = 0;
    for (const dExtraRarity& row : odds) sum += row.prop;
    int roll = random.Int(0, sum);
    for (const dExtraRarity& row : odds) {
        roll -= row.prop;
        if (roll < 0) return row.rarity;
    }
    return odds.front().rarity;
}

}  // namespace

const dExtraAbility& RollAbility(Call& call) {
    const nSystemData& tables = call.tables.Data();
    const int rarity = RollRarity(*tables.sysExtraRarity, call.random);
    std::vector<const dExtraAbility*> candidates;
    for (const dExtraAbility& ability : *tables.sysExtra)
        if (ability.rarity == rarity) candidates.push_back(&ability);
    return candidates.empty() ? tables.sysExtra->front() : *call.random.Pick(candidates);
}
