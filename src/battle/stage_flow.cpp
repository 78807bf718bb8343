/*
 * Runs the course of a battle: waves follow one another until the field is cleared or the hero
 * falls, and then a timed transition leads to the next battle. Play selects a list of beats and
 * Step calls those that are due. Hush pauses the battle near the start of a transition and Go, the
 * last beat, opens the outcome again and lets it run. In between, decided_ keeps late deaths from
 * counting. What differs between kinds of battle is left to battle_.mode.
 */
#include "battle/stage_flow.h"

#include "assets/sounds.h"
#include "battle/battle_camera.h"
#include "battle/battle_manager.h"
#include "battle/battle_parts.h"
#include "battle/battle_tables.h"
#include "battle/hero_status.h"
#include "battle/spawn_stage.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "engine/base/random.h"
#include "engine/draw/particles.h"
#include "ui/screens/router.h"

using DataHandler::PlayData;

namespace {

constexpr int TalkLines = 8, FirstChatter = 3;
constexpr int MusicOfStages = static_cast<int>(BGM::stage);

}  // namespace

// Every change of the field, as a list of steps.
struct Transitions {
    using F = StageFlow;

    // Beats must be sorted by time, as Step stops at the first one that isn't due. Nothing has to
    // be cleared or paid before the first battle, and InitStage has already rolled the rewards, so
    // those beats are absent here.
    static constexpr Beat StartStage[] = {
        {0, &F::CoverBlack},     {0, &F::CameraHome}, {0, &F::ResetStageClock},
        {0, &F::ShowPlace},      {0, &F::ShowStage},  {0, &F::CoverLiftsSlowly},
        {1, &F::HeroHome},       {1, &F::SummonHero}, {1, &F::LightOn},
        {1.3f, &F::SummonSound}, {1.8f, &F::Go}};

    // The field is rebuilt at 1.5 seconds, behind the cover that began to fall at 1. BackToStages
    // comes before the clock and the displays, so that they work with the mode of the stages. The
    // fail scroll stays open for three seconds, and only then does the hero come back.
    static constexpr Beat DieStage[] = {{0, &F::Hush},
                                        {0, &F::LightOff},
                                        {1, &F::BlankCoverFalls},
                                        {1.5f, &F::Silence},
                                        {1.5f, &F::ClearField},
                                        {1.5f, &F::OpenFailScroll},
                                        {1.5f, &F::BackToStages},
                                        {1.5f, &F::HeroHome},
                                        {1.5f, &F::CameraGlides},
                                        {1.5f, &F::ResetStageClock},
                                        {1.5f, &F::ThrowRewards},
                                        {1.5f, &F::ShowPlace},
                                        {1.5f, &F::ShowStage},
                                        {1.5f, &F::StageMusic},
                                        {1.5f, &F::CoverLifts},
                                        {4.5f, &F::CloseFailScroll},
                                        {4.5f, &F::SummonHero},
                                        {4.5f, &F::LightOn},
                                        {4.8f, &F::SummonSound},
                                        {5.3f, &F::Go}};

    // PayStage comes before ClearField because its particles appear at the hero's position. The
    // area stays the same, so the camera glides home instead of jumping, and there is no
    // BackToStages: GoToStage picks this list only when a stage battle was already running.
    static constexpr Beat ChangeStage[] = {{0, &F::Hush},
                                           {0, &F::PayStage},
                                           {0.8f, &F::ClearField},
                                           {0.8f, &F::LightOff},
                                           {1.4f, &F::CloseWindows},
                                           {1.4f, &F::CoverFalls},
                                           {1.9f, &F::ShowPlace},
                                           {1.9f, &F::Silence},
                                           {1.9f, &F::HeroHome},
                                           {1.9f, &F::CameraGlidesSlowly},
                                           {2.3f, &F::CoverLifts},
                                           {2.8f, &F::ResetStageClock},
                                           {2.8f, &F::ThrowRewards},
                                           {2.8f, &F::ShowStage},
                                           {2.8f, &F::SummonHero},
                                           {2.8f, &F::LightOn},
                                           {2.8f, &F::StageMusic},
                                           {3.1f, &F::SummonSound},
                                           {3.6f, &F::Go}};

    // The new area may follow another kind of battle, so BackToStages restores the mode and the
    // field's width while the cover is down. ShowPlace must come later, since it passes the
    // battle's type to the background.
    static constexpr Beat ChangeArea[] = {
        {0, &F::Hush},          {0, &F::PayStage},      {0.8f, &F::ClearField},      {0.8f, &F::LightOff},
        {2, &F::CloseWindows},  {2, &F::CoverFalls},    {2.5f, &F::Silence},         {2.5f, &F::BackToStages},
        {2.5f, &F::HeroHome},   {2.5f, &F::CameraHome}, {2.5f, &F::ResetStageClock}, {2.5f, &F::ThrowRewards},
        {2.5f, &F::ShowPlace},  {2.5f, &F::ShowStage},  {2.5f, &F::StageMusic},      {2.7f, &F::CoverLifts},
        {3.2f, &F::SummonHero}, {3.2f, &F::LightOn},    {3.5f, &F::SummonSound},     {4, &F::Go}};

    // LoseGains takes the place of PayStage, so a stage won just before is not paid. Place, clock
    // and waves are not set by beats of this list; PrepareField hands the field over to the mode.
    static constexpr Beat DungeonArea[] = {{0, &F::Hush},
                                           {0, &F::LoseGains},
                                           {0.8f, &F::ClearField},
                                           {1.6f, &F::CloseWindows},
                                           {1.6f, &F::BlankCoverFalls},
                                           {2.1f, &F::Silence},
                                           {2.1f, &F::PrepareField},
                                           {2.3f, &F::CoverLifts},
                                           {2.8f, &F::SummonHero},
                                           {3.1f, &F::SummonSound},
                                           {3.6f, &F::Go}};
};

const std::span<const Beat> StageFlow::StartStage = Transitions::StartStage;
const std::span<const Beat> StageFlow::DieStage = Transitions::DieStage;
const std::span<const Beat> StageFlow::ChangeStage = Transitions::ChangeStage;
const std::span<const Beat> StageFlow::ChangeArea = Transitions::ChangeArea;
const std::span<const Beat> StageFlow::DungeonArea = Transitions::DungeonArea;

void StageFlow::InitStage() {
    ResetStageClock();
    ThrowRewards();
    ShowStage();
    battle_.hud.SetRetry(battle_.bRetry);
    // Go speaks the queued line at the end of the transition, so the first battle always opens
    // with one.
    QueueChatter(true);
    Play(StartStage);
}

void StageFlow::Play(std::span<const Beat> transition) {
    // Dropping the old list also drops its remaining beats, including its Go. The new list
    // therefore has to end with a Go of its own, or the battle stays paused.
    beats_ = transition;
    next_ = 0;
    time_ = 0;
}

void StageFlow::Step(float dt) {
    time_ += dt;
    // A long frame can make several beats due, and they all run now, in their order. next_ moves
    // on before the call, so a beat that calls Play finds its new list started at 0.
    while (next_ < beats_.size() && beats_[next_].at <= time_) {
        const Beat& beat = beats_[next_++];
        (this->*beat.step)();
    }
}

void StageFlow::MonsterDied() {
    if (!decided_ && battle_.monsters.Alive() <= 0) CoDieEnemyAll();
}

Routine StageFlow::CoDieEnemyAll() {
    // With three waves, clearing the first makes iWave 2 and clearing the second makes it 3.
    // Clearing the third fails this test and wins the battle.
    if (iWave < iTotalWave) {
        ++iWave;
        co_await NextFrame();
        // The hero takes on its current status between waves but keeps its wounds. The outcome is
        // checked after each wait, because the hero can die or the player can leave during those
        // frames, and then no further wave may appear.
        if (!decided_) RefreshHeroStatus(true);
        co_await NextFrame();
        if (decided_) co_return;
        battle_.mode->SummonWave();
        battle_.mode->ShowWave();
        co_return;
    }
    // Closed before anything else happens, so that neither a death nor a second call can decide
    // this battle again. bClear stays set until PayStage or LoseGains takes it back.
    decided_ = true;
    battle_.Pause(true);
    bClear = true;
    bChangeArea = false;
    battle_.qzChar.Rest();
    battle_.mode->Won();
    QueueChatter();
}

void StageFlow::HeroDied() {
    // A hero that falls after the last monster did changes nothing, since the win came first.
    if (!Decide()) return;
    if (battle_.type != eBattleType::HordeNight) {
        Queue(1);
        // Say empties the queue, so the line about the defeat is spoken now and QueueChatter can
        // store another one for the next start.
        Say();
        QueueChatter();
        Router::BattleEnded();
    }
    battle_.mode->Lost();
}

void StageFlow::Defeat() {
    // The rewards rolled for the lost battle are dropped at once; ThrowRewards in DieStage rolls
    // new ones.
    battle_.rewards.NoReward();
    Play(DieStage);
}

void StageFlow::GoToStage(int area, int stage) {
    // This must be worked out first, as the calls below replace the mode and the stage it looks
    // at. Stage 350 belongs to area 3, so going to area 4 from there plays ChangeArea.
    bChangeArea = area != PlayData->curStage / 100 || battle_.type != eBattleType::Stage;
    battle_.SetMode(eBattleType::Stage, battle_.stage);
    decided_ = true;
    battle_.Pause(true);
    DataHandler::GoToStage(area, stage);
    Play(bChangeArea ? ChangeArea : ChangeStage);
}

void StageFlow::RefreshHeroStatus(bool keepHp) {
    battle_.qzChar.SetStatus(HeroStatus(), keepHp);
}

void StageFlow::QueueChatter(bool surely) {
    // Without `surely` a line is queued half of the time. Otherwise the one already waiting stays.
    if (surely || Dice().Int(0, 2) == 0) Queue(Dice().Int(FirstChatter, TalkLines));
}

void StageFlow::Say() {
    // Taking the line out of the queue keeps it from being said twice. An empty queue gives -1,
    // which ends here without a word.
    const int line = std::exchange(iTalkChar, -1);
    if (line < 0 || line >= TalkLines) return;
    battle_.hud.Say(LocalizationText::GetText(
        FormatString::StringFormat("talkbox{0}", FormatString::TextTwoDigits(line))));
}

void StageFlow::Hush() {
    BattleManager::doNotInterrupt = true;
    battle_.Pause(true);
    // The camera must not follow the hero while a transition moves it. Go undoes all three
    // settings.
    BattleCamera::SetTrace(false);
}

void StageFlow::PayStage() {
    // The exchange comes first, so the mark is used up even when the battle is of another kind,
    // and no win is paid twice.
    if (!std::exchange(bClear, false) || battle_.type != eBattleType::Stage) return;
    const auto bonus = [&](eEffectType type) { return battle_.qzChar.passives.Sum(type); };
    if (!StageRewards::AddStageExpGold(bonus(eEffectType::GoldDropRate), bonus(eEffectType::ExpDropRate)))
        return;
    battle_.ptcLvUpChar.object->SetWorldPosition(battle_.qzChar.Position());
    battle_.ptcLvUpChar.Play();
}

void StageFlow::ClearField() {
    battle_.monsters.Clear();
    battle_.hud.bars.HideAll();
    battle_.hud.HideTalkBox();
    battle_.combat.skills.DismissSummons();
    // A hero that can still fight leaves by the rope, with its sound; a fallen one is just taken
    // away.
    if (battle_.qzChar.CanFight()) {
        battle_.qzChar.Leave();
        Sounds::PlayEffect(SoundName::RopeDown);
    } else {
        battle_.qzChar.Remove();
    }
}

void StageFlow::LightOff() {
    battle_.background.LightChar(false);
}
void StageFlow::LightOn() {
    battle_.background.LightChar(true);
}
void StageFlow::CoverBlack() {
    battle_.hud.CoverBlack(PlayData->curStage);
}
void StageFlow::CoverLiftsSlowly() {
    battle_.hud.CoverLifts(1);
}
void StageFlow::CoverFalls() {
    battle_.hud.CoverFalls(PlayData->curStage);
}
void StageFlow::BlankCoverFalls() {
    battle_.hud.CoverFalls(0);
}
void StageFlow::CoverLifts() {
    battle_.hud.CoverLifts(0.5f);
}
void StageFlow::CloseWindows() {
    battle_.hud.CloseSuccessWindow();
}
void StageFlow::Silence() {
    battle_.combat.skills.StopAll();
    battle_.hud.HideTalkBox();
}
void StageFlow::OpenFailScroll() {
    battle_.hud.OpenFailScroll();
}
void StageFlow::CloseFailScroll() {
    battle_.hud.CloseFailScroll();
}
void StageFlow::HeroHome() {
    battle_.qzChar.MoveTo(Battle::V3_CharOrigin);
}
void StageFlow::CameraHome() {
    BattleCamera::JumpTo(Battle::V3_CharOrigin);
}
void StageFlow::CameraGlides() {
    BattleCamera::MoveToCamera(0.8f, Battle::V3_CharOrigin);
}
void StageFlow::CameraGlidesSlowly() {
    BattleCamera::MoveToCamera(1.5f, Battle::V3_CharOrigin);
}

void StageFlow::ResetStageClock() {
    battle_.clock.Start(DataHandler::Const->stageTimeout);
    battle_.hud.ShowTime(battle_.clock.iStageTimeLeft);
    // The wave count comes from the current stage's row, so curStage must already name the stage
    // to be fought.
    BeginWaves(DataHandler::GetArea(PlayData->curStage).wave);
}

void StageFlow::BeginWaves(int waves) {
    iWave = 1;
    iTotalWave = waves;
    battle_.hud.waves.SetWaveCapsule(waves);
}

void StageFlow::SetFieldWidth(int half) {
    // Going on with the same width leaves the background's scroll and the camera's limits as they
    // are.
    if (std::exchange(fieldWidth_, half) == half) return;
    battle_.background.ResetBgScroll();
    BattleCamera::CameraXRangeChange(half);
}

void StageFlow::BackToStages() {
    battle_.SetMode(eBattleType::Stage, battle_.stage);
    SetFieldWidth(Battle::KindOf(eBattleType::Stage).halfWidth);
}

void StageFlow::PrepareField() {
    battle_.mode->Prepare();
}

void StageFlow::ThrowRewards() {
    battle_.rewards.GetStageItemGetPercent();
}

void StageFlow::ShowPlace() {
    const dArea& row = DataHandler::GetArea(PlayData->curStage);
    battle_.background.SetBg(row.bgId, battle_.type);
    for (const StageWaves::Figure& figure : StageWaves::Figures) {
        const auto& ids = row.*figure.ids;
        // Figures without a monster in this row keep what they wore. The slots must be dressed
        // before Go summons the wave into them.
        if (figure.kind < ids.size()) battle_.monsters.Wear(figure.slots, ids[figure.kind]);
    }
}

void StageFlow::ShowStage() {
    battle_.hud.ShowStage(PlayData->curStage);
    battle_.mode->ShowWave();
}

void StageFlow::StageMusic() {
    Sounds::PlayMusic(MusicOfStages);
}

void StageFlow::SummonHero() {
    // The hero returns with its health restored, at the place where it was last put. HeroHome or
    // the mode must have moved it before.
    RefreshHeroStatus(false);
    battle_.qzChar.Enter(battle_.qzChar.Position().XY(), true);
}

void StageFlow::SummonSound() {
    Sounds::PlayEffect(SoundName::RopeDrop);
}

void StageFlow::Go() {
    // The outcome is opened before the wave is summoned, and the pause ends only when the monsters
    // are in place.
    decided_ = false;
    Say();
    battle_.mode->SummonWave();
    BattleCamera::SetTrace(true);
    battle_.Pause(false);
    BattleManager::doNotInterrupt = false;
}
