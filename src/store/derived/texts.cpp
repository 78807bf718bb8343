/*
 * Turns goods, effects, conditions, shop limits and chat messages into localized text. Most
 * functions build a text key from a word and a number, fetch the text with GetText and fill in
 * names or amounts. Tables map ranges of goods types, effect types and jumps to keys or formats,
 * and the first range that contains the value is taken. The functions for effects build on each
 * other: TextEffectValue writes the amount, TextEffectTitleValue puts the title and sign before
 * it, and JoinEffects combines two such texts. Nothing is kept between calls.
 */
#include "store/derived/texts.h"

#include <algorithm>

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "data/records/move_type.h"
#include "data/records/night_grades.h"
#include "data/records/shop.h"
#include "data/records/skills.h"
#include "data/rules/name_rules.h"
#include "store/families/armor.h"
#include "store/families/conditions.h"
#include "store/level_tier.h"

using LocalizationText::GetText;

namespace FormatString {

namespace {

// Returns the text whose key is a word and a number.
std::string NumberedText(std::string_view word, int number) {
    // The number follows the word directly, without padding: "pet" and 3 give the key "pet3".
    return GetText(std::string(word) + std::to_string(number));
}

// The id of an event pass is its month, such as 203001. All event passes use the texts of pass 1.
int PassTextId(int id) {
    // Smaller ids keep their own texts: pass 7 uses text 7, while 203001 uses text 1.
    constexpr int minEventPassId = 100'000;
    return id >= minEventPassId ? 1 : id;
}

// The text keys of goods: a word, and a number that is the type, the id or the rarity.
enum class KeyNumber { None, Type, Id, Rarity };
// Both ends of the range belong to it. An entry that names no KeyNumber uses the id.
struct GoodsTextKey {
    int first, last;  // The range of goods types.
    const char* word;
    KeyNumber number = KeyNumber::Id;
};
// The ranges rely on the numeric order of the goods types: a new type whose number falls inside a
// range gets that range's word, and one outside all ranges gets an empty name. With
// KeyNumber::Type each type of a range has its own text, whatever its id.
constexpr GoodsTextKey GoodsNames[] = {
    {GoodsType::AdsRemove, GoodsType::AdsRemove, "adremove", KeyNumber::None},
    {GoodsType::EventCurrency, GoodsType::EventCurrency, "item", KeyNumber::Type},
    {GoodsType::Currency, GoodsType::Currency, "currency"},
    {GoodsType::Exp, GoodsType::NightCoin, "item", KeyNumber::Type},
    {GoodsType::Weapon, GoodsType::Weapon, "wp"},
    {GoodsType::ArmorCap, GoodsType::ArmorCap, "c", KeyNumber::Rarity},
    {GoodsType::ArmorUniform, GoodsType::ArmorUniform, "u", KeyNumber::Rarity},
    {GoodsType::ArmorBoot, GoodsType::ArmorBoot, "b", KeyNumber::Rarity},
    {GoodsType::ArmorHelmet, GoodsType::ArmorHelmet, "h", KeyNumber::Rarity},
    {GoodsType::ArmorVest, GoodsType::ArmorVest, "v", KeyNumber::Rarity},
    {GoodsType::ArmorGlove, GoodsType::ArmorGlove, "g", KeyNumber::Rarity},
    {GoodsType::Supply, GoodsType::Blueprint, "item", KeyNumber::Type},
    {GoodsType::Treasure, GoodsType::Treasure, "trs"},
    {GoodsType::Pet, GoodsType::Pet, "pet"},
    {GoodsType::PetSpirit, GoodsType::PetSpirit, "petspirit"},
    {GoodsType::ActiveSkill, GoodsType::ActiveSkill, "active"},
    {GoodsType::PassiveSkill, GoodsType::PassiveSkill, "passive"},
    {GoodsType::GoldVaultTicket, GoodsType::MaskTempleTicket, "item", KeyNumber::Type},
    {GoodsType::ArenaTicket, GoodsType::RaidTicket, "item", KeyNumber::Type},
    {GoodsType::Outfit, GoodsType::Outfit, "coscloth"},
    {GoodsType::WeaponSkin, GoodsType::WeaponSkin, "cosweapon"},
    {GoodsType::Pass, GoodsType::Pass, "pass"},
    {GoodsType::Box, GoodsType::Box, "box"},
    {GoodsType::TradeCoin, GoodsType::RouletteCoin, "item", KeyNumber::Type},
    {GoodsType::Icon, GoodsType::Icon, "profile_icon_name"},
    {GoodsType::Title, GoodsType::Title, "profile_title_name"},
};

const GoodsTextKey* FindTextKey(int type) {
    for (auto& key : GoodsNames)
        if (type >= key.first && type <= key.last) return &key;
    // GetGoodsNameByRarity turns this into an empty name.
    return nullptr;
}

// The number of decimals is a template argument, so that each variant has the plain signature that
// EffectFormat::text needs.
template <int decimals>
std::string Percent(int64_t rate) {
    return TextPercent(rate, decimals);
}

// How the amounts of a range of effect types are written.
struct EffectFormat {
    eEffectType first, last;
    // A plain function pointer, which lets the table be constexpr. A lambda used here can't
    // capture anything.
    std::string (*text)(int64_t);
};
using enum eEffectType;
// As with the goods, the ranges follow the numbers of the enum and include both ends.
// TextEffectValue writes a type outside all ranges as a bare number, so a new rate needs a place
// in a range to appear as a percentage.
constexpr EffectFormat EffectFormats[] = {
    {PetBoxDropRate, SkillDamage, Percent<2>},
    {SkillCoolDec, HealPerSec, Percent<1>},
    {PetBuff, GearBuff, [](int64_t rate) { return TextPercentGrouped(rate); }},
    {AtkBase, HpBase, TextInt},
    {AtkFinal, DmgFinal, Percent<2>},
    {AtkBuff, TotalDmg, Percent<2>},
    {EnemyAtkDec, EnemyHpDec, Percent<1>},
    {DgBonus, DgAwakenStoneBonus, Percent<1>},
    {SummonAtk, SummonPierce, Percent<1>},
    {CrtRate, CrtRate, Percent<2>},
    {ZSkillAtk, ZSummonAtk, Percent<0>},
};

// The first type decides: if it is None, the result is the text for no effect, even if the second
// type is set. `format` needs the places {0} and {1}, each for a whole effect with title and
// amount, and is used only if there are two effects.
std::string JoinEffects(eEffectType type1, int64_t value1, eEffectType type2, int64_t value2,
                        std::string_view format) {
    if (type1 == None) return GetText("own_effect_none");
    std::string text = TextEffectTitleValue(type1, value1);
    return type2 == None ? text : Text::Format(format, text, TextEffectTitleValue(type2, value2));
}

// A stage number holds the area in its hundreds and the stage within it in the last two digits:
// 1205 fills in 12 and 5.
std::string StageText(std::string_view key, int stage) {
    return Text::Format(GetText(key), std::to_string(stage / 100), std::to_string(stage % 100));
}

// Returns whether purchases count for thirty days, instead of one.
bool IsFor30Days(eRefreshType refreshType, int refreshValue) {
    // Thirty days have no refresh type of their own but are stored as Daily with the value 30.
    // Callers must test this before they use the type for a key, or they would show the text for
    // one day.
    return refreshType == eRefreshType::Daily && refreshValue == 30;
}

// System messages pass an empty title, so that the chat texts get the same number of arguments
// either way.
std::string TitleText(int title, bool system) {
    return system ? std::string() : GetGoodsName(GoodsType::Title, title);
}

// The text keys of the screens that a range of jumps opens. Some names consist of two texts.
struct ScreenName {
    eMoveType first, last;
    const char* key;
    const char* second = nullptr;
};
// `key` comes before `second` in the result, with a space between them. A range such as
// EnhanceGold to EnhancePoint gives several jumps the same name.
constexpr ScreenName ScreenNames[] = {
    {eMoveType::Attend10, eMoveType::Attend10, "event1"},
    {eMoveType::Stage, eMoveType::Stage, "all_stage"},
    {eMoveType::EnhanceGold, eMoveType::EnhancePoint, "all_enhance"},
    {eMoveType::Treasure, eMoveType::Treasure, "bag_treasure"},
    {eMoveType::Awaken, eMoveType::Awaken, "enhance_awaken"},
    {eMoveType::Makeup, eMoveType::Makeup, "makeup_title"},
    {eMoveType::Robot, eMoveType::Robot, "robot_title"},
    {eMoveType::Mine, eMoveType::Mine, "robot_mine"},
    {eMoveType::GachaWeapon, eMoveType::GachaWeapon, "bag_weapon", "gacha_title"},
    {eMoveType::GachaSkill, eMoveType::GachaSkill, "skill_title", "gacha_title"},
    {eMoveType::GachaTreasure, eMoveType::GachaTreasure, "bag_treasure", "gacha_title"},
    {eMoveType::BagWeapon, eMoveType::BagWeapon, "bag_weapon"},
    {eMoveType::Armor, eMoveType::Armor, "bag_armor"},
    {eMoveType::BagConsume, eMoveType::BagConsume, "bag_consume"},
    {eMoveType::SkillActive, eMoveType::SkillActive, "skill_active", "skill_title"},
    {eMoveType::SkillPassive, eMoveType::SkillPassive, "skill_passive", "skill_title"},
    {eMoveType::QuestDaily, eMoveType::QuestDaily, "quest_title"},
    {eMoveType::QuestRepeat, eMoveType::QuestRepeat, "all_repeat", "quest_title"},
    {eMoveType::Book, eMoveType::Book, "book_title"},
    {eMoveType::Pass, eMoveType::Pass, "pass_title"},
    {eMoveType::Pet, eMoveType::Pet, "pet_title"},
    {eMoveType::DgGold, eMoveType::DgGold, "gold_dungeon_title"},
    {eMoveType::DgStone, eMoveType::DgStone, "enhance_stone_dungeon_title"},
    {eMoveType::DgAwaken, eMoveType::DgAwaken, "awaken_stone_dungeon_title"},
    {eMoveType::DgPet, eMoveType::DgPet, "pet_dungeon_title"},
    {eMoveType::DgRelic, eMoveType::DgRelic, "makeup_dungeon_title"},
    {eMoveType::ProfileIcon, eMoveType::ProfileIcon, "all_icon"},
    {eMoveType::ProfileTitleBattle, eMoveType::ProfileTitleEtc, "all_title"},
    {eMoveType::ShopEventPack, eMoveType::ShopArcade, "shop_title"},
    {eMoveType::Supply, eMoveType::Supply, "supply_title"},
    {eMoveType::Pvp, eMoveType::Pvp, "pvp_title"},
    {eMoveType::Arcade, eMoveType::Arcade, "arcade_title"},
    {eMoveType::HordeNight, eMoveType::HordeNight, "hordeNight_title"},
    {eMoveType::Tower, eMoveType::Tower, "tower_title"},
    {eMoveType::Guild, eMoveType::Guild, "guild_title"},
    {eMoveType::Attend, eMoveType::Attend, "attend_title"},
};

}  // namespace

// The rarity is looked up for goods of any type, but only the armor entries in GoodsNames use it.
// Callers who already know the rarity can call GetGoodsNameByRarity directly.
std::string GetGoodsName(int type, int id) {
    return GetGoodsNameByRarity(type, id, DataHandler::GetArmorRarityById(id));
}

std::string GetGoodsNameByRarity(int type, int id, int rarity) {
    const GoodsTextKey* name = FindTextKey(type);
    if (!name) return {};
    // A negative id means that no title is chosen. It has to be caught before the switch, which
    // would make the key "profile_title_name-1" of it.
    if (type == GoodsType::Title && id < 0) return GetText("profile_empty_title");
    if (type == GoodsType::Pass) id = PassTextId(id);
    switch (name->number) {
        case KeyNumber::None: return GetText(name->word);
        case KeyNumber::Type: return NumberedText(name->word, type);
        case KeyNumber::Id: return NumberedText(name->word, id);
        case KeyNumber::Rarity: return NumberedText(name->word, rarity);
    }
    return {};
}

// Goods of other types have no description and give an empty string.
std::string GetGoodsDescription(int type, int id) {
    switch (type) {
        case GoodsType::Box: return NumberedText("boxdesc", GetBoxDescriptionId(id));
        case GoodsType::Pass: return NumberedText("passdesc", PassTextId(id));
        case GoodsType::PetSpirit: return NumberedText("petspiritdesc", id);
        case GoodsType::AdsRemove: return GetText("adbuff_img_describe");
        default: return {};
    }
}

int GetBoxDescriptionId(int id) {
    // Four neighboring ids share a text, so the 28 boxes of a group need seven: 400 to 403 use
    // text 400, 404 to 407 use 401, and 427 uses 406. Box 428 is past the group and uses its own
    // id.
    constexpr int boxesPerText = 4, boxes = 28;
    // The order of the two tests matters: the second one is meant for ids from BoxIds::Pet on, and
    // smaller ids would pass it too.
    if (id < BoxIds::Pet) return BoxIds::General;
    if (id < BoxIds::Daily) return BoxIds::Pet;
    // Festival boxes have ids from 400 on, celebration boxes from 500 on.
    for (int start : {400, 500})
        if (id >= start && id < start + boxes) return start + (id - start) / boxesPerText;
    return id;
}

std::string GetSetName(int type, int id) {
    if (type == GoodsType::WeaponSkin) return NumberedText("cosweaponset", id);
    return type == GoodsType::Outfit ? NumberedText("cosclothset", id) : std::string();
}

// The enum's number is part of the text key, so renumbering eEffectType would give effects the
// names of others. The same holds for eSkillDebuff in TextDebuffTitle.
std::string TextEffectTitle(eEffectType type) {
    return NumberedText("efc", int(type));
}

std::string TextEffectValue(eEffectType type, int64_t value) {
    if (type == None) return {};
    for (auto& format : EffectFormats)
        if (type >= format.first && type <= format.last) return format.text(value);
    return std::to_string(value);
}

std::string TextEffectTitleValue(eEffectType type, int64_t value, bool breakLine, bool richText) {
    if (type == None) return {};
    // Only the season bonuses of the arcade can be negative.
    const bool hasMinus = value < 0 && type >= ZSkillAtk && type <= ZSummonAtk;
    // The minus of a negative season bonus comes with the formatted amount, so only the plus is
    // added here. An amount of 0 also gets a plus.
    std::string amount = (hasMinus ? "" : "+") + TextEffectValue(type, value);
    // The tag encloses the sign and the amount, but not the title. It needs a label that
    // understands markup.
    if (richText) amount = "<color=yellow>" + amount + "</color>";
    return TextEffectTitle(type) + (breakLine ? "\n" : " ") + amount;
}

std::string TextEffectTitleValuesInLines(eEffectType type1, int64_t value1, eEffectType type2,
                                         int64_t value2) {
    return JoinEffects(type1, value1, type2, value2, "{0}\n{1}");
}

std::string TextEffectTitleValuesComma(eEffectType type1, int64_t value1, eEffectType type2, int64_t value2) {
    // The separator comes from a localized pattern, so each language can have its own. That text
    // must contain {0} and {1}.
    return JoinEffects(type1, value1, type2, value2, GetText("all_listed"));
}

std::string TextDebuffTitle(eSkillDebuff type) {
    return NumberedText("debuff", int(type));
}

// Only Stun uses `time`. The other debuffs describe themselves by `value`, whose unit depends on
// the type.
std::string TextDebuffValue(eSkillDebuff type, int value, float time) {
    switch (type) {
        case eSkillDebuff::None: return {};
        case eSkillDebuff::DecMove:
        case eSkillDebuff::DamageSec: return TextPercentExact(value);
        case eSkillDebuff::Stun: return TextSeconds(time);
        // 250'000 is written as 25. The division drops the rest, so 255'000 gives 25 as well.
        case eSkillDebuff::Push: return TextInt(value / 10000);  // From millionths to hundredths.
        default: return TextInt(value);
    }
}

// The last tier has no next goal, so a text takes the place of the second number.
std::string TextTierProgress(const LevelTier& tier) {
    return TextCountPerBlank(TextInt(tier.levels),
                             tier.IsLast() ? GetText("all_max") : TextInt(tier.levelsForNext));
}

std::string TextCondition(eCondition kind, int value) {
    const std::string key = "cond" + std::to_string(int(kind));
    // Fills the one place in the condition's text. It looks the text up only when it is called, so
    // kinds that don't use it cost no lookup.
    const auto filled = [&](const std::string& text) { return Text::Format(GetText(key), text); };
    if (value == 1) {  // Some texts have a singular.
        // A missing text is recognized by getting the key itself back, and then the general text
        // below is used. This runs before the switch, so it also applies to kinds whose value is
        // an id or a stage, if such a text exists.
        const std::string single = key + "_one";
        if (std::string text = GetText(single); text != single) return text;
    }
    switch (kind) {
        case eCondition::None: return {};
        case eCondition::StageClear:
        case eCondition::TowerStage: return StageText(key, value);
        case eCondition::CosHave: return filled(GetGoodsName(GoodsType::Outfit, value));
        case eCondition::CosSetHave: return filled(GetSetName(GoodsType::Outfit, value));
        case eCondition::EquipIcon: return filled(GetGoodsName(GoodsType::Icon, value));
        case eCondition::EquipTitle: return filled(GetGoodsName(GoodsType::Title, value));
        case eCondition::HordeNightRank:
            // Values without a grade are written as numbers.
            if (const char* grade = NightGradeText(value)) return filled(grade);
            return filled(TextInt(value));
        // The text depends on the value here, so there is no amount to fill in.
        case eCondition::Etc: return TextConditionValue(kind, value);
        default: return filled(TextInt(value));
    }
}

// Returns only the value, without the sentence that TextCondition puts around it. For Etc the
// value is itself a whole text.
std::string TextConditionValue(eCondition kind, int value) {
    switch (kind) {
        case eCondition::None: return {};
        // Thousands are grouped in the area only: 120305 gives "1,203-5".
        case eCondition::StageClear: return Text::Format("{0:#,0}-{1}", value / 100, value % 100);
        // The value chooses the text, such as "Sold in the shop".
        case eCondition::Etc: return NumberedText("cond", int(kind) + value);
        default: return TextInt(value);
    }
}

std::string TextConditionRate(const nAchievement& achievement) {
    if (achievement.condition == eCondition::None) return {};
    // Such conditions are either met or not, so they show 0 or 1 out of 1, whatever `condValue`
    // is.
    if (DataHandler::IsYesNo(achievement.condition))
        return TextCountPerBlank(DataHandler::GetTimesMet(achievement) > 0 ? 1 : 0, 1);
    const int goal = achievement.condValue, reached = DataHandler::GetAchievementValue(achievement);
    // Repeat quests show progress beyond the goal: with 12 reached and a goal of 5, they show 12,
    // and other achievements show 5. Negative progress is shown as 0 for both.
    const bool capped = achievement.contentType != eContentType::RepeatQuest;
    return TextCountPerBlank(TextInt(std::max(capped ? std::min(reached, goal) : reached, 0)), TextInt(goal));
}

std::string TextMoveContents(eMoveType type) {
    for (auto& screen : ScreenNames)
        if (type >= screen.first && type <= screen.last)
            return GetText(screen.key) + (screen.second ? " " + GetText(screen.second) : "");
    // Shown for jumps that have no entry in ScreenNames.
    return "-";
}

std::string TextOpenStageClear(int stage) {
    return StageText("msg_stageopen", stage);
}

std::string TextNeedStageClear(int stage) {
    return StageText("msg_stageneed", stage);
}

std::string TextShopPeriod(eRefreshType refreshType, int refreshValue) {
    return IsFor30Days(refreshType, refreshValue) ? GetText("shoplimit30")
                                                  : NumberedText("shopperiod", int(refreshType));
}

std::string TextShopLimit(eRefreshType refreshType, int refreshValue, int remaining, int limit) {
    // This text takes neither the remaining number nor the limit, so both are ignored for thirty
    // days.
    if (IsFor30Days(refreshType, refreshValue)) return GetText("shoplimit30");
    // The localized text receives the remaining number as {0} and the limit as {1}. A remaining
    // number of 0 is colored by a tag, so the label must understand markup.
    return Text::Format(NumberedText("shoplimit", int(refreshType)),
                        remaining == 0 ? "<color=#FF7272>0</color>" : std::to_string(remaining), limit);
}

// The title has no influence on the color, though GetChatName passes it.
const char* GetChatColor(int, bool system) {
    return system ? "#FFF284FF" : "#B0A0FFFF";
}

std::string GetChatMessageSmall(int title, std::string_view name, std::string_view message, bool system) {
    constexpr int maxLength = 50;
    // The cut comes after formatting, so the 50 characters include the name, the title and the
    // fixed words of the text. The text receives the message as {0}, the name as {1} and the title
    // as {2}, an order that differs from GetChatName. Message and name are escaped because players
    // write them, and tags in them would otherwise act as markup.
    return CutEllipsis(
        Text::Format(GetText("chat_msgmain"), Text::EscapeMarkup(message),
                     Text::EscapeMarkup(NameRules::FilterSpecialCharacters(name)), TitleText(title, system)),
        maxLength);
}

std::string GetChatName(int title, std::string_view name, bool system) {
    // The color goes in as {2}, so the localized text decides which part of the line is colored.
    return Text::Format(GetText("chat_name"), Text::EscapeMarkup(NameRules::FilterSpecialCharacters(name)),
                        TitleText(title, system), GetChatColor(title, system));
}

}  // namespace FormatString
