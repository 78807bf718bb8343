/*
 * Joins the two panels of the monster book and gives a reason for its lock until the stage
 * `bookOpenStage` is cleared; from then on LockReason returns an empty string.
 */
#include "growth/book/book_screen.h"

#include "engine/ui/screen_file.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/player.h"
#include "store/families/stages.h"

REGISTER_COMPONENT(BookScreen)

using namespace DataHandler;

void BookScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    BindPanels(bind, {&monsters_, &sets_});
}

std::string BookScreen::LockReason(const ScreenArguments&) const {
    const int stage = Const->bookOpenStage;
    return IsStageCleared(stage) ? std::string() : FormatString::TextOpenStageClear(stage);
}

bool BookScreen::HasBadge() const {
    // The stage is checked first, so a locked book shows no badge even if a panel has one.
    return IsStageCleared(Const->bookOpenStage) && TabPanelScreen::HasBadge();
}

void BookScreen::Opened(const ScreenArguments& arguments) {
    AddRecord(eCondition::OpenBook, 1);
    TabPanelScreen::Opened(arguments);
}

void BookScreen::Closed() {
    TabPanelScreen::Closed();
    CheckAchievement(int(eContent::Equipment));
}
