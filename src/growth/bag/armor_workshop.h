/*
 * Declares the host of the routines for armor, where the public Confirm methods only ask and the
 * private routines act on the answer.
 */
#pragma once

#include "data/records/armor.h"
#include "engine/base/routine.h"

class PlanScreen;
class Request;

// Locks pieces of armor, and dismantles them into blueprints after asking the player.
class ArmorWorkshop : public RoutineHost {
public:
    ArmorWorkshop(PlanScreen& screen) : screen_(screen) {}
    // Waiting routines use this object and its screen when they go on, so they must end with it.
    ~ArmorWorkshop() override { StopAllRoutines(); }

    Routine ToggleLock(cArmor piece);
    void ConfirmDismantle(const cArmor& piece, bool inAnySet);
    void ConfirmDismantleAll();

private:
    Routine Dismantle(cArmor piece);
    Routine DismantleAll(int rarityMask);
    void ShowBlueprints(int blueprintsBefore, int dismantledPieces);
    void RemoveIfServerLacks(const cArmor& piece, const Request& failedRequest);

    PlanScreen& screen_;
};
