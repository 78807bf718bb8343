#pragma once

#include <functional>
#include <vector>

#include "battle/hud/night_panel.h"
#include "battle/modes/side_mode.h"
#include "data/records/night_survival.h"
#include "engine/base/hold.h"
#include "engine/scene/world.h"

// A night's run: monsters come by the clock, and the kills fill a gauge whose levels offer cards. It is won
// when the night is over or nobody is left to come. It begins on an empty field and waits there for its map.
class NightMode : public SideMode {
public:
    using Offer = std::function<void(eSelectionKinds cards)>;  // all time stands until Resume
    NightMode(Battle& battle, Offer offer);

    // For the screen and its cards.
    void EnterMap(int map);  // from 1; once
    void Resume();
    void StopTime(float seconds) { timeStop_ = seconds; }  // for all but the hero
    void SlowMonsters(float seconds, float part);          // also those that come meanwhile
    void GiveUp() override;                                // ends it, and the kills count
    int Level() const { return level_; }

    BattlePlan Plan() const override;
    void Begun() override;
    void SetUpEnemies() override;
    bool ClocksRun(float dt) override;
    void ShowTime(int seconds) override { panel_.ShowTime(seconds); }
    void TimeOut() override;
    void EnemyFell(const Fighter& fallen) override;
    void FieldEmptied() override {}  // ClocksRun looks whether more are to come
    void Won() override { End(BattleResult::Outcome::Won); }
    void Lost() override;
    void Stop() override;

private:
    void DressSection(size_t section);
    void SendRow();
    void ShowKills();
    void LevelUp();
    int KillsNeeded() const;  // for the next level; 0 beyond the last
    void End(BattleResult::Outcome outcome);

    Offer offer_;
    NightPanel panel_;
    int map_ = 0;
    std::vector<dHordeNightArea> rows_;
    std::vector<HordeNightWaveInfo> sections_;
    size_t row_ = 0, section_ = 0;  // that come next
    float spawnClock_ = 0, timeStop_ = 0;
    int level_ = 0, levelKills_ = 0;
    Hold frozen_;  // these two while a card is chosen
    Hold paused_;
};
