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
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/play_listener.h"
#include "ui/kit/virtual_pad.h"
#include "ui/main/game_ui_mgr.h"

REGISTER_COMPONENT(BattleManager)

using DataHandler::PlayData;

struct BattleManager::Parts : BattleScene, PlayListener {
    void EverySecond() override {
        if (battle) battle->test.UpdateDpsOneSec();
    }

    std::unique_ptr<BattleParts> battle;
    Listening clears, levels;
};

BattleManager::BattleManager() : parts_(std::make_unique<Parts>()) {
    Fighter::B_BattlePause = true;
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
    field.steered = VirtualPad::isTouchScreen();
    for (int i = field.shown.Next(0); i >= 0; i = field.shown.Next(i + 1))
        field.fighters[size_t(i)]->Step(dt, Time::Unscaled());
    for (int i = field.shown.Next(0); i >= 0; i = field.shown.Next(i + 1))
        field.fighters[size_t(i)]->StepMotion(dt);
    battle->flow.Step(dt);
    battle->background.Step(dt);
    battle->drops.Step(dt);
    battle->combat.numbers.Step(dt);
    battle->test.Step(Time::Unscaled());
}

void BattleManager::StepClocks(BattleParts& battle, float dt) {
    if (Fighter::B_BattlePause) return;
    battle.clock.Pass(dt);
    if (battle.mode->Holds(dt)) return;
    battle.qzChar.passivesWait = battle.clock.PassiveTick > 0;
    battle.qzChar.NonePassive(0);
    if (battle.clock.SecondPassed()) {
        battle.qzChar.TimePassive();
        battle.qzChar.EnableSummonPassive();
        battle.mode->OneSecond(battle.clock.iStageTimeLeft);
        if (battle.mode->TimeIsUp(battle.clock.iStageTimeLeft)) battle.mode->TimeOut();
    }
    if (battle.clock.TenthPassed()) battle.skills.TenthPassed(battle.qzChar, battle.combat.field.battleType);
}

void BattleManager::DieEnemy(eCreatureClass cls, int index) {
    BattleParts& battle = *parts_->battle;
    battle.monsters.Died();
    if (battle.flow.Decided()) return;
    const Fighter& fallen =
        *battle.combat.field
             .fighters[size_t(cls == eCreatureClass::charEnemy ? Battlefield::EnemyHero : index)];
    battle.mode->EnemyDied(cls, fallen.iId, fallen.GetPos());
    battle.flow.MonsterDied();
}

void BattleManager::DieFriendly() {
    parts_->battle->flow.HeroDied();
}

void BattleManager::AddDamageRecord(bool bfriendly, const BigInt& bidmg, float flefthp) {
    parts_->battle->mode->AddDamageRecord(bfriendly, bidmg, flefthp);
}

void BattleManager::ShowHealth(const Fighter& fighter, float left) {
    parts_->battle->hud.bars.Show(fighter, left);
}

void BattleManager::HeroEnters(Hero& hero) {
    if (!hero.Friendly()) return;
    parts_->battle->skills.ResetSkillCooltime();
    SetPassiveDelay(false);
}

void BattleManager::Shake(float seconds, float strength, int vibrato) {
    BattleCamera::ShakeCamera(seconds, strength, vibrato);
}

void BattleManager::SetTotalDamage(const BigInt& dam, int id) {
    parts_->battle->test.SetTotalDamage(dam, id);
}

void BattleManager::SetNormalDamage(const BigInt& dam) {
    parts_->battle->test.SetNormalDamage(dam);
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
    return battle ? battle->combat.field.battleType : eBattleType::Stage;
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
        battle->combat.dispatch.HealToFriendlyPer((BigInt(hpCalc) * 1'000'000 / total).ToInt());
}

void BattleManager::LevelUpEffectOn() {
    if (BattleParts* battle = Running()) battle->hud.LevelUp();
}

bool BattleManager::GetAuto() {
    BattleParts* battle = Running();
    return battle && battle->skills.GetAuto();
}

Hero* BattleManager::GetPlayer(bool bfriendly) {
    BattleParts* battle = Running();
    return battle ? &battle->combat.dispatch.HeroOf(bfriendly) : nullptr;
}

void BattleManager::ResetSkillPreset() {
    BattleParts* battle = Running();
    if (!battle) return;
    battle->skills.SetSkillPreset();
    battle->qzChar.EndPassive();
    battle->qzChar.InitPassvie();
    for (int slot = 0; slot < PassiveSlotCount; ++slot)
        EquipPassive(slot, battle->skills.PassiveOfPreset(slot), true);
    SetPassiveDelay(true);
}

void BattleManager::EquipPassive(int slot, int id, bool bfriendly) {
    if (Hero* hero = GetPlayer(bfriendly))
        hero->setPassive(slot, id < 0 ? nullptr : Running()->skills.GetPassive(id, bfriendly));
}

void BattleManager::StartPassive(int num) {
    if (Hero* hero = GetPlayer(true)) hero->NonePassive(num);
}

int64_t BattleManager::GetPassiveStat(int num, eEffectType type) {
    const Hero* hero = GetPlayer(true);
    const Passive* passive = hero && (num == 1 || num == 2) ? hero->Passives()[size_t(num) - 1] : nullptr;
    return passive ? passive->GetStat(type) : 0;
}

void BattleManager::SetPassiveDelay(bool isChange) {
    if (BattleParts* battle = Running()) battle->clock.PassiveTick = isChange ? 15 : 0;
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
    if (BattleParts* battle = Running()) battle->combat.numbers.bOnDamageText = on;
}

bool BattleManager::GetOnDamageText() {
    const BattleParts* battle = Running();
    return battle && battle->combat.numbers.bOnDamageText;
}

void BattleManager::SetOnSkillEffect(bool on) {
    if (BattleParts* battle = Running()) battle->combat.bOnSkillEffect = on;
}

bool BattleManager::GetOnSkillEffect() {
    const BattleParts* battle = Running();
    return battle && battle->combat.bOnSkillEffect;
}

void BattleManager::SetTestFunc(bool on) {
    if (BattleParts* battle = Running()) battle->test.SetTestFunc(on);
}

void BattleManager::ResetSkillAnalytics() {
    if (BattleParts* battle = Running()) battle->test.ResetSkillAnalytics();
}

void BattleManager::MoveToDir(Vec2 direction) {
    if (parts_->battle && !doNotInterrupt) parts_->battle->qzChar.MoveToDir(direction);
}

void BattleManager::BtnRetry() {
    if (!parts_->battle) return;
    bool& repeats = parts_->battle->bRetry;
    repeats = !repeats;
    parts_->battle->hud.SetRetry(repeats);
    PlayData->stageRepeat = repeats;
    PlayData->Save();
    GameUIMgr::SOpenToast(LocalizationText::GetText(repeats ? "btn_repeat_alarm" : "btn_progress_alarm"));
}
