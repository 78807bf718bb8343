#include <cstring>

#include "app/net/request.h"
#include "app/net/server_errors.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "data/records/constants.h"
#include "data/records/shapes.h"
#include "engine/ui/graphics.h"
#include "tests/app/game_fixture.h"

namespace {

constexpr RequestOptions notSignedIn{.login = false};

class Requests : public GameFixture {
protected:
    void SetUp() override {
        GameFixture::SetUp();
        Open();
        ReachTerms();
    }
    void Spoil(PathFault fault) { client.Server().SetFaults({.paths = {std::move(fault)}}); }
    // Asks for "game/info" and plays on until somebody is called, or nobody is for a minute.
    int Ask(RequestOptions options = notSignedIn) {
        int code = none;
        asked = Time::Real();
        ServerClient::Instance().RequestGet<dGame>(
            UrlApi::GetUrl(Api::GameInfo.Path()), [&](const dGame&) { code = 0; },
            [&](const ServerError& error) { code = static_cast<int>(error.code); }, options);
        Until([&] { return code != none; });
        asked = Time::Real() - asked;
        return code;
    }
    static std::string Text(const char* key) { return LocalizationText::GetText(key); }

    static constexpr int none = 12345;
    double asked = 0;  // how long the last one took
};

TEST_F(Requests, FailuresReachThePlayerAndTheCaller) {
    const struct {
        PathFault fault;
        int code;
        std::string popup, toast;
    } cases[] = {
        {{.drop = true}, -189, Text("error_unstablenetwork"), ""},
        {{.empty = true}, -101, Text("error_emptydata"), ""},
        {{.broken = true}, -100, Text("error_json"), ""},
        {{.code = 100}, 100, "400-400-100 " + Text("msg_nogood"), ""},
        {{.code = 40022, .status = 500}, 40022, "500-500-40022 " + Text("error_stage"), ""},
        {{.code = 40505}, 40505, "", Text("guild_full_join")},
        {{.code = 40555}, 40555, "", ""},
        {{.status = 404, .body = "oops"}, -99, "-99-404--99 " + Text("error_nofile"), ""},
        {{.status = 502, .body = "oops"}, -99, "", ""},
        {{.status = 500, .body = "{\"status\":500}"}, -99, "-99-500--99 " + Text("error_aws"), ""},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.code);
        Spoil(one.fault);
        EXPECT_EQ(Ask(), one.code);
        EXPECT_LT(asked, 0.2);
        EXPECT_EQ(Says("messagePopup/message"), one.popup);
        EXPECT_EQ(Says("toastTop"), one.toast);
        EXPECT_FALSE(InputCover::IsOn());
        if (!one.popup.empty()) Tap("messagePopup/yes");
        Run(one.toast.empty() ? 0.1 : 4);
        EXPECT_FALSE(Seen("popups/messagePopup"));
    }
    Spoil({.times = 0});
    EXPECT_EQ(Ask(), 0);
}

TEST_F(Requests, AreTriedAgainTenSecondsApart) {
    Spoil({.drop = true, .times = 2});
    EXPECT_EQ(Ask({.retries = 2, .login = false}), 0);
    EXPECT_NEAR(asked, 20, 0.5);
    Spoil({.broken = true, .times = 1});
    EXPECT_EQ(Ask({.retries = 1, .login = false}), 0);
    EXPECT_NEAR(asked, 5, 0.5);
}

TEST_F(Requests, NeedTheSignedInPlayer) {
    EXPECT_EQ(Ask({}), -189);
    EXPECT_EQ(Says("messagePopup/message"), Text("error_user"));
}

TEST_F(Requests, FatalErrorsStopTheClientForGood) {
    const struct {
        PathFault fault;
        std::string popup;
        const char* button;
    } cases[] = {
        {{.code = 40333}, "409-409-40333 " + Text("error_multiconnect"), "messagePopup/yes"},
        {{.status = 401, .body = "who?"}, "-99-401--99 " + Text("error_token"), "messagePopup/yes"},
        {{.code = 40331}, "403-403-40331 " + Text("error_block"), "questionPopup/no"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.popup);
        Reopen();
        ReachTerms();
        Spoil(one.fault);
        EXPECT_EQ(Ask(), none);
        EXPECT_EQ(Says(std::string(one.button, std::strchr(one.button, '/')) + "/message"), one.popup);
        Spoil({.times = 0});
        EXPECT_EQ(Ask(), none);
        EXPECT_FALSE(InputCover::IsOn());
        Tap(one.button);
        EXPECT_TRUE(World::Quitting());
    }
}

TEST_F(Requests, SavesTakeTurns) {
    std::vector<int> order;
    const auto save = [&](int number, bool saving) {
        ServerClient::Instance().RequestGet<dGame>(
            UrlApi::GetUrl(Api::GameInfo.Path()), [&order, number](const dGame&) { order.push_back(number); },
            {}, {.saving = saving, .login = false});
    };
    save(1, true);
    save(2, true);
    save(3, false);
    Run(0.2);
    EXPECT_EQ(order, (std::vector{1, 3}));
    Run(1);
    EXPECT_EQ(order, (std::vector{1, 3, 2}));
    EXPECT_EQ(ServerClient::DataSavingCount(), 0);
}

// A screen's request, and what it holds.
class Screen_ : public Component {
public:
    int busy = 0, code = 0;
    bool answered = false;
    Routine Ask() {
        Request request(busy, notSignedIn);
        const auto game = co_await request.Send(Api::GameInfo);
        answered = game.has_value();
        code = static_cast<int>(request.Error().code);
    }
};

TEST_F(Requests, GiveBackWhatTheyHeldWhateverHappens) {
    auto* screen = World::Root()->AddChild("screen")->Add<Screen_>();
    screen->Ask();
    EXPECT_EQ(screen->busy, 1);
    EXPECT_TRUE(InputCover::IsOn());
    Run(0.2);
    EXPECT_TRUE(screen->answered);
    EXPECT_EQ(screen->busy, 0);
    EXPECT_FALSE(InputCover::IsOn());

    Spoil({.code = 100});
    screen->Ask();
    Run(0.2);
    EXPECT_EQ(screen->code, 100);
    EXPECT_EQ(screen->busy, 0);

    screen->Ask();
    screen->object->Destroy();
    Run(0.2);
    EXPECT_FALSE(InputCover::IsOn());
}

}  // namespace
