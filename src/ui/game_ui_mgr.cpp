/*
 * Passes requests about the main interface on to the parts that do the work: HUD, goods bar,
 * popups, effects, fade, back chain and player card. Bind collects those parts by their paths and
 * registers the handlers that screens call by name. Later calls reach the parts through curMgr,
 * either by way of Tell or after a check of their own; when there is no manager they are dropped,
 * or return 0, null or an empty sprite. The parts themselves are used without a check, so Bind
 * must have run first. Closing other screens and leaving a battle go by name through the Screens
 * table instead.
 */
#include "ui/game_ui_mgr.h"

#include <algorithm>

#include "app/screens.h"
#include "app/session/single_mgr.h"
#include "assets/sound_mgr.h"
#include "battle/battle_mgr.h"
#include "core/localization_text.h"
#include "data/records/armor.h"
#include "data/records/boxes.h"
#include "data/records/events.h"
#include "data/records/goods.h"
#include "data/store/player.h"
#include "engine/base/big_int.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "ui/back_chain.h"
#include "ui/event_banner.h"
#include "ui/fade_layer.h"
#include "ui/goods_bar.h"
#include "ui/hud_view.h"
#include "ui/main_popups.h"
#include "ui/player_card.h"
#include "ui/popup_have_efc.h"
#include "ui/popup_layer.h"
#include "ui/popup_offline.h"
#include "ui/popup_rank_rew.h"
#include "ui/popup_rarity_rate.h"
#include "ui/qz_pp2_button_input_field.h"
#include "ui/qz_pp_compare.h"
#include "ui/qz_pp_goods.h"
#include "ui/qz_pp_goods_info.h"
#include "ui/qz_pp_help.h"
#include "ui/qz_pp_item_buy_count.h"
#include "ui/qz_pp_item_select.h"
#include "ui/qz_pp_item_use_to.h"
#include "ui/qz_pp_items_use_to.h"
#include "ui/qz_pp_notice_toast.h"
#include "ui/qz_pp_rarity_check.h"
#include "ui/qz_pp_rarity_rate2.h"
#include "ui/touch_viewer.h"

REGISTER_COMPONENT(GameUIMgr)

template <class Part, class Result, class... Wanted, class... Given>
Result GameUIMgr::Tell(Part* GameUIMgr::*part, Result (Part::*operation)(Wanted...), Given&&... values) {
    // Follows the member pointer from the manager to the part, then calls the operation on it with
    // the forwarded values. Without a manager the call is dropped, but its arguments have been
    // evaluated by then.
    if (curMgr) return ((curMgr->*part)->*operation)(std::forward<Given>(values)...);
    // An operation with a result still has to return something without a manager. SbtnBack, for
    // one, then gives 0.
    if constexpr (!std::is_void_v<Result>) return Result{};
}

void GameUIMgr::Bind(Binder& bind) {
    bind.Part("", hud_);
    bind.Part("", goods_);
    bind.Part("", back_);
    bind.Part("canvasRight/RT/btnExitBattle", btnExitBattle);
    bind.Part("canvasEffects/txtTestLog", txtTestLog);
    bind.Part("canvasLeft/LT/card", card_);
    bind.Part("canvasLeft/LT/Banner", banner_);
    // Both parts sit at the same path: popups_ opens and closes the messages and questions, while
    // layer_ shows or hides the layer as a whole.
    bind.Part("canvasPopup", popups_);
    bind.Part("canvasPopup", layer_);
    bind.Part("canvasPopup/CheckNetwork/[0]", checkNet);
    bind.Part("canvasPopup/popupExit", popupExit);
    bind.Part("canvasPopup/goPopupPresetName", ppPresetName);
    bind.Part("canvasPopup/popupHelp", ppHelp);
    bind.Part("canvasPopup/toastServerCheck", toastNotice);
    bind.Part("canvasPopup/popupGoods", ppGoods);
    bind.Part("canvasPopup/popupGoodsInfo", ppGoodsInfo);
    bind.Part("canvasPopup/popupItemUse", ppItemUse);
    bind.Part("canvasPopup/popupItemUseTo", ppItemUseTo);
    bind.Part("canvasPopup/popupItemUseToSimple", ppItemsUseToSimple);
    bind.Part("canvasPopup/popupItemsUseTo", ppItemsUseTo);
    bind.Part("canvasPopup/popupItemBuy", ppItemBuy);
    bind.Part("canvasPopup/popupItemBuyCount", ppItemBuyCount);
    bind.Part("canvasPopup/popupRarityCheck", ppRarityCheck);
    bind.Part("canvasPopup/popupRarityRate2", ppRarityRate2);
    bind.Part("canvasPopup/popupCompare", ppCompare);
    bind.Part("ppItemSelect/popup", ppItemSelect);
    bind.Part("canvasPopup/popupGoods/RewardPopupEffcet", ppGoodsEffect);
    // The letter is added to the path, so index 0 ends in s, 1 in m and 2 in l. PlayGoodsEffect
    // picks an entry by the number of lines, so this order must stay.
    for (int i = 0; i < 3; ++i)
        bind.Part(std::string("canvasPopup/popupGoods/RewardPopupEffect_line_") + "sml"[i],
                  ppGoodsEffectLine[i]);
    bind.Part("canvasEffects/leftGoodsEnhance", ptcEnhance);
    bind.Part("canvasEffects/leftGoodsEnhanceL", ptcEnhanceL);
    bind.Part("canvasEffects/st_up_chara", ptcUpChar);
    bind.Part("canvasPopup/popupOffline", ppOffline);
    bind.Part("canvasPopup/popupRankRew", ppRankRew);
    bind.Part("canvasPopup/popupHaveEfc", ppHaveEfc);
    bind.Part("canvasPopup/popupRate", ppRate);
    bind.Part("canvasFullBlack", fade_);
    bind.Value("sprRank", sprRank);
    bind.Value("sprAuth", sprAuth);
    // The menu calls need no instance and take no value, so the lambdas drop the handler's
    // argument. The handlers below them are bound to this manager.
    bind.On("OpenMenu", [](const HandlerValue&) { SOpenMenu(); });
    bind.On("CloseMenu", [](const HandlerValue&) { SCloseMenu(); });
    bind.On("ExitBattle", this, &GameUIMgr::ExitBattle);
    bind.On("ChangeBgm", this, &GameUIMgr::ChangeBgm);
    bind.On("OpenPopupRefreshTest", this, &GameUIMgr::OpenPopupRefreshTest);
    bind.On("moveContent", this, &GameUIMgr::moveContent);
}

void GameUIMgr::Created() {
    // The touch viewer is set up here, and the layer mask is put into its normal state in case it
    // was left otherwise.
    TouchViewer::Init();
    SEnableCameraUi(false);
}

// The next scene shows its interface.
void GameUIMgr::Destroyed() {
    // Canvas::layers is shared and outlives this manager, so a hidden interface would stay hidden
    // after it. The reset works only while curMgr is still set.
    SEnableCameraUi(false);
}

void GameUIMgr::Started() {
    SSetGoods();
    SSetMainBanner();
}

void GameUIMgr::SSetMainUiOn(bool shown) {
    Tell(&GameUIMgr::hud_, &HudView::Show, shown);
}
// Applies a whole layout in one call. The autoOn flag concerns the items alone; the right and left
// groups don't receive it.
void GameUIMgr::SSetHud(const HudLayout& layout, bool autoOn) {
    SSetMainUiGroupRight(layout.right);
    SSetMainUiGroupLeft(layout.left);
    SSetMainUiItems(layout.items, autoOn);
}
void GameUIMgr::SSetMainUiGroupRight(EnumSet<HudRight> shown) {
    Tell(&GameUIMgr::hud_, &HudView::SetRight, shown);
}
void GameUIMgr::SSetMainUiGroupLeft(EnumSet<HudLeft> shown) {
    Tell(&GameUIMgr::hud_, &HudView::SetLeft, shown);
}
void GameUIMgr::SSetMainUiItems(EnumSet<HudItem> shown, bool autoOn) {
    Tell(&GameUIMgr::hud_, &HudView::SetItems, shown, autoOn);
}
void GameUIMgr::SCloseRewardEvent() {
    Tell(&GameUIMgr::hud_, &HudView::CloseRewardEvent);
}
void GameUIMgr::SEnableCameraUi(bool hidden) {
    // Hiding leaves just the marked layer in the mask, and showing leaves everything except it. If
    // the mark were bit 5, the mask would be 0x20 when hidden and 0xFFFFFFDF when shown.
    const uint32_t marked = LayerMask("DisabledUi");
    if (curMgr) Canvas::layers = hidden ? marked : ~marked;
}

void GameUIMgr::SOpenMenu() {
    Tell(&GameUIMgr::hud_, &HudView::ToggleMenu);
}
void GameUIMgr::SCloseMenu() {
    Tell(&GameUIMgr::hud_, &HudView::CloseMenu);
}

// Finds screens by name, so this code needn't know their classes. A name that isn't found, or a
// screen without a close action, is passed over and the remaining ones are still closed.
static void CloseScreens(std::initializer_list<const char*> names) {
    for (const char* name : names)
        if (const ScreenEntry* screen = Screens::Find(name); screen && screen->close) screen->close();
}
// Nothing of the manager is used here. The check only makes the call do nothing while there is no
// main interface.
void GameUIMgr::SRightWindowClose() {
    if (curMgr) CloseScreens({"StageMgr", "SettingMgr", "EventMgr"});
}
void GameUIMgr::SAllOffDownMenu() {
    if (curMgr) CloseScreens({"EnhanceMgr"});
}

void GameUIMgr::SOpenUpPanel(Counters shown, bool isUp, float addy) {
    Tell(&GameUIMgr::goods_, &GoodsBar::OpenUpPanel, shown, isUp, addy);
}
void GameUIMgr::SOpenLeftPanel(Counters shown) {
    Tell(&GameUIMgr::goods_, &GoodsBar::OpenLeftPanel, shown);
}
void GameUIMgr::SCloseUpPanel() {
    Tell(&GameUIMgr::goods_, &GoodsBar::ClosePanel);
}
void GameUIMgr::SSetGoods() {
    Tell(&GameUIMgr::goods_, &GoodsBar::SetGoods);
}
void GameUIMgr::SSetCounter(Counter counter, const BigInt& value) {
    Tell(&GameUIMgr::goods_, &GoodsBar::Set, counter, value);
}
void GameUIMgr::SSetGachaTokenType(int icode) {
    Tell(&GameUIMgr::goods_, &GoodsBar::SetGachaTokenType, icode);
}

void GameUIMgr::SOpenToast(std::string strmsg, float ftime, int itype) {
    Tell(&GameUIMgr::popups_, &MainPopups::OpenToast, std::move(strmsg), ftime, itype);
}
void GameUIMgr::SOpenToastNotice(std::string strmsg) {
    Tell(&GameUIMgr::toastNotice, &QZPpNoticeToast::ServerNoticeOpen, std::move(strmsg));
}
void GameUIMgr::CloseToastNotine() {
    Tell(&GameUIMgr::toastNotice, &QZPpNoticeToast::ServerNoticeClose);
}

void GameUIMgr::SOpenPopup1Button(PopupText text) {
    // Empty rules leave each rule at its default.
    SOpenPopup1Button(std::move(text), {});
}
void GameUIMgr::SOpenPopup1Button(PopupText text, PopupRules rules) {
    Tell(&GameUIMgr::popups_, &MainPopups::OpenMessage, std::move(text), rules);
}
void GameUIMgr::SClosePopup1Button(int igroup) {
    Tell(&GameUIMgr::popups_, &MainPopups::CloseMessages, igroup);
}
void GameUIMgr::SOpenPopup2Button(PopupText text, int igroup) {
    Tell(&GameUIMgr::popups_, &MainPopups::OpenQuestion, std::move(text), igroup);
}
void GameUIMgr::SClosePopup2Button(int igroup) {
    Tell(&GameUIMgr::popups_, &MainPopups::CloseQuestions, igroup);
}
void GameUIMgr::SOpenPopup2ButtonInputField(PopupText text, int igroup, int imaxlen) {
    // A request that comes while the field is open is dropped together with its text, so the popup
    // on screen keeps its own question, group and length limit.
    if (curMgr && !curMgr->ppPresetName->IsOpen())
        curMgr->ppPresetName->Open(std::move(text), igroup, imaxlen);
}
void GameUIMgr::SClosePopup2ButtonInputField() {
    if (curMgr && curMgr->ppPresetName->IsOpen()) curMgr->ppPresetName->ClosePopup();
}
void GameUIMgr::SOpenPopupCheckNet(PopupText text, PopupRules rules) {
    // Repeated calls don't stack up: the first popup keeps its text and rules until it is closed,
    // and only then can another one open.
    if (curMgr && !curMgr->checkNet->IsOpen()) curMgr->checkNet->Open(std::move(text), rules);
}
void GameUIMgr::SOpenHelp(std::string strmsg) {
    Tell(&GameUIMgr::ppHelp, &QZPpHelp::Open, std::move(strmsg));
}
void GameUIMgr::SOpenPopupOffline(int itimesec, const std::vector<nGoods>& goods) {
    Tell(&GameUIMgr::ppOffline, &PopupOffline::OpenPopupOffline, itimesec, goods);
}
void GameUIMgr::SOpenPopupRankRew(std::string txttitle, int irank, const std::vector<nGoods>& goods) {
    Tell(&GameUIMgr::ppRankRew, &PopupRankRew::OpenPopupRankRew, std::move(txttitle), irank, goods);
}
void GameUIMgr::SOpenPopupHaveEfc(std::string strtitle, const OrderedMap<eEffectType, int64_t>& datas) {
    Tell(&GameUIMgr::ppHaveEfc, &PopupHaveEfc::OpenPopupHaveEfc, std::move(strtitle), datas);
}
void GameUIMgr::SOpenPopupRarityRate() {
    Tell(&GameUIMgr::ppRate, &PopupRarityRate::OpenPopupRarityRate);
}
void GameUIMgr::SOpenPopupGoods(const std::vector<nGoods>& goods, PopupText text) {
    // The explicit 0 selects the overload that takes a time.
    SOpenPopupGoods(goods, std::move(text), 0);
}
void GameUIMgr::SOpenPopupGoods(const std::vector<nGoods>& goods, PopupText text, float ftime, bool bawaken) {
    if (!curMgr) return;
    // The popup must be filled before the effect runs, because PlayGoodsEffect asks it how many
    // lines it has.
    curMgr->ppGoods->Open(goods, std::move(text), ftime, bawaken);
    curMgr->PlayGoodsEffect();
}
void GameUIMgr::SOpenPopupGoods(const std::vector<nReward>& goods, PopupText text, float ftime) {
    // Rewards are turned into goods first, so both kinds of list share one popup and one effect.
    SOpenPopupGoods(nGoods::ParseReward(goods), std::move(text), ftime);
}
// Plays the common effect and the sound, then waits 0.1 seconds before the effect that fits the
// popup's height. With 2 lines it plays index 1, the one whose path ends in m. Lines() is read
// after the wait and has to be from 1 to 3, as Bind fills three entries.
Routine GameUIMgr::PlayGoodsEffect() {
    ppGoodsEffect->Play();
    SoundMgr::PlaySfxUi(SoundName::GetGoods);
    co_await Seconds(0.1);
    ppGoodsEffectLine[ppGoods->Lines() - 1]->Play();
}
void GameUIMgr::SOpenGoodsInfoPopup(int type, int icode) {
    Tell(&GameUIMgr::ppGoodsInfo, &QZPpGoodsInfo::OpenGoodsInfoPopUp, type, icode);
}

void GameUIMgr::SOpenPopupItemUse(const nGoods& use, CountSteps steps, PopupText text) {
    Tell(&GameUIMgr::ppItemUse, &QZPpItemUse::Open, use, std::move(steps), std::move(text));
}
// Armour uses the same popup in its simple form, which takes no count steps.
void GameUIMgr::SOpenPopupItemUse(const cArmor& use, PopupText text) {
    Tell(&GameUIMgr::ppItemUse, &QZPpItemUse::OpenSimple, use, std::move(text));
}
void GameUIMgr::SSetPopupItemUseLT(std::string strlt) {
    Tell(&GameUIMgr::ppItemUse, &QZPpItemUse::SetLT, std::move(strlt));
}
// Changes the popup that SOpenPopupItemUse fills. Whether it is open isn't checked here.
void GameUIMgr::SSetPopupItemUseCount(int icount) {
    Tell(&GameUIMgr::ppItemUse, &QZPpItemUse::SetCount, icount);
}
void GameUIMgr::SOpenPopupItemUseTo(const nGoods& use, const nGoods& to, CountSteps steps, PopupText text) {
    Tell(&GameUIMgr::ppItemUseTo, &QZPpItemUseTo::Open, use, to, std::move(steps), std::move(text));
}
void GameUIMgr::SSetPopupItemUseToLT(std::string strltuse, std::string strltto) {
    Tell(&GameUIMgr::ppItemUseTo, &QZPpItemUseTo::SetLT, std::move(strltuse), std::move(strltto));
}
void GameUIMgr::SSetPopupItemUseToCount(int icount) {
    if (curMgr) curMgr->ppItemUseTo->SetCount(icount);
}
void GameUIMgr::SOpenPopupItemUseToSimple(const cArmor& use, const nGoods& to, PopupText text) {
    // Same class as ppItemUseTo but a separate popup, so SSetPopupItemUseToLT and
    // SSetPopupItemUseToCount don't touch this one.
    Tell(&GameUIMgr::ppItemsUseToSimple, &QZPpItemUseTo::OpenSimple, use, to, std::move(text));
}
void GameUIMgr::SOpenPopupItemsUseTo(const std::vector<nGoods>& materials, const nGoods& use,
                                     const nGoods& to, PopupText text) {
    Tell(&GameUIMgr::ppItemsUseTo, &QZPpItemsUseTo::Open, materials, use, to, std::move(text));
}
void GameUIMgr::SSetPopupItemsUseToLT(std::string strltuse, std::string strltto) {
    Tell(&GameUIMgr::ppItemsUseTo, &QZPpItemsUseTo::SetLT, std::move(strltuse), std::move(strltto));
}
// The two lists are handed on as they are, with haves before needs. Both are lists of int, so
// swapping them would still compile.
void GameUIMgr::SSetPopupItemsUseToCount(const std::vector<int>& haves, const std::vector<int>& needs) {
    Tell(&GameUIMgr::ppItemsUseTo, &QZPpItemsUseTo::SetCount, haves, needs);
}
void GameUIMgr::SOpenPopupItemBuy(const nGoods& goods, const nGoods& price, PopupText text) {
    if (curMgr) curMgr->ppItemBuy->Open(goods, price, std::move(text));
}
void GameUIMgr::SOpenPopupItemBuyCount(const nGoods& goods, const nGoods& price, CountSteps steps,
                                       PopupText text, SpriteRef sprBtn) {
    Tell(&GameUIMgr::ppItemBuyCount, &QZPpItemBuyCount::Open, goods, price, std::move(steps), std::move(text),
         std::move(sprBtn));
}
void GameUIMgr::SSetPopupItemBuyCount(int icount, int iunitcount, int iprice) {
    Tell(&GameUIMgr::ppItemBuyCount, &QZPpItemBuyCount::SetCount, icount, iunitcount, iprice);
}

void GameUIMgr::SOpenPopupItemSelect(std::vector<nBoxRew> goods, int imin, int imax, int icur,
                                     PopupText text) {
    // The three numbers are packed in the order minimum, maximum, current. Tell can't be used
    // here, because a template can't deduce a type from a braced list.
    if (curMgr) curMgr->ppItemSelect->Open(std::move(goods), {imin, imax, icur}, std::move(text));
}
void GameUIMgr::SOpenPopupItemSelectSimple(std::vector<nBoxRew> goods, PopupText text) {
    Tell(&GameUIMgr::ppItemSelect, &QZPpItemSelect::OpenSimple, std::move(goods), std::move(text));
}
void GameUIMgr::SOpenPopupItemSelectNow(std::vector<nBoxRew> goods, int imin, int imax, int icur) {
    if (curMgr) curMgr->ppItemSelect->OpenNow(std::move(goods), {imin, imax, icur});
}
void GameUIMgr::SSelectPopupItemSelect(int index) {
    Tell(&GameUIMgr::ppItemSelect, &QZPpItemSelect::SelectItem, index);
}
int GameUIMgr::SGetPopupItemSelectIndex() {
    // A 0 also comes back when there is no manager, so on its own it doesn't prove that something
    // was selected.
    return curMgr ? curMgr->ppItemSelect->GetSelectedIndex() : 0;
}
int GameUIMgr::SGetPopupItemSelectIndex(int irow, int icolumn) {
    return curMgr ? curMgr->ppItemSelect->GetItemIndex(irow, icolumn) : 0;
}
int GameUIMgr::SGetPopupItemSelectCount() {
    return curMgr ? curMgr->ppItemSelect->GetCurCount() : 0;
}
const nBoxRew* GameUIMgr::SGetPopupItemSelectByIndex(int index) {
    // The result is null without a manager, so callers have to check it before use.
    return curMgr ? curMgr->ppItemSelect->GetItemByIndex(index) : nullptr;
}

void GameUIMgr::SOpenPopupRarityCheck(const nGoods& goods, int rarities, std::function<void()> actiontoggle,
                                      PopupText text) {
    Tell(&GameUIMgr::ppRarityCheck, &QZPpRarityCheck::Open, goods, rarities, std::move(actiontoggle),
         std::move(text));
}
void GameUIMgr::SSetPopupRarityCheckYes(bool benable) {
    Tell(&GameUIMgr::ppRarityCheck, &QZPpRarityCheck::SetBtnYes, benable);
}
void GameUIMgr::SSetPopupRarityGoods(const nGoods& goods) {
    Tell(&GameUIMgr::ppRarityCheck, &QZPpRarityCheck::SetGoods, goods);
}
int GameUIMgr::SGetPopupRarityCheck() {
    return curMgr ? curMgr->ppRarityCheck->GetPopupRarityCheck() : 0;
}
void GameUIMgr::SOpenPopupCompare(int mode, const cArmor& armorcur, const cArmor& armornew, PopupText text) {
    if (curMgr)
        curMgr->ppCompare->Open(static_cast<QZPpCompare::eMode>(mode), armorcur, armornew, std::move(text));
}
void GameUIMgr::SClosePopupCompare() {
    if (curMgr) curMgr->ppCompare->Close();
}
void GameUIMgr::SOpenPopupRarityRate2(std::function<void()> actionprev, std::function<void()> actionnext) {
    Tell(&GameUIMgr::ppRarityRate2, &QZPpRarityRate2::Open, std::move(actionprev), std::move(actionnext));
}
void GameUIMgr::SSetRarityRate2TitleContent(std::string strtitle, std::string strmsg) {
    Tell(&GameUIMgr::ppRarityRate2, &QZPpRarityRate2::SetTitleContent, std::move(strtitle),
         std::move(strmsg));
}
void GameUIMgr::SSetRarityRate2PrevNext(std::string strtitle, bool bprev, bool bnext) {
    Tell(&GameUIMgr::ppRarityRate2, &QZPpRarityRate2::SetPrevNext, std::move(strtitle), bprev, bnext);
}
void GameUIMgr::SSetRarityRate2Rarity(std::string strtitle, const std::vector<std::string>& strs) {
    Tell(&GameUIMgr::ppRarityRate2, &QZPpRarityRate2::SetRarityRates, std::move(strtitle), strs);
}
void GameUIMgr::SSetRarityRate2Grade(std::string strtitle, const std::vector<std::string>& strs) {
    Tell(&GameUIMgr::ppRarityRate2, &QZPpRarityRate2::SetGradeRates, std::move(strtitle), strs);
}
void GameUIMgr::SSetRarityRate2Other(std::string strtitle, std::string strmsg) {
    // SetOthers is called with a message here and with goods below. Tell can't work out which
    // operation is meant from an overloaded name, so both calls are made directly.
    if (curMgr) curMgr->ppRarityRate2->SetOthers(std::move(strtitle), std::move(strmsg));
}
void GameUIMgr::SSetRarityRate2Other(std::string strtitle, const nGoods& goods, bool bcheck) {
    if (curMgr) curMgr->ppRarityRate2->SetOthers(std::move(strtitle), goods, bcheck);
}
void GameUIMgr::SCloseRarityRate2() {
    if (curMgr) curMgr->ppRarityRate2->Close();
}

static void PlayAt(Particles* effect, Vec3 place) {
    // The move comes before Play so that the particles start from the new place.
    effect->object->SetWorldPosition(place);
    effect->Play();
}
void GameUIMgr::SPlayEfcLeftEnhance() {
    if (!curMgr) return;
    // Uses a fixed position relative to the anchor, where the other effects take a world position.
    // SPlayEfcEnhance moves the same particles, so the place has to be set again for each play.
    curMgr->ptcEnhance->object->SetAnchored({-724, 156});
    curMgr->ptcEnhance->Play();
}
void GameUIMgr::SPlayEfcEnhance(Vec3 v3worldpos) {
    if (curMgr) PlayAt(curMgr->ptcEnhance, v3worldpos);
}
void GameUIMgr::SPlayEfcEnhanceL(Vec3 v3worldpos) {
    if (curMgr) PlayAt(curMgr->ptcEnhanceL, v3worldpos);
}
void GameUIMgr::SPlayEfcUpChar(Vec3 v3worldpos) {
    if (curMgr) PlayAt(curMgr->ptcUpChar, v3worldpos);
}

void GameUIMgr::ClosePopupSet() {
    // Closes only the questions in the LeaveDungeon group; those opened under other groups aren't
    // asked to close.
    SClosePopup2Button(LeaveDungeon);
}
void GameUIMgr::SSetPopupUiOn(bool shown) {
    if (!curMgr) return;
    // Before the layer is hidden, an open exit question is answered as if No had been pressed, and
    // an open offline popup is closed through its own button. Other popups are merely hidden with
    // the layer. Showing the layer skips both steps.
    if (!shown && curMgr->popupExit->IsOpen()) curMgr->popupExit->BtnNoPressed();
    if (!shown && curMgr->ppOffline->IsOpen()) curMgr->ppOffline->BtnClose();
    curMgr->layer_->SetVisible(shown);
}

void GameUIMgr::SSetColorFullBack(Color color, float alpha) {
    Tell(&GameUIMgr::fade_, &FadeLayer::SetColor, color, alpha);
}
void GameUIMgr::SFadeColorFullBack(float fduration, Color color) {
    Tell(&GameUIMgr::fade_, &FadeLayer::FadeColor, fduration, color);
}
void GameUIMgr::SFadeOutFullBack(float fduration) {
    Tell(&GameUIMgr::fade_, &FadeLayer::FadeOut, fduration);
}
void GameUIMgr::SFadeInFullBack(float fduration) {
    Tell(&GameUIMgr::fade_, &FadeLayer::FadeIn, fduration);
}
void GameUIMgr::SFadeOutInFullBack(float ffadeout, float ffadein) {
    Tell(&GameUIMgr::fade_, &FadeLayer::FadeOutIn, ffadeout, ffadein);
}

int GameUIMgr::SbtnBack(bool bAppQuit) {
    return Tell(&GameUIMgr::back_, &BackChain::Back, bAppQuit);
}
void GameUIMgr::SbtnBackAll(bool bAppQuit) {
    Tell(&GameUIMgr::back_, &BackChain::BackAll, bAppQuit);
}
int GameUIMgr::SGetOpenMenu() {
    return curMgr ? curMgr->back_->TopView() : 0;
}

void GameUIMgr::SSetPlayerName() {
    Tell(&GameUIMgr::card_, &PlayerCard::SetName);
}
void GameUIMgr::SSetPlayerTitle(int id) {
    Tell(&GameUIMgr::card_, &PlayerCard::SetTitle, id);
}
void GameUIMgr::SSetPlayerIcon(int id) {
    Tell(&GameUIMgr::card_, &PlayerCard::SetIcon, id);
}
void GameUIMgr::SSetPlayerLv() {
    Tell(&GameUIMgr::card_, &PlayerCard::SetLevel);
}
void GameUIMgr::SSetMainBanner() {
    Tell(&GameUIMgr::banner_, &EventBanner::SetMainBanner);
}
void GameUIMgr::SCheckMenuBadge() {
    Tell(&GameUIMgr::hud_, &HudView::RefreshButtons);
}
void GameUIMgr::HotTimeUIOnOff(bool isOn) {
    Tell(&GameUIMgr::hud_, &HudView::HotTime, isOn);
}
void GameUIMgr::HotTimerSetting(std::string timer) {
    Tell(&GameUIMgr::hud_, &HudView::HotTimer, std::move(timer));
}
SpriteRef GameUIMgr::SGetRankIcon(int irank) {
    // Ranks count from 1 and the sprites from 0. With three sprites, rank 3 takes index 2, while
    // ranks 0 and 4 get an empty sprite. The manager is tested first because the size is read
    // through it.
    const bool medal = curMgr && irank >= 1 && irank <= static_cast<int>(curMgr->sprRank.size());
    return medal ? curMgr->sprRank[irank - 1] : SpriteRef();
}
SpriteRef GameUIMgr::SGetAuthIcon(eAuthentication auth) {
    // Both entries must be there before either is used: index 0 is for the owner and 1 for the
    // manager. Other roles get an empty sprite.
    if (!curMgr || curMgr->sprAuth.size() < 2) return {};
    return auth == eAuthentication::Owner     ? curMgr->sprAuth[0]
           : auth == eAuthentication::Manager ? curMgr->sprAuth[1]
                                              : SpriteRef();
}

namespace {

// ExitBattle recognises a dungeon by comparing this pointer, not the text. OwnerOf must therefore
// return this very constant and not a second literal that reads the same.
constexpr const char* Dungeons = "DungeonMgr";

// Whose battle it is that the player wants to leave.
const char* OwnerOf(eBattleType type) {
    switch (type) {
        case eBattleType::Pvp: return "PvpMgr";
        case eBattleType::Sos: return "GuildMgr";
        case eBattleType::Arcade: return "ArcadeMgr";
        case eBattleType::HordeNight: return "HordeNightMgr";
        case eBattleType::Tower: return "TowerMgr";
        default:
            // Counts every type from GoldDungeon to RelicDungeon, both included, unless a case
            // above has taken it. The enum must keep the dungeons in one run for this to hold.
            // Types outside it give null.
            return type >= eBattleType::GoldDungeon && type <= eBattleType::RelicDungeon ? Dungeons : nullptr;
    }
}

}  // namespace

void GameUIMgr::ExitBattle() {
    const char* owner = OwnerOf(BattleMgr::GetBattleType());
    // A battle that no screen owns has nothing to leave, so the player is asked about quitting the
    // game instead.
    if (!owner) return OpenPopupExit();
    // A dungeon shuts the button until its fight begins; the back key mustn't go round it.
    if (owner == Dungeons && !btnExitBattle->Interactable()) return;
    const ScreenEntry* screen = Screens::Find(owner);
    // If the owner isn't found or has no way to leave a battle, the press does nothing.
    if (screen && screen->leaveBattle) screen->leaveBattle();
}

// Takes the key of the message, not its text. The two questions share their button captions and
// differ only in the message and in what Yes does.
static PopupText QuitQuestion(const char* message, Action yes) {
    return {.message = LocalizationText::GetText(message),
            .yes = std::move(yes),
            .yesText = LocalizationText::GetText("all_quit"),
            .noText = LocalizationText::GetText("all_cancel")};
}
void GameUIMgr::OpenPopupExit() {
    // The save-and-finish function is handed over as the action for Yes; it isn't called here.
    popupExit->Open(QuitQuestion("msg_exit", SingleMgr::GameFinishSvSave));
}
// For developers; nothing hangs on the answer.
void GameUIMgr::OpenPopupRefreshTest() {
    popupExit->Open(QuitQuestion("test_refresh", {}));
}

void GameUIMgr::SPrintTestLog(std::string strlog) {
    if (!curMgr) return;
    constexpr size_t kept = 1000;  // more than its label has room for
    // The label itself holds the log, so the earlier lines are read back from it and the new one
    // is added at the end.
    std::string log = curMgr->txtTestLog->Text() + "\n" + strlog;
    // Cuts at a line break, so that the log doesn't begin in the middle of a line. With 1040 bytes
    // the search starts at 40; if the next break is at 55, the first 55 bytes go and 985 remain.
    if (log.size() > kept) log.erase(0, log.find('\n', log.size() - kept));
    curMgr->txtTestLog->SetText(std::move(log));
}

void GameUIMgr::ChangeBgm() {
    SoundMgr::SChangeBgm();
}

void GameUIMgr::moveContent(int inum) {
    SoundMgr::PlaySfxUi(SoundName::BtnPress);
    // The number comes from the screen that names this handler. OpenBanner passes a banner's
    // moveType to the same function, so both use one numbering.
    SingleMgr::MoveContent(inum);
}

void GameUIMgr::OpenBanner(const dBanner* banner) {
    // Outside a stage battle the player gets a message instead of being moved, even if there is no
    // banner. In a stage battle a null banner does nothing.
    if (BattleMgr::GetBattleType() != eBattleType::Stage)
        SOpenPopup1Button({.message = LocalizationText::GetText("donot_move")});
    else if (banner)
        SingleMgr::MoveContent(static_cast<int>(banner->moveType));
}
