#pragma once

#include "data/records/answers/weapons.h"
#include "data/records/endpoint.h"
#include "data/records/weapons.h"
#include "engine/base/routine.h"

class PlanScreen;

// Combines copies of weapons into better weapons, or uses them to awaken a weapon, after asking the player.
class WeaponForge : public RoutineHost {
public:
    WeaponForge(PlanScreen& screen) : screen_(screen) {}

    void ConfirmCombine(const dGear& weapon);
    void ConfirmCombineAll();
    void ConfirmAwaken(const dGear& weapon);

private:
    Routine Combine(Endpoint<nIdCnt, nGearComposeReturn> endpoint, nIdCnt copies);
    Routine Awaken(int id);

    PlanScreen& screen_;
};
