#include "modes/dungeons/challenge_row.h"

#include "core/localization_text.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/plan/cost_button.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(ChallengeRow)

namespace {

constexpr std::pair<eMoveType, int dConst::*> OpeningStages[] = {
    {eMoveType::Pvp, &dConst::pvpOpenStage},
    {eMoveType::Arcade, &dConst::arcadeOpenStage},
    {eMoveType::HordeNight, &dConst::hordeNightOpenStage},
    {eMoveType::Tower, &dConst::towerOpenStage}};

}  // namespace

void ChallengeRow::Bind(Binder& bind) {
    bind.Value("jump", jump_);
    bind.Part("enter", enter_);
    bind.Part("state", state_);
    bind.Part("lock", lock_);
    bind.On("Enter", [this](const HandlerValue&) { Router::JumpOrExplain(jump_); });
}

std::string ChallengeRow::WhyClosed() const {
    if (!Screens::Target(jump_)) return LocalizationText::GetText("bc_coming_later");
    for (const auto& [jump, field] : OpeningStages)
        if (const int stage = (*DataHandler::Const).*field;
            jump == jump_ && !DataHandler::IsStageCleared(stage))
            return FormatString::TextOpenStageClear(stage);
    return {};
}

bool ChallengeRow::Badge() const {
    const GameScreen* screen = Screens::Target(jump_);
    return screen && screen->Badge() && WhyClosed().empty();
}

void ChallengeRow::Draw() {
    const std::string closed = WhyClosed();
    state_->SetText(closed);
    lock_->SetActive(!closed.empty() && Screens::Target(jump_));
    enter_->object->SetActive(closed.empty());
    enter_->SetBadge(Badge());
}
