#pragma once

#include "data/records/armor.h"
#include "engine/base/routine.h"

class PlanScreen;
class Request;

// What the server does with armour: locking it, and dismantling it into blueprints after a question.
class ArmorWorkshop : public RoutineHost {
public:
    ArmorWorkshop(PlanScreen& screen, int& busy) : screen_(screen), busy_(busy) {}

    Routine TurnLock(cArmor piece);
    void AskToDismantle(const cArmor& piece, bool inASet);
    void AskToDismantleAll();

private:
    Routine Dismantle(cArmor piece);
    void AskAgainForBetterPieces(int rarities);
    Routine DismantleAll(int rarities);
    void TakeBlueprints(const cSupplyData& supply, int pieces);
    void DropIfGone(const cArmor& piece, const Request& failed);

    PlanScreen& screen_;
    int& busy_;
};
