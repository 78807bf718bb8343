#include "ui/screens/router.h"

#include "ui/popups/message_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

bool Router::Jump(eMoveType jump) {
    if (currentBattle() != eBattleType::Stage) return false;
    Views::CloseAll();
    if (GameScreen* screen = Screens::FindByJump(jump)) screen->Open({.jump = jump});
    return true;
}

bool Router::IsValidJump(eMoveType jump) {
    return jump == eMoveType::Stage || Screens::FindByJump(jump);
}

void Router::JumpOrExplain(eMoveType jump) {
    const GameScreen* screen = currentBattle() == eBattleType::Stage ? Screens::FindByJump(jump) : nullptr;
    if (std::string lock = screen ? screen->LockReason({.jump = jump}) : ""; !lock.empty())
        return Toast::Open(std::move(lock));
    if (!Jump(jump)) MessagePopup::OpenByKey("donot_move");
}
