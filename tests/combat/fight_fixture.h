#pragma once

#include <gtest/gtest.h>

#include "combat/fighters/hero.h"
#include "combat/training_field.h"
#include "engine/base/log.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "tests/battle/battle_scene.h"

constexpr int Million = 1'000'000;
constexpr int HalvingDefense = 15198;  // This defense halves the damage.

// The training field with the hero in its middle, and monsters that a test puts there. The hero has a
// million health and an attack of 1000, but neither walks nor attacks. No test may leave an error in the log.
class FightFixture : public ::testing::Test {
public:
    // Makes up a passive skill, puts it into the hero's next free slot and starts it.
    static void AddPassive(Hero& hero, std::vector<PassiveEffect> rows, int level = 1) {
        auto& table = DataHandler::skills.passiveRows;
        const int id = table.Size() + 1;
        table[id] = {.id = id, .NormalEffect = std::move(rows)};
        hero.passives.Add({id, level});
        hero.passives.Advance(0);
    }

protected:
    virtual std::string Scene() const { return "training"; }
    void SetUp() override {
        Log::SetMinLevel(LogLevel::Error);
        errors_ = Log::ErrorCount();
        OpenBattle(SOURCE_FOLDER "/content", Scene());
        field = World::FindFirst<TrainingField>();
        combat = &field->GetCombat();
        hero = &combat->hero;
        DataHandler::Const->DefaultCrtDam = Million;  // A critical hit does no more damage by default.
        hero->SetStatus(IdleStats(1000));
        hero->Enter({});
    }
    void TearDown() override {
        EXPECT_EQ(Log::ErrorCount(), errors_);
        CloseBattle();
        Log::SetMinLevel(LogLevel::Debug);
    }

    static BaseStats IdleStats(BigInt attack = 0, BigInt health = Million) {
        return {.attack = attack, .health = health, .range = 2};
    }
    static BaseStats AttackerStats(BigInt attack) {
        return {.attack = attack, .health = Million, .attackSpeed = Million, .range = 3};
    }
    Monster& AddMonster(int slot, Vec2 position, const BaseStats& status = IdleStats()) {
        return field->SpawnMonster(slot, {.baseStats = status, .position = position});
    }
    Hero& StartDuel(Vec2 position, const BaseStats& status = IdleStats()) {
        combat->SetRules({.duel = true, .startsWithAutoSkills = true});
        combat->opponent.SetStatus(status);
        constexpr bool facesRight = false;
        combat->opponent.Enter(position, facesRight);
        return combat->opponent;
    }

    static void Step(double seconds = 1 / 60.) { GameLoop::StepVirtual(seconds); }
    // Waits until the hero and the monsters have entered the field.
    static void Arrive() { Step(1.2); }
    // Plays until the condition holds. Returns false if it doesn't within the given seconds.
    template <class Condition>
    static bool Until(double seconds, const Condition& condition) {
        for (double elapsed = 0; elapsed < seconds && !condition(); elapsed += 1 / 60.) Step();
        return condition();
    }
    static BigInt LostHealth(const Fighter& fighter) {
        return fighter.Stats().health - fighter.HealthPoints();
    }

    TrainingField* field = nullptr;
    Combat* combat = nullptr;
    Hero* hero = nullptr;

private:
    int errors_ = 0;
};
