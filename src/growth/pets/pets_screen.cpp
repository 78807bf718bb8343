/*
 * Joins the panels for pets and expeditions in one screen, and passes on the seconds only while
 * the expeditions are visible.
 */
#include "growth/pets/pets_screen.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PetsScreen)

void PetsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    BindPanels(bind, {&pets_, &expeditions_});
}

void PetsScreen::EverySecond() {
    if (IsPresent() && IsShown(expeditions_)) expeditions_.EverySecond();
}
