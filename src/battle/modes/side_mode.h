#pragma once

#include <functional>

#include "battle/battle_mode.h"
#include "battle/damage_record.h"
#include "engine/base/routine.h"
#include "ui/kit/input_cover.h"

// How a battle of a side mode ended.
struct SideResult {
    bool won = false;
    int iBattleStep = 0;  // that the boss's health has come to
    DamageRecord damage;
};

// The battles that other screens begin and judge. The field only runs them: it counts what is dealt, ends
// them at the first outcome, and a moment later hands the result over, with the field still covered from
// touches.
class SideMode : public BattleMode, public RoutineHost {
public:
    using Ended = std::function<void(const SideResult&)>;
    // How it ends: when the result follows, and the question whether to leave, which is withdrawn.
    struct Ending {
        float seconds;
        int question;
        bool cameraFollows = false;
    };

    SideMode(BattleParts& battle, Ending ending, Ended ended)
        : BattleMode(battle), ending_(ending), ended_(std::move(ended)) {}
    ~SideMode() override;  // a battle that runs without its mode is a stage again

    void TimeOut() override;
    void AddDamageRecord(bool bfriendly, const BigInt& bidmg, float left) override;
    void SummonWave() override {}  // its opponent is there from the start
    void ShowWave() override {}
    void EnemyDied(Rank cls, int monsterId, Vec3 position) override;
    void Won() override { Finish(true); }
    void Lost() override { Finish(false); }

protected:
    virtual void Finish(bool won);
    SideResult result_;

private:
    Ending ending_;
    Ended ended_;
    InputCover::Held cover_;
};
