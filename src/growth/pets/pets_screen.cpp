#include "growth/pets/pets_screen.h"

#include "engine/ui/screen_file.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(PetsScreen)

void PetsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    BindPanels(bind, {&pets_, &expeditions_});
}

void PetsScreen::Opened(const Opening& opening) {
    PanelScreen::Opened(opening);
    Screens::Shut("Defeat");
}

void PetsScreen::Closed() {
    PanelScreen::Closed();
    pets_.sets.Close();
}

void PetsScreen::EverySecond() {
    if (IsPresent() && Shows(expeditions_)) expeditions_.Tick();
}
