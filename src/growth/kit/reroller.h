#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "data/records/effects.h"
#include "session/net/request.h"
#include "store/derived/ability_slots.h"

// Rerolls abilities for change stones: once, or automatically until the player gets an ability that he wants.
// An automatic reroll waits for each answer, so that the player sees every result before the next roll.
class Reroller : public RoutineHost {
public:
    using Slot = AbilitySlot;
    struct Subject {
        std::function<std::vector<Slot>()> slots;
        std::function<void(int slot, bool kept)> keep;
        std::function<int()> price;  // The price of a roll. Each slot that is kept costs the same again.
    };
    static constexpr int Rare = Slot::Rare, Rarest = 7;

    // Called after each answer, and when an automatic reroll starts or stops.
    std::function<void()> onChange;
    int leastRarity = Rare;          // The lowest rarity at which an automatic reroll stops.
    std::set<eEffectType> unwished;  // An automatic reroll ignores these.

    explicit Reroller(Subject subject) : subject_(std::move(subject)) {}
    ~Reroller() override { StopAllRoutines(); }

    // Sets how a roll is requested and its answer stored. `mask` has a bit for each slot that changes, `kept`
    // is the number of slots that are kept. `accept` returns false if the answer is incomplete.
    template <class Body, class Answer>
    void SetRequest(Endpoint<Body, Answer> endpoint,
                    std::type_identity_t<std::function<Body(int mask, int kept)>> body,
                    std::type_identity_t<std::function<bool(const Answer&)>> accept) {
        roll_ = [this, endpoint, body, accept] {
            return Send<Body, Answer>(endpoint, body(Mask(), Kept()), accept);
        };
    }

    std::vector<Slot> Slots() const { return subject_.slots(); }
    void Keep(int slot, bool kept);  // Does nothing during a roll.
    int Price() const;
    bool CanFillASlot() const;
    std::string Refusal() const;  // Returns why no slot can be rolled; empty if one can.
    static std::vector<eEffectType> Kinds();

    void RollOnce();
    void Start();
    void Stop();  // The answer to a roll that was already sent still counts.
    bool Running() const { return running_; }
    // A roll doesn't keep the player from closing the screen.
    bool Rolling() const { return running_ || asked_.Running(); }

private:
    int Mask() const;
    int Kept() const;
    // Considers only slots that would change.
    bool Has(const std::function<bool(const dExtraAbility&)>& matches) const;
    bool HasWished() const;
    bool CanRoll() const;  // Shows the player why he can't roll.
    // Calls `onConfirmed` at once if no valuable ability would be lost.
    void AskAboutRareOnes(std::function<void()> onConfirmed);
    Routine Once();
    Routine Run();
    void Changed() const;

    template <class Body, class Answer>
    Routine Send(Endpoint<Body, Answer> endpoint, Body body, std::function<bool(const Answer&)> accept) {
        Request request({.cover = !running_});  // The stop button must work during an automatic reroll.
        const auto answer = co_await request.Send(endpoint, body);
        rolled_ = answer && accept(*answer);
    }

    Subject subject_;
    std::function<Routine()> roll_;
    Routine run_;
    bool running_ = false, rolled_ = false;
    Routine asked_;
};
