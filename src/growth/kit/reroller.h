#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "data/records/effects.h"
#include "session/net/request.h"
#include "store/derived/ability_slots.h"

// Rerolls abilities for change stones: once, or by itself until a wished one comes. A run is driven by the
// answers, so that nothing is rolled away before it was seen.
class Reroller : public RoutineHost {
public:
    using Slot = AbilitySlot;
    struct Subject {
        std::function<std::vector<Slot>()> slots;
        std::function<void(int slot, bool kept)> keep;
        std::function<int()> price;  // of one roll, and as much again for each slot that is kept
    };
    static constexpr int Rare = Slot::Rare, Rarest = 7;

    std::function<void()> onChange;  // after each answer, and when a run begins or ends
    int leastRarity = Rare;          // of a wished ability
    std::set<eEffectType> unwished;

    explicit Reroller(Subject subject) : subject_(std::move(subject)) {}
    ~Reroller() override { StopAllRoutines(); }

    // How a roll is asked for, with a bit for each slot that changes; and how its answer is taken into the
    // store, which is false for one that lacks what it must have.
    template <class Body, class Answer>
    void SetRequest(Endpoint<Body, Answer> endpoint,
                    std::type_identity_t<std::function<Body(int mask, int kept)>> body,
                    std::type_identity_t<std::function<bool(const Answer&)>> accept) {
        roll_ = [this, endpoint, body, accept] {
            return Send<Body, Answer>(endpoint, body(Mask(), Kept()), accept);
        };
    }

    std::vector<Slot> Slots() const { return subject_.slots(); }
    void Keep(int slot, bool kept);  // not while it rolls
    int Price() const;
    bool CanFillASlot() const;
    std::string Refusal() const;              // why nothing can be rolled, whatever is held; else empty
    static std::vector<eEffectType> Kinds();  // that can be wished

    void RollOnce();
    void Start();
    void Stop();  // a roll on its way still counts
    bool Running() const { return running_; }
    bool Rolling() const {
        return running_ || asked_.Running();
    }  // no reason for the screen to stay: a run can be left

private:
    int Mask() const;
    int Kept() const;
    bool Has(const std::function<bool(const dExtraAbility&)>& such) const;  // in a slot that would change
    bool HasWished() const;
    bool CanRoll() const;                               // tells the player why not
    void AskAboutRareOnes(std::function<void()> goOn);  // at once where none would be lost
    Routine Once();
    Routine Run();
    void Changed() const;

    template <class Body, class Answer>
    Routine Send(Endpoint<Body, Answer> endpoint, Body body, std::function<bool(const Answer&)> accept) {
        Request request({.cover = !running_});  // a run leaves its stop button free
        const auto answer = co_await request.Send(endpoint, body);
        rolled_ = answer && accept(*answer);
    }

    Subject subject_;
    std::function<Routine()> roll_;
    Routine run_;
    bool running_ = false, rolled_ = false;
    Routine asked_;  // the last roll
};
