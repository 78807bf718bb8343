#include <cstdlib>
#include <functional>

#include "core/localization_text.h"
#include "data/records/armor.h"
#include "data/records/boxes.h"
#include "data/records/effects.h"
#include "data/records/goods.h"
#include "data/records/language.h"
#include "engine/base/ordered_map.h"
#include "engine/game_loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "tests/app/game_fixture.h"
#include "ui/main/game_ui_mgr.h"
#include "ui/popups/item_popup.h"
#include "ui/screens/screens.h"

namespace {

std::string Text(const char* key) {
    return LocalizationText::GetText(key);
}

const nGoods gold(cGoods::TCurrency, cGoods::CGold, BigInt(987654321)),
    gems(cGoods::TCurrency, cGoods::CDiaF, 123456), box(cGoods::TBox, 1, 99),
    weapon(cGoods::TBagWeapon, 14, 3), skill(cGoods::TSkillActive, 8, 2),
    stone(cGoods::TCurrency, cGoods::CEnhanceStoneGear, 300);
const std::vector<nGoods> rewards{gold,
                                  gems,
                                  box,
                                  weapon,
                                  skill,
                                  stone,
                                  {cGoods::TPet, 5, 1},
                                  {cGoods::TTreasure, 3, 2},
                                  {cGoods::TExp, 0, BigInt(987654321)},
                                  {cGoods::TCosCloth, 1, 1},
                                  {cGoods::TDgTicketAwaken, 0, 3}};

cArmor Armor(int type, int rarity, bool locked = false) {
    const auto extra = [](int type) { return dAbility{eEffectType(type), 12500}; };
    return {.id = 1,
            .type = type,
            .rarity = rarity,
            .grade = 4,
            .lv = 99,
            .extras = {extra(21), extra(31), extra(41), extra(51)},
            .isLock = locked};
}

// Everything that the main screen can show, with as much in it as there may be.
const struct {
    const char* name;
    void (*open)();
} views[] = {
    {"main", [] {}},
    {"menu", [] { Screens::Open("Menu"); }},
    {"holdings", [] { Screens::Open("Holdings"); }},
    {"message", [] { GameUIMgr::SOpenPopup1Button({.message = Text("error_db")}); }},
    {"question", [] { GameUIMgr::SOpenPopup2Button({.message = Text("delete_acc_server")}); }},
    {"exit", [] { GameUIMgr::SbtnBack(true); }},
    {"input", [] { GameUIMgr::SOpenPopup2ButtonInputField({.message = Text("totalpreset_name_change")}); }},
    {"help", [] { GameUIMgr::SOpenHelp(Text("help_robot") + "\n\n" + Text("supply_help")); }},
    {"received", [] { GameUIMgr::SOpenPopupGoods(rewards, {}); }},
    {"goods", [] { GameUIMgr::SOpenGoodsInfoPopup(cGoods::TCurrency, cGoods::CDiaF); }},
    {"offline",
     [] {
         GameUIMgr::SOpenPopupOffline(80000, {gold, gems, stone});
     }},
    {"rank",
     [] {
         GameUIMgr::SOpenPopupRankRew(Text("all_rankrew"), 1234, {gold, gems, box});
     }},
    {"effects",
     [] {
         OrderedMap<eEffectType, int64_t> effects;
         for (int type : {11, 12, 13, 21, 23, 31, 41, 42}) effects[eEffectType(type)] = 12345 * type;
         GameUIMgr::SOpenPopupHaveEfc(Text("all_extraefc"), effects);
     }},
    {"odds", GameUIMgr::SOpenPopupRarityRate},
    {"odds_page",
     [] {
         GameUIMgr::SSetRarityRate2PrevNext(Text("supply_title"), true, false);
         GameUIMgr::SSetRarityRate2Rarity(Text("rate_rarityt"), std::vector<std::string>(7, "SSR  12.345%"));
         GameUIMgr::SSetRarityRate2Grade(Text("rate_rarityt"), std::vector<std::string>(4, "★★★★  12.3%"));
         GameUIMgr::SSetRarityRate2Other(Text("all_reward"), box, true);
         GameUIMgr::SOpenPopupRarityRate2({}, {});
     }},
    {"rarities",
     [] { GameUIMgr::SOpenPopupRarityCheck(stone, 5, {}, {.message = Text("armor_dissolveallconfirm")}); }},
    {"buy", [] { GameUIMgr::SOpenPopupItemBuy(weapon, gems, {}); }},
    {"buy_several",
     [] {
         GameUIMgr::SOpenPopupItemBuyCount(box, gems, {}, {});
         GameUIMgr::SSetPopupItemBuyCount(999, 10, 1250);
     }},
    {"use",
     [] {
         GameUIMgr::SOpenPopupItemUse(box, {}, {.message = Text("bag_composerandmsg")});
         GameUIMgr::SSetPopupItemUseCount(99999);
     }},
    {"turn",
     [] { GameUIMgr::SOpenPopupItemUseTo(weapon, stone, {}, {.message = Text("bag_composerandmsg")}); }},
    {"turn_armor",
     [] {
         GameUIMgr::SOpenPopupItemUseToSimple(Armor(cGoods::TArmorVest, 3), stone,
                                              {.message = Text("armor_dissolveallconfirm")});
     }},
    {"turn_several",
     [] {
         GameUIMgr::SOpenPopupItemsUseTo({gold, stone, weapon}, skill, skill,
                                         {.message = Text("bag_composerandmsg")});
         GameUIMgr::SSetPopupItemsUseToCount({99999, 5, 3}, {99999, 10, 3});
     }},
    {"choose",
     [] {
         GameUIMgr::SOpenPopupItemSelect(std::vector<nBoxRew>(20, nBoxRew{{cGoods::TBagWeapon, 14, 1}}), 1,
                                         30, 7, {});
     }},
    {"compare",
     [] {
         GameUIMgr::SOpenPopupCompare(
             4, Armor(cGoods::TArmorUniform, 7, true), Armor(cGoods::TArmorBoot, 6),
             {.title = Text("bag_armor"), .yesText = Text("all_equip"), .noText = Text("armor_dissolveall")});
     }},
    {"toasts",
     [] {
         GameUIMgr::SOpenToast(Text("donot_move"), 1, 1);
         GameUIMgr::SOpenToast(Text("error_db"), 1, 0);
         GameUIMgr::SOpenToastNotice(Text("error_usertoken"));
     }},
};

class PopupTexts : public GameFixture {
protected:
    static void SeeTextsWhole() {
        for (Label* label : World::Root()->All<Label>())
            if (CanBeSeen(label->object) && label->Cut())
                ADD_FAILURE() << label->object->Path() << ": " << label->Text();
    }
};

}  // namespace

// With PICTURES=FOLDER it also leaves a picture of each.
TEST_F(PopupTexts, FitInEveryLanguage) {
    const char* pictures = std::getenv("PICTURES");
    options.loop.pictures = pictures != nullptr;
    EnterNew();
    for (eLanguage one :
         {eLanguage::English, eLanguage::Korean, eLanguage::Japanese, eLanguage::ChineseTraditional}) {
        SingleMgr::SetLanguage(static_cast<int>(one));
        const std::string language(LocalizationText::CodeOf(static_cast<int>(one)));
        for (const auto& view : views) {
            SCOPED_TRACE(std::string(view.name) + " " + language);
            view.open();
            Run(0.5);
            SeeTextsWhole();
            if (pictures)
                GameLoop::SavePicture(std::string(pictures) + "/" + view.name + "_" + language + ".png");
            GameUIMgr::CloseToastNotine();
            GameUIMgr::SbtnBackAll(false);
        }
    }
}
