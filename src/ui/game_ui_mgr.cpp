#include "ui/game_ui_mgr.h"

#include "data/records/goods.h"
#include "engine/base/big_int.h"

void GameUIMgr::SSetMainUiOn(bool) {}
void GameUIMgr::SSetHud(const HudLayout&, bool) {}
void GameUIMgr::SSetMainUiGroupRight(EnumSet<HudRight>) {}
void GameUIMgr::SSetMainUiGroupLeft(EnumSet<HudLeft>) {}
void GameUIMgr::SSetMainUiItems(EnumSet<HudItem>, bool) {}
void GameUIMgr::SCloseRewardEvent() {}
void GameUIMgr::SEnableCameraUi(bool) {}
void GameUIMgr::SOpenMenu() {}
void GameUIMgr::SCloseMenu() {}
void GameUIMgr::SRightWindowClose() {}
void GameUIMgr::SAllOffDownMenu() {}
void GameUIMgr::SOpenUpPanel(Counters, bool, float) {}
void GameUIMgr::SOpenLeftPanel(Counters) {}
void GameUIMgr::SCloseUpPanel() {}
void GameUIMgr::SSetGoods() {}
void GameUIMgr::SSetCounter(Counter, const BigInt&) {}
void GameUIMgr::SSetDia(int) {}
void GameUIMgr::SSetLvPoint(int) {}
void GameUIMgr::SSetEnhanceStone(int) {}
void GameUIMgr::SSetSkillStone(int) {}
void GameUIMgr::SSetAwakenStone(int) {}
void GameUIMgr::SSetAwakenSkillStone(int) {}
void GameUIMgr::SSetBlueprint(int) {}
void GameUIMgr::SSetChangeStone(int) {}
void GameUIMgr::SSetPudding(int) {}
void GameUIMgr::SSetBolt(int) {}
void GameUIMgr::SSetAWrench(int) {}
void GameUIMgr::SSetGachaToken(int) {}
void GameUIMgr::SSetPvpTicket(int) {}
void GameUIMgr::SSetGuildCoin(int) {}
void GameUIMgr::SSetArcadeCoin(int) {}
void GameUIMgr::SSetHNCoin(int) {}
void GameUIMgr::SSetGachaTokenType(int) {}
void GameUIMgr::SOpenToast(std::string, float, int) {}
void GameUIMgr::SOpenToastNotice(std::string) {}
void GameUIMgr::SCloseToastNotice() {}
void GameUIMgr::SClosePopup1Button(int) {}
void GameUIMgr::SClosePopup2Button(int) {}
void GameUIMgr::SClosePopup2ButtonInputField() {}
void GameUIMgr::SOpenHelp(std::string) {}
void GameUIMgr::SSetPopupUiOn(bool) {}
void GameUIMgr::ClosePopupSet() {}
void GameUIMgr::SOpenGoodsInfoPopup(int, int) {}
void GameUIMgr::SOpenPopupOffline(int, const std::vector<nGoods>&) {}
void GameUIMgr::SSetColorFullBack(Color, float) {}
void GameUIMgr::SFadeColorFullBack(float, Color) {}
void GameUIMgr::SFadeOutFullBack(float) {}
void GameUIMgr::SFadeInFullBack(float) {}
void GameUIMgr::SFadeOutInFullBack(float, float) {}
int GameUIMgr::SbtnBack(bool) {
    return {};
}
void GameUIMgr::SbtnBackAll(bool) {}
int GameUIMgr::SGetOpenMenu() {
    return {};
}
void GameUIMgr::SSetPlayerName() {}
void GameUIMgr::SSetPlayerTitle(int) {}
void GameUIMgr::SSetPlayerIcon(int) {}
void GameUIMgr::SSetPlayerLv() {}
void GameUIMgr::SSetMainBanner() {}
void GameUIMgr::SCheckMenuBadge() {}
void GameUIMgr::HotTimeUIOnOff(bool) {}
void GameUIMgr::HotTimerSetting(std::string) {}
SpriteRef GameUIMgr::SGetRankIcon(int) {
    return {};
}
SpriteRef GameUIMgr::SGetAuthIcon(int) {
    return {};
}

void GameUIMgr::Bind(Binder&) {}
