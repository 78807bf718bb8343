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
    Object *strikes = nullptr, *monsters = nullptr, *loot = nullptr, *scenery = nullptr;
    Object* standInParent = nullptr;  // For the hidden widgets that replace missing ones, see HudParts.
    SpriteView *background = nullptr, *shade = nullptr;
    Particles *overlay = nullptr, *levelUp = nullptr;
};

// Owns the field with everything that battles are made of, and the mode of the running battle. Screens begin
// battles with BattleManager.
class Battle : private BattleHost {
public:
    explicit Battle(const BattleScene& scene);
    ~Battle() override;

    // Ends the running battle and begins another. Can be called at any moment.
    void Begin(std::shared_ptr<BattleMode> mode, Transition transition);
    // Begins the player's current stage.
    void BeginStage(Transition transition);
    void Step(float dt);

    BattleMode& Mode() const { return *mode_; }
    const BattleKind& Kind() const;

    // Called by transitions and at the end of battles.
    void ClearEnemies();
    void SpawnHero();
    void RemoveHero();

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
    void ShowLevelUp();

    void OnEnemyDied(const Fighter& enemy) override;
    void OnHeroDefeated() override;
    void OnDamageTaken(const Fighter& target, const BigInt& damage) override;
    void OnHealthChanged(const Fighter& fighter) override;
    void OnSkillCast() override;
    void ShakeCamera(float seconds, float strength, int vibrato) override;

    Particles& levelUpBurst_;
    std::shared_ptr<BattleMode> mode_;
    // Stopped modes live until the next frame, because a mode may begin the next battle itself.
    std::vector<std::shared_ptr<BattleMode>> stoppedModes_;
    ListenerGuard strengthListener_, levelUpListener_;
};
