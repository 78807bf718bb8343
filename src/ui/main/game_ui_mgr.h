#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/big_int.h"
#include "engine/draw/sprite.h"
#include "ui/kit/manager.h"
#include "ui/main/counter.h"
#include "ui/main/hud_layout.h"

class BackKey;
class Button;
class EventBanner;
class Fade;
class GoodsBar;
class Hud;
class Label;
class MainPopups;
class PlayerCard;
class OwnedEffectsPopup;
class PopupLayer;
class OfflinePopup;
class RankRewardPopup;
class RarityRatePopup;
class MessagePopup;
class QuestionPopup;
class InputPopup;
class Particles;
class ComparePopup;
class GoodsPopup;
class GoodsInfoPopup;
class HelpPopup;
class ItemBuyPopup;
class ItemBuyCountPopup;
class ItemSelectPopup;
class ItemUsePopup;
class ItemUseToPopup;
class ItemsUseToPopup;
class NoticeToast;
class RarityCheckPopup;
class OddsPopup;
enum class eAuthentication;
enum class eEffectType;
template <class K, class V>
class OrderedMap;
struct CountSteps;
struct PopupRules;
struct PopupText;
struct cArmor;
struct dBanner;
struct nBoxRew;
struct nGoods;
struct nReward;

// The main screen: the layer over the battle from which everything is opened. It owns nothing but its parts
// and hands them what the rest of the game asks for. Nothing happens while there is no main screen, as in the
// start scene.
class GameUIMgr : public Manager<GameUIMgr> {
public:
    // The main layer.
    static void SSetHud(const HudLayout& layout, bool autoOn = false);  // all three of these
    static void SSetMainUiGroupRight(EnumSet<HudRight> shown);
    static void SSetMainUiGroupLeft(EnumSet<HudLeft> shown);
    static void SSetMainUiItems(EnumSet<HudItem> shown, bool autoOn = false);  // autoOn: of AutoNext
    static void SCloseRewardEvent();                                           // its button, for good
    static void SEnableCameraUi(bool hidden);  // nothing of the interface but what marks itself as hidden

    // Amounts. They follow the store by themselves; what only a screen knows is told by it.
    static void SOpenUpPanel(Counters shown, bool isUp = true, float addy = 0);
    static void SOpenLeftPanel(Counters shown);
    static void SCloseUpPanel();  // either of the two
    static void SCloseLeftPanel() { SCloseUpPanel(); }
    static void SSetGoods();
    static void SSetCounter(Counter counter, const BigInt& value);
    static void SSetGold(const BigInt& value) { SSetCounter(Counter::Gold, value); }
    static void SSetDia(int value) { SSetCounter(Counter::Gems, value); }
    static void SSetLvPoint(int value) { SSetCounter(Counter::LevelPoints, value); }
    static void SSetEnhanceStone(int value) { SSetCounter(Counter::EnhanceStones, value); }
    static void SSetSkillStone(int value) { SSetCounter(Counter::SkillStones, value); }
    static void SSetAwakenStone(int value) { SSetCounter(Counter::AwakenStones, value); }
    static void SSetAwakenSkillStone(int value) { SSetCounter(Counter::AwakenSkillStones, value); }
    static void SSetBlueprint(int value) { SSetCounter(Counter::Blueprints, value); }
    static void SSetChangeStone(int value) { SSetCounter(Counter::ChangeStones, value); }
    static void SSetPudding(int value) { SSetCounter(Counter::Pudding, value); }
    static void SSetBolt(int value) { SSetCounter(Counter::Bolts, value); }
    static void SSetAWrench(int value) { SSetCounter(Counter::Wrenches, value); }
    static void SSetGachaToken(int value) { SSetCounter(Counter::SummonTokens, value); }
    static void SSetPvpTicket(int value) { SSetCounter(Counter::PvpTickets, value); }
    static void SSetGuildCoin(int value) { SSetCounter(Counter::GuildCoins, value); }
    static void SSetArcadeCoin(int value) { SSetCounter(Counter::ArcadeCoins, value); }
    static void SSetHNCoin(int value) { SSetCounter(Counter::NightCoins, value); }
    static void SSetGachaTokenType(int icode);  // which currency the summon tokens are

    // Short notices. `itype`: 0 in the middle, -1 at the bottom, else at the top.
    static void SOpenToast(std::string strmsg, float ftime = 2, int itype = 1);
    static void SOpenToastNotice(std::string strmsg);  // of the server; stays until it is withdrawn
    static void CloseToastNotine();

    // Messages and questions, see ui/popups/game_popup.h. One that finds no free popup is dropped.
    static void SOpenPopup1Button(PopupText text);
    static void SOpenPopup1Button(PopupText text, PopupRules rules);
    static void SClosePopup1Button(int igroup);
    static void SOpenPopup2Button(PopupText text, int igroup = -1);
    static void SClosePopup2Button(int igroup);
    static void SOpenPopup2ButtonInputField(PopupText text, int igroup = -1, int imaxlen = 0);
    static void SClosePopup2ButtonInputField();
    static void SOpenPopupCheckNet(PopupText text, PopupRules rules);
    static void SOpenHelp(std::string strmsg);
    static void SSetPopupUiOn(bool shown);    // the whole layer; what is open stays open
    static constexpr int LeaveDungeon = 600;  // group of the question whether to leave a dungeon …
    static void ClosePopupSet();              // … which the end of its battle withdraws

    // What the player got, and what it is.
    static void SOpenPopupGoods(const std::vector<nGoods>& goods, PopupText text);
    static void SOpenPopupGoods(const std::vector<nGoods>& goods, PopupText text, float ftime,
                                bool bawaken = false);  // skills: what was awakened
    static void SOpenPopupGoods(const std::vector<nReward>& goods, PopupText text, float ftime = 0);
    static void SOpenGoodsInfoPopup(int type, int icode);
    static void SOpenPopupOffline(int itimesec, const std::vector<nGoods>& goods);
    static void SOpenPopupRankRew(std::string txttitle, int irank, const std::vector<nGoods>& goods);
    static void SOpenPopupHaveEfc(std::string strtitle, const OrderedMap<eEffectType, int64_t>& datas);
    static void SOpenPopupRarityRate();  // of extra effects

    // Questions about goods, see ui/popups/item_popup.h. The screen that asks keeps the count.
    static void SOpenPopupItemUse(const nGoods& use, CountSteps steps, PopupText text);
    static void SOpenPopupItemUse(const cArmor& use, PopupText text);
    static void SSetPopupItemUseLT(std::string strlt);
    static void SSetPopupItemUseCount(int icount);
    static void SOpenPopupItemUseTo(const nGoods& use, const nGoods& to, CountSteps steps, PopupText text);
    static void SSetPopupItemUseToLT(std::string strltuse, std::string strltto);
    static void SSetPopupItemUseToCount(int icount);
    static void SOpenPopupItemUseToSimple(const cArmor& use, const nGoods& to, PopupText text);
    static void SOpenPopupItemsUseTo(const std::vector<nGoods>& materials, const nGoods& use,
                                     const nGoods& to, PopupText text);
    static void SSetPopupItemsUseToLT(std::string strltuse, std::string strltto);
    static void SSetPopupItemsUseToCount(const std::vector<int>& haves, const std::vector<int>& needs);
    static void SOpenPopupItemBuy(const nGoods& goods, const nGoods& price, PopupText text);
    static void SOpenPopupItemBuyCount(const nGoods& goods, const nGoods& price, CountSteps steps,
                                       PopupText text, SpriteRef sprBtn = {});
    static void SSetPopupItemBuyCount(int icount, int iunitcount, int iprice);

    // Choosing from a box.
    static void SOpenPopupItemSelect(std::vector<nBoxRew> goods, int imin, int imax, int icur,
                                     PopupText text);
    static void SOpenPopupItemSelectSimple(std::vector<nBoxRew> goods, PopupText text);
    static void SOpenPopupItemSelectNow(std::vector<nBoxRew> goods, int imin, int imax, int icur);
    static void SSelectPopupItemSelect(int index);
    static int SGetPopupItemSelectIndex();  // -1: none yet
    static int SGetPopupItemSelectIndex(int irow, int icolumn);
    static int SGetPopupItemSelectCount();
    static const nBoxRew* SGetPopupItemSelectByIndex(int index);

    // Rarities, armour beside armour, and sheets of odds.
    static void SOpenPopupRarityCheck(const nGoods& goods, int rarities, std::function<void()> actiontoggle,
                                      PopupText text);
    static void SSetPopupRarityCheckYes(bool benable);
    static void SSetPopupRarityGoods(const nGoods& goods);
    static int SGetPopupRarityCheck();
    static void SOpenPopupCompare(int mode, const cArmor& armorcur, const cArmor& armornew, PopupText text);
    static void SClosePopupCompare();
    static void SOpenPopupRarityRate2(std::function<void()> actionprev, std::function<void()> actionnext);
    static void SSetRarityRate2TitleContent(std::string strtitle, std::string strmsg);
    static void SSetRarityRate2PrevNext(std::string strtitle, bool bprev, bool bnext);
    static void SSetRarityRate2Rarity(std::string strtitle, const std::vector<std::string>& strs);
    static void SSetRarityRate2Grade(std::string strtitle, const std::vector<std::string>& strs);
    static void SSetRarityRate2Other(std::string strtitle, std::string strmsg);
    static void SSetRarityRate2Other(std::string strtitle, const nGoods& goods, bool bcheck);
    static void SCloseRarityRate2();

    // Bursts over whatever grew: at a place on the screen, or over the column of amounts.
    static void SPlayEfcLeftEnhance();
    static void SPlayEfcEnhance(Vec3 v3worldpos);
    static void SPlayEfcEnhanceL(Vec3 v3worldpos);
    static void SPlayEfcUpChar(Vec3 v3worldpos);

    // The sheet over everything. Fades run on real time; a new one ends the one before. Only the colour's
    // red, green and blue count, and only where it is set.
    static void SSetColorFullBack(Color color, float alpha);
    static void SFadeColorFullBack(float fduration, Color color);  // alpha too
    static void SFadeOutFullBack(float fduration);                 // covers the view …
    static void SFadeInFullBack(float fduration);                  // … and uncovers it
    static void SFadeOutInFullBack(float ffadeout, float ffadein);

    // The back key. Codes name what was closed or is open; 0 is nothing.
    static int SbtnBack(bool bAppQuit);
    static void SbtnBackAll(bool bAppQuit);  // closes everything that can be closed
    static int SGetOpenMenu();               // what lies on top

    // The player's card, banner and badges.
    static void SSetPlayerName();
    static void SSetPlayerTitle(int id);
    static void SSetPlayerIcon(int id);
    static void SSetPlayerLv();
    static void SSetMainBanner();
    static void SCheckMenuBadge();
    static void HotTimeUIOnOff(bool isOn);
    static void HotTimerSetting(std::string timer);
    static void SSetActiveHotTime(bool /*active*/) {}  // battles say it; the event shows its mark by itself
    static SpriteRef SGetRankIcon(int irank);          // medals of the first three
    static SpriteRef SGetAuthIcon(eAuthentication auth);  // of a guild's owner and managers

    void Bind(Binder& bind) override;
    void Created() override;
    void Started() override;
    void Destroyed() override;

    // A line for developers. They see it while the rest of the interface is hidden.
    static void SPrintTestLog(std::string strlog);

    void ExitBattle();  // by what kind of battle runs; between battles it asks whether to quit the game
    void OpenBanner(const dBanner* banner);
    void moveContent(int inum);  // one of eMoveType

private:
    // Hands a call to one of the parts, while there is a main screen.
    template <class Part, class Result, class... Wanted, class... Given>
    static Result Tell(Part* GameUIMgr::*part, Result (Part::*operation)(Wanted...), Given&&... values);

    void OpenPopupExit();
    void OpenPopupRefreshTest();
    Routine PlayGoodsEffect();

    Hud* hud_ = nullptr;
    GoodsBar* goods_ = nullptr;
    PlayerCard* card_ = nullptr;
    EventBanner* banner_ = nullptr;
    MainPopups* popups_ = nullptr;
    Fade* fade_ = nullptr;
    BackKey* back_ = nullptr;
    Button* btnExitBattle = nullptr;
    Label* txtTestLog = nullptr;

    PopupLayer* layer_ = nullptr;
    MessagePopup* checkNet = nullptr;
    QuestionPopup* popupExit = nullptr;
    InputPopup* ppPresetName = nullptr;
    HelpPopup* ppHelp = nullptr;
    NoticeToast* toastNotice = nullptr;
    GoodsPopup* ppGoods = nullptr;
    GoodsInfoPopup* ppGoodsInfo = nullptr;
    ItemUsePopup* ppItemUse = nullptr;
    ItemUseToPopup *ppItemUseTo = nullptr, *ppItemsUseToSimple = nullptr;
    ItemsUseToPopup* ppItemsUseTo = nullptr;
    ItemBuyPopup* ppItemBuy = nullptr;
    ItemBuyCountPopup* ppItemBuyCount = nullptr;
    ItemSelectPopup* ppItemSelect = nullptr;
    RarityCheckPopup* ppRarityCheck = nullptr;
    OddsPopup* ppRarityRate2 = nullptr;
    ComparePopup* ppCompare = nullptr;
    OfflinePopup* ppOffline = nullptr;
    RankRewardPopup* ppRankRew = nullptr;
    OwnedEffectsPopup* ppHaveEfc = nullptr;
    RarityRatePopup* ppRate = nullptr;

    Particles *ppGoodsEffect = nullptr, *ppGoodsEffectLine[3] = {};  // a line for each size of the popup
    Particles *ptcEnhance = nullptr, *ptcEnhanceL = nullptr, *ptcUpChar = nullptr;

    std::vector<SpriteRef> sprRank, sprAuth;
};
