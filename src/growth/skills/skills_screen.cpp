/*
 * Passes the screen's events on to a single skills panel, which shows the kind that belongs to the
 * current tab. Opening first opens the panel's sets, then runs the base class's part; closing also
 * resets the battle's damage meter.
 */
#include "growth/skills/skills_screen.h"

#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "engine/ui/screen_file.h"
#include "store/families/conditions.h"
#include "store/families/player.h"

REGISTER_COMPONENT(SkillsScreen)

void SkillsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    skills_.Bind(bind);
}

void SkillsScreen::Opened(const ScreenArguments& arguments) {
    skills_.sets.Open();
    PlanScreen::Opened(arguments);
}

void SkillsScreen::TabEntered() {
    skills_.SetKind(CurrentTab());
    skills_.Enter(eMoveType::None);
}

void SkillsScreen::Closed() {
    skills_.ScreenClosed();
    // The player may have replaced skills whose damage the meter has counted.
    BattleManager::CurrentBattle().combat.meter.Reset();
    DataHandler::CheckAchievement(int(eContent::Battle));
}
