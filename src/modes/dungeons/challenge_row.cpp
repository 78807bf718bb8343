#include "modes/dungeons/challenge_row.h"

#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/challenges/challenge_screen.h"
#include "ui/kit/widgets/primary_button.h"
#include "ui/plan/cost_button.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(ChallengeRow)

void ChallengeRow::Bind(Binder& bind) {
    bind.Value("jump", jump_);
    bind.Part("enter", enter_);
    bind.Part("state", lockReason_);
    bind.Part("caption", caption_);
    bind.Part("lock", lock_);
    bind.On("Enter", [this](const HandlerValue&) { Router::JumpOrExplain(jump_); });
}

std::string ChallengeRow::LockReason() const {
    return Screens::FindByJump(jump_)->LockReason({.jump = jump_});
}

bool ChallengeRow::HasBadge() const {
    return Screens::FindByJump(jump_)->HasBadge() && LockReason().empty();
}

void ChallengeRow::Draw() {
    const GameScreen* screen = Screens::FindByJump(jump_);
    const std::string lockReason = LockReason();
    lockReason_->SetText(lockReason);
    caption_->SetText(lockReason.empty() ? screen->Caption() : "");
    lock_->SetActive(!lockReason.empty());
    enter_->object->SetActive(lockReason.empty());
    enter_->SetBadge(HasBadge());
    const auto* challenge = dynamic_cast<const ChallengeScreen*>(screen);
    SetPrimary(*enter_->button, !challenge || !challenge->IsCompleted());
}
