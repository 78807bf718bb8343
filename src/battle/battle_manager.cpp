#include "battle/battle_manager.h"

#include "app/net/request.h"
#include "battle/battle_camera.h"
#include "battle/battle_parts.h"
#include "battle/battle_tables.h"
#include "combat/battle_host.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "data/records/stages.h"
#include "data/store/changes.h"
#include "data/store/player.h"
#include "data/store/stat_totals.h"
#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"
#include "ui/field/virtual_pad.h"
#include "ui/kit/play_listener.h"
#include "ui/popups/toast.h"

REGISTER_COMPONENT(BattleManager)

using DataHandler::PlayData;

struct BattleManager::Parts : BattleScene, PlayListener {
    std::unique_ptr<BattleParts> battle;
    Listening clears, levels;
};

BattleManager::BattleManager() : parts_(std::make_unique<Parts>()) {
    doNotInterrupt = false;
    I_InitCos = 1;
}

BattleManager::~BattleManager() = default;

void BattleManager::Bind(Binder& bind) {
    bind.Part("qzChar", parts_->hero);
    bind.Part("qzCharEnemy", parts_->enemyHero);
    bind.Part("trfEnemies", parts_->enemies);
    bind.Part("trfDropItem", parts_->loot);
    bind.Part("DamageObjects", parts_->strikes);
    bind.Part("spare", parts_->spare);
    bind.Part("camera/srSkillFade", parts_->shade);
    bind.Part("srBg", parts_->background);
    bind.Part("camera/bgEffect", parts_->overlay);
    bind.Part("trfEffects/ptcLvUpChar", parts_->levelUp);
    bind.On("MoveToDir", this, &BattleManager::MoveToDir);
    bind.On("BtnRetry", this, &BattleManager::BtnRetry);
}

BattleParts* BattleManager::Running() {
    return current ? current->parts_->battle.get() : nullptr;
}

void BattleManager::Init() {
    if (current && !Running()) current->InitObject();
}

void BattleManager::InitObject() {
    parts_->battle = std::make_unique<BattleParts>(*parts_, static_cast<BattleHost&>(*this));
    BattleCamera::SetTrace(false);
    BattleCamera::SetTarget(parts_->hero->object);
    parts_->clears = Changes::Listen(Change::StageMove, [this](int first) {
        if (first) SendClear();
    });
    parts_->levels = Changes::Listen(Change::LevelUp, [](int) { LevelUpEffectOn(); });
}

void BattleManager::InitCostume() {
    I_InitCos = 0;
}

void BattleManager::InitStage() {
    if (BattleParts* battle = Running()) battle->flow.InitStage();
}

void BattleManager::Frame() {
    BattleParts* battle = parts_->battle.get();
    if (!battle) return;
    const float dt = Time::Delta();
    StepClocks(*battle, dt);
    Battlefield& field = battle->combat.field;
    field.steered = VirtualPad::IsHeld();
    battle->combat.Step(dt);
    battle->flow.Step(dt);
    battle->background.Step(dt);
    battle->drops.Step(dt);
    battle->test.Step(Time::Unscaled());
}

void BattleManager::StepClocks(BattleParts& battle, float dt) {
    if (battle.combat.field.Paused()) return;
    battle.clock.Pass(dt);
    if (battle.mode->Holds(dt)) return;
    battle.combat.PassTime(dt);
    if (battle.clock.SecondPassed()) {
        battle.mode->OneSecond(battle.clock.iStageTimeLeft);
        if (battle.mode->TimeIsUp(battle.clock.iStageTimeLeft)) battle.mode->TimeOut();
    }
}

void BattleManager::EnemyFell(const Fighter& fallen) {
    BattleParts& battle = *parts_->battle;
    battle.monsters.Died();
    if (battle.flow.Decided()) return;
    battle.mode->EnemyDied(fallen.GetRank(), fallen.Id(), fallen.Position());
    battle.flow.MonsterDied();
}

void BattleManager::DamageTaken(const Fighter& struck, const BigInt& damage) {
    parts_->battle->mode->AddDamageRecord(struck.GetSide() == Side::Friendly, damage, struck.HealthLeft());
}

void BattleManager::HealthChanged(const Fighter& fighter) {
    parts_->battle->hud.bars.Show(fighter, fighter.HealthLeft());
}

void BattleManager::SkillCast() {
    if (Dice().Int(0, 5) != 0) return;
    parts_->battle->flow.Queue(2);
    parts_->battle->flow.Say();
}

void BattleManager::HeroFell() {
    parts_->battle->flow.HeroDied();
}

void BattleManager::Shake(float seconds, float strength, int vibrato) {
    BattleCamera::ShakeCamera(seconds, strength, vibrato);
}

// The server hears of every stage that is won for the first time.
Routine BattleManager::SendClear() {
    const nStageRequest cleared{PlayData->clearStage, PlayData->clearStage, true};
    int busy = 0;
    Request request(busy, {.cover = false, .saving = true});
    const auto answer = co_await request.Send(Api::ClearStage, cleared);
    if (answer && answer->playUser) PlayData->Save();
}

eBattleType BattleManager::GetBattleType() {
    const BattleParts* battle = Running();
    return battle ? battle->type : eBattleType::Stage;
}

void BattleManager::SetBattleTypeDungeon(eBattleType type, ChosenDungeon& dungeon) {
    if (BattleParts* battle = Running()) battle->dungeon.SetBattleTypeDungeon(type, dungeon);
}

void BattleManager::DungeonStart(int level) {
    if (BattleParts* battle = Running()) battle->dungeon.DungeonStart(level);
}

void BattleManager::ChangeBattleTypeNormal() {
    if (BattleParts* battle = Running()) battle->SetMode(eBattleType::Stage, battle->stage);
}

void BattleManager::ShowClearReward(const std::vector<nGoods>& rewards) {
    if (BattleParts* battle = Running()) battle->hud.ShowClearReward(rewards);
}

void BattleManager::SetAwakenRewardNumber(int number) {
    if (BattleParts* battle = Running()) battle->hud.SetAwakenRewardNumber(number);
}

void BattleManager::AwakenSuccessWindowEnable() {
    if (BattleParts* battle = Running()) battle->hud.AwakenSuccessWindowEnable();
}

void BattleManager::CloseSuccessWindow() {
    if (BattleParts* battle = Running()) battle->hud.CloseSuccessWindow();
}

void BattleManager::NoReward() {
    if (BattleParts* battle = Running()) battle->rewards.NoReward();
}

void BattleManager::NoRewardRepeatDungeon() {
    if (BattleParts* battle = Running()) battle->rewards.NoRewardRepeatDungeon();
}

bool BattleManager::GoToStage(int area, int stage) {
    if (BattleParts* battle = Running()) battle->flow.GoToStage(area, stage);
    return true;
}

void BattleManager::StatRecalc() {
    if (BattleParts* battle = Running()) battle->flow.RefreshHeroStatus(true);
}

void BattleManager::EnhanceHeal(int hpCalc) {
    const BigInt& total = StatTotals::Instance.Health();
    if (BattleParts* battle = Running(); battle && total.Sign() > 0)
        battle->qzChar.HealShare((BigInt(hpCalc) * 1'000'000 / total).ToInt());
}

void BattleManager::LevelUpEffectOn() {
    if (BattleParts* battle = Running()) battle->hud.LevelUp();
}

Hero* BattleManager::GetPlayer(bool bfriendly) {
    BattleParts* battle = Running();
    return battle ? &battle->combat.HeroOf(bfriendly ? Side::Friendly : Side::Enemy) : nullptr;
}

void BattleManager::OpenFailScroll() {
    if (BattleParts* battle = Running()) battle->hud.OpenFailScroll();
}

void BattleManager::CloseFailScroll() {
    if (BattleParts* battle = Running()) battle->hud.CloseFailScroll();
}

void BattleManager::SetCameraOn(bool on) {
    if (Camera* camera = current ? Camera::Main() : nullptr)
        camera->mask = on ? camera->mask | LayerMask("BG Character Effect") : 0;
}

void BattleManager::SetBattleUiOn(bool on) {
    if (BattleParts* battle = Running()) battle->hud.SetBattleUiOn(on);
}

void BattleManager::SetClearFailUiOn(bool on) {
    if (BattleParts* battle = Running()) battle->hud.SetClearFailUiOn(on);
}

void BattleManager::SetOnDamageText(bool on) {
    if (BattleParts* battle = Running()) battle->combat.numbers.on = on;
}

bool BattleManager::GetOnDamageText() {
    const BattleParts* battle = Running();
    return battle && battle->combat.numbers.on;
}

void BattleManager::SetOnSkillEffect(bool on) {
    if (BattleParts* battle = Running()) battle->combat.showsSkillEffects = on;
}

bool BattleManager::GetOnSkillEffect() {
    const BattleParts* battle = Running();
    return battle && battle->combat.showsSkillEffects;
}

void BattleManager::SetTestFunc(bool on) {
    if (BattleParts* battle = Running()) battle->test.Show(on);
}

void BattleManager::ResetSkillAnalytics() {
    if (BattleParts* battle = Running()) battle->combat.meter.Reset();
}

void BattleManager::MoveToDir(Vec2 direction) {
    if (parts_->battle && !doNotInterrupt) parts_->battle->qzChar.Steer(direction);
}

void BattleManager::BtnRetry() {
    if (!parts_->battle) return;
    bool& repeats = parts_->battle->bRetry;
    repeats = !repeats;
    parts_->battle->hud.SetRetry(repeats);
    PlayData->stageRepeat = repeats;
    PlayData->Save();
    Toast::Open(LocalizationText::GetText(repeats ? "btn_repeat_alarm" : "btn_progress_alarm"));
}
