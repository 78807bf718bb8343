#include "growth/pets/pets_screen.h"

#include "engine/ui/screen_file.h"

REGISTER_COMPONENT(PetsScreen)

void PetsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    BindPanels(bind, {&pets_, &expeditions_});
}

void PetsScreen::Closed() {
    PanelScreen::Closed();
    pets_.sets.Close();
}

void PetsScreen::EverySecond() {
    if (IsPresent() && Shows(expeditions_)) expeditions_.Tick();
}
