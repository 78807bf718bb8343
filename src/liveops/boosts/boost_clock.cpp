#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "engine/ui/screen_file.h"
#include "store/families/boosts.h"
#include "ui/kit/game_listener.h"

// Counts down the boosts' time unless the battle is paused. The time of permanent boosts stays full.
class BoostClock : public Component, public GameListener {
public:
    void EverySecond() override {
        if (!BattleManager::CurrentBattle().combat.field.IsPaused()) DataHandler::AdvanceBoostsOneSecond();
    }
};

REGISTER_COMPONENT(BoostClock)
