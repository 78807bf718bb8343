#include "battle/transitions.h"

#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/battle_mode.h"
#include "battle/field/battle_camera.h"
#include "combat/fighters/hero.h"
#include "engine/base/random.h"
#include "engine/draw/graphics.h"

namespace {

void CoverBlack(Battle& battle) {
    battle.hud.cover.Fall(0, battle.Mode().Plan().title);
}
// Shows the title of the next battle on the cover and above the field.
void CoverFalls(Battle& battle) {
    battle.hud.cover.Fall(0.5f, battle.Mode().Plan().title);
    battle.flow.ShowPlan();
}
// A defeat has a message of its own.
void BlankCoverFalls(Battle& battle) {
    battle.hud.cover.Fall(0.5f);
}
void CoverLifts(Battle& battle) {
    battle.hud.cover.Lift(0.5f);
}
void CoverLiftsSlowly(Battle& battle) {
    battle.hud.cover.Lift(1);
}

void CloseWindows(Battle& battle) {
    battle.hud.results.Close();
}
void OpenDefeatScroll(Battle& battle) {
    battle.hud.results.OpenDefeat(battle.flow.clock.Left() <= 0);
}
void CloseDefeatScroll(Battle& battle) {
    battle.hud.results.CloseDefeat();
}

void LightOff(Battle& battle) {
    battle.background.LightFighters(false);
}
void LightOn(Battle& battle) {
    battle.background.LightFighters(true);
}

// Removes the enemies at once. A living hero leaves on his rope.
void ClearField(Battle& battle) {
    battle.ClearEnemies();
    battle.HeroLeaves();
}
void Silence(Battle& battle) {
    battle.combat.skills.StopAll();
    battle.hud.speech.Hide();
}
// Removes everything of the last battle at once, while the field is covered.
void WipeField(Battle& battle) {
    battle.ClearEnemies();
    battle.hero.Remove();
    Silence(battle);
    CloseWindows(battle);
}

void ShowPlace(Battle& battle) {
    Graphics::MakeRoom();
    const BattleKind& kind = battle.Kind();
    battle.hud.ShowKind(kind);
    battle.background.Show(battle.Mode().Plan().background);
    battle.scenery.Show(kind.scenery);
    battle.combat.field.area = kind.ground;
    BattleCamera::SetReach(kind.cameraReach);
    battle.Mode().SetUpEnemies();
}
void ShowPlan(Battle& battle) {
    battle.flow.ShowPlan();
}
void PlayMusic(Battle& battle) {
    Sounds::PlayMusic(battle.Kind().music);
}

void PlaceHero(Battle& battle) {
    const Vec2 scatter = battle.Kind().heroScatter;
    const Vec2 offset{Dice().Float(-scatter.x, scatter.x), Dice().Float(-scatter.y, scatter.y)};
    battle.hero.MoveTo(battle.Kind().hero + offset);
}
void PlaceCamera(Battle& battle) {
    BattleCamera::JumpTo(battle.Kind().camera.value_or(battle.hero.Position().XY()));
}
void CameraGlides(Battle& battle) {
    BattleCamera::GlideTo(battle.hero.Position().XY(), 0.8f);
}
void CameraGlidesSlowly(Battle& battle) {
    BattleCamera::GlideTo(battle.hero.Position().XY(), 1.5f);
}

// Sets up everything but the hero, while the field is covered.
void SetUp(Battle& battle) {
    ShowPlace(battle);
    ShowPlan(battle);
    PlaceHero(battle);
    PlaceCamera(battle);
}

void SummonHero(Battle& battle) {
    battle.HeroEnters();
}
void SummonSound(Battle&) {
    Sounds::PlayEffect(SoundName::RopeDrop);
}
void AnnounceBoss(Battle& battle) {
    battle.hud.AnnounceBoss();
}
void Go(Battle& battle) {
    battle.flow.Go();
}
constexpr auto AwaitScreen = nullptr;  // The screen can show its intro.

// Each line has the steps of one moment.
// clang-format off
constexpr Beat FirstStageBeats[] = {
    {0, CoverBlack}, {0, WipeField}, {0, SetUp}, {0, PlayMusic}, {0, CoverLiftsSlowly},
    {1, SummonHero}, {1, LightOn},
    {1.3f, SummonSound},
    {1.8f, Go}};

constexpr Beat NextStageBeats[] = {
    {0.8f, ClearField}, {0.8f, LightOff},
    {1.4f, CloseWindows}, {1.4f, CoverFalls},
    {1.9f, Silence}, {1.9f, ShowPlace}, {1.9f, PlaceHero}, {1.9f, CameraGlidesSlowly},
    {2.3f, CoverLifts},
    {2.8f, SummonHero}, {2.8f, LightOn}, {2.8f, PlayMusic},
    {3.1f, SummonSound},
    {3.6f, Go}};

constexpr Beat NextAreaBeats[] = {
    {0.8f, ClearField}, {0.8f, LightOff},
    {2, CloseWindows}, {2, CoverFalls},
    {2.5f, Silence}, {2.5f, SetUp}, {2.5f, PlayMusic},
    {2.7f, CoverLifts},
    {3.2f, SummonHero}, {3.2f, LightOn},
    {3.5f, SummonSound},
    {4, Go}};

constexpr Beat AfterDefeatBeats[] = {
    {0, LightOff},
    {1, BlankCoverFalls},
    {1.5f, WipeField}, {1.5f, OpenDefeatScroll}, {1.5f, ShowPlace}, {1.5f, ShowPlan}, {1.5f, PlaceHero},
    {1.5f, CameraGlides}, {1.5f, PlayMusic}, {1.5f, CoverLifts},
    {4.5f, CloseDefeatScroll}, {4.5f, SummonHero}, {4.5f, LightOn},
    {4.8f, SummonSound},
    {5.3f, Go}};

constexpr Beat IntoDungeonBeats[] = {
    {0.8f, ClearField},
    {1.6f, CloseWindows}, {1.6f, CoverFalls},
    {2.1f, Silence}, {2.1f, SetUp}, {2.1f, PlayMusic},
    {2.3f, CoverLifts},
    {2.8f, SummonHero}, {2.8f, LightOn},
    {3.1f, SummonSound},
    {3.6f, AwaitScreen}, {3.6f, Go}};

// The music begins when the names of the duelists appear, the fight when they are gone.
constexpr Beat IntoDuelBeats[] = {
    {0, CoverBlack}, {0, WipeField}, {0, SetUp}, {0, SummonHero}, {0, LightOn}, {0, PlayMusic},
    {0, CoverLiftsSlowly},
    {1.8f, AwaitScreen},
    {2.5f, Go}};

constexpr Beat IntoRaidBeats[] = {
    {0, CoverBlack}, {0, WipeField}, {0, SetUp}, {0, SummonHero}, {0, LightOn}, {0, CoverLifts},
    {1.2f, AwaitScreen}, {1.2f, PlayMusic}, {1.2f, AnnounceBoss},
    {3.7f, Go}};

constexpr Beat IntoArcadeBeats[] = {
    {0, CoverBlack}, {0, WipeField}, {0, SetUp},
    {0.6f, CoverLifts},
    {2.1f, SummonHero}, {2.1f, LightOn},
    {3.1f, AwaitScreen}, {3.1f, PlayMusic}, {3.1f, AnnounceBoss},
    {5.6f, Go}};

constexpr Beat IntoTowerBeats[] = {
    {0, ClearField}, {0, Silence}, {0, CloseWindows}, {0, LightOff}, {0, CoverFalls},
    {0.5f, SetUp},
    {1, CoverLifts}, {1, PlayMusic},
    {1.6f, SummonHero}, {1.6f, LightOn},
    {1.9f, SummonSound},
    {2.4f, AwaitScreen}, {2.4f, Go}};

constexpr Beat BeforeNightBeats[] = {{0, CoverBlack}, {0, WipeField}, {0, ShowPlan}};

// The hero arrives while the field is covered, so that a screen can let him down on a rope.
constexpr Beat IntoNightBeats[] = {
    {0, CoverBlack}, {0, WipeField}, {0, SetUp}, {0, SummonHero}, {0, LightOn},
    {1.2f, CoverLifts}, {1.2f, AwaitScreen},
    {1.7f, PlayMusic}, {1.7f, Go}};
// clang-format on

}  // namespace

namespace Transitions {

bool LiftsCover(const Beat& step) {
    return step.step == CoverLifts || step.step == CoverLiftsSlowly;
}

const Transition FirstStage = FirstStageBeats, NextStage = NextStageBeats, NextArea = NextAreaBeats,
                 AfterDefeat = AfterDefeatBeats;
const Transition IntoDungeon = IntoDungeonBeats, IntoDuel = IntoDuelBeats, IntoRaid = IntoRaidBeats,
                 IntoArcade = IntoArcadeBeats, IntoTower = IntoTowerBeats;
const Transition BeforeNight = BeforeNightBeats, IntoNight = IntoNightBeats;

}  // namespace Transitions
