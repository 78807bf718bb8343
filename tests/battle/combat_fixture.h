#pragma once

#include "data/store/player.h"
#include "tests/battle/battle_fixture.h"

// The field with the hero in its middle, who has a million health, and monsters that a test puts there.
class CombatFixture : public BattleFixture {
protected:
    void SetUp() override {
        BattleFixture::SetUp();
        Parts().combat.field.area = {-20, -15, 40, 30};
        Parts().Pause(false);
        DataHandler::Const->DefaultCrtDam = Damage::Rate;
        HeroOf().SetStatus(Status(1000, 1'000'000), false);
        HeroOf().Enter({}, true);
    }
    static FighterStatus Status(BigInt atk, BigInt hp, BigInt def = 0, int decDmg = 0) {
        return {.attack = atk, .health = hp, .defence = def, .damageCut = decDmg, .range = 2};
    }
    // Somebody who stands there and does nothing.
    static Monster& MonsterAt(int slot, Vec2 at, const FighterStatus& status = Status(0, 1'000'000)) {
        Parts().monsters.Summon({{slot, 1}, status, 1, at});
        return Parts().monsters.At(slot);
    }
    static void Arrive() { Step(1.2); }
    static Hero& HeroOf() { return Parts().qzChar; }
    static BigInt Lost(const Fighter& fighter) { return fighter.Stats().health - fighter.Health(); }
};
