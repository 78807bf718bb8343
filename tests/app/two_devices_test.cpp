#include "core/global.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/api.h"
#include "data/records/play_data.h"
#include "engine/base/http.h"
#include "engine/base/json.h"
#include "platform/device.h"
#include "session/net/addresses.h"
#include "session/save_service.h"
#include "session/session.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/upkeep/saving.h"
#include "tests/app/game_fixture.h"

using namespace DataHandler;

namespace {

// The client is the player's phone. His tablet exists only as a few requests. It has begun with a copy of the
// phone's folder, so both have the same device id.
class TwoDevicesTest : public GameFixture {
protected:
    template <class Body, class Answer>
    static void TabletSends(const Endpoint<Body, Answer>& endpoint, const Body& body) {
        const auto http = MakeHttpClient();
        http->Send({.url = Addresses::ApiUrl(endpoint.Path()),
                    .post = true,
                    .body = Json::Write(body),
                    .headers = {{"Content-Type", "application/json"},
                                {"Game-Version", std::to_string(Global::GameVersion)},
                                {"Device-ID", Global::Platform + Service<Device>::Get().InstallationId()},
                                {"Start-ID", "tablet"},
                                {"Access-Token", Session::Instance().token},
                                {"server", "1"}}},
                   [](const HttpAnswer& answer) { EXPECT_TRUE(answer.IsOk()) << answer.body; });
        http->Poll(true);
    }
    void RestartServer() {
        std::string error;
        client.Server().Stop();
        ASSERT_TRUE(client.StartServer(error)) << error;
    }
    void RestartPhone() {
        client.Close();
        Open();
        Tap("main/start");
        ASSERT_TRUE(Until(InGame));
    }
};

TEST_F(TwoDevicesTest, APhoneThatWakesDoesntOverwriteWhatTheTabletHasWon) {
    constexpr int box = 1;
    EnterNew();
    AddDeviceGoods({GoodsType::Box, box, 2});
    SaveService::StartSave();
    Run(1);

    TabletSends(Api::Login, nToken{.server = 1});
    nSaveData tablet = GetSaveData();
    tablet.playUser->lastTime = TimeUtils::Now();
    tablet.playCurrency->gold = BigInt::PowerOfTen(9);
    tablet.playBox = {{box, 4}};
    TabletSends(Api::Save, tablet);
    RestartServer();  // It still knows that the tablet has signed in last.

    // The phone goes on with its old state, and its files are the newest.
    Clock::Advance(3600);
    Run(10);
    SaveService::StartSave();
    ASSERT_TRUE(Until([] { return Seen("messagePopup"); }));
    EXPECT_NE(Says("messagePopup/message").find(LocalizationText::GetText("error_multiconnect")),
              std::string::npos)
        << Says("messagePopup/message");
    // The phone earns no more, because that would be lost.
    const BigInt held = Goods->gold;
    Run(30);
    EXPECT_EQ(Goods->gold, held);
    SaveData();
    RestartPhone();
    EXPECT_EQ(GetBoxCount(box), 4);
    EXPECT_GE(Goods->gold, BigInt::PowerOfTen(9));

    // From here on the phone's own files count again, even if their last changes didn't reach the server.
    Run(1);
    client.Server().Stop();
    AddDeviceGoods({GoodsType::Box, box, 3});
    Run(1);
    RestartPhone();
    EXPECT_EQ(GetBoxCount(box), 7);
}

}  // namespace
