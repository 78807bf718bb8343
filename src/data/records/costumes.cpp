/*
 * Builds the built-in rows for outfits, weapon skins, their sets and colors. The sets refer to
 * costumes by id, four ids to a set, so a change of the ids here has to be made in both kinds of
 * rows. Each call returns a new vector that the caller may change.
 */
#include "data/records/costumes.h"

using enum eEffectType;

std::vector<dCostumeSet> dCostumeSet::BuiltInClothes() {
    return {
        {1, AtkBuff, 50000, {1, 2, 3, 4}}, {2, HpBuff, 50000, {5, 6, 7, 8}}, {3, None, 0, {9, 10, 11, 12}}};
}

std::vector<dCostumeSet> dCostumeSet::BuiltInWeapons() {
    return {{1, AtkBuff, 10000, {1, 2, 3, 4}},
            {2, AtkBuff, 30000, {5, 6, 7, 8}},
            {3, AtkBuff, 50000, {9, 10, 11, 12}}};
}

std::vector<dCostume> dCostume::BuiltInClothes() {
    std::vector<dCostume> rows = {{.id = 1},
                                  {.id = 2, .abilityType1 = AtkBuff, .abilityValue1 = 50000},
                                  {.id = 3, .abilityType1 = HpBuff, .abilityValue1 = 30000},
                                  {.id = 4}};
    // With the four rows above, the ids run from 1 to 12, which covers the three sets of clothes.
    for (int id = 5; id <= 12; id++) rows.push_back({id, "", AtkBuff, 10000, HpBuff, 10000});
    return rows;
}

std::vector<dCostume> dCostume::BuiltInWeapons() {
    std::vector<dCostume> rows = {{.id = 1}};
    for (int id = 2; id <= 12; id++) rows.push_back({id, "", AtkBuff, 10000});
    // The index is id - 1, as the ids start at 1 without gaps, so these two lines change ids 3 and
    // 4.
    rows[2].abilityValue1 = 20000;
    rows[3].abilityValue1 = 30000;
    return rows;
}

Color dColor::RealColor() const {
    // An incomplete color becomes white instead of reading past the end.
    return color.size() < 3 ? Color::White() : Color::Bytes(color[0], color[1], color[2]);
}

std::vector<dColor> dColor::BuiltIn() {
    static const std::vector<int> colors[] = {
        {165, 150, 215}, {255, 124, 192}, {255, 131, 206}, {255, 143, 143}, {229, 219, 119},
        {179, 225, 255}, {155, 151, 255}, {185, 231, 127}, {255, 148, 215}, {155, 225, 197},
        {127, 127, 127}, {157, 137, 117}, {75, 59, 59},    {31, 31, 31},    {194, 194, 204},
        {155, 141, 121}, {41, 41, 100},   {41, 91, 41},    {105, 152, 255}, {208, 149, 117}};
    std::vector<dColor> rows;
    // The size before the insertion gives the id, so the first color gets 1 and the last 20.
    for (auto& color : colors) rows.push_back({int(rows.size()) + 1, color});
    return rows;
}
