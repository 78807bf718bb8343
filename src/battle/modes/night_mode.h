#pragma once

#include <functional>
#include <vector>

#include "battle/hud/night_panel.h"
#include "battle/modes/side_mode.h"
#include "data/records/night_survival.h"
#include "engine/base/hold.h"
#include "engine/scene/world.h"

// A Horde Night: monsters appear by the clock, and kills fill a gauge whose levels offer cards. The player
// wins when the time is up or all monsters of the night are dead. The battle begins on an empty field, which
// waits for EnterMap.
class NightMode : public SideMode {
public:
    using OfferCards = std::function<void(eSelectionKinds kind)>;  // Time stands still until Resume.
    NightMode(Battle& battle, OfferCards offerCards);

    // The night's screen calls EnterMap. Its cards call Resume and StopTime.
    void EnterMap(int mapNumber);  // Works only once.
    void Resume();
    // Stops the monsters, the clock and all cooldowns.
    void StopTime(float seconds) { timeStopRemaining_ = seconds; }

    void GiveUp() override;  // Ends the night; the kills count.
    int Level() const { return level_; }

    BattleSetup Setup() const override;
    void OnBegin() override;
    void SetUpEnemies() override;
    bool AdvanceTime(float dt) override;
    void ShowTime(int seconds) override { panel_.ShowTime(seconds); }
    void OnTimeOut() override;
    void OnEnemyDied(const Fighter& enemy) override;
    void OnFieldEmpty() override {}  // AdvanceTime checks whether more monsters will come.
    void OnWon() override { End(BattleResult::Outcome::Won); }
    void OnLost() override;
    void Stop() override;

private:
    void LoadSectionFigures(size_t section);
    void SpawnRow();
    void ShowKills();
    void LevelUp();
    int KillsNeeded() const;  // The kills for the next level; 0 after the last.
    void End(BattleResult::Outcome outcome);

    OfferCards offerCards_;
    NightPanel panel_;
    int mapNumber_ = 0;
    // The map's monsters appear row by row. Sections are groups of rows; night_waves.h explains them.
    std::vector<dHordeNightArea> rows_;
    std::vector<HordeNightWaveInfo> sections_;
    size_t nextRow_ = 0, nextSection_ = 0;  // The row that appears next, and its section.
    float spawnElapsed_ = 0;                // Seconds since the start, without pauses in the spawning.
    float timeStopRemaining_ = 0;
    int level_ = 0, levelKills_ = 0;
    // Both are held while the player chooses a card.
    Hold timeFreeze_;
    Hold fieldPause_;
};
