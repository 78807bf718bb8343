/*
 * Decides by the current battle type whether the pad may be used.
 */
#include "ui/virtual_pad.h"

#include "battle/battle_mgr.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(VirtualPad)

bool VirtualPad::Allowed() const {
    const eBattleType type = BattleMgr::GetBattleType();
    return type != eBattleType::Pvp && type != eBattleType::HordeNight;
}
