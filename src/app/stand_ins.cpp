#include "battle/battle_mgr.h"
#include "ui/game_ui_mgr.h"
#include "ui/qz_pp2_button.h"

// Empty operations of the main screen and the battle, as long as those aren't there. The real ones take their
// place by themselves.
#define STAND_IN __attribute__((weak))

STAND_IN void GameUIMgr::SOpenPopupCheckNet(PopupText, PopupRules) {}
STAND_IN void GameUIMgr::SOpenPopup2Button(PopupText, int) {}
STAND_IN void GameUIMgr::SOpenPopup1Button(PopupText, PopupRules) {}
STAND_IN void BattleMgr::SInit() {}
STAND_IN void BattleMgr::SInitCostume() {
    I_InitCos = 0;
}
STAND_IN void BattleMgr::SInitStage() {}
STAND_IN void BattleMgr::SResetSkillPreset() {}
STAND_IN eBattleType BattleMgr::GetBattleType() {
    return eBattleType::Stage;
}
