#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "data/records/effects.h"
#include "session/net/request.h"

struct dExtraAbility;

// Rerolls abilities once, or automatically until the player gets one that he wants. Each roll costs dice.
// An automatic reroll waits for each answer, so that the player sees every result before the next roll.
class Reroller : public RoutineHost {
public:
    // A slot of a weapon or of the awakening, with its extra ability.
    struct Slot {
        const dExtraAbility* ability = nullptr;  // Null while the slot is empty.
        bool kept = false;                       // A roll doesn't replace the ability.
        std::string lockReason;                  // Empty if the slot is unlocked.
    };
    struct Callbacks {
        std::function<std::vector<Slot>()> getSlots;
        std::function<void(int slot, bool kept)> setKept;
        std::function<int()> getPrice;  // The price of a roll. Each slot that is kept costs the same again.
    };
    // A roll asks for confirmation before it replaces an ability of this rarity or a higher one.
    static constexpr int ValuableRarity = 6;

    // Called after each answer, after SetKept, and when an automatic reroll starts or stops.
    std::function<void()> onChange;
    int minRarity = ValuableRarity;         // The lowest rarity at which an automatic reroll stops.
    bool keepsMinRarity = false;            // Whether the next automatic reroll begins with that choice.
    std::set<eEffectType> unwantedEffects;  // An automatic reroll doesn't stop for these.

    explicit Reroller(Callbacks callbacks) : callbacks_(std::move(callbacks)) {}
    ~Reroller() override { StopAllRoutines(); }

    // Sets how a roll is requested and its answer stored. `rolledSlotBits` has a bit for each slot that
    // changes. `accept` returns false if the answer is incomplete.
    template <class Body, class Answer>
    void SetRequest(Endpoint<Body, Answer> endpoint,
                    std::type_identity_t<std::function<Body(int rolledSlotBits, int keptCount)>> body,
                    std::type_identity_t<std::function<bool(const Answer&)>> accept) {
        sendRoll_ = [this, endpoint, body, accept] {
            return Send<Body, Answer>(endpoint, body(RollMask(), KeptCount()), accept);
        };
    }

    std::vector<Slot> Slots() const { return callbacks_.getSlots(); }
    void SetKept(int slot, bool kept);  // Does nothing during a roll.
    int Price() const;
    std::string Refusal() const;  // Returns why no slot can be rolled; empty if one can.
    static std::vector<eEffectType> RollableEffects();

    void Roll();
    void StartAutoReroll();
    void StopAutoReroll();  // The answer to a roll that was already sent still counts.
    bool IsAutoRerolling() const { return autoRerolling_; }
    // GameScreen::IsBusy ignores rolls, so that the player can close the screen during an automatic reroll.
    bool IsRolling() const { return autoRerolling_ || lastRoll_.IsRunning(); }

private:
    int RollMask() const;
    int KeptCount() const;
    // Considers only slots that would change.
    bool HasAbility(const std::function<bool(const dExtraAbility&)>& matches) const;
    bool HasWantedAbility() const;
    bool CheckCanRoll() const;  // Shows the player why he can't roll.
    // Calls `onConfirmed` at once if no valuable ability would be lost.
    void ConfirmLosingValuableAbilities(std::function<void()> onConfirmed);
    Routine RollAndNotify();
    Routine RunAutoReroll();
    void NotifyChanged() const;

    template <class Body, class Answer>
    Routine Send(Endpoint<Body, Answer> endpoint, Body body, std::function<bool(const Answer&)> accept) {
        // During an automatic reroll, the player must be able to tap the stop button.
        Request request({.coversInput = !autoRerolling_});
        const auto answer = co_await request.Send(endpoint, body);
        lastRollSucceeded_ = answer && accept(*answer);
    }

    Callbacks callbacks_;
    std::function<Routine()> sendRoll_;
    Routine autoReroll_;
    bool autoRerolling_ = false, lastRollSucceeded_ = false;
    Routine lastRoll_;
};
