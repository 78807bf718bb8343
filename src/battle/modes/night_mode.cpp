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

constexpr int FullField = 100;        // No more monsters appear while this many are alive.
constexpr int Backgrounds = 200;      // A map's number is added to it.
constexpr float LightSeconds = 1.5f;  // How long a new level without cards lights up the gauge.

Rect GroundOf(int mapNumber) {
    return mapNumber == 1   ? Ground({19, 13})
           : mapNumber == 2 ? Ground({20.48f, 6.6f}, {0, -0.5f})
                            : Ground({6, 14});
}

float SecondsOf(const dHordeNightArea& row) {
    return float(row.spawnTime) / 10'000;
}

}  // namespace

NightMode::NightMode(Battle& battle, Offer offer)
    : SideMode(battle, BattleKinds::Night), offer_(std::move(offer)), panel_(battle.hud.Parts()) {}

BattlePlan NightMode::Plan() const {
    return {.background = Backgrounds + map_,
            .seconds = DataHandler::Const->HordeNightTime,
            .title = map_ > 0 ? LocalizationText::GetText("HordeNight_map" + std::to_string(map_)) : ""};
}

// Doesn't call SideMode, because the hero brings no skills of his own.
void NightMode::Begun() {
    panel_.Reset();
}

void NightMode::EnterMap(int mapNumber) {
    if (!OnField() || map_ > 0) return;
    map_ = mapNumber;
    rows_ = DataHandler::GetHordeNightAreas(mapNumber);
    sections_ = DataHandler::SortWaveInfo(mapNumber);
    panel_.ShowMap(Plan().title);
    battle_.flow.Play(Transitions::IntoNight);
}

void NightMode::SetUpEnemies() {
    Battlefield& field = battle_.combat.field;
    field.area = GroundOf(map_);
    field.night.monsterDamageRate +=
        DataHandler::GetPotionTotalLevel() * DataHandler::Const->HordeNightDmgInc;
    for (size_t section = 0; section < NightWaves::SectionsAtOnce; ++section) DressSection(section);
}

void NightMode::DressSection(size_t section) {
    if (section >= sections_.size()) return;
    for (const auto& [monster, count] : sections_[section].dWaveCount)
        battle_.monsters.Dress(NightWaves::SlotsOf(sections_, int(section), monster),
                               DataHandler::GetMonster(monster));
}

bool NightMode::ClocksRun(float dt) {
    // A new level pauses the field. So it waits until the hit that caused it has reached all its targets.
    if (KillsNeeded() > 0 && levelKills_ >= KillsNeeded()) {
        LevelUp();
        return false;
    }
    Battlefield::Night& night = battle_.combat.field.night;
    night.slowSeconds = std::max(night.slowSeconds - dt, 0.f);
    night.timeStopped = timeStop_ > 0;
    if (timeStop_ > 0) {
        timeStop_ -= dt;
        return false;
    }
    const int alive = battle_.monsters.Alive();
    if (row_ == rows_.size()) {
        if (alive == 0) battle_.flow.Win();
        return alive > 0;
    }
    // On a full field the clock stops one second before the next row.
    if (alive < FullField || spawnClock_ < SecondsOf(rows_[row_]) - 1) spawnClock_ += dt;
    if (spawnClock_ >= SecondsOf(rows_[row_])) SendRow();
    return true;
}

void NightMode::SendRow() {
    const dHordeNightArea& row = rows_[row_];
    battle_.monsters.Summon(
        NightWaves::Orders(row, NightWaves::SlotsOf(sections_, int(section_), row.monsterKinds), Dice()));
    const bool lastOfSection = int(row_) >= sections_[section_].Waves.back();
    ++row_;
    if (!lastOfSection) return;
    ++section_;
    // Loads the figures for the section after the next into the slots of the oldest section.
    if (section_ + 1 >= NightWaves::SectionsAtOnce) DressSection(section_ + 1);
}

int NightMode::KillsNeeded() const {
    return DataHandler::GetHordeNightExp(level_ + 1);
}

void NightMode::EnemyFell(const Fighter& enemy) {
    SideMode::EnemyFell(enemy);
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
    const eSelectionKinds cards = DataHandler::GetHordeNight(level_).selectionType;
    if (cards == eSelectionKinds::None) {
        Delay(LightSeconds, [this] { panel_.HideLevelUp(); });
        return;
    }
    paused_ = battle_.combat.field.pause.Take();
    frozen_ = Time::Freeze();
    offer_(cards);
}

void NightMode::Resume() {
    panel_.HideLevelUp();
    paused_.Release();
    frozen_.Release();
}

void NightMode::SlowMonsters(float seconds, float fraction) {
    battle_.combat.field.night.slow = fraction;
    battle_.combat.field.night.slowSeconds = seconds;
}

void NightMode::TimeOut() {
    battle_.flow.Win();
}

void NightMode::GiveUp() {
    if (OnField()) battle_.flow.Lose();
}

// The hero is alive if the player has ended the night himself.
void NightMode::Lost() {
    if (battle_.hero.Health().Sign() <= 0) {
        battle_.hero.PlayClip("beaten", true);
        battle_.hud.speech.Say(Speech::Defeat);
    }
    End(BattleResult::Outcome::Lost);
}

// The field stays as it is, because the screen's report lies over it.
void NightMode::End(BattleResult::Outcome outcome) {
    Resume();
    Withdraw();
    battle_.combat.skills.StopAll();
    Tell(outcome);
}

void NightMode::Stop() {
    SideMode::Stop();
    Resume();
}
