/*
 * Turns a number of eMoveType into its screen and opens it, provided that the battle type is Stage
 * and the number has a screen.
 */
#include "app/session/router.h"

#include "battle/battle_manager.h"
#include "data/records/battle_type.h"
#include "data/records/move_type.h"
#include "ui/main/game_ui_mgr.h"
#include "ui/screens/screens.h"

void Router::MoveContent(int content) {
    if (BattleManager::GetBattleType() != eBattleType::Stage) return;
    GameUIMgr::SbtnBackAll(false);
    const auto jump = static_cast<eMoveType>(content);
    if (GameScreen* screen = Screens::Target(jump)) screen->Open({.jump = jump});
}
