#pragma once

#include "growth/pets/expeditions_panel.h"
#include "growth/pets/pets_panel.h"
#include "ui/plan/tab_panel_screen.h"

// Pets, with a tab each for the collection and for expeditions.
class PetsScreen : public TabPanelScreen {
public:
    void Bind(Binder& bind) override;
    void EverySecond() override;

private:
    PetsPanel pets_{*this};
    ExpeditionsPanel expeditions_{*this};
};
