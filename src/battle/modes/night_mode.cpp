#include "battle/modes/night_mode.h"

#include "battle/battle_parts.h"
#include "core/format_string.h"
#include "data/store/books.h"
#include "data/store/night.h"
#include "data/store/player.h"
#include "data/store/stages.h"
#include "engine/base/random.h"
#include "engine/draw/particles.h"
#include "engine/ui/graphics.h"

namespace {

constexpr int FullField = 100;     // alive, from which on no more come
constexpr size_t LoadedAhead = 4;  // sections whose figures are there before the run begins
constexpr float SpawnUnit = 10'000;
constexpr float GaugeBottom = 47, GaugeHeight = 79;  // of its bright edge

}  // namespace

NightMode::NightMode(BattleParts& battle, int map, int seconds, LevelUp levelUp, Ended ended)
    : SideMode(battle, {.seconds = 0, .question = 972}, std::move(ended)),
      hordeNightInfo(DataHandler::GetHordeNightAreas(map)),
      waveInfo(DataHandler::SortWaveInfo(map)),
      levelUp_(std::move(levelUp)),
      iHN_Time(seconds),
      iHN_NeedExp(DataHandler::GetHordeNightExp(2)) {
    const HudParts& parts = battle.hud.Parts();
    txtHN_Time = parts.Get<Label>("hordeNightInfo/txtTime");
    parts.Get<Label>("hordeNightInfo/txtMap")->SetKey("HordeNight_map" + std::to_string(map));
    txtHN_Count = parts.Get<Label>("hordeNightInfo/txtCount");
    imgHN_gauge = parts.Get<Image>("CanvasGauge/Fill");
    trfHN_FillEffects = parts.Find("CanvasGauge/Effects");
    ptcHN_Gas = parts.Get<Particles>("CanvasGauge/gasEffect/hn_smoke");
    ptcHN_Gas->unscaled = true;  // also while the player chooses
    ptcHN_Gas->Stop(true);
    ShowGauge();
    if (!hordeNightInfo.empty()) curSpawnTime = float(hordeNightInfo[0].spawnTime) / SpawnUnit;
    for (size_t section = 0; section < LoadedAhead; ++section) InitMonHordeNight(section);
}

void NightMode::SetHordeNightStart() {
    HN_Start = true;
    battle_.Pause(false);
}

void NightMode::PauseHordeNight(bool pause) {
    HN_Pause = pause;
    battle_.Pause(pause);
    if (!pause) choosing_.Release();
}

void NightMode::InitMonHordeNight(size_t section) {
    if (section >= waveInfo.size()) return;
    for (const auto& [kind, count] : waveInfo[section].dWaveCount)
        battle_.monsters.Wear(NightWaves::SlotsOf(waveInfo, int(section), kind), kind);
}

bool NightMode::Holds(float dt) {
    if (!HN_Start) return false;
    battle_.combat.field.night.timeStopped = HN_timeStopTick > 0;
    if (HN_Pause) return true;
    if (HN_timeStopTick > 0) {
        HN_timeStopTick -= dt;
        return true;
    }
    // With a full field the next row waits a second before its time.
    const int alive = battle_.monsters.Alive();
    if (alive < FullField || fHN_Tick < curSpawnTime - 1) fHN_Tick += dt;
    fHN_Timetick += dt;
    if (hordeNightInfo.empty()) return true;
    if (iHN_Wave < hordeNightInfo.size()) {
        if (fHN_Tick >= curSpawnTime) SummonHordeNight();
    } else if (alive <= 0) {
        TimeOut();
        return true;
    }
    if (fHN_Timetick >= 1) {
        fHN_Timetick -= 1;
        txtHN_Time->SetText(FormatString::TextSeconds(--iHN_Time));
    }
    return false;
}

void NightMode::SummonHordeNight() {
    const dHordeNightArea& row = hordeNightInfo[iHN_Wave++];
    if (iHN_Wave < hordeNightInfo.size())
        curSpawnTime = float(hordeNightInfo[iHN_Wave].spawnTime) / SpawnUnit;
    const std::vector<int>& usual = DataHandler::GetArea(DataHandler::PlayData->curStage).monsterNormal;
    const MonsterOption option =
        usual.empty() ? MonsterOption{} : DataHandler::GetMonsterStat(usual[0]).value_or(MonsterOption{});
    NightWaves::Spawn(row, NightWaves::SlotsOf(waveInfo, int(curHNSection), row.monsterKinds), option, Dice(),
                      battle_.monsters.NewWave());
    battle_.monsters.SendWave();

    if (curHNSection < waveInfo.size() && ++curHNWave >= waveInfo[curHNSection].Waves.size()) {
        curHNWave = 0;
        if (++curHNSection + 1 >= LoadedAhead) InitMonHordeNight(curHNSection + 1);
    }
}

void NightMode::EnemyDied(Rank, int monsterId, Vec3) {
    DataHandler::CountSideBookKill(monsterId);
    ++iHN_KillCount;
    ++iHN_CurExp;
    if (iHN_CurExp >= iHN_NeedExp) {
        iHN_CurExp = 0;
        iHN_NeedExp = DataHandler::GetHordeNightExp(++iHN_Level + 1);
        ptcHN_Gas->Play();
        const eSelectionKinds kind = DataHandler::GetHordeNight(iHN_Level).selectionType;
        if (kind != eSelectionKinds::None && levelUp_) {
            PauseHordeNight(true);
            choosing_ = Time::Freeze::Hold();
            levelUp_(kind);
        }
    }
    ShowGauge();
}

void NightMode::ShowGauge() {
    txtHN_Count->SetText(std::to_string(iHN_KillCount));
    const float filled = iHN_NeedExp > 0 ? std::min(float(iHN_CurExp) / float(iHN_NeedExp), 1.f) : 0;
    imgHN_gauge->amount = filled;
    trfHN_FillEffects->SetAnchored({trfHN_FillEffects->Anchored().x, GaugeBottom + GaugeHeight * filled});
}

void NightMode::Finish(bool won) {
    HN_Start = false;
    battle_.combat.skills.StopAll();
    SideMode::Finish(won);
}
