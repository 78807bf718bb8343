/*
 * Turns numeric types of goods, effects and jump targets into the texts that players read.
 * Constant tables hold inclusive ranges of types, and one shared search picks the row that covers
 * a value. The public functions then join the row's word to a number and look the key up with
 * GetText, or call the row's number format. A type without a row ends in a fallback instead of an
 * error: an empty name, a plain number or S_Hypen.
 */
#include "assets/goods_texts.h"

#include <algorithm>

#include "core/localization_text.h"
#include "data/records/goods.h"
#include "data/store/armor.h"

using LocalizationText::GetText;

namespace FormatString {

namespace {

// The key of a name is a word and a number.
struct Word {
    int first, last;  // goods types
    const char* word;
    // Chooses what follows the word: the goods' id, their type or their rarity. A cap of rarity 3
    // has the key "c3" whatever its id is, while a pet with id 3 has "pet3".
    enum { Id, Type, Rarity } number = Id;
};
// The first row that covers a type wins, so ranges must not overlap. Goods of a new type have an
// empty name until a row covers them.
constexpr Word words[] = {
    {cGoods::TCurrency, cGoods::TCurrency, "currency"},
    {cGoods::TExp, cGoods::TGuildExp, "item", Word::Type},
    {cGoods::TBagWeapon, cGoods::TBagWeapon, "wp"},
    {cGoods::TArmorCap, cGoods::TArmorCap, "c", Word::Rarity},
    {cGoods::TArmorUniform, cGoods::TArmorUniform, "u", Word::Rarity},
    {cGoods::TArmorBoot, cGoods::TArmorBoot, "b", Word::Rarity},
    {cGoods::TArmorHelmet, cGoods::TArmorHelmet, "h", Word::Rarity},
    {cGoods::TArmorVest, cGoods::TArmorVest, "v", Word::Rarity},
    {cGoods::TArmorGlove, cGoods::TArmorGlove, "g", Word::Rarity},
    {cGoods::TSupply, cGoods::TBlueprint, "item", Word::Type},
    {cGoods::TTreasure, cGoods::TTreasure, "trs"},
    {cGoods::TPet, cGoods::TPet, "pet"},
    {cGoods::TPetSpirit, cGoods::TPetSpirit, "petspirit"},
    {cGoods::TSkillActive, cGoods::TSkillActive, "active"},
    {cGoods::TSkillPassive, cGoods::TSkillPassive, "passive"},
    {cGoods::TDgTicketGold, cGoods::TDgTicketRelic, "item", Word::Type},
    {cGoods::TPvpTicket, cGoods::TPvpTicket, "item", Word::Type},
    {cGoods::TCosCloth, cGoods::TCosCloth, "coscloth"},
    {cGoods::TCosWeapon, cGoods::TCosWeapon, "cosweapon"},
    {cGoods::TPass, cGoods::TPass, "pass"},
    {cGoods::TBox, cGoods::TBox, "box"},
    {cGoods::TProfileIcon, cGoods::TProfileIcon, "profile_icon_name"},
    {cGoods::TProfileTitle, cGoods::TProfileTitle, "profile_title_name"},
};

// How the value of an effect is written; all others are plain numbers.
struct Form {
    int first, last;  // effect types
    std::string (*text)(int64_t value);
};
// Both bounds belong to the range: effect 17 is written with TextIntPer2, while 18 lies in no row
// and stays a plain number.
constexpr Form forms[] = {
    {2, 6, TextIntPer2},   {7, 8, TextIntPer1},     {9, 10, TextIntPer0Comma}, {11, 13, TextInt},
    {14, 17, TextIntPer2}, {21, 31, TextIntPer2},   {41, 43, TextIntPer1},     {50, 54, TextIntPer1},
    {71, 82, TextIntPer1}, {100, 100, TextIntPer2}, {201, 203, TextIntPer0},
};

// Works for each table whose rows have `first` and `last`. The search is linear, so rows need no
// sorting, and the result points into the table itself.
template <class Row>
const Row* Find(const Row* begin, const Row* end, int type) {
    const Row* row =
        std::find_if(begin, end, [type](const Row& one) { return type >= one.first && type <= one.last; });
    return row == end ? nullptr : row;
}

// The title of the screen, and of its tab where it has one.
struct Place {
    int first, last;  // jump codes
    const char *title, *more = nullptr;
};
// Code 202 joins the texts of "skill_title" and "gacha_title", in that order. Code 203 lies in no
// row.
constexpr Place places[] = {
    {10, 10, "all_stage"},
    {101, 102, "all_enhance"},
    {103, 103, "bag_treasure"},
    {121, 121, "enhance_awaken"},
    {122, 122, "makeup_title"},
    {123, 123, "robot_title"},
    {124, 124, "robot_mine"},
    {201, 201, "bag_weapon", "gacha_title"},
    {202, 202, "skill_title", "gacha_title"},
    {204, 204, "bag_treasure", "gacha_title"},
    {301, 301, "bag_weapon"},
    {302, 302, "bag_armor"},
    {310, 310, "bag_consume"},
    {401, 401, "skill_active", "skill_title"},
    {402, 402, "skill_passive", "skill_title"},
    {420, 420, "quest_title"},
    {421, 421, "all_repeat", "quest_title"},
    {490, 490, "book_title"},
    {500, 500, "pass_title"},
    {501, 501, "pet_title"},
    {601, 601, "gold_dungeon_title"},
    {602, 602, "enhance_stone_dungeon_title"},
    {603, 603, "awaken_stone_dungeon_title"},
    {604, 604, "pet_dungeon_title"},
    {607, 607, "makeup_dungeon_title"},
    {701, 701, "all_icon"},
    {702, 706, "all_title"},
    {900, 908, "shop_title"},
    {950, 950, "supply_title"},
    {970, 970, "pvp_title"},
    {971, 971, "arcade_title"},
    {972, 972, "hordeNight_title"},
    {973, 973, "tower_title"},
    {990, 990, "guild_title"},
};

}  // namespace

std::string GetGoodsName(int type, int id) {
    // The rarity is looked up for all goods, but it only matters for rows marked Word::Rarity.
    return GetGoodsNameByRarity(type, id, DataHandler::GetArmorRarityById(type, id));
}

std::string GetGoodsNameByRarity(int type, int id, int rarity) {
    // This key has no number, so it can't be built from the table.
    if (type == cGoods::TAdsRemove) return GetText("adremove");
    // A negative id stands for having no title. It must be caught here, or the number would become
    // part of the key, as in "profile_title_name-1".
    if (type == cGoods::TProfileTitle && id < 0) return GetText("profile_empty_title");
    const Word* word = Find(std::begin(words), std::end(words), type);
    if (!word) return {};
    const int number = word->number == Word::Type ? type : word->number == Word::Rarity ? rarity : id;
    return GetText(word->word + std::to_string(number));
}

std::string TextEffectTitle(eEffectType type) {
    return GetText(EffectTtle + std::to_string(static_cast<int>(type)));
}

std::string TextEffectValue(eEffectType type, int64_t value) {
    if (type == eEffectType::None) return {};
    const Form* form = Find(std::begin(forms), std::end(forms), static_cast<int>(type));
    // Effects without a row are written as they are, so 1500 becomes "1500".
    return form ? form->text(value) : std::to_string(value);
}

std::string TextEffectTitleValue(eEffectType type, int64_t value, bool breakLine, bool richText) {
    if (type == eEffectType::None) return {};
    // Only the season's bonuses can take something away.
    const char* sign = value < 0 && type >= eEffectType::ZSkillAtk ? "" : S_Plus;
    // Zero gets S_Plus too, since only values below zero can go without it.
    const std::string text = sign + TextEffectValue(type, value);
    // Only the value is colored; the title keeps the color of the surrounding text.
    return TextEffectTitle(type) + (breakLine ? "\n" : " ") +
           (richText ? "<color=yellow>" + text + ColorEnd : text);
}

std::string TextMoveContents(eMoveType type) {
    const Place* place = Find(std::begin(places), std::end(places), static_cast<int>(type));
    if (!place) return S_Hypen;
    return GetText(place->title) + (place->more ? S_Blank + GetText(place->more) : std::string());
}

}  // namespace FormatString
