#pragma once

#include "data/records/armor.h"
#include "engine/base/routine.h"

class PlanScreen;
class Request;

// What the server does with armour: locking it, and dismantling it into blueprints after a question.
class ArmorWorkshop : public RoutineHost {
public:
    ArmorWorkshop(PlanScreen& screen) : screen_(screen) {}

    Routine TurnLock(cArmor piece);
    void AskToDismantle(const cArmor& piece, bool inASet);
    void AskToDismantleAll();

private:
    Routine Dismantle(cArmor piece);
    void AskAgainForBetterPieces(int rarities);
    Routine DismantleAll(int rarities);
    void ShowBlueprints(int before, int pieces);
    void DropIfGone(const cArmor& piece, const Request& failed);

    PlanScreen& screen_;
};
