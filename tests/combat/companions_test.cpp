// Pets, the robot and the heroes' looks on the field.

#include "combat/companions/follower.h"
#include "data/records/pvp.h"
#include "engine/skeleton/skeleton_view.h"
#include "store/families/pets.h"
#include "store/families/robots.h"
#include "store/families/wardrobe.h"
#include "tests/combat/fight_fixture.h"

namespace {

// Changes the store through EquipPet and the wardrobe, and then compares the figures that are
// visible beside a hero. Each test waits a little after a change, as figures take time to load.
class CompanionsTest : public FightFixture {
protected:
    static void EquipPet(int slot, int pet) {
        // With -1 the slot is emptied, so there is no pet to add.
        if (pet > 0) DataHandler::AddPet(pet, 1);
        DataHandler::FillPetSlot(DataHandler::PlayData->usePetPreset, slot, pet);
    }
    // Returns the keys of the visible companions' figures.
    static std::string VisibleFigures(const Hero& owner) {
        std::string keys;
        for (const Follower* follower : owner.companions.Followers()) {
            if (!follower->object->IsActive()) continue;
            // Also checks that the figure on screen is the one its key names, since a late load
            // could leave an old one there.
            EXPECT_EQ(follower->object->GetAll<SkeletonView>()[0]->Data(),
                      SkeletonData::Load(follower->FigureKey()));
            keys += follower->FigureKey() + " ";
        }
        return keys;
    }
    // Leaves out the depth, so that distances are measured on the field alone.
    Vec2 FromHero(size_t follower) const {
        return (hero->companions.Followers()[follower]->object->Position() - hero->Position()).XY();
    }

    static constexpr size_t Robot = 3;  // Its index among the followers, after the three pets.
    // Pets choose a place up to 3 units from the hero, and stop one unit before it.
    static constexpr float MaxPetDistance = 4;
};

TEST_F(CompanionsTest, TheFieldFollowsTheStore) {
    Arrive();
    EXPECT_EQ(VisibleFigures(*hero), "");
    EquipPet(0, 5);
    EquipPet(0, 3);  // It replaces pet 5, whose figure is still loading.
    EquipPet(2, 7);
    DataHandler::SetRobotState({.type = 1, .lv = 12, .have = true});  // Level 12 has the third look.
    DataHandler::WearSkins(4, 5);
    Step(0.3);
    // Slot 1 is empty and adds nothing. The robot comes last, and each key ends with a space.
    EXPECT_EQ(VisibleFigures(*hero), "pet/3 pet/7 guardian/3 ");
    EXPECT_EQ(hero->Skeleton().Outfit(), SkeletonData::Load("outfit/4"));

    EquipPet(0, -1);
    // There is no step in between: a removed pet disappears at once.
    EXPECT_EQ(VisibleFigures(*hero), "pet/7 guardian/3 ");
}

TEST_F(CompanionsTest, TheyComeAndGoWithTheirHero) {
    EquipPet(0, 3);
    Arrive();
    hero->Leave();
    // This pet is chosen while the hero is away, so it may appear only when he enters again.
    EquipPet(1, 4);
    Step(0.3);
    EXPECT_EQ(VisibleFigures(*hero), "");
    hero->Enter({12, 5});
    Step(0.3);
    EXPECT_EQ(VisibleFigures(*hero), "pet/3 pet/4 ");
    EXPECT_LE(FromHero(0).Length(), MaxPetDistance);
    hero->Remove();
    Step(0.3);
    EXPECT_EQ(VisibleFigures(*hero), "");
}

TEST_F(CompanionsTest, TheyFollowAHeroWhoIsFarAway) {
    EquipPet(0, 3);
    DataHandler::SetRobotState({.type = 1, .lv = 1, .have = true});
    Arrive();
    const Follower& pet = *hero->companions.Followers()[0];
    const Vec2 position = pet.object->Position().XY();
    // He stands 3.5 units from the pet, which is below its limit, so it must not move at all.
    hero->SetPosition(position + Vec2{3.5f, 0});  // Pets follow when he is more than 4 units away.
    Step(2);
    EXPECT_EQ(pet.object->Position().XY(), position);

    // Plays both directions, because the robot's place is mirrored with the hero: 1.5 units to the
    // right or to the left, and 2 above him.
    for (const bool right : {true, false}) {
        hero->Enter({}, right);
        Arrive();
        hero->SetPosition({-15, 8});
        // Soon after the jump the pet must be on its way, and three seconds later at rest near
        // him.
        Step(0.6);
        EXPECT_EQ(pet.GetActivity(), Activity::Move);
        Step(3);
        EXPECT_EQ(pet.GetActivity(), Activity::Idle);
        EXPECT_LE(FromHero(0).Length(), MaxPetDistance);
        EXPECT_LE((FromHero(Robot) - Vec2{right ? 1.5f : -1.5f, 2}).Length(), 1)
            << "the robot has a fixed place ahead of him";
    }
}

TEST_F(CompanionsTest, TheyCatchUpWithAFastHero) {
    EquipPet(0, 3);
    DataHandler::SetRobotState({.type = 1, .lv = 1, .have = true});
    hero->SetStatus({.health = Million, .moveSpeed = 3 * Million});
    hero->Enter({-20, 0});
    Arrive();
    // He covers 40 units in 1.3 seconds, about 30 a second. The rest of the two seconds is all
    // that slower companions have to catch up.
    hero->SetPosition({20, 0});  // He needs 1.3 seconds for this.
    Step(2);
    EXPECT_LE(FromHero(0).Length(), MaxPetDistance);
    EXPECT_LE(FromHero(Robot).Length(), MaxPetDistance);
}

TEST_F(CompanionsTest, AnOpponentHasHisOwnPetAndOutfit) {
    EquipPet(0, 3);
    combat->opponent.companions.ShowOpponent({.weaponView = 2, .costumeView = 6, .petMain = 9});
    const Hero& opponent = StartDuel({10, 0});
    // The player changes his own look during the duel. The opponent must keep outfit 6 and pet 9,
    // and take neither outfit 4 nor pet 3.
    DataHandler::WearSkins(4, 5);
    Arrive();
    EXPECT_EQ(VisibleFigures(opponent), "pet/9 ");
    EXPECT_EQ(opponent.Skeleton().Outfit(), SkeletonData::Load("outfit/6"));
}

}  // namespace
