#pragma once

#include <array>
#include <string_view>

#include "data/records/move_type.h"

// How much of the game a screen covers.
enum class ScreenKind {
    Full,    // Hides the main layer and the screens below. The field may stay visible.
    Window,  // Dims everything behind it.
    Overlay  // Hides nothing, opens without a sound, and closes no screen that lies above it.
};

// A screen's button on the main layer. It is hidden if that screen isn't loaded.
struct MainLayerButton {
    enum Place { None, Bottom, Top, Menu } place = None;
    int order = 0;  // Sorts the buttons of the same place.
    const char* icon = "";
    const char* textKey = "";
};

// A range that includes both ends. The default is empty.
template <class E>
struct CodeRange {
    E first = E{1}, last = E{0};
    constexpr bool Has(E code) const { return first <= code && code <= last; }
};

struct ScreenRow {
    std::string_view name;  // "PlayerInfo" is the root of content/scenes/screens/player_info.xml
    int code = 0;           // Identifies the screen as a view, see views.h.
    ScreenKind kind = ScreenKind::Full;
    CodeRange<eMoveType> jumps{};  // The jumps that open the screen.
    MainLayerButton button{};
    bool overPopups = false;
    bool forDevelopers = false;  // Its file lies in content/scenes/devtools/. Only the test mode loads it.
};

// Every screen of the game, from the topmost down. The back key closes open screens in this order. Menu
// and Defeat have no screen file, as they are parts of the game scene.
inline constexpr auto ScreenTable = [] {
    using enum ScreenKind;
    using enum MainLayerButton::Place;
    using M = eMoveType;
    // clang-format off
    return std::to_array<ScreenRow>({
        // name, code, kind, jumps, {place, order, icon, textKey}, overPopups, forDevelopers
        {"Sleep",         2,      Full,    {},                                  {Menu, 14, "ui/moon", "sleep_title"}, true},
        {"BattlePresets", 25,     Full},
        {"Presets",       26,     Full,    {},                                  {Menu, 8, "ui/check", "totalpreset_title"}},
        {"Mail",          48000,  Window,  {},                                  {Top, 8, "ui/mail", "mail_title"}},
        {"Notices",       92,     Window,  {},                                  {Menu, 13, "ui/notice", "notice_title"}},
        {"Attendance",    200200, Window,  {M::Attend, M::Attend},              {Menu, 3, "ui/calendar", "attend_title"}},
        {"Holdings",      46,     Full,    {},                                  {Menu, 10, "ui/info", "goods_info"}},
        {"AdBuffs",       200100, Window,  {M::AdBuff, M::AdBuff},              {Menu, 11, "ui/ad", "adbuff_title"}},
        {"OtherPlayer",   72,     Full},
        {"PlayerInfo",    70,     Full},
        {"Guild",         99000,  Full,    {M::Guild, M::Guild},                {Menu, 6, "ui/guild", "guild_title"}},
        {"ArenaVersus",   97005,  Overlay},
        {"ArenaResult",   97004,  Overlay},
        {"Arena",         97000,  Full,    {M::Pvp, M::Pvp}},
        {"Pass",          50000,  Full,    {M::Pass, M::Pass},                  {Top, 3, "goodsicon/1000500", "pass_title"}},
        {"Shop",          90000,  Full,    {M::ShopEventPack, M::ShopArcade},   {Top, 4, "ui/shop", "shop_title"}},
        {"Arcade",        97100,  Full,    {M::Arcade, M::Arcade}},
        {"Tower",         97300,  Full,    {M::Tower, M::Tower}},
        {"Wardrobe",      43000,  Full,    {M::CostumeCloth, M::CostumeWeapon}, {Menu, 7, "ui/wardrobe", "cos_title"}},
        {"Summon",        20100,  Full,    {M::GachaWeapon, M::GachaTreasure},  {Top, 2, "ui/summon", "gacha_title"}},
        {"NightReport",   97210,  Full},
        {"TakenCards",    97212,  Overlay},
        {"CardTable",     97211,  Overlay},
        {"NightFlight",   97213,  Overlay},
        {"Night",         97200,  Full,    {M::HordeNight, M::HordeNight}},
        {"Enhance",       10100,  Full,    {M::EnhanceGold, M::Treasure},       {Bottom, 1, "ui/growth", "enhance_title"}},
        {"Pets",          50100,  Full,    {M::Pet, M::PetSearch},              {Bottom, 5, "ui/paw", "pet_title"}},
        {"Skills",        40100,  Full,    {M::SkillActive, M::SkillPassive},   {Bottom, 3, "ui/skill", "skill_title"}},
        {"Bag",           30100,  Full,    {M::BagWeapon, M::BagConsume},       {Bottom, 2, "ui/bag", "bag_title"}},
        {"Stages",        90,     Full},
        {"BattleMenu",    60100,  Full,    {M::DgGold, M::DgRelic},             {Top, 1, "ui/dungeon", "all_battle"}},
        {"Growth",        12100,  Full,    {M::Awaken, M::Mine},                {Bottom, 4, "ui/starFull", "all_grow"}},
        {"Chat",          83,     Full,    {},                                  {Menu, 12, "ui/chat", "chat_title"}},
        {"Profile",       70100,  Full,    {M::ProfileIcon, M::ProfileTitleEtc}, {Menu, 9, "ui/medal", "profile_title"}},
        {"OpeningGift",   81,     Window},
        {"Events",        80,     Full,    {M::Attend10, M::Raise},             {Top, 6, "ui/gift", "event_title"}},
        {"Settings",      200300, Full,    {M::SettingSys, M::SettingId},       {Menu, 15, "ui/settings", "setting_title"}},
        {"Colors",        200510, Full,    {},                                  {}, false, true},
        {"Test",          200500, Window,  {},                                  {Menu, 16, "ui/search", "test_title"}, false, true},
        {"SupplyOffer",   95010,  Full},
        {"Supply",        95000,  Full,    {M::Supply, M::Supply}},
        {"Quests",        42000,  Full,    {M::QuestDaily, M::QuestRepeat},     {Top, 7, "ui/quest", "quest_title"}},
        {"Book",          49000,  Full,    {M::Book, M::Book},                  {Menu, 5, "ui/book", "book_title"}},
        {"Menu",          1,      Overlay},
        {"Defeat",        91,     Overlay},
        {"DungeonRun",    60000,  Overlay},
    });
    // clang-format on
}();

constexpr const ScreenRow* FindScreenRow(std::string_view name) {
    for (const ScreenRow& row : ScreenTable)
        if (row.name == name) return &row;
    return nullptr;
}

// A screen by its name: Screens::Open("Bag"). A name without a row doesn't compile.
class ScreenId {
public:
    consteval ScreenId(const char* name) {
        for (; ScreenTable[index_].name != name; ++index_)
            if (index_ + 1 == ScreenTable.size()) TheTableHasNoScreenOfThisName();
    }
    ScreenId(const ScreenRow& row) : index_(size_t(&row - ScreenTable.data())) {}

    size_t Index() const { return index_; }  // The row's index; 0 is the topmost screen.
    const ScreenRow& Row() const { return ScreenTable[index_]; }

private:
    static void TheTableHasNoScreenOfThisName();
    size_t index_ = 0;
};
