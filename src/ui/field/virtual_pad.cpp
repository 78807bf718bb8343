/*
 * Withholds the stick in two battle types, asking the router afresh at each query.
 */
#include "ui/field/virtual_pad.h"

#include "engine/ui/screen_file.h"
#include "ui/screens/router.h"

REGISTER_COMPONENT(VirtualPad)

bool VirtualPad::Allowed() const {
    const eBattleType type = Router::battle();
    return type != eBattleType::Pvp && type != eBattleType::HordeNight;
}
