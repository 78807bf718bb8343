#pragma once

#include <array>
#include <optional>

#include "combat/passives/passive.h"
#include "store/changes.h"

struct Combat;
struct dPvpSpec;

// A hero's passive skills. Each slot owns its own, also where two hold the same skill.
class PassiveSlots {
public:
    static constexpr size_t Count = 3;
    using Set = std::array<PassiveSkill, Count>;

    static Set OfPreset();  // the player's, in use
    static Set Of(const dPvpSpec& opponent);

    // The player's hero follows the preset and the levels in the store from here on, but for a night's run.
    void Join(Combat& combat, Hero& hero);

    void Equip(const Set& skills);  // they start with the next frame of battle
    void Wait();                    // holds them back for a while, so that changing the set gains nothing
    void Add(const PassiveSkill& skill);  // to the first empty slot, beside the others that go on
    void NewBattle();                     // all begin anew, at once

    void PassTime(float dt);
    void Trigger(PassiveTrigger trigger);  // nobody hears it while they wait

    Set Equipped() const;
    const Passive* In(size_t slot) const { return slots_[slot].passive ? &*slots_[slot].passive : nullptr; }
    const Timer& Waiting() const { return waiting_; }
    int64_t Stat(size_t slot, eEffectType type) const;
    int64_t Sum(eEffectType type) const;
    int64_t Standing(eEffectType type) const;  // also while they wait for their battle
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
    int seconds_ = 0;  // of this battle
    Listening skills_, levelBonus_;
};
