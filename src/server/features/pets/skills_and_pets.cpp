/*
 * Raises the level of skills and pets for a currency, and awakens them for copies of themselves.
 * FindSkill and FindPet turn both kinds into a SkillOrPet, so that Enhance and Awaken need to know
 * neither tables nor row types. These two check, take the payment, and write through the pointers
 * into the player's rows. The answer is made afterwards from the changed row, or is the refusal
 * alone.
 */
#include "server/features/pets/skills_and_pets.h"

#include <algorithm>
#include <functional>

#include "data/records/answers/pets.h"
#include "data/records/answers/skills.h"
#include "data/records/currency.h"
#include "data/rules/mastery.h"
#include "data/rules/pet_rules.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

namespace {

// A skill or a pet of the player, with pointers to the fields that change. `mastery.owned` is false if he
// doesn't have it.
struct SkillOrPet {
    Mastery mastery;
    int type = 0, id = 0;
    // These point into the player's own rows, so an item must be used before rows are added or
    // removed. They are null, and `price` is empty, if nothing was found: check `mastery.owned`
    // first.
    int *level = nullptr, *awakening = nullptr;
    int currency = 0;
    // The price of the step from this level to the next.
    std::function<BigInt(int level)> price;
};

// Any kind other than ActiveSkill means the passive skills.
Rows<cSkill>& SkillsOf(const Call& call, int kind) {
    return kind == GoodsType::ActiveSkill ? call.play().playCharSkillActive
                                          : call.play().playCharSkillPassive;
}

SkillOrPet FindSkill(const Call& call, int kind, int id) {
    const nSystemData& tables = call.tables.Data();
    // The tables of active and passive skills have different row types, so the search is a
    // template. The player's rows have the same type for both.
    const auto findIn = [&]<class Row>(const std::vector<Row>& table) -> SkillOrPet {
        const auto row = std::ranges::find(table, id, &Row::id);
        cSkill* held = FindRow(SkillsOf(call, kind), id);
        if (row == table.end() || !held) return {};
        const auto price = [row](int level) { return BigInt(SkillLevelPrice(*row, level)); };
        const Mastery mastery = Mastery::Of(*held, row->rarity, *tables.sysCharSkillAwaken);
        return {mastery, kind, id, &held->level, &held->awakenLevel, Currency::SkillStone, price};
    };
    return kind == GoodsType::ActiveSkill ? findIn(*tables.sysCharSkillActive)
                                          : findIn(*tables.sysCharSkillPassive);
}

// Does for pets what FindSkill does for skills, with Pudding as the currency. The price keeps a
// reference to the grade in the tables, not a copy.
SkillOrPet FindPet(const Call& call, int id) {
    const nSystemData& tables = call.tables.Data();
    const auto row = std::ranges::find(*tables.sysPet, id, &dPet::id);
    nIdLvInfo* held = FindRow(call.play().playPet, id);
    if (row == tables.sysPet->end() || !held) return {};
    const dPetGrade& grade = tables.sysPetGrade->at(size_t(row->rarity - 1));
    const auto price = [&grade](int level) { return PetRules::LevelPrice(grade, level); };
    const Mastery mastery = Mastery::Of(*held, row->rarity, *tables.sysPetAwakens);
    return {mastery, GoodsType::Pet, id, &held->lv, &held->awaken, Currency::Pudding, price};
}

eErrorCode Enhance(Call& call, const SkillOrPet& item, const nIdEnhance& request) {
    if (!item.mastery.owned) return eErrorCode::INVALID_DATA;
    // If the device knows another level, the answer corrects it, and the player pays nothing.
    if (request.befLv != item.mastery.level) return eErrorCode::NONE;
    // The new level must be higher than the old one, and may be the highest level itself.
    if (request.aftLv <= request.befLv || request.aftLv > item.mastery.maxLevel)
        return eErrorCode::NOT_MATCHED_COND;
    BigInt price;
    // Adds up the single steps: from level 3 to 6, these are the prices at levels 3, 4 and 5. The
    // level changes only after the whole sum is paid.
    for (int level = request.befLv; level < request.aftLv; level++) price += item.price(level);
    if (!Pay(call.player(), GoodsType::Currency, item.currency, price))
        return eErrorCode::NOT_ENOUGH_CURRENCY;
    *item.level = request.aftLv;
    return eErrorCode::NONE;
}

// Awakens by one step. The price is a number of copies of the same skill or pet, so the item's own
// type and id go to Pay. `mastery` was calculated before the payment and is out of date
// afterwards: another step needs a new lookup.
eErrorCode Awaken(Call& call, const SkillOrPet& item) {
    const Mastery& mastery = item.mastery;
    if (!mastery.owned) return eErrorCode::INVALID_DATA;
    if (!mastery.IsAtMaxLevel() || mastery.IsFullyAwakened()) return eErrorCode::NOT_MATCHED_COND;
    if (!Pay(call.player(), item.type, item.id, mastery.copiesNeeded)) return eErrorCode::NOT_ENOUGH_CURRENCY;
    ++*item.awakening;
    return eErrorCode::NONE;
}

// The row can be dereferenced because NONE comes only for an owned item, and FindSkill returns one
// only if the player has its row. NONE also covers a request with an outdated level, which so
// receives the stored one.
Reply<nSkillReturn> MakeSkillAnswer(eErrorCode refusal, const Call& call, int kind, int id) {
    if (refusal != eErrorCode::NONE) return refusal;
    auto answer = MakeAnswer<nSkillReturn>(call.player());
    (kind == GoodsType::ActiveSkill ? answer.playCharSkillActive : answer.playCharSkillPassive) =
        *FindRow(SkillsOf(call, kind), id);
    return answer;
}

Reply<nPetReturn> MakePetAnswer(eErrorCode refusal, const Call& call, int id) {
    if (refusal != eErrorCode::NONE) return refusal;
    auto answer = MakeAnswer<nPetReturn>(call.player());
    answer.playPet = *FindRow(call.play().playPet, id);
    return answer;
}

}  // namespace

namespace SkillsAndPets {

Reply<nSkillReturn> EnhanceSkill(Call& call, int kind, const nIdEnhance& request) {
    // The change is an argument of MakeSkillAnswer, so it is finished before the answer reads the
    // row.
    return MakeSkillAnswer(Enhance(call, FindSkill(call, kind, request.sid), request), call, kind,
                           request.sid);
}

Reply<nSkillReturn> AwakenSkill(Call& call, int kind, const nIdCnt& request) {
    return MakeSkillAnswer(Awaken(call, FindSkill(call, kind, request.sid)), call, kind, request.sid);
}

// Gives each skill at most one step per request, even if the copies would pay for more. The
// request's content isn't used. The loop walks over the player's own rows, so Awaken must not add
// or remove any.
Reply<nSkillsReturn> AwakenAllSkills(Call& call, int kind, const nIdCnt&) {
    nSkillsReturn answer;
    auto& awakened =
        kind == GoodsType::ActiveSkill ? answer.playCharSkillActive : answer.playCharSkillPassive;
    // Awaken changes the rows of `skills`, so `skill` has its new state when it is added to the answer.
    if (const Rows<cSkill>& skills = SkillsOf(call, kind))
        for (const cSkill& skill : *skills)
            if (Awaken(call, FindSkill(call, kind, skill.sid)) == eErrorCode::NONE) awakened.push_back(skill);
    // This is also the answer for a player without skills of this kind.
    if (awakened.empty()) return eErrorCode::NOT_MATCHED_COND;
    return answer;
}

Reply<nPetReturn> EnhancePet(Call& call, const nIdEnhance& request) {
    return MakePetAnswer(Enhance(call, FindPet(call, request.sid), request), call, request.sid);
}

Reply<nPetReturn> AwakenPet(Call& call, const nIdCnt& request) {
    return MakePetAnswer(Awaken(call, FindPet(call, request.sid)), call, request.sid);
}

}  // namespace SkillsAndPets
