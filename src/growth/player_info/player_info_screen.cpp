#include "growth/player_info/player_info_screen.h"

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "growth/player_info/player_facts.h"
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
    for (const Stat stat : MainStats) lines.push_back(StatLine::Of(stat, StatLine::All));
    return lines;
}

}  // namespace

void PlayerInfoScreen::Bind(Binder& bind) {
    PlayerPage::Bind(bind);
    bind.Part("sheet/page", page_);
    bind.Part("sheet/details", details_);
    bind.Part("sheet/page/carried/setsButton", sets_);
    bind.Part("stage/foot/profile", profile_);
    bind.On("Visit", this, &PlayerInfoScreen::Visit);
    bind.On("OpenSets", [](const HandlerValue&) { Screens::Open("Presets"); });
    OnTap(bind, "ToggleDetails", [this] { ShowDetails(InnerView() == 0); });
}

void PlayerInfoScreen::Opened(const Opening& opening) {
    DataHandler::AddRecord(eCondition::OpenInfo, 1);
    sets_->SetActive(Screens::Find("Presets") != nullptr);
    profile_->SetActive(Screens::Find("Profile") != nullptr);
    PlayerPage::Opened(opening);
}

void PlayerInfoScreen::Draw() {
    const PlayerFacts data = PlayerFacts::OfPlayer();
    DrawPlayer(data);
    if (InnerView() != 0)
        details_->Draw();
    else
        DrawTable(Tab() == Records ? data.Records() : MainStatLines());
}

int PlayerInfoScreen::InnerView() const {
    return details_->object->ActiveSelf() ? Code() + 1 : 0;
}

void PlayerInfoScreen::ShowDetails(bool shown) {
    details_->object->SetActive(shown);
    page_->SetActive(!shown);
    ViewChanges::Note();
    Refresh();
}

void PlayerInfoScreen::Visit(eMoveType jump) {
    if (Screens::Target(jump)) Router::JumpOrExplain(jump);
}
