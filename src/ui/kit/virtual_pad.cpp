/*
 * Refuses the pad in the battle types Pvp and HordeNight and allows it in the others.
 */
#include "ui/kit/virtual_pad.h"

#include "battle/battle_manager.h"
#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(VirtualPad)

bool VirtualPad::Allowed() const {
    const eBattleType type = BattleManager::GetBattleType();
    return type != eBattleType::Pvp && type != eBattleType::HordeNight;
}
