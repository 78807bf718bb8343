#include <climits>

#include "data/records/answers/awakening.h"
#include "data/records/answers/dungeons.h"
#include "data/records/answers/makeup.h"
#include "data/records/answers/pets.h"
#include "data/records/answers/player.h"
#include "data/records/answers/robots.h"
#include "data/records/answers/skills.h"
#include "tests/server/handler_fixture.h"

namespace {

// The player can pay for anything, so only the numbers of a request can be wrong.
class MadeUpRequestsTest : public HandlerFixture, public testing::WithParamInterface<int> {
protected:
    MadeUpRequestsTest() {
        Give({.rich = true, .stage = 1050});
        Edit([](Player& player) {
            player.play.playAwaken->awaken = 6;
            player.play.playDgGold->lv = 2;
            player.play.playRobot = std::vector<cPlayRobot>{{.type = 1, .lv = 1, .have = true}};
            player.play.playMakeup->rates = {1, 1, 1, 1};
        });
    }

    template <class Body, class Answer>
    void ExpectRefused(const Endpoint<Body, Answer>& endpoint, const std::type_identity_t<Body>& body) {
        SCOPED_TRACE(endpoint.Path() + " " + Json::Write(body));
        const std::string before = Json::Write(Stored().play);
        const eErrorCode code = Refusal(endpoint, body);
        // From DB_ROLLBACK on, the codes are for failures of the server itself.
        EXPECT_TRUE(code != eErrorCode::NONE && code < eErrorCode::DB_ROLLBACK) << int(code);
        EXPECT_TRUE(Json::Write(Stored().play) == before);
    }
    static nIdEnhance Enhancement(int id, int targetLevel) {
        nIdEnhance request(id, 1);
        request.aftLv = targetLevel;
        return request;
    }
};

TEST_P(MadeUpRequestsTest, NumbersThatNoScreenSendsAreRefusedAndChangeNothing) {
    const int n = GetParam();
    ExpectRefused(Api::SummonWeapons.WithNumber(n), {});  // Wrong number of draws.
    ExpectRefused(Api::SummonPets.WithNumber(1), {n});    // Wrong kind of payment.
    for (const nIdEnhance& request : {Enhancement(n, 2), Enhancement(1, n)}) {
        ExpectRefused(Api::EnhanceActiveSkill, request);
        ExpectRefused(Api::EnhancePassiveSkill, request);
        ExpectRefused(Api::EnhancePet, request);
    }
    ExpectRefused(Api::AwakenActiveSkill, {n});
    ExpectRefused(Api::AwakenPet, {n});
    ExpectRefused(Api::StartExpedition, {n, 1, 0, {20, 21, 22, 23, 24}});  // Wrong expedition.
    ExpectRefused(Api::StartExpedition, {1, n, 0, {20, 21, 22, 23, 24}});  // Wrong area.
    ExpectRefused(Api::StartExpedition, {1, 1, 0, {20, 21, 22, 23, n}});   // Wrong pet.
    ExpectRefused(Api::CancelExpedition, {n});
    ExpectRefused(Api::CompleteExpedition, {n, n});
    ExpectRefused(Api::RerollAwakening, {n, 1, 0});  // Wrong set.
    ExpectRefused(Api::RerollAwakening, {1, n, 0});  // Wrong slots.
    ExpectRefused(Api::EnhanceMask, {n, 0});         // Wrong level.
    ExpectRefused(Api::EnhanceMask, {0, n});         // Wrong number of wrenches.
    ExpectRefused(Api::EnhanceRobot, {n});
    ExpectRefused(Api::GoldDungeon, {n, true, 0, 0.f});           // Wrong level.
    ExpectRefused(Api::GoldDungeon, {2, true, n, 0.f});           // Wrong loadout.
    ExpectRefused(Api::GoldDungeon, {1, true, true, n, 0, 0.f});  // Wrong number of sweeps.
    ExpectRefused(Api::AwakenDungeon, {n, true, 0, 0.f});
    ExpectRefused(Api::RobotDungeon, {n, n, true, 0, 0.f});
}

// -1 is left out, because an expedition accepts it as an empty slot.
INSTANTIATE_TEST_SUITE_P(OutOfRange, MadeUpRequestsTest, testing::Values(INT_MIN, -2, 1000, INT_MAX));

}  // namespace
