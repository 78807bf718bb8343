/*
 * Equips weapons, and spends copies and currency to improve them. A request looks up the weapon's
 * table row together with the player's state, refuses what doesn't fit, and takes the price before
 * it changes the state in place. Combining goes through WeaponCombiner, which pays with copies,
 * grants the new weapons and keeps the net change for the answer, so one combiner must serve the
 * whole request.
 */
#include "server/features/bag/weapons.h"

#include <algorithm>
#include <map>

#include "data/records/answers/weapons.h"
#include "data/records/currency.h"
#include "data/rules/bag_rules.h"
#include "server/abilities.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

namespace {

// A weapon of the player, with its row of the table and its state.
struct OwnedWeapon {
    const dGear* row = nullptr;
    // Points into the player's data, so writing through it changes the player's record.
    nIdLvInfo* state = nullptr;

    // A row in the player's data isn't enough: with `have` unset, the weapon still counts as not
    // owned.
    explicit operator bool() const { return row && state && state->have; }
};

OwnedWeapon Find(const Call& call, int id) {
    const auto& table = *call.tables.Data().sysGearWeapon;
    const auto row = std::ranges::find(table, id, &dGear::id);
    return {row != table.end() ? &*row : nullptr, FindRow(call.play().playGearWeapon, id)};
}

const dAwaken& AwakeningStep(const Call& call, int awakening) {
    const auto& steps = *call.tables.Data().sysGearAwaken;
    // Steps are found by position, counting from 1. With 5 steps, awakening 0 gives the first step
    // and 7 gives the fifth, so numbers beyond either end still find a step.
    return steps[std::clamp(awakening, 1, int(steps.size())) - 1];
}

nGearReturn MakeWeaponAnswer(const Call& call, const nIdLvInfo& weapon) {
    auto answer = MakeAnswer<nGearReturn>(call.player());
    answer.playGearWeapon = weapon;
    return answer;
}

// Combines weapons, and adds up what all combinations of a request have changed.
class WeaponCombiner {
public:
    explicit WeaponCombiner(Call& call) : call_(call) {}

    int CopiesNeeded(const dGear& weapon) const {
        return BagRules::CopiesToCombine(weapon, *call_.tables.Data().constData);
    }

    bool Combine(const dGear& weapon, int times) {
        const int copies = times * CopiesNeeded(weapon);
        // The payment comes before the counts below, so a refused one leaves `changes_` and
        // `combinations_` as they were.
        if (!Pay(call_.player(), GoodsType::Weapon, weapon.id, copies)) return false;
        changes_[weapon.id] -= copies;
        combinations_ += times;
        call_.player().CountDeed(&cTotalRecord::composeWeaponCnt, &cDailyRecord::composeWeaponCnt, times);
        if (!BagRules::IsCombinedAtRandom(weapon)) {
            GrantWeapon(weapon.id + 1, times);  // The next better weapon.
            return true;
        }
        std::vector<int> rarest;
        for (const dGear& row : *call_.tables.Data().sysGearWeapon)
            if (BagRules::CanAwaken(row)) rarest.push_back(row.id);
        // Draws anew for each combination, so three combinations can give three different weapons.
        for (int n = 0; n < times; n++) GrantWeapon(call_.random.Pick(rarest), 1);
        return true;
    }

    // `result` names the weapons of which the player has more copies than before the request, and how many
    // more.
    nGearComposeReturn MakeAnswer() const {
        nGearComposeReturn answer{.composeCnt = combinations_};
        for (const auto& [id, change] : changes_) {
            if (change > 0) answer.result.emplace_back(GoodsType::Weapon, id, change);
            // A weapon that lost copies is missing from `result`, but its new state is still sent,
            // so that the device learns what was used up.
            if (const auto* held = Find(call_, id).state) answer.playGearWeapon.push_back(*held);
        }
        return answer;
    }

private:
    void GrantWeapon(int id, int count) {
        Grant(call_.player(), GoodsType::Weapon, id, count);
        changes_[id] += count;
    }

    Call& call_;
    // Paid copies are subtracted and granted ones added. In CombineAll, a weapon that gains 3
    // copies and then pays 5 ends at -2.
    std::map<int, int> changes_;  // The change in copies of each weapon.
    int combinations_ = 0;
};

}  // namespace

Reply<nIdLv> Weapons::Equip(Call& call, const nIdLv& request) {
    const OwnedWeapon weapon = Find(call, request.sid);
    if (!weapon) return eErrorCode::UNABLE_GEAR;
    call.play().playUser->weapon = request.sid;
    return nIdLv{request.sid, weapon.state->lv};
}

Reply<nGearReturn> Weapons::Enhance(Call& call, const nIdEnhance& request) {
    const OwnedWeapon weapon = Find(call, request.sid);
    if (!weapon) return eErrorCode::UNABLE_GEAR;
    // If the device knows another level, the answer corrects it, and the player pays nothing.
    if (request.befLv != weapon.state->lv) return MakeWeaponAnswer(call, *weapon.state);
    // The awakening step sets the highest level. Awaken in turn demands that this level is
    // reached, so the two take turns.
    if (request.aftLv <= request.befLv || request.aftLv > AwakeningStep(call, weapon.state->awaken).maxLv)
        return eErrorCode::NOT_MATCHED_COND;
    // Adds up the price of each single level: going from 3 to 6 costs the prices of levels 3, 4
    // and 5.
    BigInt price;
    for (int level = request.befLv; level < request.aftLv; level++)
        price += BagRules::EnhancePrice(*weapon.row, level);
    if (!Pay(call.player(), GoodsType::Currency, Currency::GearStone, price))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    weapon.state->lv = request.aftLv;
    return MakeWeaponAnswer(call, *weapon.state);
}

Reply<nGearReturn> Weapons::Awaken(Call& call, const nIdCnt& request) {
    const OwnedWeapon weapon = Find(call, request.sid);
    if (!weapon || !BagRules::CanAwaken(*weapon.row)) return eErrorCode::UNABLE_GEAR;
    nIdLvInfo& held = *weapon.state;
    if (held.awaken >= weapon.row->maxAwaken || held.lv < AwakeningStep(call, held.awaken).maxLv)
        return eErrorCode::NOT_MATCHED_COND;
    // The price is a number of copies of the weapon itself, and comes from the step to be reached:
    // at `awaken` 1, the second step sets it.
    if (!Pay(call.player(), GoodsType::Weapon, held.sid, AwakeningStep(call, held.awaken + 1).buyingCnt1))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    held.awaken++;
    return MakeWeaponAnswer(call, held);
}

// Ignores the request's count of slots.
Reply<nGearReturn> Weapons::Reroll(Call& call, const nIdSlot& request) {
    const OwnedWeapon weapon = Find(call, request.sid);
    if (!weapon) return eErrorCode::UNABLE_GEAR;
    // Fills missing slots with -1 and cuts surplus ones, so RerollAbilities gets AbilitySlots
    // entries whatever the record held before.
    weapon.state->extras.resize(BagRules::AbilitySlots, -1);
    const eErrorCode refusal = RerollAbilities(
        call, weapon.state->extras, BagRules::UnlockedAbilitySlots(*weapon.row, weapon.state->awaken),
        request.slot, call.tables.Data().constData->gearExtraChangeStonePrice);
    if (refusal != eErrorCode::NONE) return refusal;
    return MakeWeaponAnswer(call, *weapon.state);
}

Reply<nGearComposeReturn> Weapons::Combine(Call& call, const nIdCnt& request) {
    WeaponCombiner combiner(call);
    const OwnedWeapon weapon = Find(call, request.sid);
    // A weapon that isn't owned ends up with 0, like one that can't be combined. Refusing 0 here
    // also keeps the modulo below from dividing by zero.
    const int copiesNeeded = weapon ? combiner.CopiesNeeded(*weapon.row) : 0;
    if (copiesNeeded == 0) return eErrorCode::UNABLE_GEAR;
    // `cnt` counts copies, not combinations: if 4 are needed, 12 copies make 3 combinations and 10
    // are refused.
    if (request.cnt <= 0 || request.cnt % copiesNeeded != 0) return eErrorCode::BAD_REQUEST_VALIDATION;
    if (!combiner.Combine(*weapon.row, request.cnt / copiesNeeded)) return eErrorCode::NOT_ENOUGH_CURRENCY;
    return combiner.MakeAnswer();
}

// Combines the weakest weapons first, so that the new ones are combined further.
Reply<nGearComposeReturn> Weapons::CombineAll(Call& call, const nIdCnt&) {
    WeaponCombiner combiner(call);
    bool any = false;
    for (const dGear& weapon : *call.tables.Data().sysGearWeapon) {
        // Reads the held copies in each round, so those granted by earlier rounds count too. If 4
        // are needed and 11 are held, there are 2 combinations and 3 copies stay.
        const int copiesNeeded = combiner.CopiesNeeded(weapon),
                  copies = HeldAmount(call.player(), GoodsType::Weapon, weapon.id).ToInt();
        if (copiesNeeded > 0 && copies >= copiesNeeded)
            any |= combiner.Combine(weapon, copies / copiesNeeded);
    }
    if (!any) return eErrorCode::NOT_ENOUGH_CURRENCY;
    return combiner.MakeAnswer();
}
