/*
 * Opens the main layer, its popups and the title's screens with long contents and hands each to
 * ExpectViewFits under a name. The table of views pairs that name with a function that opens the
 * view, and one test walks through it, closing everything before each opening. Enter prepares a
 * rich player and all screens for the tests of the main layer, while the test of the title starts
 * before the game is entered. A new popup is covered by adding a row to the table.
 */
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/armor.h"
#include "data/records/boxes.h"
#include "data/records/currency.h"
#include "data/records/effects.h"
#include "data/records/goods.h"
#include "data/records/language.h"
#include "engine/base/ordered_map.h"
#include "engine/draw/screen.h"
#include "engine/game_loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "main_layer/hud.h"
#include "main_layer/quit_popup.h"
#include "session/language.h"
#include "tests/app/player_fixture.h"
#include "tests/ui/sample_screen.h"
#include "ui/popups/goods_info_popup.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/help_popup.h"
#include "ui/popups/input_popup.h"
#include "ui/popups/item_buy_popup.h"
#include "ui/popups/item_use_popup.h"
#include "ui/popups/materials_popup.h"
#include "ui/popups/message_popup.h"
#include "ui/popups/odds_popup.h"
#include "ui/popups/offline_popup.h"
#include "ui/popups/owned_effects_popup.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/rank_reward_popup.h"
#include "ui/popups/rarity_check_popup.h"
#include "ui/popups/rarity_rate_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

namespace {

// The functions in the table call this when they open a view, not when the table is built, so each
// opening looks its text up anew.
std::string Text(const char* key) {
    return LocalizationText::GetText(key);
}

// These must stay above the list of rewards, which copies them: globals in one source file are
// initialized from top to bottom.
const nGoods gold(GoodsType::Currency, Currency::Gold, BigInt(987654321)),
    gems(GoodsType::Currency, Currency::FreeGems, 123456), box(GoodsType::Box, 1, 99),
    weapon(GoodsType::Weapon, 14, 3), skill(GoodsType::ActiveSkill, 8, 2),
    stone(GoodsType::Currency, Currency::GearStone, 300);
// Eleven rewards of different kinds and amounts, from a single pet to a nine-digit sum.
const std::vector<nGoods> Rewards{gold,
                                  gems,
                                  box,
                                  weapon,
                                  skill,
                                  stone,
                                  {GoodsType::Pet, 5, 1},
                                  {GoodsType::Treasure, 3, 2},
                                  {GoodsType::Exp, 0, BigInt(987654321)},
                                  {GoodsType::Outfit, 1, 1},
                                  {GoodsType::BoltFactoryTicket, 0, 3}};

// An armor with a two-digit level and four extras, so that its details have many lines to fit.
cArmor Armor(int type, int rarity, bool locked = false) {
    using enum eEffectType;
    const auto extra = [](eEffectType type) { return dAbility{type, 12500}; };
    return {.id = 1,
            .type = type,
            .rarity = rarity,
            .grade = 4,
            .lv = 99,
            .extras = {extra(AtkBuff), extra(NormalMonDmg), extra(EnemyAtkDec), extra(DgGoldBonus)},
            .isLock = locked};
}

// The main layer, its menu, the holdings and the popups, with long contents.
const struct {
    const char* name;
    // A plain function pointer, so the lambdas in the table can't capture anything and use the
    // globals above instead. Functions without parameters, such as QuitPopup::Open, fit in
    // directly.
    void (*open)();
} views[] = {
    {"main", [] {}},
    {"menu", [] { Screens::Open("Menu"); }},
    {"holdings", [] { Screens::Open("Holdings"); }},
    {"message", [] { MessagePopup::Open({.message = Text("error_db")}); }},
    {"question", [] { QuestionPopup::Open({.message = Text("delete_acc_server")}); }},
    {"quit", QuitPopup::Open},
    {"input", [] { InputPopup::Open({.message = Text("totalpreset_name_change")}, {}); }},
    {"help", [] { HelpPopup::Open(Text("help_robot") + "\n\n" + Text("supply_help")); }},
    {"received", [] { GoodsPopup::Open(Rewards); }},
    {"received_one", [] { GoodsPopup::Open({stone}); }},
    {"received_many",
     [] {
         // The popup is asked for three times with nothing closed in between, 33 rewards in all.
         for (int i = 0; i < 3; ++i) GoodsPopup::Open(Rewards);
     }},
    {"goods", [] { GoodsInfoPopup::Open(GoodsType::Currency, Currency::FreeGems); }},
    {"offline", [] { OfflinePopup::Open(80000, {gold, gems, stone}); }},
    {"rank", [] { RankRewardPopup::Open(Text("all_rankrew"), 1234, {gold, gems, box}); }},
    {"effects",
     [] {
         using enum eEffectType;
         OrderedMap<eEffectType, int64_t> effects;
         // Each amount is 12345 times the number of its type, so the lines differ in their values.
         for (const auto type :
              {AtkBase, DefBase, HpBase, AtkBuff, HpBuff, NormalMonDmg, EnemyAtkDec, EnemyDefDec})
             effects[type] = 12345 * int(type);
         OwnedEffectsPopup::Open(Text("all_extraefc"), effects);
     }},
    {"odds", RarityRatePopup::Open},
    {"odds_page",
     [] {
         // The popup opens on its last page. getPage ignores the number it gets and returns the
         // same texts for any page.
         OddsPopup::Open({.lastPage = 2, .currentPage = 2, .getPage = [](int) {
                              return OddsPage{.title = Text("supply_title"),
                                              .rarities = {Text("rate_rarityt"), {7, "SSR  12.345%"}},
                                              .grades = {Text("rate_rarityt"), {4, "★★★★  12.3%"}},
                                              .otherTitle = Text("supply_levelt"),
                                              .otherText = Text("supply_levelmsg")};
                          }});
     }},
    {"rarities",
     [] {
         // The mask 0b101 sets bits 0 and 2 and leaves a gap at bit 1. The gain is the same stones
         // for whichever rarity is asked about.
         RarityCheckPopup::Open({.rarityMask = 0b101, .getGain = [](int) { return stone; }},
                                {.message = Text("armor_dissolveallconfirm")});
     }},
    {"buy", [] { ItemBuyPopup::Open({.goods = {weapon}, .price = gems}); }},
    {"buy_several",
     [] { ItemBuyPopup::Open({.goods = {box}, .price = gems, .countRange = CountRange{1, 999, 999}}); }},
    {"convert",
     [] {
         // The range reaches 99999, so a count can have five digits here, against three in
         // "buy_several".
         ItemUsePopup::Open({.used = weapon, .results = {stone}, .countRange = CountRange{1, 99999, 99999}},
                            {.message = Text("bag_composerandmsg")});
     }},
    {"convert_armor",
     [] {
         // An armor is passed in its own field instead of as goods, and without a range of counts.
         ItemUsePopup::Open({.armor = Armor(GoodsType::ArmorVest, 3), .results = {stone}},
                            {.message = Text("armor_dissolveallconfirm")});
     }},
    {"materials",
     [] {
         MaterialsPopup::Open(
             {.used = skill, .result = skill, .materials = {{gems, 99999}, {stone, 5}, {weapon, 3}}},
             {.message = Text("bag_composerandmsg")});
     }},
    {"toasts",
     [] {
         // Both toasts are opened in one go, at the default place and in the middle, so they are
         // checked together.
         Toast::Open(Text("donot_move"), 1);
         Toast::Open(Text("error_db"), 1, Toast::Middle);
     }},
};

// Enters with every screen present, so that the main layer shows all its buttons.
class PopupTextsTest : public PlayerFixture {
protected:
    void Enter() {
        EnterAs({.rich = true});
        // Screens that exist already are kept, and only the missing ones get a sample in their
        // place.
        for (const ScreenRow& row : ScreenTable)
            if (!Screens::Find(row)) SampleScreen::Add(row.name);
        // The new day is announced after the loop, so listeners that react to it find the full set
        // of screens.
        GameListener::NotifyAll(&GameListener::NewDay);
        Hud::ShowHappyHour("01:23:45");
    }
};

}  // namespace

TEST_F(PopupTextsTest, FitInEveryLanguage) {
    Enter();
    for (const auto& view : views)
        ExpectViewFits(view.name, [&] {
            // Each view starts with no other open, whether the one before it came from the table
            // or from an earlier call of this function. For "main", this leaves just the main
            // layer.
            Views::CloseAll();
            view.open();
        });
}

TEST_F(PopupTextsTest, TheMainLayerFitsInADungeonAndBesideACameraHole) {
    Enter();
    ExpectViewFits("dungeon", [] { Hud::SetLayout(HudLayouts::Dungeon); });
    Screen::SetSafeMargin({80, 0, 0, 20});
    // The layout gets a moment to follow the new margin before the buttons are measured.
    Run(0.1);
    for (Button* button : World::Find("hudLeft")->GetAll<Button>(false))
        EXPECT_GE(button->object->WorldRect().x, Screen::SafeArea().x) << button->object->Path();
    // The margin belongs to the whole program, not to this test, so it is taken back for the tests
    // that follow. The checks above use EXPECT because a failed ASSERT would return before this
    // line.
    Screen::SetSafeMargin({});
}

TEST_F(PopupTextsTest, TheMainLayerFitsWithALongHappyHour) {
    Enter();
    // 239.5 minutes are 3 hours and 59.5 minutes. The spare half minute keeps the text from
    // dropping to 58 minutes if a little time passes before it is made. The end is worked out
    // inside the function, so a repeated call starts afresh.
    ExpectViewFits("happy_hour", [] {
        // The text is "3h 59m".
        Hud::ShowHappyHour(FormatString::TextTimeLeftShort(TimeUtils::ScheduleNow().AddMinutes(239.5)));
    });
}

TEST_F(PopupTextsTest, TheTitleIsReadable) {
    // Open is used instead of Enter, as the terms and the title come before the game itself.
    Open();
    ReachTerms();
    // No function is passed here, as these screens are reached step by step and the check takes
    // what is on display.
    ExpectViewFits("terms");
    Tap("terms/acceptAll");
    Tap("terms/confirm");
    ExpectViewFits("title");
    Tap("firstStart");
    // The choice of servers may not be there right after the tap, so the test waits for it by name
    // before checking it.
    Do("wait serverChoice 10");
    ExpectViewFits("servers");
}
