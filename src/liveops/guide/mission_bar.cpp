/*
 * Shows the current mission in a bar and turns a tap into a jump or a claim. LateFrame calls
 * Refresh after a view change or when a second has passed, and Refresh reads the mission anew from
 * the store, so progress needs no notice to the bar. DrawMission fills in a mission; without one,
 * Refresh shows the parts for a finished list. Claim waits for the server, starts the next mission
 * and ends in Fold, which redraws the bar.
 */
#include "liveops/guide/mission_bar.h"

#include <algorithm>

#include "data/records/answers/quests.h"
#include "data/records/api.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "session/claim.h"
#include "store/families/player.h"
#include "store/families/quests.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/view_changes.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/plan/quest_row.h"
#include "ui/popups/goods_popup.h"
#include "ui/screens/router.h"
#include "ui/screens/screens.h"

REGISTER_COMPONENT(MissionBar)

namespace {

constexpr double RefreshInterval = 1;  // Real seconds.
constexpr float FoldedWidth = 174;     // Fits only the reward and the arrow.
constexpr float MinProgress = 0.1f;    // Keeps a small progress visible.
constexpr float RewardSeconds = 3;     // The popup with a mission's reward closes by itself after this time.

}  // namespace

void MissionBar::Bind(Binder& bind) {
    bind.Part("bar", bar_);
    bind.Part("bar/reward", reward_);
    bind.Part("bar/step", missionInfo_);
    bind.Part("bar/step/goal", goal_);
    bind.Part("bar/step/progress", progress_);
    bind.Part("bar/step/go", go_);
    bind.Part("bar/step/done", done_);
    bind.Part("bar/allDone", allDone_);
    bind.Part("bar/allDoneFolded", allDoneFolded_);
    bind.Part("fold/arrow", arrow_);
    bind.On("Tap", this, &MissionBar::Tap);
    bind.On("Fold", [this](const HandlerValue&) {
        ButtonSound::Play();
        Fold(!folded_);
    });
    // The full size is kept because Fold overwrites the width and needs the old one to unfold
    // again.
    size_ = object->GetPlacement().size;
}

void MissionBar::LateFrame() {
    if (ViewChanges::Count() != viewChangeCount_ || Time::RealSeconds() > lastRefreshTime_ + RefreshInterval)
        Refresh();
}

void MissionBar::Refresh() {
    viewChangeCount_ = ViewChanges::Count();
    lastRefreshTime_ = Time::RealSeconds();
    const dMission* mission = DataHandler::GetCurrentMission();
    missionInfo_->SetActive(mission && !folded_);
    // Unlike the goal, the reward doesn't depend on folded_ and stays visible in the narrow bar.
    reward_->object->SetActive(mission && !mission->rewards.empty());
    allDone_->SetActive(!mission && !folded_);
    allDoneFolded_->SetActive(!mission && folded_);
    if (mission)
        DrawMission(*mission);
    else
        bar_->SetSprite("ui/dark");
}

void MissionBar::DrawMission(const dMission& mission) {
    const bool isMet = DataHandler::CheckMission();
    constexpr bool claimed = false;  // A claimed mission is replaced by the next one.
    const auto quest = QuestRow::Quest::Of(nAchievement(mission), mission.rewards, claimed);
    goal_->SetText(quest.goal);
    // A fraction of 0.02 is drawn as 0.1, while no progress at all stays 0.
    progress_->Set(quest.reachedFraction > 0 ? std::max(quest.reachedFraction, MinProgress) : 0,
                   quest.progressText);
    progress_->object->SetActive(!isMet);
    // The bar is only shown at the fight, so a mission there leads nowhere.
    go_->SetActive(!isMet && Screens::FindByJump(mission.moveType));
    done_->SetActive(isMet);
    bar_->SetSprite(isMet ? "ui/buttonYellow" : "ui/dark");
    // Setting the same reward again would restart its shine.
    if (claimableShown_ == isMet && shownMission_ == mission.id) return;
    // Reached when another mission is shown or when the goal's state has changed, not on each
    // refresh.
    claimableShown_ = isMet;
    shownMission_ = mission.id;
    reward_->SetData(quest.reward);
    if (isMet) reward_->SetClaimable({});  // Needs no callback, because the bar receives the taps.
}

void MissionBar::Tap() {
    const dMission* mission = DataHandler::GetCurrentMission();
    if (!mission) return;
    ButtonSound::Play();
    if (DataHandler::CheckMission())
        Claim();
    else
        Router::JumpOrExplain(mission->moveType);
}

void MissionBar::Fold(bool folded) {
    folded_ = folded;
    object->SetSize({folded ? FoldedWidth : size_.x, size_.y});
    arrow_->SetRotation(folded ? 180 : 0);
    // Which parts show depends on folded_. Without this call they could lag behind the new width
    // for up to a second.
    Refresh();
}

// Needs a current mission, which Tap has checked before the call.
Routine MissionBar::Claim() {
    // Read before the request, because its answer starts the next mission.
    const std::vector<nGoods> rewards = nGoods::ParseReward(DataHandler::GetCurrentMission()->rewards);
    Request request;
    // The claim is sent only after a server that is behind has received the save. If the save
    // fails, the routine ends and the mission stays, so another tap can try again.
    if (SaveService::IsServerBehind()) {
        const bool saved = co_await SaveService::SaveNow(AfterSave::Claim);
        if (!saved) co_return;
    }
    const auto answer = co_await request.Send(Api::ClaimMission, {});
    // Up to here the store's mission is unchanged, so a failed claim leaves the bar as it was.
    if (!answer || !answer->playRecordTotal) co_return;
    DataHandler::StartNextMission(*answer->playRecordTotal);
    AddUnlistedGoods(rewards, *answer);
    if (!rewards.empty()) GoodsPopup::Open(rewards, {}, {.closeAfterSeconds = RewardSeconds});
    // Unfolds the bar so that the next mission's goal is visible, and redraws it in the same call.
    Fold(false);
}
