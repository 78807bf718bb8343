#include "battle/transitions.h"

#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/battle_mode.h"
#include "battle/field/battle_camera.h"
#include "combat/fighters/hero.h"
#include "engine/base/random.h"
#include "engine/draw/renderer.h"
#include "ui/screens/screens.h"

namespace {

void ShowBlackScreenAtOnce(Battle& battle) {
    battle.hud.blackScreen.Show(0, battle.Mode().Setup().title);
}
// Shows the title of the next battle on the black screen, and its clock, title and waves above the field.
void ShowBlackScreen(Battle& battle) {
    battle.hud.blackScreen.Show(0.5f, battle.Mode().Setup().title);
    battle.flow.PrepareFirstWave();
}
// A defeat has a message of its own.
void ShowBlackScreenWithoutTitle(Battle& battle) {
    battle.hud.blackScreen.Show(0.5f);
}
void HideBlackScreen(Battle& battle) {
    battle.hud.blackScreen.Hide(0.5f);
}
void HideBlackScreenSlowly(Battle& battle) {
    battle.hud.blackScreen.Hide(1);
}

void CloseWindows(Battle& battle) {
    battle.hud.results.Close();
}
void OpenDefeatScreen(Battle&) {
    Screens::Open("Defeat");
}
void CloseDefeatScreen(Battle&) {
    Screens::ForceClose("Defeat");
}

void DimFighters(Battle& battle) {
    battle.background.LightFighters(false);
}
void LightFighters(Battle& battle) {
    battle.background.LightFighters(true);
}

// Removes the enemies at once. A living hero leaves on his rope.
void ClearField(Battle& battle) {
    battle.ClearEnemies();
    battle.RemoveHero();
}
void StopSkillsAndSpeech(Battle& battle) {
    battle.combat.skills.StopAll();
    battle.hud.speech.Hide();
}
// Removes everything of the last battle at once, while the field is black.
void ResetField(Battle& battle) {
    battle.ClearEnemies();
    battle.hero.Remove();
    StopSkillsAndSpeech(battle);
    CloseWindows(battle);
}

void SetUpField(Battle& battle) {
    Renderer::ReservePages();
    const BattleKind& kind = battle.Kind();
    battle.hud.ApplyKind(kind);
    battle.background.Show(battle.Mode().Setup().background);
    battle.scenery.Show(kind.scenery);
    battle.combat.field.area = kind.ground;
    BattleCamera::SetReach(kind.cameraReach);
    battle.Mode().SetUpEnemies();
}
void PrepareFirstWave(Battle& battle) {
    battle.flow.PrepareFirstWave();
}
void PlayMusic(Battle& battle) {
    Sounds::PlayMusic(battle.Kind().music);
}

void PlaceHero(Battle& battle) {
    const Vec2 scatter = battle.Kind().heroScatter;
    const Vec2 offset{GameRandom().Float(-scatter.x, scatter.x), GameRandom().Float(-scatter.y, scatter.y)};
    battle.hero.SetPosition(battle.Kind().heroPosition + offset);
}
void PlaceCamera(Battle& battle) {
    BattleCamera::JumpTo(battle.Kind().cameraPosition.value_or(battle.hero.Position().XY()));
}
void GlideCamera(Battle& battle) {
    BattleCamera::GlideTo(battle.hero.Position().XY(), 0.8f);
}
void GlideCameraSlowly(Battle& battle) {
    BattleCamera::GlideTo(battle.hero.Position().XY(), 1.5f);
}

// Sets up everything while the field is black, but doesn't show the hero yet.
void SetUpBattle(Battle& battle) {
    SetUpField(battle);
    PrepareFirstWave(battle);
    PlaceHero(battle);
    PlaceCamera(battle);
}

void SpawnHero(Battle& battle) {
    battle.SpawnHero();
}
void PlayRopeSound(Battle&) {
    Sounds::PlayEffect(SoundName::RopeDrop);
}
void AnnounceBoss(Battle& battle) {
    battle.hud.AnnounceBoss();
}
void StartFight(Battle& battle) {
    battle.flow.StartFight();
}
// Waits until the screen that began the battle has shown its intro, if it has one.
constexpr auto AwaitScreen = nullptr;

// The steps of each moment begin on a new line.
// clang-format off
constexpr TransitionStep FirstStageSteps[] = {
    {0, ShowBlackScreenAtOnce}, {0, ResetField}, {0, SetUpBattle}, {0, PlayMusic}, {0, HideBlackScreenSlowly},
    {1, SpawnHero}, {1, LightFighters},
    {1.3f, PlayRopeSound},
    {1.8f, StartFight}};

constexpr TransitionStep NextStageSteps[] = {
    {0.8f, ClearField}, {0.8f, DimFighters},
    {1.4f, CloseWindows}, {1.4f, ShowBlackScreen},
    {1.9f, StopSkillsAndSpeech}, {1.9f, SetUpField}, {1.9f, PlaceHero}, {1.9f, GlideCameraSlowly},
    {2.3f, HideBlackScreen},
    {2.8f, SpawnHero}, {2.8f, LightFighters}, {2.8f, PlayMusic},
    {3.1f, PlayRopeSound},
    {3.6f, StartFight}};

constexpr TransitionStep NextAreaSteps[] = {
    {0.8f, ClearField}, {0.8f, DimFighters},
    {2, CloseWindows}, {2, ShowBlackScreen},
    {2.5f, StopSkillsAndSpeech}, {2.5f, SetUpBattle}, {2.5f, PlayMusic},
    {2.7f, HideBlackScreen},
    {3.2f, SpawnHero}, {3.2f, LightFighters},
    {3.5f, PlayRopeSound},
    {4, StartFight}};

constexpr TransitionStep AfterDefeatSteps[] = {
    {0, DimFighters},
    {1, ShowBlackScreenWithoutTitle},
    {1.5f, ResetField}, {1.5f, OpenDefeatScreen}, {1.5f, SetUpField}, {1.5f, PrepareFirstWave}, {1.5f, PlaceHero},
    {1.5f, GlideCamera}, {1.5f, PlayMusic}, {1.5f, HideBlackScreen},
    {4.5f, CloseDefeatScreen}, {4.5f, SpawnHero}, {4.5f, LightFighters},
    {4.8f, PlayRopeSound},
    {5.3f, StartFight}};

constexpr TransitionStep IntoDungeonSteps[] = {
    {0.8f, ClearField},
    {1.6f, CloseWindows}, {1.6f, ShowBlackScreen},
    {2.1f, StopSkillsAndSpeech}, {2.1f, SetUpBattle}, {2.1f, PlayMusic},
    {2.3f, HideBlackScreen},
    {2.8f, SpawnHero}, {2.8f, LightFighters},
    {3.1f, PlayRopeSound},
    {3.6f, AwaitScreen}, {3.6f, StartFight}};

// The music begins when the names of the duelists appear, the fight when they are gone.
constexpr TransitionStep IntoDuelSteps[] = {
    {0, ShowBlackScreenAtOnce}, {0, ResetField}, {0, SetUpBattle}, {0, SpawnHero}, {0, LightFighters},
    {0, PlayMusic}, {0, HideBlackScreenSlowly},
    {1.8f, AwaitScreen},
    {2.5f, StartFight}};

constexpr TransitionStep IntoRaidSteps[] = {
    {0, ShowBlackScreenAtOnce}, {0, ResetField}, {0, SetUpBattle}, {0, SpawnHero}, {0, LightFighters},
    {0, HideBlackScreen},
    {1.2f, AwaitScreen}, {1.2f, PlayMusic}, {1.2f, AnnounceBoss},
    {3.7f, StartFight}};

constexpr TransitionStep IntoArcadeSteps[] = {
    {0, ShowBlackScreenAtOnce}, {0, ResetField}, {0, SetUpBattle},
    {0.6f, HideBlackScreen},
    {2.1f, SpawnHero}, {2.1f, LightFighters},
    {3.1f, AwaitScreen}, {3.1f, PlayMusic}, {3.1f, AnnounceBoss},
    {5.6f, StartFight}};

constexpr TransitionStep IntoTowerSteps[] = {
    {0, ClearField}, {0, StopSkillsAndSpeech}, {0, CloseWindows}, {0, DimFighters}, {0, ShowBlackScreen},
    {0.5f, SetUpBattle},
    {1, HideBlackScreen}, {1, PlayMusic},
    {1.6f, SpawnHero}, {1.6f, LightFighters},
    {1.9f, PlayRopeSound},
    {2.4f, AwaitScreen}, {2.4f, StartFight}};

constexpr TransitionStep BeforeNightSteps[] = {
    {0, ShowBlackScreenAtOnce}, {0, ResetField}, {0, PrepareFirstWave}};

// Places the hero while the field is black. Before the fight, NightFlightScreen shows how a helicopter lowers
// him on a rope.
constexpr TransitionStep IntoNightSteps[] = {
    {0, ShowBlackScreenAtOnce}, {0, ResetField}, {0, SetUpBattle}, {0, SpawnHero}, {0, LightFighters},
    {1.2f, HideBlackScreen}, {1.2f, AwaitScreen},
    {1.7f, PlayMusic}, {1.7f, StartFight}};
// clang-format on

}  // namespace

namespace Transitions {

bool HidesBlackScreen(const TransitionStep& step) {
    return step.action == HideBlackScreen || step.action == HideBlackScreenSlowly;
}

const Transition FirstStage = FirstStageSteps, NextStage = NextStageSteps, NextArea = NextAreaSteps,
                 AfterDefeat = AfterDefeatSteps;
const Transition IntoDungeon = IntoDungeonSteps, IntoDuel = IntoDuelSteps, IntoRaid = IntoRaidSteps,
                 IntoArcade = IntoArcadeSteps, IntoTower = IntoTowerSteps;
const Transition BeforeNight = BeforeNightSteps, IntoNight = IntoNightSteps;

}  // namespace Transitions
