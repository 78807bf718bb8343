/*
 * Gives the rest of the game one static way to the interface of the running scene. Bind connects
 * the parts, and the static functions pass their values through `current` to one of them, such as
 * the hud, the goods bar, a popup or the fade. Without a `current` they do nothing or answer with
 * an empty value, so callers needn't ask whether there is an interface. Many go through Tell; the
 * others test `current` themselves. The remaining functions answer buttons and the back key, which
 * ends in ExitBattle when nothing is left to close.
 */
#include "ui/main/game_ui_mgr.h"

#include <algorithm>

#include "app/session/single_mgr.h"
#include "assets/sounds.h"
#include "battle/battle_manager.h"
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
#include "ui/kit/fade.h"
#include "ui/main/back_key.h"
#include "ui/main/event_banner.h"
#include "ui/main/goods_bar.h"
#include "ui/main/hud.h"
#include "ui/main/main_popups.h"
#include "ui/main/player_card.h"
#include "ui/main/touch_viewer.h"
#include "ui/popups/compare_popup.h"
#include "ui/popups/goods_info_popup.h"
#include "ui/popups/goods_popup.h"
#include "ui/popups/help_popup.h"
#include "ui/popups/input_popup.h"
#include "ui/popups/item_buy_count_popup.h"
#include "ui/popups/item_select_popup.h"
#include "ui/popups/item_use_to_popup.h"
#include "ui/popups/items_use_to_popup.h"
#include "ui/popups/notice_toast.h"
#include "ui/popups/odds_popup.h"
#include "ui/popups/offline_popup.h"
#include "ui/popups/owned_effects_popup.h"
#include "ui/popups/popup_layer.h"
#include "ui/popups/rank_reward_popup.h"
#include "ui/popups/rarity_check_popup.h"
#include "ui/popups/rarity_rate_popup.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(GameUIMgr)

template <class Part, class Result, class... Wanted, class... Given>
Result GameUIMgr::Tell(Part* GameUIMgr::*part, Result (Part::*operation)(Wanted...), Given&&... values) {
    // Only `current` is tested. The part is used as it is, so Bind has to have set it before the
    // first call. The values are forwarded, which lets a moved string reach the part without a
    // copy on the way.
    if (current) return ((current->*part)->*operation)(std::forward<Given>(values)...);
    // A function with a result must answer without an interface too, and gives a value-initialized
    // one: 0 for the int of BackKey::Back. For void there is nothing to build, so the branch is
    // dropped at compile time.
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
    // Has the same class as ppItemUseTo but is a popup of its own. SSetPopupItemUseToLT and
    // SSetPopupItemUseToCount reach only ppItemUseTo, not this one.
    bind.Part("canvasPopup/popupItemUseToSimple", ppItemsUseToSimple);
    bind.Part("canvasPopup/popupItemsUseTo", ppItemsUseTo);
    bind.Part("canvasPopup/popupItemBuy", ppItemBuy);
    bind.Part("canvasPopup/popupItemBuyCount", ppItemBuyCount);
    bind.Part("canvasPopup/popupRarityCheck", ppRarityCheck);
    bind.Part("canvasPopup/popupRarityRate2", ppRarityRate2);
    bind.Part("canvasPopup/popupCompare", ppCompare);
    bind.Part("ppItemSelect/popup", ppItemSelect);
    bind.Part("canvasPopup/popupGoods/RewardPopupEffcet", ppGoodsEffect);
    // The letter at place i completes the path: 0 gives "line_s", 1 "line_m" and 2 "line_l".
    // PlayGoodsEffect picks from this array by the number of lines, so the order of the letters
    // matters.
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
    // BackKey binds the same fade. While it is on, the back key closes nothing and SGetOpenMenu
    // answers 1.
    bind.Part("canvasFullBlack", fade_);
    bind.Value("sprRank", sprRank);
    bind.Value("sprAuth", sprAuth);
    bind.On("ExitBattle", this, &GameUIMgr::ExitBattle);
    bind.On("OpenPopupRefreshTest", this, &GameUIMgr::OpenPopupRefreshTest);
    bind.On("moveContent", this, &GameUIMgr::moveContent);
}

void GameUIMgr::Created() {
    TouchViewer::Init();
    SEnableCameraUi(false);
}

// The next scene shows its interface.
void GameUIMgr::Destroyed() {
    // This has an effect only while `current` is still set, since the function leaves the layers
    // alone without it.
    SEnableCameraUi(false);
}

void GameUIMgr::Started() {
    // Both calls go to parts that Bind has connected, so they can't be made before it.
    SSetGoods();
    SSetMainBanner();
}

void GameUIMgr::SSetHud(const HudLayout& layout, bool autoOn) {
    // The layout is split into its three groups, each with a setter that can also be called alone.
    // Only the items need to know about `autoOn`.
    SSetMainUiGroupRight(layout.right);
    SSetMainUiGroupLeft(layout.left);
    SSetMainUiItems(layout.items, autoOn);
}
void GameUIMgr::SSetMainUiGroupRight(EnumSet<HudRight> shown) {
    Tell(&GameUIMgr::hud_, &Hud::SetRight, shown);
}
void GameUIMgr::SSetMainUiGroupLeft(EnumSet<HudLeft> shown) {
    Tell(&GameUIMgr::hud_, &Hud::SetLeft, shown);
}
void GameUIMgr::SSetMainUiItems(EnumSet<HudItem> shown, bool autoOn) {
    Tell(&GameUIMgr::hud_, &Hud::SetItems, shown, autoOn);
}
void GameUIMgr::SCloseRewardEvent() {
    Tell(&GameUIMgr::hud_, &Hud::CloseRewardEvent);
}
void GameUIMgr::SEnableCameraUi(bool hidden) {
    const uint32_t marked = LayerMask("DisabledUi");
    // The two masks are complements. If the mark were bit 0x20, true would leave just that layer
    // on the canvas, and false would leave each layer but that one.
    if (current) Canvas::layers = hidden ? marked : ~marked;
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
    Tell(&GameUIMgr::toastNotice, &NoticeToast::ServerNoticeOpen, std::move(strmsg));
}
void GameUIMgr::CloseToastNotine() {
    Tell(&GameUIMgr::toastNotice, &NoticeToast::ServerNoticeClose);
}

void GameUIMgr::SOpenPopup1Button(PopupText text) {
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
    // A call while the popup is open is dropped with its text, group and length, so what the
    // player is typing isn't replaced by another question.
    if (current && !current->ppPresetName->IsOpen())
        current->ppPresetName->Open(std::move(text), igroup, imaxlen);
}
void GameUIMgr::SClosePopup2ButtonInputField() {
    if (current && current->ppPresetName->IsOpen()) current->ppPresetName->ClosePopup();
}
void GameUIMgr::SOpenPopupCheckNet(PopupText text, PopupRules rules) {
    // The first message stays until it is closed; later ones are dropped together with their
    // actions, so a caller can't count on its own `yes` being run.
    if (current && !current->checkNet->IsOpen()) current->checkNet->Open(std::move(text), rules);
}
void GameUIMgr::SOpenHelp(std::string strmsg) {
    Tell(&GameUIMgr::ppHelp, &HelpPopup::Open, std::move(strmsg));
}
void GameUIMgr::SOpenPopupOffline(int itimesec, const std::vector<nGoods>& goods) {
    Tell(&GameUIMgr::ppOffline, &OfflinePopup::OpenPopupOffline, itimesec, goods);
}
void GameUIMgr::SOpenPopupRankRew(std::string txttitle, int irank, const std::vector<nGoods>& goods) {
    Tell(&GameUIMgr::ppRankRew, &RankRewardPopup::OpenPopupRankRew, std::move(txttitle), irank, goods);
}
void GameUIMgr::SOpenPopupHaveEfc(std::string strtitle, const OrderedMap<eEffectType, int64_t>& datas) {
    Tell(&GameUIMgr::ppHaveEfc, &OwnedEffectsPopup::OpenPopupHaveEfc, std::move(strtitle), datas);
}
void GameUIMgr::SOpenPopupRarityRate() {
    Tell(&GameUIMgr::ppRate, &RarityRatePopup::OpenPopupRarityRate);
}
void GameUIMgr::SOpenPopupGoods(const std::vector<nGoods>& goods, PopupText text) {
    SOpenPopupGoods(goods, std::move(text), 0);
}
void GameUIMgr::SOpenPopupGoods(const std::vector<nGoods>& goods, PopupText text, float ftime, bool bawaken) {
    if (!current) return;
    // The popup has to be opened before the effect, which asks it for its number of lines. The
    // effect then runs beside it, and nothing here waits for its end.
    current->ppGoods->Open(goods, std::move(text), ftime, bawaken);
    current->PlayGoodsEffect();
}
void GameUIMgr::SOpenPopupGoods(const std::vector<nReward>& goods, PopupText text, float ftime) {
    // Rewards are turned into goods first, so both kinds end in the same popup and play the same
    // effect.
    SOpenPopupGoods(nGoods::ParseReward(goods), std::move(text), ftime);
}
Routine GameUIMgr::PlayGoodsEffect() {
    ppGoodsEffect->Play();
    Sounds::PlayInterface(SoundName::GetGoods);
    // The burst and the sound come at once, and the effect for the lines follows a tenth of a
    // second later.
    co_await Seconds(0.1);
    // Lines() must be from 1 to 3 here: 2 lines take index 1, the "line_m" effect. It is read
    // after the wait, so if other goods were opened meanwhile, their number of lines counts.
    ppGoodsEffectLine[ppGoods->Lines() - 1]->Play();
}
void GameUIMgr::SOpenGoodsInfoPopup(int type, int icode) {
    Tell(&GameUIMgr::ppGoodsInfo, &GoodsInfoPopup::OpenGoodsInfoPopUp, type, icode);
}

void GameUIMgr::SOpenPopupItemUse(const nGoods& use, CountSteps steps, PopupText text) {
    Tell(&GameUIMgr::ppItemUse, &ItemUsePopup::Open, use, std::move(steps), std::move(text));
}
void GameUIMgr::SOpenPopupItemUse(const cArmor& use, PopupText text) {
    Tell(&GameUIMgr::ppItemUse, &ItemUsePopup::OpenSimple, use, std::move(text));
}
void GameUIMgr::SSetPopupItemUseLT(std::string strlt) {
    Tell(&GameUIMgr::ppItemUse, &ItemUsePopup::SetLT, std::move(strlt));
}
void GameUIMgr::SSetPopupItemUseCount(int icount) {
    Tell(&GameUIMgr::ppItemUse, &ItemUsePopup::SetCount, icount);
}
void GameUIMgr::SOpenPopupItemUseTo(const nGoods& use, const nGoods& to, CountSteps steps, PopupText text) {
    Tell(&GameUIMgr::ppItemUseTo, &ItemUseToPopup::Open, use, to, std::move(steps), std::move(text));
}
void GameUIMgr::SSetPopupItemUseToLT(std::string strltuse, std::string strltto) {
    Tell(&GameUIMgr::ppItemUseTo, &ItemUseToPopup::SetLT, std::move(strltuse), std::move(strltto));
}
void GameUIMgr::SSetPopupItemUseToCount(int icount) {
    if (current) current->ppItemUseTo->SetCount(icount);
}
void GameUIMgr::SOpenPopupItemUseToSimple(const cArmor& use, const nGoods& to, PopupText text) {
    Tell(&GameUIMgr::ppItemsUseToSimple, &ItemUseToPopup::OpenSimple, use, to, std::move(text));
}
void GameUIMgr::SOpenPopupItemsUseTo(const std::vector<nGoods>& materials, const nGoods& use,
                                     const nGoods& to, PopupText text) {
    Tell(&GameUIMgr::ppItemsUseTo, &ItemsUseToPopup::Open, materials, use, to, std::move(text));
}
void GameUIMgr::SSetPopupItemsUseToLT(std::string strltuse, std::string strltto) {
    Tell(&GameUIMgr::ppItemsUseTo, &ItemsUseToPopup::SetLT, std::move(strltuse), std::move(strltto));
}
void GameUIMgr::SSetPopupItemsUseToCount(const std::vector<int>& haves, const std::vector<int>& needs) {
    Tell(&GameUIMgr::ppItemsUseTo, &ItemsUseToPopup::SetCount, haves, needs);
}
void GameUIMgr::SOpenPopupItemBuy(const nGoods& goods, const nGoods& price, PopupText text) {
    if (current) current->ppItemBuy->Open(goods, price, std::move(text));
}
void GameUIMgr::SOpenPopupItemBuyCount(const nGoods& goods, const nGoods& price, CountSteps steps,
                                       PopupText text, SpriteRef sprBtn) {
    Tell(&GameUIMgr::ppItemBuyCount, &ItemBuyCountPopup::Open, goods, price, std::move(steps),
         std::move(text), std::move(sprBtn));
}
void GameUIMgr::SSetPopupItemBuyCount(int icount, int iunitcount, int iprice) {
    Tell(&GameUIMgr::ppItemBuyCount, &ItemBuyCountPopup::SetCount, icount, iunitcount, iprice);
}

void GameUIMgr::SOpenPopupItemSelect(std::vector<nBoxRew> goods, int imin, int imax, int icur,
                                     PopupText text) {
    // A list in braces has no type that Tell could deduce, so the popup is called directly. The
    // order inside is lowest, highest, current.
    if (current) current->ppItemSelect->Open(std::move(goods), {imin, imax, icur}, std::move(text));
}
void GameUIMgr::SOpenPopupItemSelectSimple(std::vector<nBoxRew> goods, PopupText text) {
    Tell(&GameUIMgr::ppItemSelect, &ItemSelectPopup::OpenSimple, std::move(goods), std::move(text));
}
void GameUIMgr::SOpenPopupItemSelectNow(std::vector<nBoxRew> goods, int imin, int imax, int icur) {
    if (current) current->ppItemSelect->OpenNow(std::move(goods), {imin, imax, icur});
}
void GameUIMgr::SSelectPopupItemSelect(int index) {
    Tell(&GameUIMgr::ppItemSelect, &ItemSelectPopup::SelectItem, index);
}
int GameUIMgr::SGetPopupItemSelectIndex() {
    // Without an interface the answer is 0, the same number as the first index, so it alone
    // doesn't prove that something was selected.
    return current ? current->ppItemSelect->GetSelectedIndex() : 0;
}
int GameUIMgr::SGetPopupItemSelectIndex(int irow, int icolumn) {
    return current ? current->ppItemSelect->GetItemIndex(irow, icolumn) : 0;
}
int GameUIMgr::SGetPopupItemSelectCount() {
    return current ? current->ppItemSelect->GetCurCount() : 0;
}
const nBoxRew* GameUIMgr::SGetPopupItemSelectByIndex(int index) {
    // Callers have to be ready for null, which is the answer whenever there is no interface.
    return current ? current->ppItemSelect->GetItemByIndex(index) : nullptr;
}

void GameUIMgr::SOpenPopupRarityCheck(const nGoods& goods, int rarities, std::function<void()> actiontoggle,
                                      PopupText text) {
    Tell(&GameUIMgr::ppRarityCheck, &RarityCheckPopup::Open, goods, rarities, std::move(actiontoggle),
         std::move(text));
}
void GameUIMgr::SSetPopupRarityCheckYes(bool benable) {
    Tell(&GameUIMgr::ppRarityCheck, &RarityCheckPopup::SetBtnYes, benable);
}
void GameUIMgr::SSetPopupRarityGoods(const nGoods& goods) {
    Tell(&GameUIMgr::ppRarityCheck, &RarityCheckPopup::SetGoods, goods);
}
int GameUIMgr::SGetPopupRarityCheck() {
    return current ? current->ppRarityCheck->GetPopupRarityCheck() : 0;
}
void GameUIMgr::SOpenPopupCompare(int mode, const cArmor& armorcur, const cArmor& armornew, PopupText text) {
    // The number is cast without a check, so it has to be one of the values of eMode.
    if (current)
        current->ppCompare->Open(static_cast<ComparePopup::eMode>(mode), armorcur, armornew, std::move(text));
}
void GameUIMgr::SClosePopupCompare() {
    if (current) current->ppCompare->Close();
}
void GameUIMgr::SOpenPopupRarityRate2(std::function<void()> actionprev, std::function<void()> actionnext) {
    Tell(&GameUIMgr::ppRarityRate2, &OddsPopup::Open, std::move(actionprev), std::move(actionnext));
}
void GameUIMgr::SSetRarityRate2TitleContent(std::string strtitle, std::string strmsg) {
    Tell(&GameUIMgr::ppRarityRate2, &OddsPopup::SetTitleContent, std::move(strtitle), std::move(strmsg));
}
void GameUIMgr::SSetRarityRate2PrevNext(std::string strtitle, bool bprev, bool bnext) {
    Tell(&GameUIMgr::ppRarityRate2, &OddsPopup::SetPrevNext, std::move(strtitle), bprev, bnext);
}
void GameUIMgr::SSetRarityRate2Rarity(std::string strtitle, const std::vector<std::string>& strs) {
    Tell(&GameUIMgr::ppRarityRate2, &OddsPopup::SetRarityRates, std::move(strtitle), strs);
}
void GameUIMgr::SSetRarityRate2Grade(std::string strtitle, const std::vector<std::string>& strs) {
    Tell(&GameUIMgr::ppRarityRate2, &OddsPopup::SetGradeRates, std::move(strtitle), strs);
}
void GameUIMgr::SSetRarityRate2Other(std::string strtitle, std::string strmsg) {
    // SetOthers is overloaded for a text and for goods, and Tell couldn't deduce which one its
    // address means. That is why both calls test `current` on their own.
    if (current) current->ppRarityRate2->SetOthers(std::move(strtitle), std::move(strmsg));
}
void GameUIMgr::SSetRarityRate2Other(std::string strtitle, const nGoods& goods, bool bcheck) {
    if (current) current->ppRarityRate2->SetOthers(std::move(strtitle), goods, bcheck);
}
void GameUIMgr::SCloseRarityRate2() {
    if (current) current->ppRarityRate2->Close();
}

static void PlayAt(Particles* effect, Vec3 place) {
    // The effect is moved before it plays, so that its first particles already appear at the new
    // place.
    effect->object->SetWorldPosition(place);
    effect->Play();
}
void GameUIMgr::SPlayEfcLeftEnhance() {
    if (!current) return;
    // SPlayEfcEnhance uses the same effect and leaves it where it last played. The place therefore
    // has to be set at each call, here relative to the anchor and there in the world.
    current->ptcEnhance->object->SetAnchored({-724, 156});
    current->ptcEnhance->Play();
}
void GameUIMgr::SPlayEfcEnhance(Vec3 v3worldpos) {
    if (current) PlayAt(current->ptcEnhance, v3worldpos);
}
void GameUIMgr::SPlayEfcEnhanceL(Vec3 v3worldpos) {
    if (current) PlayAt(current->ptcEnhanceL, v3worldpos);
}
void GameUIMgr::SPlayEfcUpChar(Vec3 v3worldpos) {
    if (current) PlayAt(current->ptcUpChar, v3worldpos);
}

void GameUIMgr::ClosePopupSet() {
    // Closes by group: only questions that were opened with LeaveDungeon as their group are meant,
    // and those of other groups are left to their callers.
    SClosePopup2Button(LeaveDungeon);
}
void GameUIMgr::SSetPopupUiOn(bool shown) {
    if (!current) return;
    // The exit question is answered with no, and the offline popup is closed by its own button,
    // before the layer goes. Otherwise they would stay open where the player can't see or answer
    // them. Showing the layer again doesn't bring them back.
    if (!shown && current->popupExit->IsOpen()) current->popupExit->BtnNoPressed();
    if (!shown && current->ppOffline->IsOpen()) current->ppOffline->BtnClose();
    current->layer_->SetVisible(shown);
}

void GameUIMgr::SSetColorFullBack(Color color, float alpha) {
    Tell(&GameUIMgr::fade_, &Fade::SetColor, color, alpha);
}
void GameUIMgr::SFadeColorFullBack(float fduration, Color color) {
    Tell(&GameUIMgr::fade_, &Fade::FadeColor, fduration, color);
}
void GameUIMgr::SFadeOutFullBack(float fduration) {
    Tell(&GameUIMgr::fade_, &Fade::FadeOut, fduration);
}
void GameUIMgr::SFadeInFullBack(float fduration) {
    Tell(&GameUIMgr::fade_, &Fade::FadeIn, fduration);
}
void GameUIMgr::SFadeOutInFullBack(float ffadeout, float ffadein) {
    Tell(&GameUIMgr::fade_, &Fade::FadeOutIn, ffadeout, ffadein);
}

int GameUIMgr::SbtnBack(bool bAppQuit) {
    // The answer is 1 under a cover, else the code of the view that was told to go back, or 0 if
    // there was none. With `bAppQuit` that last case also leads to ExitBattle.
    return Tell(&GameUIMgr::back_, &BackKey::Back, bAppQuit);
}
void GameUIMgr::SbtnBackAll(bool bAppQuit) {
    Tell(&GameUIMgr::back_, &BackKey::BackAll, bAppQuit);
}
int GameUIMgr::SGetOpenMenu() {
    // TopView is const, which doesn't fit the signature that Tell takes, so it is called directly.
    // Nothing is closed by asking.
    return current ? current->back_->TopView() : 0;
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
    // This can be called at any time: during a slide the banner tries again later, and if a change
    // is already planned, only its index is reset.
    Tell(&GameUIMgr::banner_, &EventBanner::SetMainBanner);
}
void GameUIMgr::SCheckMenuBadge() {
    Tell(&GameUIMgr::hud_, &Hud::RefreshButtons);
}
void GameUIMgr::HotTimeUIOnOff(bool isOn) {
    Tell(&GameUIMgr::hud_, &Hud::HotTime, isOn);
}
void GameUIMgr::HotTimerSetting(std::string timer) {
    Tell(&GameUIMgr::hud_, &Hud::HotTimer, std::move(timer));
}
SpriteRef GameUIMgr::SGetRankIcon(int irank) {
    // Ranks count from 1 and the icons from 0, so rank 1 takes sprRank[0]. With three icons, rank
    // 3 is the last to get one; 0, negative ranks and rank 4 get an empty sprite.
    const bool medal = current && irank >= 1 && irank <= static_cast<int>(current->sprRank.size());
    return medal ? current->sprRank[irank - 1] : SpriteRef();
}
SpriteRef GameUIMgr::SGetAuthIcon(eAuthentication auth) {
    // Both icons must be there, even if just the first is asked for. The order in the screen file
    // counts: the owner's first, then the manager's. Any other role gets an empty sprite.
    if (!current || current->sprAuth.size() < 2) return {};
    return auth == eAuthentication::Owner     ? current->sprAuth[0]
           : auth == eAuthentication::Manager ? current->sprAuth[1]
                                              : SpriteRef();
}

void GameUIMgr::ExitBattle() {
    // The type of the battle decides which screen it belongs to. If no screen owns it, there is
    // nothing to leave but the game itself, so the player is asked about that instead.
    GameScreen* owner = Screens::Owner(BattleManager::GetBattleType());
    if (!owner) return OpenPopupExit();
    // A dungeon shuts the button until its fight begins; the back key mustn't go round it.
    if (btnExitBattle->Interactable()) owner->LeaveBattle();
}

static PopupText QuitQuestion(const char* message, Action yes) {
    // Both arguments of GetText for the buttons are fixed, so the questions differ only in their
    // message and in what yes does. Fields that aren't named here keep their defaults, and so no
    // action is given for the other button.
    return {.message = LocalizationText::GetText(message),
            .yes = std::move(yes),
            .yesText = LocalizationText::GetText("all_quit"),
            .noText = LocalizationText::GetText("all_cancel")};
}
void GameUIMgr::OpenPopupExit() {
    // The game is ended only by the action behind yes. Opening the question changes nothing in the
    // battle.
    popupExit->Open(QuitQuestion("msg_exit", SingleMgr::GameFinishSvSave));
}
// For developers; nothing hangs on the answer.
void GameUIMgr::OpenPopupRefreshTest() {
    popupExit->Open(QuitQuestion("test_refresh", {}));
}

void GameUIMgr::SPrintTestLog(std::string strlog) {
    if (!current) return;
    constexpr size_t kept = 1000;  // more than its label has room for
    // Each entry is put behind a line break, the first one too, so the text of the label begins
    // with one.
    std::string log = current->txtTestLog->Text() + "\n" + strlog;
    // Cuts whole lines from the front. At 1200 characters the search starts at 200; if the next
    // break is at 230, the 230 characters before it go and 970 stay, again beginning with a break.
    if (log.size() > kept) log.erase(0, log.find('\n', log.size() - kept));
    current->txtTestLog->SetText(std::move(log));
}

void GameUIMgr::moveContent(int inum) {
    // The sound belongs to the button, so it is played here and not in OpenBanner, which moves to
    // its target without it.
    Sounds::PlayInterface(SoundName::BtnPress);
    SingleMgr::MoveContent(inum);
}

void GameUIMgr::OpenBanner(const dBanner* banner) {
    // Banners lead elsewhere only from a stage; in any other battle a message says so, whether or
    // not there is a banner. In a stage a null banner, which Current gives when none is shown, is
    // ignored.
    if (BattleManager::GetBattleType() != eBattleType::Stage)
        SOpenPopup1Button({.message = LocalizationText::GetText("donot_move")});
    else if (banner)
        SingleMgr::MoveContent(static_cast<int>(banner->moveType));
}
