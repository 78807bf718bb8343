#include "data/records/answers/pets.h"
#include "data/records/answers/skills.h"
#include "data/records/currency.h"
#include "data/records/skills.h"
#include "data/rules/pet_rules.h"
#include "tests/server/handler_fixture.h"

using enum eErrorCode;

namespace {

nIdEnhance Enhancement(int id, int from, int to) {
    nIdEnhance request(id, from);
    request.aftLv = to;
    return request;
}

using SkillAndPetHandlersTest = HandlerFixture;

TEST_F(SkillAndPetHandlersTest, SkillLevelsArePaidByTheTableUpToTheCap) {
    // The level-ups of skill 3 cost 20, 36, 52 stones and so on. Beyond level 10 it must be awakened.
    Give(GoodsType::ActiveSkill, 3, 1);
    Give(GoodsType::Currency, Currency::SkillStone, 110);
    const struct {
        nIdEnhance request;
        eErrorCode refusal;
    } refused[] = {{Enhancement(3, 1, 5), NOT_ENOUGH_CURRENCY},
                   {Enhancement(3, 1, 11), NOT_MATCHED_COND},
                   {Enhancement(3, 1, 0), NOT_MATCHED_COND},
                   {Enhancement(2, 1, 2), INVALID_DATA},
                   {Enhancement(99, 1, 2), INVALID_DATA}};
    for (const auto& [request, refusal] : refused)
        EXPECT_EQ(Refusal(Api::EnhanceActiveSkill, request), refusal)
            << "skill " << request.sid << " to level " << request.aftLv;
    EXPECT_EQ(Refusal(Api::EnhancePassiveSkill, Enhancement(3, 1, 2)), INVALID_DATA);

    // The second request begins at a level that is already passed, and is free.
    for (int again = 0; again < 2; again++) {
        const auto answer = Ask(Api::EnhanceActiveSkill, Enhancement(3, 1, 4));
        EXPECT_EQ(answer.playCharSkillActive->level, 4);
        EXPECT_EQ(answer.playCurrency->skillReinStone, 110 - 20 - 36 - 52);
        EXPECT_FALSE(answer.playCharSkillPassive);
    }
}

TEST_F(SkillAndPetHandlersTest, AwakeningNeedsTheHighestLevelAndCopiesAndHasALimit) {
    Give(GoodsType::PassiveSkill, 1, 6);  // The skill and five copies. The first awakening costs six.
    const auto setLevels = [this](int level, int awakening) {
        Edit([=](Player& player) {
            cSkill& skill = *FindRow(player.play.playCharSkillPassive, 1);
            skill.level = level;
            skill.awakenLevel = awakening;
        });
    };
    setLevels(10, 1);
    EXPECT_EQ(Refusal(Api::AwakenPassiveSkill, {1}), NOT_ENOUGH_CURRENCY);
    EXPECT_EQ(Refusal(Api::AwakenAllPassiveSkills, {1}), NOT_MATCHED_COND);
    Give(GoodsType::PassiveSkill, 1, 100);
    const cSkill awakened = *Ask(Api::AwakenPassiveSkill, {1}).playCharSkillPassive;
    EXPECT_EQ(std::pair(awakened.awakenLevel, awakened.haveCnt), std::pair(2, 99));
    EXPECT_EQ(Refusal(Api::AwakenPassiveSkill, {1}), NOT_MATCHED_COND);
    setLevels(100, 10);  // Both are at their maximum.
    EXPECT_EQ(Refusal(Api::AwakenPassiveSkill, {1}), NOT_MATCHED_COND);
    EXPECT_EQ(AmountOf(GoodsType::PassiveSkill, 1), 99);
}

TEST_F(SkillAndPetHandlersTest, PetsGrowOnPuddingAndAwakenOnSpirits) {
    Give(GoodsType::PetSpirit, 5, 4);  // The price of the first awakening.
    Give(GoodsType::Currency, Currency::Pudding, 10'000);
    EXPECT_EQ(Refusal(Api::EnhancePet, Enhancement(5, 1, 2)), INVALID_DATA)
        << "the player has the pet's spirits, but not the pet";
    Give(GoodsType::Pet, 5, 1);
    // The pet can be awakened at level 20, and can't rise higher before.
    EXPECT_EQ(Refusal(Api::AwakenPet, {5}), NOT_MATCHED_COND);
    EXPECT_EQ(Refusal(Api::EnhancePet, Enhancement(5, 1, 21)), NOT_MATCHED_COND);
    // At each level L from 1 to 19, the next one costs 30 + 4 L + L².
    EXPECT_EQ(Ask(Api::EnhancePet, Enhancement(5, 1, 20)).playCurrency->pudding, 10'000 - (570 + 760 + 2470));
    const nIdLvInfo pet = *Ask(Api::AwakenPet, {5}).playPet;
    EXPECT_EQ(std::tuple(pet.lv, pet.awaken, pet.cnt), std::tuple(20, 2, 0));
}

// The area wants two pets of element 1 (Normal) and one of element 6 (Hydro). For each of them in the
// party it pays its second reward, two boxes.
TEST(PetRules, AnElementThatIsAskedForTwiceTakesTwoPets) {
    using enum petType;
    const dPetSearch area{.petTypes = {1, 1, 6, -1, -1},
                          .rewards = {{GoodsType::Box, 1, 1}, {GoodsType::Box, 100, 2}}};
    const auto boxes = [&](std::vector<petType> party) {
        return PetRules::BonusBoxes(area, PetRules::ElementWishes(area, std::move(party)))
            .propertyCount.ToInt();
    };
    EXPECT_EQ((std::array{boxes({Normal, Hydro, Normal}), boxes({Normal}), boxes({Pyro})}),
              (std::array{6, 2, 0}));
}

// Area 1 needs a power of 250 and wants the elements 1, 4 and 6. Area 2 needs a power of 340. Pets 1 to 4
// have a power of 66 each, and pet 20 alone is strong enough for both areas. Pets 1 to 8 have the elements 1
// to 8, and pet 9 begins again with element 1.
class ExpeditionHandlersTest : public HandlerFixture {
protected:
    ExpeditionHandlersTest() {
        Give({.stage = 250});  // Winning stage 2-50 has opened areas 1 and 2.
        for (int pet = 1; pet <= 20; pet++) Give(GoodsType::Pet, pet, 1);
    }
    // Claims a power of a million, which the server ignores.
    static nSearch Party(int expedition, int area, std::vector<int> pets) {
        pets.resize(5, -1);
        return {expedition, area, 1'000'000, std::move(pets)};
    }
};

TEST_F(ExpeditionHandlersTest, AnExpeditionNeedsAnOpenAreaAndAStrongPartyOfFreePets) {
    const cPetSearch expedition = *Ask(Api::StartExpedition, Party(2, 1, {1, 2, 3, 4})).playPetSearch;
    EXPECT_EQ(std::tuple(expedition.searchIndex, expedition.totalPp, expedition.isSearching),
              std::tuple(2, 264, true));
    EXPECT_EQ(expedition.endAt, Start + TimeSpan::Minutes(30));

    const struct {
        const char* what;
        nSearch request;
        eErrorCode refusal;
    } refused[] = {
        {"an expedition that is running", Party(2, 2, {20}), NOT_MATCHED_COND},
        {"a fourth expedition", Party(4, 2, {20}), BAD_REQUEST_VALIDATION},
        {"six pets", {1, 2, 0, {5, 6, 7, 8, 9, 10}}, BAD_REQUEST_VALIDATION},
        {"an area being searched", Party(1, 1, {20}), NOT_MATCHED_COND},
        {"a closed area", Party(1, 3, {20}), NOT_MATCHED_AREA},
        {"no area", Party(1, 0, {20}), NOT_MATCHED_AREA},
        {"a pet that is away", Party(1, 2, {20, 4}), NOT_MATCHED_COND},
        {"a pet twice", Party(1, 2, {20, 20}), INVALID_DATA},
        {"a pet that isn't owned", Party(1, 2, {28}), INVALID_DATA},
        {"a weak party", Party(1, 2, {5}), NOT_MATCHED_COND},
    };
    for (const auto& [what, request, refusal] : refused)
        EXPECT_EQ(Refusal(Api::StartExpedition, request), refusal) << what;
    EXPECT_EQ(Refusal(Api::StartExpedition, Party(1, 2, {20})), NONE);
}

TEST_F(ExpeditionHandlersTest, AnExpeditionPaysOnceAtItsEndForEachWantedElementInTheParty) {
    Ask(Api::StartExpedition, Party(1, 1, {1, 9, 6, 2}));  // Pets 1 and 9 count once for element 1.
    Clock::Advance(30 * 60 - 1);
    EXPECT_EQ(Refusal(Api::CompleteExpedition, {1}), UNABLE_REWARD);
    Clock::Advance(1);
    EXPECT_EQ(Refusal(Api::CompleteExpedition, {2}), NOT_MATCHED_AREA) << "no party is in area 2";
    const BigInt gold = AmountOf(GoodsType::Currency, Currency::Gold);
    // The request claims 99 wanted elements, which the server ignores.
    const auto answer = Ask(Api::CompleteExpedition, {1, 99});
    EXPECT_FALSE(answer.playPetSearch->isSearching);
    EXPECT_EQ(answer.rewards.size(), 4u) << "gold, experience and two kinds of boxes";
    // An expedition earns the gold of `petSearchReward` clears of the area's last stage.
    EXPECT_EQ(
        AmountOf(GoodsType::Currency, Currency::Gold),
        Data().sysArea->at(Data().constData->stageMax - 1).gold * Data().constData->petSearchReward + gold);
    EXPECT_EQ(Refusal(Api::CompleteExpedition, {1}), NOT_MATCHED_AREA);
    // Area 1 pays two boxes with the id 2, and one with the id 101 for each wanted element in the party.
    EXPECT_EQ(std::pair(AmountOf(GoodsType::Box, 2).ToInt(), AmountOf(GoodsType::Box, 101).ToInt()),
              std::pair(2, 2));
}

TEST_F(ExpeditionHandlersTest, ACanceledExpeditionPaysNothingAndFreesItsPets) {
    EXPECT_EQ(Refusal(Api::CancelExpedition, {1}), NOT_MATCHED_AREA);
    Ask(Api::StartExpedition, Party(3, 1, {20}));
    const auto answer = Ask(Api::CancelExpedition, {1});  // The request names the area.
    EXPECT_EQ(answer.playPetSearch->searchIndex, 3);
    EXPECT_TRUE(answer.rewards.empty());
    EXPECT_EQ(Refusal(Api::StartExpedition, Party(3, 2, {20})), NONE);
}

TEST_F(ExpeditionHandlersTest, PetsThatAreCalledBackTooLateKeepTheirRewards) {
    Ask(Api::StartExpedition, Party(1, 1, {20}));
    Clock::UseVirtual(Start.AddMinutes(30));
    EXPECT_TRUE(Ask(Api::CancelExpedition, {1}).playPetSearch->isSearching);
    EXPECT_FALSE(Ask(Api::CompleteExpedition, {1}).rewards.empty());
}

}  // namespace
