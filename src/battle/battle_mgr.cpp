#include "battle/battle_mgr.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(BattleMgr)

struct BattleMgr::Parts {};

BattleMgr::BattleMgr() = default;
BattleMgr::~BattleMgr() = default;

void BattleMgr::SInit() {}
void BattleMgr::SInitCostume() {
    I_InitCos = 0;
}
void BattleMgr::SInitStage() {}
eBattleType BattleMgr::GetBattleType() {
    return eBattleType::Stage;
}
bool BattleMgr::SGoToStage(int, int) {
    return true;
}
void BattleMgr::StatRecalc() {}
void BattleMgr::EnhanceHeal(int) {}
void BattleMgr::LevelUpEffectOn() {}
bool BattleMgr::GetAuto() {
    return false;
}
void BattleMgr::SResetSkillPreset() {}
void BattleMgr::SSetPassiveDelay(bool) {}
int BattleMgr::SCloseMenu() {
    return 0;
}
int BattleMgr::SIsOpen() {
    return 0;
}
void BattleMgr::CloseFailScroll() {}
void BattleMgr::SSetCameraOn(bool) {}
void BattleMgr::SSetBattleUiOn(bool) {}
void BattleMgr::SSetClearFailUiOn(bool) {}
void BattleMgr::SSetOnDamageText(bool) {}
void BattleMgr::SSetOnSkillEffect(bool) {}
void BattleMgr::SLocalize() {}
void BattleMgr::MoveToDir(Vec2) {}
void BattleMgr::BtnRetry() {}

void BattleMgr::Bind(Binder& bind) {
    bind.On("MoveToDir", this, &BattleMgr::MoveToDir);
    bind.On("BtnRetry", this, &BattleMgr::BtnRetry);
}
