/*
 * Drives a battle frame by frame and gives other code its calls into it. Bind collects the scene's
 * objects in parts_, and SInit then builds BattleParts from them; until that is done Running()
 * returns null, and the calls that go through it do nothing or return a default. Frame passes time
 * to the clocks, the fighters and the flow in a fixed order. Deaths, damage and health changes
 * come in through member calls, which hand them to the current mode, the flow or the HUD.
 */
#include "battle/battle_mgr.h"

#include "app/net/request.h"
#include "app/screens.h"
#include "battle/battle_parts.h"
#include "battle/battle_tables.h"
#include "battle/qz_camera_controller.h"
#include "combat/battle_host.h"
#include "core/localization_text.h"
#include "data/records/stages.h"
#include "data/store/buff_mgr.h"
#include "data/store/changes.h"
#include "data/store/player.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/scene/world.h"
#include "engine/ui/screen_file.h"
#include "ui/game_ui_mgr.h"
#include "ui/virtual_pad.h"

REGISTER_COMPONENT(BattleMgr)

using DataHandler::PlayData;

namespace {

constexpr const char* ScreenName = "BattleMgr";
constexpr int FailScrollCode = 91;  // of the defeat scroll, for the back key

}  // namespace

// Extends BattleScene, so the pointers that Bind fills are the very scene that InitObject gives to
// BattleParts. The listeners are declared after battle and are therefore destroyed before it.
struct BattleMgr::Parts : BattleScene {
    std::unique_ptr<BattleParts> battle;
    Listening clears, levels;
};

BattleMgr::BattleMgr() : parts_(std::make_unique<Parts>()) {
    // Starts paused: StepClocks lets no time pass until other code clears this flag.
    CreatureBase::B_BattlePause = true;
    doNotInterupt = false;
    I_InitCos = 1;
}

BattleMgr::~BattleMgr() {
    // The registered oneSecond callback holds this, so the entry must not outlive the manager.
    Screens::Remove(ScreenName);
}

void BattleMgr::Bind(Binder& bind) {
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
    bind.On("MoveToDir", this, &BattleMgr::MoveToDir);
    bind.On("BtnRetry", this, &BattleMgr::BtnRetry);
}

// The result is borrowed from parts_ of the current manager. Callers ask again on each call
// instead of keeping it.
BattleParts* BattleMgr::Running() {
    return curMgr ? curMgr->parts_->battle.get() : nullptr;
}

// Works once per manager: after the first call Running() is no longer null, so the battle isn't
// rebuilt and the listeners aren't added twice. Bind must have run before, because building the
// battle dereferences the scene's pointers.
void BattleMgr::SInit() {
    if (curMgr && !Running()) curMgr->InitObject();
}

void BattleMgr::InitObject() {
    // Comes first, because the oneSecond callback registered below uses parts_->battle without a
    // check.
    parts_->battle = std::make_unique<BattleParts>(*parts_, static_cast<BattleHost&>(*this));
    QZCameraController::SSetTrace(false);
    QZCameraController::SSetTarget(parts_->hero->object);
    Screens::Register(ScreenName, {.close = SCloseMenu, .isOpen = SIsOpen, .oneSecond = [this] {
                                       parts_->battle->test.UpdateDpsOneSec();
                                   }});
    parts_->clears = Changes::Listen(Change::StageMove, [this](int first) {
        if (first) SendClear();
    });
    parts_->levels = Changes::Listen(Change::LevelUp, [](int) { LevelUpEffectOn(); });
}

void BattleMgr::SInitCostume() {
    I_InitCos = 0;
}

void BattleMgr::SInitStage() {
    if (BattleParts* battle = Running()) battle->flow.InitStage();
}

void BattleMgr::Frame() {
    BattleParts* battle = parts_->battle.get();
    if (!battle) return;
    const float dt = Time::Delta();
    StepClocks(*battle, dt);
    Battlefield& field = battle->combat.field;
    // Set before the fighters step, so that they find this frame's touch state.
    field.steered = VirtualPad::isTouchScreen();
    // Next(i) gives the first shown index from i on, or a negative number at the end. With 0 and 4
    // shown, the loop visits 0, then Next(1) gives 4, and Next(5) ends it.
    for (int i = field.shown.Next(0); i >= 0; i = field.shown.Next(i + 1))
        field.fighters[size_t(i)]->Step(dt, Time::Unscaled());
    // A second pass, so that no fighter's motion is stepped before the others have had their Step.
    // It asks for the shown fighters anew, since the first pass may have changed them.
    for (int i = field.shown.Next(0); i >= 0; i = field.shown.Next(i + 1))
        field.fighters[size_t(i)]->StepMotion(dt);
    battle->flow.Step(dt);
    battle->background.Step(dt);
    battle->drops.Step(dt);
    battle->combat.numbers.Step(dt);
    battle->test.Step(Time::Unscaled());
}

void BattleMgr::StepClocks(BattleParts& battle, float dt) {
    if (CreatureBase::B_BattlePause) return;
    battle.clock.Pass(dt);
    // A mode that holds ends the frame here. The clock above has already moved on, but passives,
    // the mode's seconds, the time limit and the skills' tenths are left out.
    if (battle.mode->Holds(dt)) return;
    // Has to be up to date before NonePassive. SSetPassiveDelay sets the tick: the passives wait
    // after 15 and are free at 0.
    battle.qzChar.passivesWait = battle.clock.PassiveTick > 0;
    battle.qzChar.NonePassive(0);
    if (battle.clock.SecondPassed()) {
        battle.qzChar.TimePassive();
        battle.qzChar.EnableSummonPassive();
        // The mode hears of the second before it is asked whether time is up. Both happen only
        // when a second has passed, so a time-out can't fall in between.
        battle.mode->OneSecond(battle.clock.iStageTimeLeft);
        if (battle.mode->TimeIsUp(battle.clock.iStageTimeLeft)) battle.mode->TimeOut();
    }
    if (battle.clock.TenthPassed()) battle.skills.TenthPassed(battle.qzChar, battle.combat.field.battleType);
}

void BattleMgr::DieEnemy(eCreatureClass cls, int index) {
    BattleParts& battle = *parts_->battle;
    // Stands before the check below, so the monster field is told of deaths that come after the
    // battle is decided as well.
    battle.monsters.Died();
    if (battle.flow.Decided()) return;
    // The enemy hero has a fixed place among the fighters, so index counts only for the other
    // classes: a monster with index 7 is fighters[7].
    const CreatureBase& fallen =
        *battle.combat.field
             .fighters[size_t(cls == eCreatureClass::charEnemy ? Battlefield::EnemyHero : index)];
    // The mode gets the fallen fighter's id and position before the flow reacts to the death,
    // while the battle is still undecided.
    battle.mode->EnemyDied(cls, fallen.iId, fallen.GetPos());
    battle.flow.MonsterDied();
}

void BattleMgr::DieFriendly() {
    parts_->battle->flow.HeroDied();
}

void BattleMgr::AddDamageRecord(bool bfriendly, const BigInt& bidmg, float flefthp) {
    parts_->battle->mode->AddDamageRecord(bfriendly, bidmg, flefthp);
}

void BattleMgr::ShowHealth(const CreatureBase& fighter, float left) {
    parts_->battle->hud.bars.Show(fighter, left);
}

void BattleMgr::HeroEnters(QZCharacter& hero) {
    // An enemy hero that enters must not reset the player's cooldowns or end the wait of the
    // passives.
    if (!hero.Friendly()) return;
    parts_->battle->skills.ResetSkillCooltime();
    SSetPassiveDelay(false);
}

void BattleMgr::Shake(float seconds, float strength, int vibrato) {
    QZCameraController::SShakeCamera(seconds, strength, vibrato);
}

void BattleMgr::SSetTotalDamage(const BigInt& dam, int id) {
    parts_->battle->test.SSetTotalDamage(dam, id);
}

void BattleMgr::SSetNormalDamage(const BigInt& dam) {
    parts_->battle->test.SSetNormalDamage(dam);
}

// The server hears of every stage that is won for the first time.
Routine BattleMgr::SendClear() {
    const nStageRequest cleared{PlayData->clearStage, PlayData->clearStage, true};
    int busy = 0;
    Request request(busy, {.cover = false, .saving = true});
    const auto answer = co_await request.Post<nStageReturn>(UrlApi::CurrentStageSave, cleared);
    // Saves only if an answer came and carries playUser. After a failed request nothing is saved
    // here.
    if (answer && answer->playUser) PlayData->Save();
}

eBattleType BattleMgr::GetBattleType() {
    const BattleParts* battle = Running();
    return battle ? battle->combat.field.battleType : eBattleType::Stage;
}

void BattleMgr::SetBattleTypeDungeon(eBattleType type, ChosenDungeon& dungeon) {
    if (BattleParts* battle = Running()) battle->dungeon.SetBattleTypeDungeon(type, dungeon);
}

void BattleMgr::DungeonStart(int level) {
    if (BattleParts* battle = Running()) battle->dungeon.DungeonStart(level);
}

void BattleMgr::ChangeBattleTypeNormal() {
    // Changes only the type, the rules and the mode; it begins no stage. The stage mode is a
    // member of BattleParts, so the mode pointer stays valid as long as the battle does.
    if (BattleParts* battle = Running()) battle->SetMode(eBattleType::Stage, battle->stage);
}

void BattleMgr::ShowClearReward(const std::vector<nGoods>& rewards) {
    if (BattleParts* battle = Running()) battle->hud.ShowClearReward(rewards);
}

void BattleMgr::SetAwakenRewardNumber(int number) {
    if (BattleParts* battle = Running()) battle->hud.SetAwakenRewardNumber(number);
}

void BattleMgr::AwakenSuccessWindowEnable() {
    if (BattleParts* battle = Running()) battle->hud.AwakenSuccessWindowEnable();
}

void BattleMgr::CloseSuccessWindow() {
    if (BattleParts* battle = Running()) battle->hud.CloseSuccessWindow();
}

void BattleMgr::NoReward() {
    if (BattleParts* battle = Running()) battle->rewards.NoReward();
}

void BattleMgr::NoRewardRepeatDungeon() {
    if (BattleParts* battle = Running()) battle->rewards.NoRewardRepeatDungeon();
}

bool BattleMgr::SGoToStage(int area, int stage) {
    // The result is true even when there is no battle and nothing moves.
    if (BattleParts* battle = Running()) battle->flow.SGoToStage(area, stage);
    return true;
}

void BattleMgr::StatRecalc() {
    if (BattleParts* battle = Running()) battle->flow.RefreshHeroStatus(true);
}

// Turns an amount of health into a share of the hero's total in millionths: 50 of 2,000 gives 50 *
// 1,000,000 / 2,000 = 25,000, or 2.5%. Multiplying first matters, since 50 / 2,000 would be 0 in
// whole numbers. The sign check keeps a total of zero from becoming the divisor.
void BattleMgr::EnhanceHeal(int hpCalc) {
    const BigInt& total = BuffMgr::Instance.GetCharHp();
    if (BattleParts* battle = Running(); battle && total.Sign() > 0)
        battle->combat.dispatch.HealToFriendlyPer((BigInt(hpCalc) * 1'000'000 / total).ToInt());
}

void BattleMgr::LevelUpEffectOn() {
    if (BattleParts* battle = Running()) battle->hud.LevelUp();
}

bool BattleMgr::GetAuto() {
    BattleParts* battle = Running();
    return battle && battle->skills.GetAuto();
}

QZCharacter* BattleMgr::SGetPlayer(bool bfriendly) {
    BattleParts* battle = Running();
    return battle ? &battle->combat.dispatch.Hero(bfriendly) : nullptr;
}

void BattleMgr::SResetSkillPreset() {
    BattleParts* battle = Running();
    if (!battle) return;
    // The order counts: the preset is set before PassiveOfPreset reads it, and the running
    // passives end while the hero still has them. The new ones are then equipped, and only after
    // that does their wait begin.
    battle->skills.SetSkillPreset();
    battle->qzChar.EndPassive();
    battle->qzChar.InitPassvie();
    for (int slot = 0; slot < PassiveSlotCount; ++slot)
        SEquipPassive(slot, battle->skills.PassiveOfPreset(slot), true);
    SSetPassiveDelay(true);
}

// A negative id empties the slot. Running() needs no check of its own, because SGetPlayer returns
// a hero only when a battle exists.
void BattleMgr::SEquipPassive(int slot, int id, bool bfriendly) {
    if (QZCharacter* hero = SGetPlayer(bfriendly))
        hero->setPassive(slot, id < 0 ? nullptr : Running()->skills.GetPassive(id, bfriendly));
}

void BattleMgr::SStartPassive(int num) {
    if (QZCharacter* hero = SGetPlayer(true)) hero->NonePassive(num);
}

// Counts the passives from 1, so num 2 reads Passives()[1]. Other numbers, an empty slot or a
// missing hero give 0. The range is checked before the subtraction, as size_t(0) - 1 would wrap to
// a huge index.
int64_t BattleMgr::SGetPassiveStat(int num, eEffectType type) {
    const QZCharacter* hero = SGetPlayer(true);
    const QZPassive* passive = hero && (num == 1 || num == 2) ? hero->Passives()[size_t(num) - 1] : nullptr;
    return passive ? passive->GetStat(type) : 0;
}

void BattleMgr::SSetPassiveDelay(bool isChange) {
    if (BattleParts* battle = Running()) battle->clock.PassiveTick = isChange ? 15 : 0;
}

int BattleMgr::SIsOpen() {
    const BattleParts* battle = Running();
    return battle && battle->hud.FailScrollOpen() ? FailScrollCode : 0;
}

int BattleMgr::SCloseMenu() {
    // Read before closing, because the caller gets the code of what was open, or 0 if there was
    // nothing to close.
    const int open = SIsOpen();
    if (open) CloseFailScroll();
    return open;
}

void BattleMgr::OpenFailScroll(int order) {
    if (BattleParts* battle = Running()) battle->hud.OpenFailScroll(order);
}

void BattleMgr::CloseFailScroll() {
    if (BattleParts* battle = Running()) battle->hud.CloseFailScroll();
}

// Switching on adds the layers to those already in the mask; switching off clears the whole mask,
// so the camera draws no layer at all.
void BattleMgr::SSetCameraOn(bool on) {
    if (Camera* camera = curMgr ? Camera::Main() : nullptr)
        camera->mask = on ? camera->mask | LayerMask("BG Character Effect") : 0;
}

void BattleMgr::SSetBattleUiOn(bool on) {
    if (BattleParts* battle = Running()) battle->hud.SetBattleUiOn(on);
}

void BattleMgr::SSetClearFailUiOn(bool on) {
    if (BattleParts* battle = Running()) battle->hud.SetClearFailUiOn(on);
}

void BattleMgr::SSetOnDamageText(bool on) {
    if (BattleParts* battle = Running()) battle->combat.numbers.bOnDamageText = on;
}

// Also false while there is no battle, so false alone doesn't mean that the texts were switched
// off.
bool BattleMgr::SGetOnDamageText() {
    const BattleParts* battle = Running();
    return battle && battle->combat.numbers.bOnDamageText;
}

void BattleMgr::SSetOnSkillEffect(bool on) {
    if (BattleParts* battle = Running()) battle->combat.bOnSkillEffect = on;
}

bool BattleMgr::SGetOnSkillEffect() {
    const BattleParts* battle = Running();
    return battle && battle->combat.bOnSkillEffect;
}

void BattleMgr::SSetTestFunc(bool on) {
    if (BattleParts* battle = Running()) battle->test.SSetTestFunc(on);
}

void BattleMgr::SResetSkillAnalytics() {
    if (BattleParts* battle = Running()) battle->test.SResetSkillAnalytics();
}

void BattleMgr::MoveToDir(Vec2 direction) {
    if (parts_->battle && !doNotInterupt) parts_->battle->qzChar.MoveToDir(direction);
}

void BattleMgr::BtnRetry() {
    if (!parts_->battle) return;
    // A reference, so the flip changes bRetry itself. The same value then goes to PlayData, from
    // which the next BattleParts takes its start value.
    bool& repeats = parts_->battle->bRetry;
    repeats = !repeats;
    parts_->battle->hud.SetRetry(repeats);
    PlayData->stageRepeat = repeats;
    PlayData->Save();
    GameUIMgr::SOpenToast(LocalizationText::GetText(repeats ? "btn_repeat_alarm" : "btn_progress_alarm"));
}
