#include "data/records/armor.h"

#include <algorithm>

#include "engine/base/random.h"

namespace {

int RandomPart() {
    return Dice().IntInclusive(cGoods::TArmorCap, cGoods::TArmorGlove);
}

cArmor Piece(int id, int type, int rarity) {
    int grade = Dice().IntInclusive(1, cGoods::GMax);
    return {.id = id, .type = type, .rarity = rarity, .grade = grade, .lv = grade + 4 * rarity - 4};
}

int RandomRarity() {
    return Dice().IntInclusive(1, cGoods::RMax);
}

}  // namespace

cArmor cArmor::LocalData() {
    return LocalData(RandomRarity());
}

cArmor cArmor::LocalData(int rarity) {
    int id = Dice().IntInclusive(100, 9999);
    return Piece(id, RandomPart(), std::min(rarity, cGoods::RMax));
}

std::vector<cArmor> cArmor::LocalDatas(int count, int type) {
    std::vector<cArmor> pieces;
    for (int i = 0; i < count; i++) {
        int part = type == cGoods::TArmor ? RandomPart() : type;
        pieces.push_back(Piece(type * 100 + i, part, RandomRarity()));
    }
    return pieces;
}
