#pragma once

#include "battle/modes/side_mode.h"
#include "battle/step_hp_bar.h"
#include "battle/stepped_hp.h"

// A boss that can't die, against the clock: that of the guild raid, and that of the arcade, which taunts the
// hero. Its health goes on from step to step.
class EndlessBossMode : public SideMode {
public:
    EndlessBossMode(BattleParts& battle, Ended ended);
    void OneSecond(int left) override;
    void AddDamageRecord(bool bfriendly, const BigInt& bidmg, float left) override;
    int iRealStep() const { return hp_.iRealStep(); }  // the row of its table that it has come to

protected:
    void Finish(bool won) override;

private:
    void Taunt();

    bool arcade_;
    SteppedHp hp_;
    StepHpBar bar_;
    int iStageTimeTemp = 0;  // the second in which the boss has had its say
};
