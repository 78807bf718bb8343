/*
 * Draws the row from the lock reason of the screen it jumps to, so exactly one of the button and
 * the lock is visible.
 */
#include "modes/dungeons/challenge_row.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/plan/cost_button.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(ChallengeRow)

void ChallengeRow::Bind(Binder& bind) {
    bind.Value("jump", jump_);
    bind.Part("enter", enter_);
    bind.Part("state", lockReason_);
    bind.Part("lock", lock_);
    bind.On("Enter", [this](const HandlerValue&) { Router::JumpOrExplain(jump_); });
}

void ChallengeRow::Draw() {
    // The jump must belong to an existing screen, because the result is used at once.
    const std::string lockReason = Screens::FindByJump(jump_)->LockReason({.jump = jump_});
    lockReason_->SetText(lockReason);
    lock_->SetActive(!lockReason.empty());
    enter_->object->SetActive(lockReason.empty());
}
