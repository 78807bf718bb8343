/*
 * Makes random pieces of armor. The BuiltIn overloads settle id, part and rarity, then Piece rolls
 * the grade and derives the level from rarity and grade.
 */
#include "data/records/armor.h"

#include <algorithm>

#include "data/records/goods.h"
#include "engine/base/random.h"

namespace {

int RandomPart() {
    return GameRandom().IntInclusive(GoodsType::ArmorCap, GoodsType::ArmorGlove);
}

cArmor Piece(int id, int type, int rarity) {
    int grade = GameRandom().IntInclusive(1, Rarities::HighestGrade);
    // Levels run on across rarities: if HighestGrade were 4, rarity 3 and grade 2 would give 2 * 4
    // + 2 = 10.
    return {.id = id,
            .type = type,
            .rarity = rarity,
            .grade = grade,
            .lv = (rarity - 1) * Rarities::HighestGrade + grade};
}

int RandomRarity() {
    return GameRandom().IntInclusive(1, Rarities::Highest);
}

}  // namespace

cArmor cArmor::BuiltIn() {
    return BuiltIn(RandomRarity());
}

cArmor cArmor::BuiltIn(int rarity) {
    int id = GameRandom().IntInclusive(100, 9999);
    return Piece(id, RandomPart(), std::min(rarity, Rarities::Highest));
}

std::vector<cArmor> cArmor::BuiltIn(int count, int type) {
    std::vector<cArmor> pieces;
    for (int i = 0; i < count; i++) {
        // GoodsType::Armor means any part, so each piece then rolls its own.
        int part = type == GoodsType::Armor ? RandomPart() : type;
        // The id builds on the requested type, not on the rolled part, and `i` keeps ids distinct
        // within a call.
        pieces.push_back(Piece(type * 100 + i, part, RandomRarity()));
    }
    return pieces;
}
