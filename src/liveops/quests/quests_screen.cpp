#include "liveops/quests/quests_screen.h"

#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(QuestsScreen)

void QuestsScreen::Bind(Binder& bind) {
    PanelScreen::Bind(bind);
    BindPanels(bind, {&daily_, &repeat_});
    bind.Part("sheet/claimAll", claimAll_);
    OnTap(bind, "ClaimAll", [this] { Panel().ClaimAll(); });
}

// Selects the daily quests unless a jump selects another tab.
void QuestsScreen::Opened(const Opening& opening) {
    Opening arguments = opening;
    if (arguments.jump == eMoveType::None) arguments.jump = eMoveType::QuestDaily;
    PanelScreen::Opened(arguments);
}

QuestPanel& QuestsScreen::Panel() {
    return Shows(daily_) ? static_cast<QuestPanel&>(daily_) : repeat_;
}

void QuestsScreen::Refresh() {
    PanelScreen::Refresh();
    if (!IsOpen()) return;
    const bool canClaim = Panel().Badge();
    claimAll_->Offer();
    claimAll_->SetBadge(canClaim);
    if (!canClaim) claimAll_->Refuse(LocalizationText::GetText("quest_none"));
}
