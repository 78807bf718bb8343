/*
 * Runs the player's own page, which switches between two views: the equipment with a table, and
 * the details of the stats. The active flag of the details panel is the only record of which view
 * is shown, and both ShowDetails and Draw go by it. Entering a tab or closing the inner view leads
 * back to the table.
 */
#include "growth/player_info/player_info_screen.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "growth/player_info/player_page_data.h"
#include "growth/player_info/stat_details_panel.h"
#include "store/families/conditions.h"
#include "ui/kit/view_changes.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(PlayerInfoScreen)

namespace {

using enum Stat;

constexpr Stat MainStats[] = {Power,        Attack,         Health,         Defense,
                              Pierce,       CriticalChance, CriticalDamage, SkillDamage,
                              NormalAttack, AttackSpeed,    FinalDamage};

std::vector<StatLine> MainStatLines() {
    std::vector<StatLine> lines;
    for (const Stat stat : MainStats) lines.push_back(StatLine::Of(stat, StatLine::Full));
    return lines;
}

}  // namespace

void PlayerInfoScreen::Bind(Binder& bind) {
    PlayerPage::Bind(bind);
    bind.Part("sheet/page", page_);
    bind.Part("sheet/details", details_);
    bind.Part("sheet/page/carried/setsButton", presetsButton_);
    bind.Part("stage/foot/profile", profileButton_);
    bind.On("Visit", this, &PlayerInfoScreen::OpenScreen);
    bind.On("OpenSets", [](const HandlerValue&) { Screens::Open("Presets"); });
    // A code of 0 means that the details are hidden, so the tap shows them, and otherwise hides
    // them.
    BindTap(bind, "ToggleDetails", [this] { ShowDetails(InnerViewCode() == 0); });
}

void PlayerInfoScreen::Opened(const ScreenArguments& arguments) {
    DataHandler::AddRecord(eCondition::OpenInfo, 1);
    // A button whose screen doesn't exist is hidden, instead of leading nowhere.
    presetsButton_->SetActive(Screens::Find("Presets") != nullptr);
    profileButton_->SetActive(Screens::Find("Profile") != nullptr);
    PlayerPage::Opened(arguments);
}

void PlayerInfoScreen::Draw() {
    // Taken from the store anew at each drawing, so a refresh is enough to show changes.
    const PlayerPageData data = PlayerPageData::OfPlayer();
    DrawPlayer(data);
    if (InnerViewCode() != 0)
        details_->Draw();
    else
        DrawTable(CurrentTab() == Records ? data.Records() : MainStatLines());
}

// Returns 0 for the normal view, or the page's own code plus 1 while the details are shown.
int PlayerInfoScreen::InnerViewCode() const {
    return details_->object->IsActiveSelf() ? Code() + 1 : 0;
}

// Keeps exactly one of the two views active. The flags have to change before Refresh, because Draw
// chooses by them what to fill.
void PlayerInfoScreen::ShowDetails(bool shown) {
    details_->object->SetActive(shown);
    page_->SetActive(!shown);
    ViewChanges::Add();
    Refresh();
}

// A jump to which no screen belongs does nothing.
void PlayerInfoScreen::OpenScreen(eMoveType jump) {
    if (Screens::FindByJump(jump)) Router::JumpOrExplain(jump);
}
