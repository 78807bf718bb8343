/*
 * Builds the built-in titles and icons. Rows of a table differ only in their ids, and `have` keeps
 * its default, so none is owned yet.
 */
#include "data/records/profile.h"

std::vector<dTitle> dTitle::BuiltIn() {
    std::vector<dTitle> rows;
    // The range must include 57, the title with which cPlayData starts.
    for (int id = 1; id <= 70; id++)
        rows.push_back({.id = id,
                        .grade = eDifficulty::Normal,
                        .condType = eCondition::MonsterCnt,
                        .condValue = 200000000,
                        .abilityType = eEffectType::AtkBase,
                        .abilityValue = 100});
    return rows;
}

std::vector<dIcon> dIcon::BuiltIn() {
    std::vector<dIcon> rows;
    for (int id = 1; id <= 13; id++)
        rows.push_back({.id = id, .condType = eCondition::CosSetCnt, .condValue = 1});
    return rows;
}
