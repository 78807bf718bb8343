/*
 * Keeps the battle of the game scene and hands it each frame's time and the joystick's direction.
 * Bind fills scene_ with the scene's objects, CreateBattle then builds the battle from them, and
 * BeginStages starts the first stage. From then on GoToStage and Begin replace what is running,
 * and the static calls reach the battle through Current(). A first win comes back through the
 * listener and is reported to the server.
 */
#include "battle/battle_manager.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/hud/prologue.h"
#include "battle/hud/unlock_banner.h"
#include "combat/fighters/hero.h"
#include "core/localization_text.h"
#include "data/records/answers/stages.h"
#include "data/records/api.h"
#include "engine/draw/particles.h"
#include "engine/scene/world.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "session/net/request.h"
#include "store/changes.h"
#include "store/families/player.h"
#include "store/families/stages.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(BattleManager)

using DataHandler::PlayData;

BattleManager::BattleManager() : scene_(std::make_unique<BattleScene>()) {}
// Defined here because the header only declares Battle and BattleScene, and unique_ptr needs the
// complete types to delete them. Members are destroyed in reverse order, so battle_ is gone before
// the scene_ it was built from.
BattleManager::~BattleManager() = default;

void BattleManager::Bind(Binder& bind) {
    bind.Part("hero", scene_->hero);
    bind.Part("opponent", scene_->opponent);
    bind.Part("strikes", scene_->strikes);
    bind.Part("camera/shade", scene_->shade);
    bind.Part("monsters", scene_->monsters);
    bind.Part("loot", scene_->loot);
    bind.Part("scenery", scene_->scenery);
    bind.Part("spare", scene_->standInParent);
    bind.Part("background", scene_->background);
    bind.Part("camera/overlay", scene_->overlay);
    bind.Part("levelUp", scene_->levelUp);
    bind.On("Steer", this, &BattleManager::Steer);
    bind.On("ToggleRepeat", this, &BattleManager::ToggleRepeat);
}

Battle& BattleManager::CurrentBattle() {
    return *Current()->battle_;
}

void BattleManager::CreateBattle() {
    Current()->battle_ = std::make_unique<Battle>(*Current()->scene_);
    Current()->stageListener_ = Changes::Listen(Change::CurrentStage, [](int isFirstWin) {
        if (isFirstWin) Current()->ReportNewlyClearedStage();
    });
}

Routine BattleManager::BeginStages() {
    return Current()->BeginCurrentStage();
}

Routine BattleManager::BeginCurrentStage() {
    // With no Prologue in the world, or none due, the stage begins at once; otherwise it waits
    // until the prologue has played.
    if (auto* prologue = World::FindFirst<Prologue>(); prologue && Prologue::IsDue())
        co_await prologue->Play();
    battle_->hud.speech.QueueChatter();
    battle_->BeginStage(Transitions::FirstStage);
}

void BattleManager::BeginSideBattle(const std::shared_ptr<SideMode>& mode) {
    CurrentBattle().Begin(mode, *mode->Kind().entryTransition);
}

void BattleManager::GoToStage(int area, int number) {
    // Worked out before the store is told of the move, since curStage may name the new stage
    // afterwards. Dividing by 100 gives the area: 305 lies in area 3. Coming from a side battle
    // counts as a change of area even when the numbers match.
    const bool sameArea = Type() == eBattleType::Stage && area == PlayData->curStage / 100;
    DataHandler::GoToStage(area, number);
    CurrentBattle().hud.results.Close();
    CurrentBattle().BeginStage(sameArea ? Transitions::NextStage : Transitions::NextArea);
}

void BattleManager::ConfirmLeave() {
    CurrentBattle().Mode().ConfirmLeave();
}

eBattleType BattleManager::Type() {
    return Current() && Current()->battle_ ? CurrentBattle().Kind().type : eBattleType::Stage;
}

bool BattleManager::IsChanging() {
    return CurrentBattle().flow.IsChanging();
}

void BattleManager::Frame() {
    if (battle_) battle_->Step(Time::Delta());
}

Routine BattleManager::ReportNewlyClearedStage() {
    // Both fields take clearStage, so the report names the won stage even if curStage differs.
    const nStageRequest cleared{
        .curStage = PlayData->clearStage, .clearStage = PlayData->clearStage, .isClear = true};
    UnlockBanner::Announce(cleared.clearStage);
    Request request({.coversInput = false});
    co_await request.Send(Api::ClearStage, cleared);  // If this fails, the next save tells the server.
}

void BattleManager::Steer(Vec2 direction) {
    if (battle_ && !battle_->combat.field.IsPaused()) battle_->hero.Steer(direction);
}

void BattleManager::ToggleRepeat() {
    ButtonSound::Play();
    const bool repeats = PlayData->stageRepeat = !PlayData->stageRepeat;
    DataHandler::MarkHoldingsChanged();
    // ShowRepeat gets no value, so the flag has to be changed before this call.
    battle_->hud.ShowRepeat();
    Toast::Open(LocalizationText::GetText(repeats ? "btn_repeat_alarm" : "btn_progress_alarm"));
}
