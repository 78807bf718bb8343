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

// The active skills of a fight: which ones each hero has at hand, when they are used, and their casting. The
// player's follow the store by themselves.
class Skills {
public:
    static constexpr size_t PresetSlots = 4, NightSlots = 6;

    Skills(Combat& combat, Object& parent);  // which gets their pictures, sounds and summoned fighters
    ~Skills();

    // What the heroes have at hand.
    void LoadPreset();  // the set in use: its skills cool down first, its passive ones wait
    void LoadOpponent(const dPvpSpec& opponent);
    void Pick(int kind, int id);  // in a night's run; a kind is its goods type. Without room it is dropped
    SkillSlots& Night() { return night_; }
    SkillSlots& SlotsOf(Side side);  // those in use
    SkillPool& PoolOf(Side side) const { return side == Side::Friendly ? *pool_ : *opponentPool_; }

    // What the player does.
    bool Tap(size_t slot);  // false for an empty one
    void ToggleAutomatic();
    bool Automatic() const { return automatic_; }

    // What ends them.
    void StopAll();         // at once, with pictures, sounds and summoned fighters
    void DismissSummons();  // they warp away

    // For the heroes.
    bool Wanted(Side side, int id) const;  // by the player, or because skills are automatic
    bool Ready(Side side, int id);
    float RangeOf(Side side, int id) const;        // only of one that is ready
    void Use(Side side, int id, Fighter& target);  // only one that is ready
    bool Summons(int id) const;
    int SummonCount(Side side) const;
    void HeroEnters(Side side);

    // For Combat and the casts.
    void Step(float dt);
    void Tick();
    void RulesChanged(const BattleRules& before);
    size_t ParticleCount() const;

private:
    void FollowStore();
    void Offer(Side side);

    Combat& combat_;
    SkillLibrary library_;
    SoundPool voices_;
    std::unique_ptr<SkillPool> pool_, opponentPool_;
    SkillSlots preset_{PresetSlots}, opponent_{PresetSlots}, night_{NightSlots};
    int loadedSet_ = -1;
    bool chosenAutomatic_;  // on the stages; a side battle after them begins with it
    bool automatic_;
    int tapped_ = -1;    // the skill that the player tapped last
    float opacity_ = 1;  // of all pictures, which fade when the player's hero is gone
    Listening skillChanges_, strengthChanges_;
};
