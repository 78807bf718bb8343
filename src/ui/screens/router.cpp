#include "ui/screens/router.h"

#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

bool Router::Jump(eMoveType jump) {
    if (battle() != eBattleType::Stage) return false;
    Views::CloseAll();
    if (GameScreen* screen = Screens::Target(jump)) screen->Open({.jump = jump});
    return true;
}

bool Router::Leads(eMoveType jump) {
    return jump == eMoveType::Stage || Screens::Target(jump);
}

void Router::JumpOrExplain(eMoveType jump) {
    const GameScreen* screen = battle() == eBattleType::Stage ? Screens::Target(jump) : nullptr;
    if (std::string lock = screen ? screen->LockedText({.jump = jump}) : ""; !lock.empty())
        return Toast::Open(std::move(lock));
    if (!Jump(jump)) MessagePopup::Say("donot_move");
}
