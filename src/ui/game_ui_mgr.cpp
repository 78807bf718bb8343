#include "ui/game_ui_mgr.h"

#include <algorithm>

#include "app/screens.h"
#include "app/session/single_mgr.h"
#include "assets/sound_mgr.h"
#include "battle/battle_mgr.h"
#include "core/localization_text.h"
#include "data/records/events.h"
#include "data/records/goods.h"
#include "data/store/player.h"
#include "engine/base/big_int.h"
#include "engine/draw/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_file.h"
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
#include "ui/qz_pp_help.h"
#include "ui/qz_pp_notice_toast.h"
#include "ui/touch_viewer.h"

REGISTER_COMPONENT(GameUIMgr)

template <class Part, class Result, class... Wanted, class... Given>
Result GameUIMgr::Tell(Part* GameUIMgr::*part, Result (Part::*operation)(Wanted...), Given&&... values) {
    if (curMgr) return ((curMgr->*part)->*operation)(std::forward<Given>(values)...);
    if constexpr (!std::is_void_v<Result>) return Result{};
}

void GameUIMgr::Bind(Binder& bind) {
    bind.Part("", hud_);
    bind.Part("", goods_);
    bind.Part("", back_);
    bind.Part("canvasLeft/LT/card", card_);
    bind.Part("canvasLeft/LT/Banner", banner_);
    bind.Part("canvasPopup", popups_);
    bind.Part("canvasPopup", layer_);
    bind.Part("canvasPopup/CheckNetwork/[0]", checkNet);
    bind.Part("canvasPopup/popupExit", popupExit);
    bind.Part("canvasPopup/goPopupPresetName", ppPresetName);
    bind.Part("canvasPopup/popupHelp", ppHelp);
    bind.Part("canvasPopup/toastServerCheck", toastNotice);
    bind.Part("canvasPopup/popupOffline", ppOffline);
    bind.Part("canvasPopup/popupRankRew", ppRankRew);
    bind.Part("canvasPopup/popupHaveEfc", ppHaveEfc);
    bind.Part("canvasPopup/popupRate", ppRate);
    bind.Part("canvasFullBlack", fade_);
    bind.Value("sprRank", sprRank);
    bind.Value("sprAuth", sprAuth);
    bind.On("OpenMenu", [](const HandlerValue&) { SOpenMenu(); });
    bind.On("CloseMenu", [](const HandlerValue&) { SCloseMenu(); });
    bind.On("ExitBattle", this, &GameUIMgr::ExitBattle);
    bind.On("ChangeBgm", this, &GameUIMgr::ChangeBgm);
    bind.On("moveContent", this, &GameUIMgr::moveContent);
}

void GameUIMgr::Created() {
    TouchViewer::Init();
}

void GameUIMgr::Started() {
    SSetGoods();
    SSetMainBanner();
}

void GameUIMgr::SSetMainUiOn(bool shown) {
    Tell(&GameUIMgr::hud_, &HudView::Show, shown);
}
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
    if (curMgr) Canvas::layers = LayerMask(hidden ? "DisabledUi" : "UI CoverScene");
}

void GameUIMgr::SOpenMenu() {
    Tell(&GameUIMgr::hud_, &HudView::ToggleMenu);
}
void GameUIMgr::SCloseMenu() {
    Tell(&GameUIMgr::hud_, &HudView::CloseMenu);
}

static void CloseScreens(std::initializer_list<const char*> names) {
    for (const char* name : names)
        if (const ScreenEntry* screen = Screens::Find(name); screen && screen->close) screen->close();
}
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
void GameUIMgr::SCloseToastNotice() {
    Tell(&GameUIMgr::toastNotice, &QZPpNoticeToast::ServerNoticeClose);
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
    if (curMgr && !curMgr->ppPresetName->IsOpen())
        curMgr->ppPresetName->Open(std::move(text), igroup, imaxlen);
}
void GameUIMgr::SClosePopup2ButtonInputField() {
    if (curMgr && curMgr->ppPresetName->IsOpen()) curMgr->ppPresetName->ClosePopup();
}
void GameUIMgr::SOpenPopupCheckNet(PopupText text, PopupRules rules) {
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
void GameUIMgr::SSetPopupUiOn(bool shown) {
    if (!curMgr) return;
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
    const bool medal = curMgr && irank >= 1 && irank <= static_cast<int>(curMgr->sprRank.size());
    return medal ? curMgr->sprRank[irank - 1] : SpriteRef();
}
SpriteRef GameUIMgr::SGetAuthIcon(eAuthentication auth) {
    if (!curMgr || curMgr->sprAuth.size() < 2) return {};
    return auth == eAuthentication::Owner     ? curMgr->sprAuth[0]
           : auth == eAuthentication::Manager ? curMgr->sprAuth[1]
                                              : SpriteRef();
}

namespace {

// Whose battle it is that the player wants to leave.
const char* OwnerOf(eBattleType type) {
    switch (type) {
        case eBattleType::None:
        case eBattleType::Stage: return nullptr;
        case eBattleType::Pvp: return "PvpMgr";
        case eBattleType::Sos: return "GuildMgr";
        case eBattleType::Arcade: return "ArcadeMgr";
        case eBattleType::HordeNight: return "HordeNightMgr";
        case eBattleType::Tower: return "TowerMgr";
        default: return "DungeonMgr";
    }
}

}  // namespace

void GameUIMgr::ExitBattle() {
    if (const char* owner = OwnerOf(BattleMgr::GetBattleType())) {
        const ScreenEntry* screen = Screens::Find(owner);
        if (screen && screen->leaveBattle) screen->leaveBattle();
        return;
    }
    popupExit->Open({.message = LocalizationText::GetText("msg_exit"),
                     .yes = SingleMgr::GameFinishSvSave,
                     .yesText = LocalizationText::GetText("all_quit"),
                     .noText = LocalizationText::GetText("all_cancel")});
}

void GameUIMgr::ChangeBgm() {
    SoundMgr::SChangeBgm();
}

void GameUIMgr::moveContent(int inum) {
    SoundMgr::PlaySfxUi(SoundName::BtnPress);
    SingleMgr::MoveContent(inum);
}

void GameUIMgr::OpenBanner(const dBanner* banner) {
    if (BattleMgr::GetBattleType() != eBattleType::Stage)
        SOpenPopup1Button({.message = LocalizationText::GetText("donot_move")});
    else if (banner)
        SingleMgr::MoveContent(static_cast<int>(banner->moveType));
}

void GameUIMgr::SOpenPopupGoods(std::vector<nGoods>, std::function<void()>, std::string, float, bool) {}
void GameUIMgr::SOpenPopupGoods(const std::vector<nReward>&, std::function<void()>, std::string, float) {}
void GameUIMgr::SOpenGoodsInfoPopup(int, int) {}
void GameUIMgr::ClosePopupSet() {}
