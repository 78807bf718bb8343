#include "battle/modes/side_mode.h"

#include "battle/battle_mgr.h"
#include "battle/battle_parts.h"
#include "battle/qz_camera_controller.h"
#include "ui/game_ui_mgr.h"

SideMode::~SideMode() {
    StopAllRoutines();
    const bool there = BattleMgr::Running() == &battle_;
    if (there && battle_.mode == this) battle_.SetMode(eBattleType::Stage, battle_.stage);
}

void SideMode::TimeOut() {
    if (battle_.flow.Decide()) Finish(false);
}

void SideMode::AddDamageRecord(bool bfriendly, const BigInt& bidmg, float) {
    result_.damage.Add(bfriendly, bidmg);
}

void SideMode::EnemyDied(eCreatureClass, int, Vec3) {
    battle_.flow.Queue(0);
    battle_.flow.ShowTalkBox();
    if (battle_.flow.Decide()) Finish(true);
}

void SideMode::Finish(bool won) {
    result_.won = won;
    for (bool side : {true, false}) battle_.skills.allDisableSummons(side);
    CreatureBase::B_BattlePause = true;
    if (!ending_.cameraFollows) QZCameraController::SSetTrace(false);
    cover_ = CoverCamera::Take();
    GameUIMgr::SClosePopup2Button(ending_.question);
    battle_.shade.Lift();
    Delay(ending_.seconds, [this] {
        cover_.Release();
        // Whoever hears it may end this mode.
        const Ended ended = std::move(ended_);
        const SideResult result = result_;
        if (ended) ended(result);
    });
}
