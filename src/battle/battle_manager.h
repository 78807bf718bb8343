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

// Begins and ends battles for screens. A battle always runs behind the screens of the game scene;
// hud/battle_switches.h can hide it.
class BattleManager : public Component, public SceneSingleton<BattleManager> {
public:
    BattleManager();
    ~BattleManager() override;

    // The game scene calls these two, in this order.
    static void CreateBattle();
    static Routine BeginStages();  // A new player sees the prologue first.

    // Ends the running battle and begins one with this mode. BattleRun has an example.
    template <class Mode, class... Values>
    [[nodiscard]] static BattleRun<Mode> Begin(Values&&... values) {
        auto mode = std::make_shared<Mode>(CurrentBattle(), std::forward<Values>(values)...);
        BeginSideBattle(mode);
        return BattleRun<Mode>(std::move(mode));
    }
    // Begins a stage. Any other battle ends.
    static void GoToStage(int area, int number);

    // Asks whether to leave the running battle. Does nothing in the stages.
    static void ConfirmLeave();
    static eBattleType Type();  // Returns Stage if there is no game scene.
    static bool IsChanging();   // A transition is running, which nothing should interrupt.

    static Battle& CurrentBattle();  // The battle exists after CreateBattle.

    void Bind(Binder& bind) override;
    void Frame() override;
    void Steer(Vec2 direction);  // Called by the joystick.

private:
    static void BeginSideBattle(const std::shared_ptr<SideMode>& mode);
    Routine BeginCurrentStage();
    Routine ReportNewlyClearedStage();
    void ToggleRepeat();

    std::unique_ptr<BattleScene> scene_;
    std::unique_ptr<Battle> battle_;
    ListenerGuard stageListener_;
};
