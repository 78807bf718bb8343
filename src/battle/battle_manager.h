#pragma once

#include <memory>
#include <utility>

#include "battle/battle_run.h"
#include "data/records/battle_type.h"
#include "engine/base/geometry.h"
#include "engine/scene/component.h"
#include "store/changes.h"
#include "ui/kit/scene_singleton.h"

class Battle;
struct BattleScene;

// Lets screens begin a battle, leave it and ask about it. A battle always runs behind the screens of the game
// scene. What is drawn of it is switched in hud/battle_switches.h.
class BattleManager : public Component, public SceneSingleton<BattleManager> {
public:
    BattleManager();
    ~BattleManager() override;

    // The game scene's start, in this order.
    static void BuildField();
    static Routine BeginStages();  // at once, but for a new player it tells the prologue first

    // Begins another kind of battle in place of whatever runs; BattleRun tells how to go on.
    template <class Mode, class... Values>
    [[nodiscard]] static BattleRun<Mode> Begin(Values&&... values) {
        auto mode = std::make_shared<Mode>(Field(), std::forward<Values>(values)...);
        BeginSideBattle(mode);
        return BattleRun<Mode>(std::move(mode));
    }
    static void GoToStage(int area, int number);  // also out of another kind of battle
    static void GoOn();                           // ends the repeating of a stage: the next win leads on

    static void AskToLeave();   // asks whether to leave the running battle; does nothing in the stages
    static eBattleType Type();  // Stage if there is no game scene
    static bool Changing();     // true while a transition runs, which nothing should interrupt

    static Battle& Field();  // from BuildField on

    void Bind(Binder& bind) override;
    void Frame() override;
    void Steer(Vec2 direction);  // the joystick

private:
    static void BeginSideBattle(const std::shared_ptr<SideMode>& mode);
    Routine Open();
    Routine TellFirstClear();
    void AnswerOffer(bool next);
    void ToggleRepeat();

    std::unique_ptr<BattleScene> scene_;
    std::unique_ptr<Battle> battle_;
    ListenerGuard clears_;
};
