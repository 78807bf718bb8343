#pragma once

#include <functional>

#include "data/records/shapes.h"
#include "session/net/request.h"
#include "ui/plan/plan_screen.h"

class Object;

// How something is levelled up on the device, step by step, before the server hears of it.
struct LevelUp {
    enum class Step { Raised, Missed, Impossible };  // missed: paid for, and not raised

    nIdEnhance burst;                             // as it begins: the id, level and copies
    std::function<Step(nIdEnhance& burst)> step;  // in the store and in the burst
    std::function<void(const nIdEnhance& burst)> undo;

    // The usual one: a level a step, paid in a currency that is a plain count.
    struct Purchase {
        int id, level, cap;
        int currency;                             // its id
        std::function<int(int level)> price;      // from that level to the next
        std::function<void(int level)> setLevel;  // in the store
    };
    static LevelUp Bought(Purchase purchase);
};

// A level-up button that is held. Each repeat is a step that shows at once, with a sound that climbs, also
// over several quick taps, and a fanfare after the last one. When the finger leaves, or nothing more can be
// paid, all steps go to the server as one request, and are taken back if that fails. Its screen is busy from
// the first step to the answer, and is drawn anew after each of them.
//
//     <button name="enhance" use="CostButton" repeat="Enhance"/>        HeldLevelUp enhance_{*this};
//
//     void PetsScreen::Enhance() {
//         enhance_.Repeat(button_->object, Api::EnhancePet, LevelUp::Bought({…}),
//                         [](const nPetReturn& answer, const nIdEnhance& burst) { …; return true; });
//     }
class HeldLevelUp : public RoutineHost {
public:
    // Takes the answer into the store; false for one that lacks what it must have.
    template <class Answer>
    using Accept = std::type_identity_t<std::function<bool(const Answer& answer, const nIdEnhance& burst)>>;

    HeldLevelUp(PlanScreen& screen) : screen_(screen) {}
    ~HeldLevelUp() override { StopAllRoutines(); }

    // Call it at each repeat of the button. The other arguments are used only at the first call of a press.
    template <class Answer>
    LevelUp::Step Repeat(const Object* button, const Endpoint<nIdEnhance, Answer>& endpoint, LevelUp levelUp,
                         Accept<Answer> accept) {
        if (button_ == button) return Advance();
        if (screen_.Busy()) return LevelUp::Step::Impossible;
        const LevelUp::Step first = Begin(button, std::move(levelUp));
        if (first != LevelUp::Step::Impossible) Settle<Answer>(endpoint, std::move(accept));
        return first;
    }

private:
    LevelUp::Step Begin(const Object* button, LevelUp levelUp);
    LevelUp::Step Advance();
    Routine Held();
    Routine Praise();
    void End(bool accepted);

    template <class Answer>
    Routine Settle(Endpoint<nIdEnhance, Answer> endpoint, Accept<Answer> accept) {
        co_await Held();
        Request request(screen_);
        const auto answer = co_await request.Send(endpoint, levelUp_.burst);
        request.Finish();
        End(answer && accept(*answer, levelUp_.burst));
    }

    PlanScreen& screen_;
    LevelUp levelUp_;
    std::optional<GameScreen::Work> work_;  // while the button is held
    const Object* button_ = nullptr;        // while it is held; only compared
    int steps_ = 0;                         // that have sounded since the last fanfare
    Routine praising_;
};
