#include "battle/modes/side_mode.h"

#include "battle/battle_camera.h"
#include "battle/battle_manager.h"
#include "battle/battle_parts.h"
#include "ui/popups/question_popup.h"

SideMode::~SideMode() {
    StopAllRoutines();
    const bool there = BattleManager::Running() == &battle_;
    if (there && battle_.mode == this) battle_.SetMode(eBattleType::Stage, battle_.stage);
}

void SideMode::TimeOut() {
    if (battle_.flow.Decide()) Finish(false);
}

void SideMode::AddDamageRecord(bool bfriendly, const BigInt& bidmg, float) {
    result_.damage.Add(bfriendly, bidmg);
}

void SideMode::EnemyDied(Rank, int, Vec3) {
    battle_.flow.Queue(0);
    battle_.flow.Say();
    if (battle_.flow.Decide()) Finish(true);
}

void SideMode::Finish(bool won) {
    result_.won = won;
    battle_.combat.skills.StopAll();
    battle_.Pause(true);
    if (!ending_.cameraFollows) BattleCamera::SetTrace(false);
    cover_ = InputCover::Take();
    QuestionPopup::Withdraw(ending_.question);
    Delay(ending_.seconds, [this] {
        cover_.Release();
        // Whoever hears it may end this mode.
        const Ended ended = std::move(ended_);
        const SideResult result = result_;
        if (ended) ended(result);
    });
}
