#include "data/records/skills.h"

std::vector<dSkillActive> dSkillActive::BuiltIn() {
    std::vector<dSkillActive> rows(18);
    rows[0].awakenType1 = eActiveType::AddUseCount;
    rows[0].awakenValue1 = 2;
    rows[0].awakenType2 = eActiveType::AddRange;
    rows[0].awakenValue2 = 300000;
    rows[4].awakenType1 = eActiveType::AddRange;
    rows[4].awakenValue1 = 100000;
    rows[10].awakenType1 = eActiveType::AddRange;
    rows[10].awakenValue1 = 200000;
    rows[10].awakenType2 = eActiveType::DecAtkInterval;
    rows[10].awakenValue2 = 100000;
    return rows;
}

std::vector<PassiveEffect> PassiveEffect::BuiltIn() {
    using enum ePassiveEffect;
    constexpr auto Always = ePassiveType::None;
    // A row consists of the skill, the awakening grade, the trigger and its value (which Always ignores), the
    // effect, its value and growth, the cooldown, the duration, and whether it starts again.
    std::vector<PassiveEffect> rows;

    // Every Nth basic attack deals 50 % more damage. The three numbers are N for the awakening grades
    // 1 to 3.
    auto strengthenEveryNthAttack = [&](int sid, int first, int second, int third) {
        for (int grade = 1; int attacks : {first, second, third})
            rows.push_back(
                {sid, grade++, ePassiveType::NormalAtkCount, attacks, AtkAdd, 500000, 0, 0, -1, true});
    };
    strengthenEveryNthAttack(1, 5, 4, 3);
    rows.push_back({2, 1, Always, 3, MovSpd, 1000000, 10000, 7, 3, false});
    rows.push_back({2, 2, Always, 3, AtkSpdLimit, 200000, 0, 7, -1, false});
    rows.push_back({2, 3, Always, 3, MovSpd, 300000, 0, 7, -1, false});
    for (auto effect : {ExpRate, GoldRate, MovSpd})
        rows.push_back({3, 1, Always, 3, effect, 100000, 0, 0, -1, true});
    rows.push_back({3, 2, Always, 3, DGSkip, 1000000, 0, 0, -1, true});
    rows.push_back({3, 3, Always, 3, DGSkip, 2000000, 0, 0, -1, true});
    strengthenEveryNthAttack(4, 5, 4, 3);
    strengthenEveryNthAttack(5, 5, 4, 3);
    strengthenEveryNthAttack(6, 3, 3, 3);
    return rows;
}

void dSkillPassive::setEffect(int grade, const PassiveEffect& effect) {
    switch (grade) {
        case 1: NormalEffect.push_back(effect); break;
        case 2: FirstAwaken.push_back(effect); break;
        case 3: SecondAwaken.push_back(effect); break;
        default: break;
    }
}

std::vector<dSkillPassive> dSkillPassive::BuiltIn() {
    std::vector<dSkillPassive> rows = {
        {.id = 1, .rarity = 1, .buyingCnt = 100, .buyingCntInc = 30, .maxAwakenLv = 15}};
    for (int id = 2; id <= 6; id++)
        rows.push_back({.id = id, .rarity = 2, .buyingCnt = 200, .buyingCntInc = 60, .maxAwakenLv = 15});
    return rows;
}
