#include "growth/pets/pets_screen.h"

#include <utility>

#include "engine/ui/screen_file.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(PetsScreen)

void PetsScreen::Bind(Binder& bind) {
    PlanScreen::Bind(bind);
    for (TabPanel* panel : panels_) panel->Bind(bind);
}

void PetsScreen::Opened(const Opening& opening) {
    PlanScreen::Opened(opening);
    Screens::Shut("Defeat");
}

void PetsScreen::TabEntered() {
    if (shown_) shown_->Leave();
    shown_ = panels_.at(static_cast<size_t>(Tab()));
    shown_->Enter(eMoveType::None);
}

void PetsScreen::Closed() {
    std::exchange(shown_, nullptr)->Leave();
    pets_.sets.Close();
}

void PetsScreen::EverySecond() {
    if (IsPresent() && shown_ == &expeditions_) expeditions_.Tick();
}
