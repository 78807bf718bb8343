/*
 * Tests what a request does with good, missing, unreadable and failing answers: the error code its
 * caller gets, the popup or toast the player sees, the pauses before retries, and the release of
 * the input cover. A RequestingScreen runs the request as a coroutine and notes its error code.
 * RequestTest::Ask starts one, plays on until the code arrives and measures the time. Tests of
 * requests still under way use the screen directly. A fault is set before the request, and one
 * without a count stays until it is replaced.
 */
#include <cstring>

#include "core/localization_text.h"
#include "data/records/api.h"
#include "data/records/common_records.h"
#include "data/records/constants.h"
#include "engine/ui/graphics.h"
#include "session/net/request.h"
#include "session/net/server_client.h"
#include "store/families/goods.h"
#include "tests/app/game_fixture.h"

namespace {

// The tests stop at the terms, before the player signs in. With the default options a request
// would end with INVALID_USER there.
constexpr RequestOptions NotSignedIn{.needsSignIn = false};

// A screen that sends requests, and notes their results.
class RequestingScreen : public GameScreen {
public:
    std::vector<int> codes;  // The error codes of its finished requests.

    // Runs as far as the co_await at once and goes on when the request has ended. After a fatal
    // error it does not go on, so codes stays empty.
    Routine Ask(RequestOptions options = NotSignedIn, Turn turn = Turn::Any) {
        Request request(*this, options);
        // A copy, so the turn is changed for this request alone and not in the shared
        // Api::GameInfo.
        auto endpoint = Api::GameInfo;
        endpoint.turn = turn;
        const auto game = co_await request.Send(endpoint);
        EXPECT_EQ(game.has_value(), request.Error().code == eErrorCode::NONE);
        codes.push_back(int(request.Error().code));
    }
};

class RequestTest : public GameFixture {
protected:
    void SetUp() override {
        GameFixture::SetUp();
        Open();
        ReachTerms();
    }
    // Sends "game/info" and plays on until it has ended, for a minute at most. Returns its error code.
    int Ask(RequestOptions options = NotSignedIn) {
        auto* screen = World::SceneRoot()->AddChild("asker")->Add<RequestingScreen>();
        const double start = Time::RealSeconds();
        screen->Ask(options);
        Until([&] { return !screen->codes.empty(); });
        requestSeconds = Time::RealSeconds() - start;
        const int code = screen->codes.empty() ? NoResult : screen->codes[0];
        screen->object->Destroy();
        return code;
    }
    static std::string Text(const char* key) { return LocalizationText::GetText(key); }

    // No test expects this as an error code, so it can only mean that the request has not come
    // back.
    static constexpr int NoResult = 12345;
    double requestSeconds = 0;  // The duration of the last request.
};

TEST_F(RequestTest, FailuresReachTheCallerAndMostOfThemThePlayer) {
    // Some popups begin with three numbers: the status in the answer, its HTTP status and the error code.
    // If the answer has no error code, the first and the last number are -99. Error codes below 0 are
    // made by the client itself.
    const struct {
        PathFault fault;
        int code;
        // Empty means that none may be shown. Where the body itself has status 500 and code 50099,
        // the HTTP status is 200, so the popup begins with 500-200-50099.
        std::string popup, toast;
    } cases[] = {
        {{.drop = true}, -189, Text("error_unstablenetwork"), ""},
        {{.empty = true}, -101, Text("error_emptydata"), ""},
        {{.broken = true}, -100, Text("error_json"), ""},
        {{.code = 100}, 100, "400-400-100 " + Text("msg_nogood"), ""},
        {{.code = 40022, .status = 500}, 40022, "500-500-40022 " + Text("error_stage"), ""},
        {{.code = 40505}, 40505, "", Text("guild_full_join")},
        {{.code = 40555}, 40555, "", ""},  // The client never shows this error.
        {{.status = 404, .body = "oops"}, -99, "-99-404--99 " + Text("error_nofile"), ""},
        {{.status = 502, .body = "oops"}, -99, Text("error_unstablenetwork"), ""},
        {{.status = 504, .body = "oops"}, -99, Text("error_unstablenetwork"), ""},
        {{.status = 520, .body = "oops"}, -99, Text("error_unstablenetwork"), ""},
        {{.status = 524, .body = "oops"}, -99, Text("error_unstablenetwork"), ""},
        {{.status = 429, .body = "oops"}, -99, Text("error_unstablenetwork"), ""},
        {{.status = 302, .body = "oops"}, -99, Text("error_unstablenetwork"), ""},
        {{.body = R"({"status":500,"code":50099})"}, 50099, "500-200-50099 " + Text("error_sv"), ""},
        {{.status = 500, .body = "{\"status\":500}"}, -99, "-99-500--99 " + Text("error_aws"), ""},
        {{.status = 503, .body = "oops"}, -99, "-99-503--99 " + Text("error_api"), ""},
    };
    for (const auto& testCase : cases) {
        SCOPED_TRACE(testCase.code);
        SetFault(testCase.fault);
        EXPECT_EQ(Ask(), testCase.code);
        // The shortest pause before a retry is five seconds, so this shows that no retry was made.
        EXPECT_LT(requestSeconds, 0.2);
        EXPECT_EQ(Says("messagePopup/message"), testCase.popup);
        EXPECT_EQ(Says("toastTop"), testCase.toast);
        EXPECT_FALSE(InputCover::IsOn());
        if (!testCase.popup.empty()) Tap("messagePopup/yes");
        // A toast goes away by itself, but slowly. After a short run the one of code 40505 could
        // still be there in the next case, which expects none.
        Run(testCase.toast.empty() ? 0.1 : 4);
        EXPECT_FALSE(Seen("popups/messagePopup"));
    }
    client.Server().SetFaults({});
    EXPECT_EQ(Ask(), 0);
    SetFault({.body = "{}"});
    EXPECT_EQ(Ask(), 0) << "a server may have nothing to tell";
    // The fault still answers {}; only the ledger in the store turns the same answer into the
    // error for missing data.
    DataHandler::inventory.ledger = cLedger();
    EXPECT_EQ(Ask(), -101) << "a server with a ledger always has something to tell";
}

// The pause before a retry lasts ten seconds if no answer came, and five after an unreadable one. If a
// gateway can't reach the server, the pause begins with five seconds and doubles each time.
TEST_F(RequestTest, FailedRequestsAreRetriedAfterAPause) {
    // The first send and the first retry are dropped and the second retry gets through: two
    // pauses, 20 seconds, and code 0.
    SetFault({.drop = true, .times = 2});
    EXPECT_EQ(Ask({.retries = 2, .needsSignIn = false}), 0);
    EXPECT_NEAR(requestSeconds, 10 + 10, 0.5);
    SetFault({.broken = true, .times = 1});
    EXPECT_EQ(Ask({.retries = 1, .needsSignIn = false}), 0);
    EXPECT_NEAR(requestSeconds, 5, 0.5);
    SetFault({.status = 502, .times = 2});
    EXPECT_EQ(Ask({.retries = 2, .needsSignIn = false}), 0);
    EXPECT_NEAR(requestSeconds, 5 + 10, 0.5);
}

TEST_F(RequestTest, RequestsNeedASignedInPlayerByDefault) {
    // Empty braces give the defaults of RequestOptions, not NotSignedIn, which is only the default
    // of Ask's parameter.
    EXPECT_EQ(Ask({}), int(eErrorCode::INVALID_USER));
    EXPECT_EQ(Says("messagePopup/message"), Text("error_user"));
}

TEST_F(RequestTest, FatalErrorsStopTheClientForGood) {
    const struct {
        PathFault fault;
        std::string popup;
        const char* button;  // Quits the game.
    } cases[] = {
        {{.code = 40333}, "409-409-40333 " + Text("error_multiconnect"), "messagePopup/yes"},
        {{.status = 401, .body = "who?"}, "-99-401--99 " + Text("error_token"), "messagePopup/yes"},
        {{.code = 40331}, "403-403-40331 " + Text("error_block"), "questionPopup/no"},
    };
    for (const auto& testCase : cases) {
        SCOPED_TRACE(testCase.popup);
        Reopen();
        ReachTerms();
        SetFault(testCase.fault);
        EXPECT_EQ(Ask(), NoResult);
        // Takes the part before the slash as the popup's name: "questionPopup/no" gives
        // "questionPopup/message".
        EXPECT_EQ(Says(std::string(testCase.button, std::strchr(testCase.button, '/')) + "/message"),
                  testCase.popup);
        // The server answers normally again, so a missing result now shows that the client itself
        // has stopped.
        client.Server().SetFaults({});
        EXPECT_EQ(Ask(), NoResult);
        EXPECT_FALSE(InputCover::IsOn());
        Tap(testCase.button);
        EXPECT_TRUE(World::IsQuitting());
    }
}

TEST_F(RequestTest, RequestsThatNeedATurnRunOneAfterTheOther) {
    auto* screen = World::SceneRoot()->AddChild("asker")->Add<RequestingScreen>();
    // The first takes the turn, the second waits for it, and the third needs none, so two have
    // ended after 0.2 seconds.
    for (const Turn turn : {Turn::OneAtATime, Turn::OneAtATime, Turn::Any}) screen->Ask(NotSignedIn, turn);
    Run(0.2);
    EXPECT_EQ(screen->codes.size(), 2u) << "only the second request waits for its turn";
    Run(1);
    EXPECT_EQ(screen->codes.size(), 3u);
    EXPECT_FALSE(ServerClient::IsTurnTaken());
}

TEST_F(RequestTest, EveryRequestReleasesItsScreenAndTheCover) {
    auto* screen = World::SceneRoot()->AddChild("screen")->Add<RequestingScreen>();
    screen->Ask();
    EXPECT_TRUE(screen->IsBusy());
    EXPECT_TRUE(InputCover::IsOn());
    Run(0.2);
    EXPECT_EQ(screen->codes, std::vector{0});
    EXPECT_FALSE(screen->IsBusy());
    EXPECT_FALSE(InputCover::IsOn());

    SetFault({.code = 100});
    screen->Ask();
    Run(0.2);
    EXPECT_EQ(screen->codes.back(), 100);
    EXPECT_FALSE(screen->IsBusy());

    // The screen goes while its request is open. Its codes can't be read any more, so only the
    // cover is checked.
    screen->Ask();
    screen->object->Destroy();
    Run(0.2);
    EXPECT_FALSE(InputCover::IsOn());
}

}  // namespace
