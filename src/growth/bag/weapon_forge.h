#pragma once

#include <optional>

#include "data/records/answers/weapons.h"
#include "data/records/endpoint.h"
#include "data/records/weapons.h"
#include "engine/base/routine.h"

class PlanScreen;

// Combines copies of weapons into better weapons, or uses them to awaken a weapon, after asking the player.
class WeaponForge : public RoutineHost {
public:
    WeaponForge(PlanScreen& screen) : screen_(screen) {}
    ~WeaponForge() override { StopAllRoutines(); }

    void ConfirmCombine(const dGear& weapon);
    void ConfirmCombineAll();
    void ConfirmAwaken(const dGear& weapon);

private:
    // Without `times`, the server tells how many combinations it made.
    Routine Combine(Endpoint<nIdCnt, nGearComposeReturn> endpoint, nIdCnt copies,
                    std::optional<int> times = {});
    Routine Awaken(int id);

    PlanScreen& screen_;
};
