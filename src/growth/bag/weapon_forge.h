#pragma once

#include "data/records/answers/weapons.h"
#include "data/records/endpoint.h"
#include "data/records/weapons.h"
#include "engine/base/routine.h"

class PlanScreen;

// What copies of weapons are good for: combining and awakening. Each asks the player first.
class WeaponForge : public RoutineHost {
public:
    WeaponForge(PlanScreen& screen) : screen_(screen) {}

    void AskToCombine(const dGear& weapon);
    void AskToCombineAll();
    void AskToAwaken(const dGear& weapon);

private:
    Routine Combine(Endpoint<nIdCnt, nGearComposeReturn> endpoint, nIdCnt copies);
    Routine Awaken(int id);

    PlanScreen& screen_;
};
