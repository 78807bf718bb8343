#pragma once

#include <memory>
#include <vector>

#include "battle/battle_flow.h"
#include "battle/field/battle_background.h"
#include "battle/field/loot.h"
#include "battle/field/monster_field.h"
#include "battle/field/scenery.h"
#include "battle/hud/battle_hud.h"
#include "battle/modes/stage_rewards.h"
#include "combat/battle_host.h"
#include "combat/combat.h"
#include "store/changes.h"

class BattleMode;
struct BattleKind;

// The objects of the game scene that a battle needs.
struct BattleScene {
    Hero *hero = nullptr, *opponent = nullptr;
    Object *strikes = nullptr, *monsters = nullptr, *loot = nullptr, *scenery = nullptr, *spare = nullptr;
    SpriteView *background = nullptr, *shade = nullptr;
    Particles *overlay = nullptr, *levelUp = nullptr;
};

// Holds the field with everything that battles are made of, and the mode whose battle runs on it. Only modes
// and their helpers use it; screens use BattleManager.
class Battle : private BattleHost {
public:
    explicit Battle(const BattleScene& scene);
    ~Battle() override;

    // Ends the running battle and begins another. It may be called at any moment.
    void Begin(std::shared_ptr<BattleMode> mode, Transition way);
    void BeginStage(Transition way);  // the player's current one
    void Step(float dt);

    BattleMode& Mode() const { return *mode_; }
    const BattleKind& Kind() const;

    // The steps of transitions and endings.
    void ClearEnemies();
    void HeroEnters();
    void HeroLeaves();

    Hero& hero;
    Combat combat;
    BattleHud hud;
    MonsterField monsters;
    BattleBackground background;
    Scenery scenery;
    Loot loot;
    StageRewards rewards;
    BattleFlow flow;

private:
    void FollowTotals();
    void ShowLevelUp();
    bool Sleeps(int place) const;  // a boss that waits for its guards to fall
    void WatchLargeEnemy();

    void BlowLanded(const Fighter& monster) override;
    void EnemyFell(const Fighter& fallen) override;
    void HeroFell() override;
    void DamageTaken(const Fighter& struck, const BigInt& damage) override;
    void HealthChanged(const Fighter& fighter) override;
    void SkillCast() override;
    void Shake(float seconds, float strength, int vibrato) override;

    Particles& levelUpBurst_;
    std::shared_ptr<BattleMode> mode_;
    std::vector<std::shared_ptr<BattleMode>> stopped_;  // kept for a frame: a mode may begin the next battle
    BigInt mostHealth_;  // the highest that the hero's totals gave in this battle
    ListenerGuard totals_, levels_;
};
