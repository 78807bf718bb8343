#pragma once

#include <span>
#include <utility>

#include "engine/base/routine.h"

struct BattleParts;
class StageFlow;

// One step of a transition, at its time in seconds.
struct Beat {
    float at;
    void (StageFlow::*step)();
};

// Leads from wave to wave and from battle to battle. The first outcome of a battle decides: what happens
// after it on the field changes nothing any more, until the next battle begins.
class StageFlow : public RoutineHost {
public:
    explicit StageFlow(BattleParts& battle) : battle_(battle) {}
    ~StageFlow() override { StopAllRoutines(); }

    void InitStage();    // the first battle of the scene
    void MonsterDied();  // the field may be empty now
    void HeroDied();
    void GoToStage(int area, int stage);
    void Play(std::span<const Beat> transition);  // in place of the one that runs
    void Step(float dt);

    void RefreshHeroStatus(bool keepHp);
    void Queue(int line) { iTalkChar = line; }  // of the hero's speech
    void QueueChatter(bool surely = false);     // or nothing
    void Say();

    void BeginWaves(int waves);
    void SetFieldWidth(int half);  // of what the camera may see
    void Defeat();                 // the hero comes back to its stage

    bool Decided() const { return decided_; }
    void Begin() { decided_ = false; }                        // a battle's outcome is open again
    bool Decide() { return !std::exchange(decided_, true); }  // true for the first outcome only
    bool bChangeArea = false;                                 // the next transition leads elsewhere
    int iWave = 1, iTotalWave = 3;

    static const std::span<const Beat> StartStage, DieStage, ChangeStage, ChangeArea, DungeonArea;

private:
    friend struct Transitions;
    Routine CoDieEnemyAll();

    void Hush();  // the battle rests while a transition runs
    void PayStage();
    void LoseGains() { bClear = false; }
    void BackToStages();
    void PrepareField();
    void ClearField();
    void LightOff();
    void LightOn();
    void CoverBlack();
    void CoverLiftsSlowly();
    void CoverFalls();       // and tells the next stage
    void BlankCoverFalls();  // a loss has its own message
    void CoverLifts();
    void CloseWindows();
    void Silence();  // no skill goes on, and nobody speaks
    void OpenFailScroll();
    void CloseFailScroll();
    void HeroHome();
    void CameraHome();
    void CameraGlides();
    void CameraGlidesSlowly();
    void ResetStageClock();
    void ThrowRewards();
    void ShowPlace();
    void ShowStage();
    void StageMusic();
    void SummonHero();
    void SummonSound();
    void Go();

    BattleParts& battle_;
    std::span<const Beat> beats_;
    size_t next_ = 0;
    float time_ = 0;
    bool decided_ = true;
    bool bClear = false;  // a won stage is still to be paid
    int fieldWidth_ = 25;
    int iTalkChar = -1;
};
