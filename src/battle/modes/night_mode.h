#pragma once

#include "battle/modes/side_mode.h"
#include "battle/spawn_night.h"
#include "engine/scene/world.h"

class Image;
class Label;
class Object;
class Particles;

// A night's run: monsters come in an endless stream, and the kills fill a gauge that offers the hero new
// cards. It ends with the night, with the last monster, or with the hero.
class NightMode : public SideMode {
public:
    using LevelUp = std::function<void(eSelectionKinds)>;  // lets the player choose; the run waits
    NightMode(BattleParts& battle, int map, int seconds, LevelUp levelUp, Ended ended);

    void SetHordeNightStart();  // the monsters may come
    void PauseHordeNight(bool pause);
    void StopTime(float seconds) { HN_timeStopTick = seconds; }  // for all but the hero
    int Level() const { return iHN_Level; }
    int Kills() const { return iHN_KillCount; }

    bool Holds(float dt) override;
    void OneSecond(int) override {}
    bool TimeIsUp(int) override { return iHN_Time <= 0; }
    void EnemyDied(Rank cls, int monsterId, Vec3 position) override;

protected:
    void Finish(bool won) override;

private:
    void InitMonHordeNight(size_t section);  // loads its figures
    void SummonHordeNight();                 // the next row
    void ShowGauge();

    std::vector<dHordeNightArea> hordeNightInfo;
    std::vector<HordeNightWaveInfo> waveInfo;
    LevelUp levelUp_;

    bool HN_Start = false, HN_Pause = false;
    float HN_timeStopTick = 0;
    Time::Freeze choosing_;
    float fHN_Tick = 0, fHN_Timetick = 0;  // until the next row, and the next second
    float curSpawnTime = 0;
    int iHN_Time;
    size_t iHN_Wave = 0;                     // the next row …
    size_t curHNSection = 0, curHNWave = 0;  // … and where it lies
    int iHN_KillCount = 0, iHN_Level = 1, iHN_NeedExp, iHN_CurExp = 0;

    Label *txtHN_Time, *txtHN_Count;
    Image* imgHN_gauge;
    Object* trfHN_FillEffects;
    Particles* ptcHN_Gas;
};
