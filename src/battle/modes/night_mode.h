#pragma once

#include <functional>
#include <vector>

#include "battle/hud/night_panel.h"
#include "battle/modes/side_mode.h"
#include "data/records/night_survival.h"
#include "engine/base/hold.h"
#include "engine/scene/world.h"

// A Horde Night: monsters appear by the clock, and kills fill a gauge whose levels offer cards. The player
// wins when the time is up or all monsters are dead. The battle begins on an empty field, which waits for
// EnterMap.
class NightMode : public SideMode {
public:
    using Offer = std::function<void(eSelectionKinds cards)>;  // Time stands still until Resume.
    NightMode(Battle& battle, Offer offer);

    // For the screen and its cards.
    void EnterMap(int mapNumber);  // Works only once.
    void Resume();
    void StopTime(float seconds) { timeStop_ = seconds; }  // Stops everybody but the hero.
    // Also slows the monsters that appear during these seconds.
    void SlowMonsters(float seconds, float fraction);
    void GiveUp() override;  // Ends the night; the kills count.
    int Level() const { return level_; }

    BattlePlan Plan() const override;
    void Begun() override;
    void SetUpEnemies() override;
    bool ClocksRun(float dt) override;
    void ShowTime(int seconds) override { panel_.ShowTime(seconds); }
    void TimeOut() override;
    void EnemyFell(const Fighter& enemy) override;
    void FieldEmptied() override {}  // AdvanceTime checks whether more monsters will come.
    void Won() override { End(BattleResult::Outcome::Won); }
    void Lost() override;
    void Stop() override;

private:
    void DressSection(size_t section);
    void SendRow();
    void ShowKills();
    void LevelUp();
    int KillsNeeded() const;  // The kills for the next level; 0 after the last.
    void End(BattleResult::Outcome outcome);

    Offer offer_;
    NightPanel panel_;
    int map_ = 0;
    std::vector<dHordeNightArea> rows_;
    std::vector<HordeNightWaveInfo> sections_;
    size_t row_ = 0, section_ = 0;
    float spawnClock_ = 0, timeStop_ = 0;
    int level_ = 0, levelKills_ = 0;
    // Both are held while the player chooses a card.
    Hold frozen_;
    Hold paused_;
};
