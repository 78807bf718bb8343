/*
 * Checks the texts built for goods, effects and jump targets while no texts are loaded, so each
 * expected string shows which key was chosen. Names of armor also depend on the armor store, which
 * one test fills and the fixture empties again.
 */
#include "assets/goods_texts.h"

#include <gtest/gtest.h>

#include "data/store/armor.h"

namespace {

using namespace FormatString;

// Without texts a key stands for itself.
class GoodsTextsTest : public ::testing::Test {
protected:
    // The store is static, so an armor left in it could change the names that a later test gets.
    void TearDown() override { DataHandler::armors = {}; }
};

TEST_F(GoodsTextsTest, NamesOfGoods) {
    // Type 213 is named by the armor's rarity: id 4 is stored with 6 and gives b6, id 5 isn't
    // stored and gives b0.
    DataHandler::AddArmor({.id = 4, .type = cGoods::TArmorBoot, .rarity = 6});
    const struct {
        int type, id;
        const char* name;
    } cases[] = {{3, 1, "adremove"},
                 {100, 11, "currency11"},
                 {101, 5, "item101"},
                 {201, 12, "wp12"},
                 {213, 4, "b6"},
                 {213, 5, "b0"},
                 {301, 7, "item301"},
                 {301, 9, "item301"},
                 {421, 2, "coscloth2"},
                 {801, 3, "profile_title_name3"},
                 {801, -1, "profile_empty_title"},
                 {999, 1, ""}};
    for (const auto& one : cases) EXPECT_EQ(GetGoodsName(one.type, one.id), one.name);
    EXPECT_EQ(GetGoodsNameByRarity(216, 1, 3), "g3");
}

TEST_F(GoodsTextsTest, EffectsWithTheirValues) {
    // The effect type decides the format. For 27, 9 and 201 one percent is 10,000, so 150000
    // becomes 15.00% and 123456 becomes 12% without its fraction; 11 and 33 show the plain number.
    const struct {
        int type;
        int64_t value;
        bool breakLine, richText;
        const char* text;
    } cases[] = {{0, 5, false, false, ""},
                 {11, 123456, false, false, "efc11 +123,456"},
                 {27, 150000, false, true, "efc27 <color=yellow>+15.00%</color>"},
                 {33, 150000, false, false, "efc33 +150000"},
                 {9, 123456, false, false, "efc9 +12%"},
                 {201, -50000, true, false, "efc201\n-5%"},
                 {201, 50000, false, false, "efc201 +5%"}};
    for (const auto& one : cases)
        EXPECT_EQ(
            TextEffectTitleValue(static_cast<eEffectType>(one.type), one.value, one.breakLine, one.richText),
            one.text);
}

TEST_F(GoodsTextsTest, ScreensToJumpTo) {
    EXPECT_EQ(TextMoveContents(eMoveType::Stage), "all_stage");
    EXPECT_EQ(TextMoveContents(eMoveType::GachaWeapon), "bag_weapon gacha_title");
    EXPECT_EQ(TextMoveContents(eMoveType::GachaPet), "-");
}

}  // namespace
