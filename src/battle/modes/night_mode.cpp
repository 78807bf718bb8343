#include "battle/modes/night_mode.h"

#include "battle/battle.h"
#include "battle/battle_kinds.h"
#include "battle/spawn/night_waves.h"
#include "combat/fighters/hero.h"
#include "core/localization_text.h"
#include "engine/base/random.h"
#include "store/families/night.h"
#include "store/families/player.h"
#include "store/families/potions.h"
#include "store/families/stages.h"

namespace {

constexpr int MaxAliveMonsters = 100;    // No more monsters appear while this many are alive.
constexpr int BackgroundIdOffset = 200;  // A map's number is added to it.
constexpr float LevelUpSeconds = 1.5f;   // How long a new level without cards lights up the gauge.

Rect GroundOf(int mapNumber) {
    return mapNumber == 1   ? Ground({19, 13})
           : mapNumber == 2 ? Ground({20.48f, 6.6f}, {0, -0.5f})
                            : Ground({6, 14});
}

// Returns when the row's monsters appear, in seconds since the start.
float SpawnSeconds(const dHordeNightArea& row) {
    return float(row.spawnTime) / 10'000;
}

}  // namespace

NightMode::NightMode(Battle& battle, OfferCards offerCards)
    : SideMode(battle, BattleKinds::Night), offerCards_(std::move(offerCards)), panel_(battle.hud.Parts()) {}

BattleSetup NightMode::Setup() const {
    return {.background = BackgroundIdOffset + mapNumber_,
            .seconds = DataHandler::Const->HordeNightTime,
            .title = mapNumber_ > 0 ? LocalizationText::GetText("HordeNight_map" + std::to_string(mapNumber_))
                                    : ""};
}

// Doesn't call SideMode::OnBegin, which would load the hero's own skills.
void NightMode::OnBegin() {
    panel_.Reset();
}

void NightMode::EnterMap(int mapNumber) {
    if (!IsCurrent() || mapNumber_ > 0) return;
    mapNumber_ = mapNumber;
    rows_ = DataHandler::GetHordeNightAreas(mapNumber);
    sections_ = DataHandler::SortWaveInfo(mapNumber);
    panel_.ShowMap(Setup().title);
    battle_.flow.Play(Transitions::IntoNight);
}

void NightMode::SetUpEnemies() {
    Battlefield& field = battle_.combat.field;
    field.area = GroundOf(mapNumber_);
    field.night.damageToMonstersRate +=
        DataHandler::GetPotionTotalLevel() * DataHandler::Const->HordeNightDmgInc;
    for (size_t section = 0; section < NightWaves::SectionsAtOnce; ++section) LoadSectionFigures(section);
}

void NightMode::LoadSectionFigures(size_t section) {
    if (section >= sections_.size()) return;
    for (const auto& [monster, count] : sections_[section].dWaveCount)
        battle_.monsters.LoadFigures(NightWaves::SlotsOf(sections_, int(section), monster),
                                     DataHandler::GetMonster(monster));
}

bool NightMode::AdvanceTime(float dt) {
    // Levels up here and not in OnEnemyDied, because a new level pauses the field, and the deadly hit must
    // first reach its other targets.
    if (KillsNeeded() > 0 && levelKills_ >= KillsNeeded()) {
        LevelUp();
        return false;
    }
    battle_.combat.field.night.timeStopped = timeStopRemaining_ > 0;
    if (timeStopRemaining_ > 0) {
        timeStopRemaining_ -= dt;
        return false;
    }
    const int alive = battle_.monsters.AliveCount();
    if (nextRow_ == rows_.size()) {
        if (alive == 0) battle_.flow.Win();
        return alive > 0;
    }
    // While the field is full, `spawnElapsed_` stops in the last second before the next row. The night's
    // countdown goes on.
    if (alive < MaxAliveMonsters || spawnElapsed_ < SpawnSeconds(rows_[nextRow_]) - 1) spawnElapsed_ += dt;
    if (spawnElapsed_ >= SpawnSeconds(rows_[nextRow_])) SpawnRow();
    return true;
}

void NightMode::SpawnRow() {
    const dHordeNightArea& row = rows_[nextRow_];
    battle_.monsters.Spawn(NightWaves::Orders(
        row, NightWaves::SlotsOf(sections_, int(nextSection_), row.monsterKinds), GameRandom()));
    const bool lastOfSection = int(nextRow_) >= sections_[nextSection_].Waves.back();
    ++nextRow_;
    if (!lastOfSection) return;
    ++nextSection_;
    // SetUpEnemies has loaded the figures of the first sections. Those of later ones are loaded one section
    // ahead, into the slots of the oldest section.
    if (nextSection_ + 1 >= NightWaves::SectionsAtOnce) LoadSectionFigures(nextSection_ + 1);
}

int NightMode::KillsNeeded() const {
    return DataHandler::GetHordeNightExp(level_ + 1);
}

void NightMode::OnEnemyDied(const Fighter& enemy) {
    SideMode::OnEnemyDied(enemy);
    ++levelKills_;
    ShowKills();
}

void NightMode::ShowKills() {
    const int needed = KillsNeeded();
    panel_.ShowKills(result_.kills, levelKills_ < needed ? float(levelKills_) / float(needed) : 1);
}

void NightMode::LevelUp() {
    levelKills_ -= KillsNeeded();
    panel_.ShowLevelUp();
    panel_.ShowLevel(++level_);
    ShowKills();
    const eSelectionKinds kind = DataHandler::GetHordeNight(level_).selectionType;
    if (kind == eSelectionKinds::None) {
        Delay(LevelUpSeconds, [this] { panel_.HideLevelUp(); });
        return;
    }
    fieldPause_ = battle_.combat.field.pause.Acquire();
    timeFreeze_ = Time::Freeze();
    offerCards_(kind);
}

void NightMode::Resume() {
    panel_.HideLevelUp();
    fieldPause_.Release();
    timeFreeze_.Release();
}

void NightMode::OnTimeOut() {
    battle_.flow.Win();
}

void NightMode::GiveUp() {
    if (IsCurrent()) battle_.flow.Lose();
}

// The hero is alive if the player has ended the night himself.
void NightMode::OnLost() {
    if (battle_.hero.HealthPoints().Sign() <= 0) {
        battle_.hero.PlayClip("beaten", true);
        battle_.hud.speech.Say(Speech::Defeat);
    }
    End(BattleResult::Outcome::Lost);
}

// The field stays as it is, because the night's report lies over it.
void NightMode::End(BattleResult::Outcome outcome) {
    Resume();
    CleanUpFight();
    battle_.combat.skills.StopAll();
    PublishResult(outcome);
}

void NightMode::Stop() {
    SideMode::Stop();
    Resume();
}
