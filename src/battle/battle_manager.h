#pragma once

#include <memory>
#include <vector>

#include "combat/battle_host.h"
#include "data/records/battle_type.h"
#include "data/records/effects.h"
#include "engine/base/geometry.h"
#include "ui/kit/manager.h"

class ChosenDungeon;
class Hero;
struct BattleParts;
struct nGoods;

// The battle that runs behind every screen of the game scene. It owns the parts of the fight, sets them up,
// carries them on frame by frame and forwards what the rest of the game asks for. It computes nothing itself.
// Without a game scene nothing happens and the answers are neutral: stage battle, 0, false.
class BattleManager : public Manager<BattleManager>, private BattleHost {
public:
    BattleManager();
    ~BattleManager() override;

    // The game scene's start, in this order.
    static void Init();         // builds the field and its pools
    static void InitCostume();  // the heroes' looks; ready when I_InitCos is 0 or less
    static void InitStage();    // the first stage begins
    static inline int I_InitCos = 1;

    // What runs. While a transition does, nobody may interrupt.
    static eBattleType GetBattleType();
    static inline bool doNotInterrupt = false;

    // A dungeon is chosen and begins; its screen hears how it ended and leads back to the stages.
    static void SetBattleTypeDungeon(eBattleType type, ChosenDungeon& dungeon);
    static void DungeonStart(int level);
    static void ChangeBattleTypeNormal();
    static void SetBattleTypeStage() { ChangeBattleTypeNormal(); }

    // Moves to a stage of one's choice, also out of another battle.
    static bool GoToStage(int area, int stage);

    // The hero's totals have changed: the hero on the field follows and keeps its health.
    static void StatRecalc();
    static void EnhanceHeal(int hpCalc);  // by so many points of the total health
    static void LevelUpEffectOn();

    static Hero* GetPlayer(bool bfriendly);  // the hero, or its opponent in a duel

    // What battles have brought.
    static void ShowClearReward(const std::vector<nGoods>& rewards);
    static void SetAwakenRewardNumber(int number);
    static void AwakenSuccessWindowEnable();
    static void CloseSuccessWindow();
    static void NoReward();               // what was won is thrown away with the battle …
    static void NoRewardRepeatDungeon();  // … but the window stays

    // The defeat scroll, for the back key and the screens that it leads to.
    static void OpenFailScroll();
    static void CloseFailScroll();

    // What covering screens and sleep mode switch off; the fight goes on.
    static void SetCameraOn(bool on);
    static void SetBattleUiOn(bool on);
    static void SetClearFailUiOn(bool on);
    static void SetOnDamageText(bool on);
    static bool GetOnDamageText();
    static void SetOnSkillEffect(bool on);
    static bool GetOnSkillEffect();

    // The developers' figures.
    static void SetTestFunc(bool on);
    static void ResetSkillAnalytics();

    static BattleParts* Running();  // for the battle's own kind; null before Init

    void Bind(Binder& bind) override;
    void Frame() override;
    void MoveToDir(Vec2 direction);  // the joystick
    void BtnRetry();                 // repeats the stage after a win, or goes on

private:
    void InitObject();
    void StepClocks(BattleParts& battle, float dt);
    Routine SendClear();

    void EnemyFell(const Fighter& fallen) override;
    void HeroFell() override;
    void DamageTaken(const Fighter& struck, const BigInt& damage) override;
    void HealthChanged(const Fighter& fighter) override;
    void HeroEnters(Hero&) override {}
    void SkillCast() override;
    void Shake(float seconds, float strength, int vibrato) override;

    struct Parts;
    std::unique_ptr<Parts> parts_;  // made by Init
};
