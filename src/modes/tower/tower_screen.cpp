/*
 * Runs a tower fight from the request to join, through the battle, to the report of its result.
 * The panel supplies the selected floor, and the server's answer updates the tower's state, from
 * which the panel derives its progress. A confirmed win pays the reward and moves the panel's
 * selection up, while a loss opens the screen again with the defeat window over it.
 */
#include "modes/tower/tower_screen.h"

#include <algorithm>

#include "battle/battle_manager.h"
#include "battle/modes/tower_mode.h"
#include "core/localization_text.h"
#include "data/records/answers/tower.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "session/net/request.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/tower.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/screens/screen_button.h"
#include "ui/screens/screen_table.h"

REGISTER_COMPONENT(TowerScreen)

using DataHandler::tower;
using LocalizationText::GetText;

void TowerScreen::Bind(Binder& bind) {
    ChallengeScreen::Bind(bind);
    BindPanels(bind, {&towerPanel_});
    bind.Part("defeat", defeat_);
    bind.On("CloseDefeat", [this](const HandlerValue&) { Back(); });
    bind.On("Enter", [this](const HandlerValue&) { ChooseSetsAndFight(tower.state->totalPreset); });
}

// The general reasons come first. A tower without areas stays locked, since the panel would have
// no floor to show.
std::string TowerScreen::LockReason(const ScreenArguments& arguments) const {
    std::string lockReason = ChallengeScreen::LockReason(arguments);
    return lockReason.empty() && tower.areas.empty() ? GetText("msg_prepare") : lockReason;
}

void TowerScreen::Opened(const ScreenArguments& arguments) {
    ChallengeScreen::Opened(arguments);
    DataHandler::AddRecord(eCondition::OpenTower, 1);
}

void TowerScreen::Closed() {
    // Hidden here so that the window of an old defeat doesn't appear at the next opening.
    defeat_->SetActive(false);
    ChallengeScreen::Closed();
}

int TowerScreen::InnerViewCode() const {
    constexpr int defeatOffset = 10;
    // While the defeat window shows, the screen has a code of its own: a row code of 300 gives
    // 310. Otherwise the result is 0.
    return defeat_->IsActiveSelf() ? Row().code + defeatOffset : 0;
}

void TowerScreen::CloseInnerView() {
    ButtonSound::Play();
    defeat_->SetActive(false);
}

void TowerScreen::ShowDefeat() {
    Open();
    // Must follow Open, because closing the screen hides this window.
    defeat_->SetActive(true);
    ScreenButton::RefreshAll();
}

int TowerScreen::Code() const {
    // The panel's area index is -1 until it is first entered, which would give a code below the
    // screen's own.
    return Row().code + std::max(towerPanel_.AreaIndex(), 0);
}

Routine TowerScreen::Fight(int loadout) {
    constexpr int cleared = 1, failed = 2;
    // Copied before the first wait, so that the request, the battle, the report and the reward all
    // concern the same floor, whatever the panel selects meanwhile.
    const int areaIndex = towerPanel_.AreaIndex(), floorIndex = towerPanel_.FloorIndex();
    tower.state->totalPreset = loadout;
    Request joining(*this);
    auto joined = co_await joining.Send(Api::JoinFloor, {areaIndex + 1, floorIndex + 1});
    // Without waves or monsters there is nothing to fight, so the attempt ends before it is
    // counted.
    if (!joined || joined->waves.empty() || joined->monsters.empty()) co_return;
    joining.Finish();
    ++tower.state->joinCnt;  // The server has counted it, too.

    // The answer is moved into the battle, so don't read `joined` after this.
    const auto run = BattleManager::Begin<TowerMode>(areaIndex, floorIndex, std::move(*joined));
    CloseScreensOverField();
    const BattleResult result = co_await run->Result();
    // An abandoned fight is not reported and opens no defeat window.
    if (result.IsAbandoned()) co_return;

    Request reporting(*this, {.mustArrive = result.IsWon()});
    const nBattleResultRequest report{.totalPreset = loadout,
                                      .step = areaIndex + 1,
                                      .subStep = floorIndex + 1,
                                      .battleResult = result.IsWon() ? cleared : failed,
                                      .bestDmg = result.highestHit,
                                      .totalDmg = result.damageDealt};
    const auto answer = co_await reporting.Send(Api::ReportFloor, report);
    reporting.Finish();
    if (answer) DataHandler::SetTowerState(answer->playTower);
    if (result.IsWon()) {
        // The reward is added here only after the server has answered with the new tower state.
        // Without it, the win changes neither the goods nor the selection.
        if (!answer || !answer->playTower) co_return;
        const std::vector reward{nGoods(DataHandler::GetTowerFloor(areaIndex, floorIndex).reward)};
        DataHandler::AddGoodsWithoutLedger(reward);
        run->ShowReward(reward);
        towerPanel_.OnFloorCleared();
    }
    co_await run->FadedOut();
    if (!result.IsWon()) ShowDefeat();
}
