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
    static constexpr size_t Count = 3;
    using Set = std::array<PassiveSkill, Count>;

    static Set OfPreset();  // The player's current preset.
    static Set Of(const dPvpSpec& opponent);

    // From now on, the player's hero uses the preset and the levels of the store, except in a night's run.
    void Join(Combat& combat, Hero& hero);

    void Equip(const Set& skills);  // The skills start with the next frame of the battle.
    void Wait();                    // Pauses them for 15 seconds, so that switching presets has no advantage.
    void Add(const PassiveSkill& skill);  // Uses the first empty slot. The other skills go on.
    void NewBattle();                     // Also ends the switch cooldown.

    void PassTime(float dt);
    void Trigger(PassiveTrigger trigger);  // Does nothing during the switch cooldown.

    Set Equipped() const;
    const Passive* In(size_t slot) const { return slots_[slot].passive ? &*slots_[slot].passive : nullptr; }
    const Timer& Waiting() const { return waiting_; }
    int64_t Stat(size_t slot, eEffectType type) const;
    int64_t Sum(eEffectType type) const;
    int64_t Standing(eEffectType type) const;  // Counts before the battle begins, too.
    PassiveSigns Signs() const;

private:
    struct Slot {
        std::optional<Passive> passive;
        bool started = false;
    };

    void Put(Slot& slot, const PassiveSkill& skill);
    void FollowStore();
    PassiveFacts Facts() const;

    Combat* combat_ = nullptr;
    Hero* hero_ = nullptr;
    std::array<Slot, Count> slots_;
    Timer waiting_;
    int seconds_ = 0;
    ListenerGuard skills_, levelBonus_;
};
