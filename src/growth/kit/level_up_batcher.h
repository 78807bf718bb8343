#pragma once

#include <functional>

#include "data/records/common_records.h"
#include "session/net/request.h"
#include "session/save_service.h"
#include "store/families/player.h"
#include "ui/plan/plan_screen.h"

class Object;

// Describes how something is leveled up on the device, step by step, before the server is told.
struct LevelUp {
    enum class Result { Succeeded, Failed, Impossible };  // Failed: the step was paid, but the level stays.

    // All steps so far. Initialize it with the id, the level and, if steps cost copies, the owned copies.
    nIdEnhance batch;
    // Changes the store, and adds the step to the batch.
    std::function<Result(nIdEnhance& batch)> step;
    std::function<void(const nIdEnhance& batch)> undo;
    bool savesFirst = false;  // It costs level points, which the server may not know yet.

    // The usual case: each step is one level and costs an amount of one currency.
    struct Purchase {
        int id, level, maxLevel;
        int currencyId;
        std::function<int(int level)> price;      // The price from this level to the next.
        std::function<void(int level)> setLevel;  // Changes the store.
    };
    static LevelUp ForCurrency(Purchase purchase);
};

// Levels something up while the player holds a button, and sends all steps to the server in one request when
// he releases it or can pay no more. Each step shows at once, with a sound that rises from step to step, also
// over several quick taps; a fanfare follows the last one. If the request fails, all its steps are undone.
// The screen is busy from the first step to the answer, and is redrawn after each step.
//
//     <button name="enhance" use="CostButton" repeat="Enhance"/>
//
//     void WeaponsPanel::Enhance() {
//         levelUpBatcher_.OnRepeat(enhance_->object, Api::EnhanceWeapon, LevelUp::ForCurrency({…}),
//                                  [](const nGearReturn& answer, const nIdEnhance&) { …; return true; });
//     }
class LevelUpBatcher : public RoutineHost {
public:
    // Stores the answer. Returns false if the answer is incomplete.
    template <class Answer>
    using Accept = std::type_identity_t<std::function<bool(const Answer& answer, const nIdEnhance& batch)>>;

    LevelUpBatcher(PlanScreen& screen) : screen_(screen) {}
    ~LevelUpBatcher() override { StopAllRoutines(); }

    // Call it at each repeat of the button. Only the first call of a press uses the arguments after `button`.
    template <class Answer>
    LevelUp::Result OnRepeat(const Object* button, const Endpoint<nIdEnhance, Answer>& endpoint,
                             LevelUp levelUp, Accept<Answer> accept) {
        if (heldButton_ == button) return Advance();
        if (screen_.IsBusy()) return LevelUp::Result::Impossible;
        const LevelUp::Result result = Begin(button, std::move(levelUp));
        if (result != LevelUp::Result::Impossible) SendOnRelease<Answer>(endpoint, std::move(accept));
        return result;
    }

private:
    LevelUp::Result Begin(const Object* button, LevelUp levelUp);
    LevelUp::Result Advance();
    Routine WaitForRelease();
    Routine PlayFanfare();
    void Finish(bool accepted);

    template <class Answer>
    Routine SendOnRelease(Endpoint<nIdEnhance, Answer> endpoint, Accept<Answer> accept) {
        co_await WaitForRelease();
        Request request(screen_);
        if (levelUp_.savesFirst && DataHandler::player.hasNewPoints)
            co_await SaveService::SaveNow(AfterSave::PointEnhance);
        const auto answer = co_await request.Send(endpoint, levelUp_.batch);
        request.Finish();
        Finish(answer && accept(*answer, levelUp_.batch));
    }

    PlanScreen& screen_;
    LevelUp levelUp_;
    Hold busyHold_;                       // Exists while the button is held.
    const Object* heldButton_ = nullptr;  // Compared, but never dereferenced.
    int stepsSinceFanfare_ = 0;
    Routine fanfare_;
};
