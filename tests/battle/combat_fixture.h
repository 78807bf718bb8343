#pragma once

#include "data/store/player.h"
#include "tests/battle/battle_fixture.h"

// The field with the hero in its middle, who has a million health, and monsters that a test puts there.
class CombatFixture : public BattleFixture {
protected:
    void SetUp() override {
        BattleFixture::SetUp();
        Fighter::SetMinMaxArea({-20, -15}, {20, 15});
        Fighter::B_BattlePause = false;
        DataHandler::Const->DefaultCrtDam = Damage::Rate;
        HeroOf().MoveHome({});
        HeroOf().SetStatus(Status(1000, 1'000'000), false, false, 1);
        HeroOf().Summon();
    }
    static CreatureStatus Status(BigInt atk, BigInt hp, BigInt def = 0, int decDmg = 0) {
        CreatureStatus status;
        status.ChangeStatus(atk, hp, def, decDmg, 0, 0, 0, 2, 0, 0, 0, 0, Damage::Rate, 0, 0, Damage::Rate);
        return status;
    }
    // Somebody who stands there and does nothing.
    static Monster& MonsterAt(int slot, Vec2 at, const CreatureStatus& status = Status(0, 1'000'000)) {
        Parts().monsters.Summon({{slot, 1}, status, 1, at});
        return Parts().monsters.At(slot);
    }
    static void Arrive() { Step(1.2); }
    static Hero& HeroOf() { return Parts().qzChar; }
    static CombatDispatch& Dispatch() { return Parts().combat.dispatch; }
    static BigInt Lost(const Fighter& fighter) { return fighter.CalcStats.biHp - fighter.Health(); }
};
