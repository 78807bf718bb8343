/*
 * Finds the screen for a jump and opens it after closing the other views.
 */
#include "ui/screens/router.h"

#include "ui/popups/message_popup.h"
#include "ui/screens/screens.h"
#include "ui/screens/views.h"

bool Router::Jump(eMoveType jump) {
    if (currentBattle() != eBattleType::Stage) return false;
    Views::CloseAll();
    // A jump without a screen, as Stage may be, only closes the views and still counts as done.
    if (GameScreen* screen = Screens::FindByJump(jump)) screen->Open({.jump = jump});
    return true;
}

bool Router::IsValidJump(eMoveType jump) {
    return jump == eMoveType::Stage || Screens::FindByJump(jump);
}

void Router::JumpOrExplain(eMoveType jump) {
    if (!Jump(jump)) MessagePopup::OpenByKey("donot_move");
}
