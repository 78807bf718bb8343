#pragma once

#include <memory>

#include "combat/battle_rules.h"
#include "combat/rank.h"
#include "combat/skills/skill_library.h"
#include "combat/skills/skill_slots.h"
#include "combat/sound_pool.h"
#include "store/changes.h"

struct Combat;
struct dPvpSpec;
class Fighter;
class Object;
class SkillPool;

// The active skills of a fight: which skills each hero has, when they are used, and their casts. The player's
// skills follow the store by themselves.
class Skills {
public:
    static constexpr size_t ActiveSlotsPerSet = 4, NightSlotCount = 6;

    // `parent` gets the pictures, sounds and summoned fighters.
    Skills(Combat& combat, Object& parent);
    ~Skills();

    // Loads the current preset. Its active skills start on cooldown, its passive ones are paused for 15
    // seconds. In a Horde Night, the passive skills stay as they are.
    void LoadPreset();
    void LoadOpponent(const dPvpSpec& opponent);
    // Adds a skill in a Horde Night. Does nothing if all slots are full, or if it is an active skill that is
    // there already.
    void AddNightSkill(int goodsType, int id);
    SkillSlots& GetNightSlots() { return nightSlots_; }
    SkillSlots& SlotsOf(Side side);  // Returns the slots of the current battle.
    SkillPool& PoolOf(Side side) const { return side == Side::Friendly ? *pool_ : *opponentPool_; }

    // Input of the player.
    bool Tap(size_t slot);  // Returns false for an empty slot.
    void ToggleAutomatic();
    bool IsAutomatic() const { return automatic_; }

    void StopAll();         // Ends all casts with their pictures, sounds and summoned fighters.
    void DismissSummons();  // Lets summoned fighters warp away.

    // For the heroes.
    bool ShouldUse(Side side, int id) const;  // True if it was tapped last, or skills are automatic.
    bool IsReady(Side side, int id);
    float RangeOf(Side side, int id) const;        // Requires IsReady.
    void Use(Side side, int id, Fighter& target);  // Requires IsReady.
    bool SummonsFighters(int id) const;
    int SummonCount(Side side) const;
    void OnHeroEnter(Side side);

    // For Combat and casts.
    void Step(float dt);
    void Tick();  // Called every SkillSlots::TickSeconds. Advances the cooldowns.
    void OnRulesChanged(const BattleRules& previous);
    size_t ParticleCount() const;

private:
    void UpdateFromStore();
    void QueueReadySkills(Side side);

    Combat& combat_;
    SkillLibrary library_;
    SoundPool soundPool_;
    std::unique_ptr<SkillPool> pool_, opponentPool_;
    SkillSlots presetSlots_{ActiveSlotsPerSet}, opponentSlots_{ActiveSlotsPerSet},
        nightSlots_{NightSlotCount};
    int loadedPreset_ = -1;
    bool savedAutomatic_;  // The player's choice on the stages, with which most other battles begin.
    bool automatic_;
    int tappedSkillId_ = -1;  // -1: none.
    float opacity_ = 1;       // All pictures fade when the player's hero is gone.
    ListenerGuard skillChanges_, strengthChanges_;
};
