#pragma once

#include <array>
#include <optional>

#include "combat/passives/passive.h"
#include "store/changes.h"

struct Combat;
struct dPvpSpec;

// A hero's passive skills. If two slots have the same skill, each works by itself.
class PassiveSlots {
public:
    static constexpr size_t Count = 3;  // A set fills two of them. The cards of a Horde Night can fill all.
    using Set = std::array<PassiveSkill, Count>;

    static Set OfPreset();  // The player's current preset.
    static Set Of(const dPvpSpec& opponent);

    // From now on, the player's hero uses the preset and the skill levels in the store, except in a Horde
    // Night.
    void Join(Combat& combat, Hero& hero);

    void Equip(const Set& skills);  // The skills start with the next frame of the battle.
    void StartSwitchCooldown();     // Pauses them for 15 seconds, so that switching presets has no advantage.
    void Add(const PassiveSkill& skill);  // Uses the first empty slot. The other skills go on.
    void RestartForBattle();              // Resets all skills, and ends the switch cooldown.

    void Advance(float dt);
    // The skills ignore events during the switch cooldown, and while the hero can't fight.
    void Notify(PassiveEvent event);

    const Passive* At(size_t slot) const { return slots_[slot].passive ? &*slots_[slot].passive : nullptr; }
    const Timer& SwitchCooldown() const { return switchCooldown_; }
    int64_t SlotBonus(size_t slot, eEffectType type) const;
    int64_t TotalBonus(eEffectType type) const;
    // Returns the bonus of the effects that last a whole battle, even before one begins.
    int64_t PermanentBonus(eEffectType type) const;
    PassiveVisuals Visuals() const;

private:
    struct Slot {
        std::optional<Passive> passive;
        bool started = false;
    };

    void SetSkill(Slot& slot, const PassiveSkill& skill);
    void UpdateFromStore();
    Set Equipped() const;
    PassiveFacts Facts() const;

    Combat* combat_ = nullptr;
    Hero* hero_ = nullptr;
    std::array<Slot, Count> slots_;
    Timer switchCooldown_;
    int battleSeconds_ = 0;
    ListenerGuard skillChanges_, strengthChanges_;
};
