#include "liveops/quests/quests_screen.h"

#include "core/localization_text.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "store/families/conditions.h"
#include "store/families/quests.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(QuestsScreen)

void QuestsScreen::Bind(Binder& bind) {
    TabPanelScreen::Bind(bind);
    BindPanels(bind, {&daily_, &repeat_});
    bind.Part("sheet/claimAll", claimAll_);
    BindTap(bind, "ClaimAll", [this] { CurrentPanel().ClaimAll(); });
}

// Selects the daily quests unless a jump selects another tab. Hides the tab of the repeat quests if the
// server has none.
void QuestsScreen::Opened(const ScreenArguments& arguments) {
    constexpr int repeatTab = 1;
    const bool hasRepeatQuests = !DataHandler::GetRepeatQuests().IsEmpty();
    rail->At(repeatTab).object->SetActive(hasRepeatQuests);
    // Otherwise a guide that leads to the hidden tab would stop.
    if (!hasRepeatQuests) DataHandler::AddRecord(eCondition::OpenQuestRepeat, 1);
    ScreenArguments withTab = arguments;
    if (withTab.jump == eMoveType::None || !hasRepeatQuests) withTab.jump = eMoveType::QuestDaily;
    TabPanelScreen::Opened(withTab);
}

QuestListPanel& QuestsScreen::CurrentPanel() {
    return IsShown(daily_) ? static_cast<QuestListPanel&>(daily_) : repeat_;
}

void QuestsScreen::Refresh() {
    TabPanelScreen::Refresh();
    if (!IsOpen()) return;
    const bool canClaim = CurrentPanel().HasBadge();
    claimAll_->SetPrice();
    claimAll_->SetBadge(canClaim);
    if (!canClaim) claimAll_->SetLockReason(LocalizationText::GetText("quest_none"));
}
