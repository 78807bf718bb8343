#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "engine/ui/screen_file.h"
#include "store/families/boosts.h"
#include "ui/kit/play_listener.h"

// Counts down the boosts' time unless the battle is paused.
class BoostClock : public Component, public PlayListener {
public:
    void EverySecond() override {
        if (!BattleManager::Field().combat.field.Paused()) DataHandler::PassBoostSecond();
    }
};

REGISTER_COMPONENT(BoostClock)
