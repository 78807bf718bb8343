/*
 * Starts a real server in a temporary folder for each test and checks what clients get from it:
 * logins, saved progress, gifts, refusals, downloads and simulated faults. The fixture writes the
 * files, starts the server and holds the headers that Send adds, so a test becomes another account
 * or repeats a request by setting a member. An account has no player until Login, and its requests
 * are refused with code 200 before that. Tests restart the server or open its database beside it
 * to see what was really stored. The server normally runs in the test's own process and shares its
 * virtual clock.
 */
#include "server/game_server.h"
#include "data/records/answers/attendance.h"
#include "data/records/answers/mail.h"
#include "data/records/answers/player.h"
#include "data/records/answers/stages.h"

#include <sys/wait.h>
#include <unistd.h>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "data/records/attendance.h"
#include "data/records/constants.h"
#include "data/records/mail.h"
#include "data/records/play_data.h"
#include "data/records/stages.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/http.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "server/database.h"
#include "server/player.h"

// The server as clients meet it: through HTTP, with the client's own HTTP code.
namespace {

namespace fs = std::filesystem;

// The body of a refusal. FIELDS lists the members that are read from JSON, by their names.
struct ErrorAnswer {
    int status = 0, code = 0;
    std::string message;
    FIELDS(status, code, message)
};

const DateTime Start(2026, 3, 12, 9);

class GameServerTest : public testing::Test {
protected:
    // The folders, files and settings have to be complete before StartServer, which comes last.
    GameServerTest() {
        Clock::UseVirtual(Start);
        settings_.contentFolder = SOURCE_FOLDER "/content";
        settings_.downloadsFolder = (folder_ / "packed").string();
        settings_.dataFolder = (folder_ / "players").string();
        settings_.seed = 1;
        fs::create_directories(folder_ / "packed/event");
        Files::Write((folder_ / "packed/Localization.xml").string(), "<texts/>");
        Files::Write((folder_ / "packed/event/sale.png").string(), "png");
        // Lies beside the folder for downloads and not in it. ServesContentAndNothingElse tries to
        // reach it.
        Files::Write((folder_ / "secret").string(), "secret");
        StartServer();
    }
    ~GameServerTest() override {
        // The server has to stop first, because it still uses the clock and the files that the
        // next lines take away.
        server_.Stop();
        Clock::UseDeviceClock();
        fs::remove_all(folder_);
    }

    // Also restarts a server that is still running. This is a method of its own because ASSERT_GT
    // returns from its function, which a constructor doesn't allow. A failure here ends only this
    // method, and the test goes on.
    void StartServer() {
        std::string error;
        port_ = server_.Start(settings_, error);
        ASSERT_GT(port_, 0) << error;
        settings_.port = port_;  // A restart uses the same port.
    }

    // Sends one request and waits for its answer. `path` is relative to the root of the server,
    // and Get and Post put "api/" before it.
    HttpAnswer Send(const std::string& path, const std::string& body = {}, bool post = false) {
        HttpRequest request{
            .url = fmt::format("http://{}:{}/{}", host_, port_, path), .post = post, .body = body};
        request.headers = {{"Content-Type", "application/json"},
                           {"Game-Version", version_},
                           {"Device-ID", device_},
                           {"server", "1"}};
        // An empty member leaves its header out, so clearing `token_` sends a request without any
        // token.
        if (!token_.empty()) request.headers.emplace_back("Access-Token", token_);
        if (!encoding_.empty()) request.headers.emplace_back("Accept-Encoding", encoding_);
        if (!requestId_.empty()) request.headers.emplace_back("Request-ID", requestId_);
        HttpAnswer answer;
        http_->Send(std::move(request), [&](const HttpAnswer& arrived) { answer = arrived; });
        // Waits until the callback has run. It writes to a local variable, so it must not be left
        // for later. If no answer comes, `arrived` tells so.
        http_->Poll(true);
        return answer;
    }
    HttpAnswer Get(const std::string& path) { return Send("api/" + path); }
    HttpAnswer Post(const std::string& path, const std::string& body) {
        return Send("api/" + path, body, true);
    }

    // Reads the answer as a record, and fails the test if it isn't one.
    template <Record T>
    T Read(const HttpAnswer& answer) {
        std::string error;
        auto record = answer.IsOk() ? Json::Read<T>(answer.body, &error) : std::nullopt;
        if (!record) ADD_FAILURE() << answer.status << ' ' << answer.body.substr(0, 200) << error;
        // After a failure the test continues with an empty record.
        return record ? std::move(*record) : T();
    }
    // Returns the code of a refusal (an eErrorCode), or 0 if there is none. 200 means that the account has no
    // such player.
    int ErrorCodeOf(const HttpAnswer& answer) {
        // Both are needed: a status that isn't OK and a body that can be read. An error with an
        // empty body therefore gives 0 too.
        const auto refused = Json::Read<ErrorAnswer>(answer.body);
        return !answer.IsOk() && refused ? refused->code : 0;
    }
    // Creates the account's player if there is none yet, and otherwise keeps the existing one.
    void Login() { EXPECT_TRUE(Post("game/login", R"({"accessToken":"x","server":1})").IsOk()); }
    // A second connection beside the server's. It reads and changes what is stored without the
    // server's knowledge.
    Database OpenDatabase() { return Database(settings_.dataFolder + "/game.db", false); }
    nPlayData Play() { return Read<nPlayData>(Get("game/play")); }

    // The process id keeps test programs that run at the same time out of each other's folders.
    const fs::path folder_ = fs::temp_directory_path() / fmt::format("server_{}", getpid());
    ServerSettings settings_;
    GameServer server_;
    int port_ = 0;
    std::unique_ptr<HttpClient> http_ = MakeHttpClient();
    std::string host_ = "127.0.0.1";
    // A token is the account's name, a dot and a number that changes with each sign-in: "anna.1"
    // and "anna.2" lead to the same player, "bert.1" to another one.
    std::string token_ = "anna.1", device_ = "G1", version_ = std::to_string(ProtocolVersion), requestId_,
                encoding_;
};

TEST_F(GameServerTest, RefusesInvalidHeadStarts) {
    // The first area has the stages 101 to 150.
    for (const HeadStart& invalid : {HeadStart{.stage = 5}, HeadStart{.stage = 160}, HeadStart{.stage = -1},
                                     HeadStart{.level = 5000}, HeadStart{.goods = "Currency, Gravel, 3"}}) {
        // The fixture's own start has shown that the default head start is valid, so only the one
        // member set above can be the cause. Stage 160, for example, is past the last stage of its
        // area.
        settings_.headStart = invalid;
        std::string error;
        // Start returns the port, so 0 means that it has failed.
        EXPECT_EQ(server_.Start(settings_, error), 0)
            << invalid.stage << ' ' << invalid.level << ' ' << invalid.goods;
        EXPECT_FALSE(error.empty());
    }
}

TEST_F(GameServerTest, LeadsANewPlayerIntoTheGame) {
    const auto info = Read<dGame>(Get("game/info"));
    EXPECT_EQ(info.serverTime, Start);
    EXPECT_LE(info.aosMin, ProtocolVersion);
    EXPECT_GE(info.aosMax, ProtocolVersion);
    EXPECT_FALSE(info.isUpdate || info.isNotice);

    const std::string token = R"({"accessToken":"x","server":0})";
    const auto first = Read<nMasterData>(Post("game/master/login", token));
    EXPECT_FALSE(first.master->masterCode.empty());
    // This login only lists the account's players and doesn't create one. Login() does that, and
    // the same request then finds one player.
    EXPECT_TRUE(first.user.empty());
    EXPECT_EQ(ErrorCodeOf(Get("game/play")), 200) << "the account has no player yet";
    Login();
    const nPlayData play = Play();
    EXPECT_EQ(play.playUser->curStage, 101);
    EXPECT_EQ(play.playUser->lastTime, Start);
    EXPECT_GT(Get("game/system").body.size(), 100'000u);

    const auto second = Read<nMasterData>(Post("game/master/login", token));
    ASSERT_EQ(second.user.size(), 1u);
    EXPECT_EQ(second.user[0].userCode, play.playUser->userCode);
    // The code belongs to the account, so it stays the same from one login to the next.
    EXPECT_EQ(second.master->masterCode, first.master->masterCode);

    token_ = "bert.1";  // Another account doesn't see this player.
    EXPECT_TRUE(Read<nMasterData>(Post("game/master/login", token)).user.empty());
}

// The server stores the values that the device owns. It keeps its own values, such as gems and the weapon,
// and ignores boxes that don't exist.
TEST_F(GameServerTest, KeepsProgressOverARestart) {
    Login();
    nPlayData play = Play();
    nSaveData save;
    // Starts from the server's own values, so that the save differs only in what is set below.
    save.playUser = play.playUser;
    save.playUser->playerLv = 12;
    save.playUser->curStage = 108;
    save.playUser->skillPresets[0][0] = 3;
    save.playUser->weapon = 28;
    save.playUser->adRemove = true;
    // Ahead of the server's clock, which stands still at Start.
    save.playUser->lastTime = Start.AddMinutes(5);
    save.playCurrency = play.playCurrency;
    // Far beyond 64 bits. It has to pass through JSON and the database without being rounded.
    save.playCurrency->gold = BigInt::PowerOfTen(30);
    save.playCurrency->diaFree = 999'999;
    save.playBox = {{.sid = 3, .cnt = 2}, {.sid = 77, .cnt = 5}};
    EXPECT_EQ(Read<nSaveReturn>(Post("user/save", Json::Write(save))).mailCount, 1) << "the welcome letter";
    const auto stage =
        Read<nStageReturn>(Post("user/stage", R"({"curStage":109,"clearStage":109,"isClear":true})"));
    EXPECT_EQ(stage.playUser->clearStage, 109);
    // The time of the save remains, although the server's clock is five minutes behind it.
    EXPECT_EQ(stage.playUser->lastTime, Start.AddMinutes(5));

    server_.Stop();
    // Makes sure that the server has really ended, so the values below can't come from its memory.
    EXPECT_FALSE(Get("game/info").arrived);
    StartServer();
    play = Play();
    EXPECT_EQ(play.playUser->playerLv, 12);
    EXPECT_EQ(play.playUser->clearStage, 109);
    EXPECT_EQ(play.playUser->skillPresets[0][0], 3);
    EXPECT_EQ(play.playUser->weapon, 1);
    EXPECT_FALSE(play.playUser->adRemove);
    EXPECT_EQ(play.playCurrency->gold, BigInt::PowerOfTen(30));
    EXPECT_LT(play.playCurrency->diaFree, 999'999);
    ASSERT_EQ(play.playBox->size(), 1u);
    EXPECT_EQ(play.playBox->front().cnt, 2);
}

// A change that was answered isn't lost, however the process ends.
TEST_F(GameServerTest, SurvivesBeingKilled) {
    // The child takes over the port and the players, so they have to be free. Besides, a fork
    // copies only the calling thread, and a running server would lose its others.
    server_.Stop();
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) {
        GameServer server;
        std::string error;
        // The child is a copy of the test program. _exit ends it at once, without the exit
        // handlers of that program.
        if (server.Start(settings_, error) == 0) _exit(1);
        while (true) pause();
    }
    // Waits for the child's server for at least 30 seconds, 1500 times 20 ms, before the test goes
    // on regardless.
    for (int i = 0; i < 1500 && !Get("game/info").arrived; i++)
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    Login();
    EXPECT_TRUE(Post("user/stage", R"({"curStage":104,"clearStage":104,"isClear":true})").IsOk());
    // SIGKILL can't be caught, so the server gets no chance to write anything at its end.
    kill(child, SIGKILL);
    // Only when the child is gone are the port and the database free for the next server.
    waitpid(child, nullptr, 0);
    StartServer();
    EXPECT_EQ(Play().playUser->clearStage, 104);
}

TEST_F(GameServerTest, StagesGoOnPastTheirTable) {
    Login();
    // The table ends long before area 99, whose stages are 9901 to 9950.
    const std::string next = R"({"curStage":9901,"clearStage":9901,"isClear":true})";
    EXPECT_EQ(Read<nStageReturn>(Post("user/stage", next)).playUser->clearStage, 9901);
    // Area 99 has fifty stages like the others, so a 51st is refused even beyond the table.
    EXPECT_EQ(ErrorCodeOf(Post("user/stage", R"({"clearStage":9951})")), 40022);
    // Ends in 01 like the first stage of an area and still fits into an int, but stages have an
    // upper limit too.
    EXPECT_EQ(ErrorCodeOf(Post("user/stage", R"({"clearStage":2000000001})")), 40022);
}

TEST_F(GameServerTest, ReportsADamagedPlayerBeforeItReplacesHim) {
    // One document is cut off in the middle. The other is valid JSON but holds no player.
    for (const std::string document : {"{\"play\":{\"playUser\":", "{}"}) {
        Login();
        const std::string before = Play().playUser->userCode;
        // Changes every row, which is fine because there is only one player. The next login reads
        // the stored document and finds the damage.
        OpenDatabase().Run("UPDATE players SET document = ?", {document});
        // This login reports the damage and puts the document aside. Only the next one creates a
        // new player, so the client learns of the loss first.
        EXPECT_EQ(ErrorCodeOf(Post("game/login", R"({"server":1})")), 50002);
        EXPECT_EQ(OpenDatabase().Run("SELECT document FROM damaged_players").back().Text(0), document);
        Login();
        EXPECT_NE(Play().playUser->userCode, before);
    }
}

TEST_F(GameServerTest, TakesOverThePlayersOfEarlierVersions) {
    // Old files are imported when a server starts, so they have to be written while none is
    // running.
    server_.Stop();
    Player player;
    // The apostrophe in the name would end a string in SQL if the document were pasted into the
    // statement.
    player.play.playUser = cPlayData{.server = 1, .userCode = "OLD", .playerName = "O'Hara", .playerLv = 17};
    // Earlier versions named the file of the account "anna.b_" with the codes of "." and "_".
    const std::string file = settings_.dataFolder + "/anna_2eb_5f.1.json";
    Files::Write(file, Json::Write(FieldsOf<Player>(), &player, Json::Form::Saved));
    Files::Write(settings_.dataFolder + "/bert.1.json", "{\"play\":");
    StartServer();
    token_ = "anna.b_.1";
    Login();
    EXPECT_EQ(Play().playUser->playerLv, 17);
    EXPECT_TRUE(Post("game/removedata", "{}").IsOk());
    // If the old file were read again at this start, the deleted player would return.
    StartServer();
    EXPECT_EQ(ErrorCodeOf(Get("game/play")), 200) << "the file is imported only once";
    token_ = "bert.1";
    EXPECT_EQ(ErrorCodeOf(Post("game/login", R"({"server":1})")), 50002) << "his file is damaged";
}

TEST_F(GameServerTest, RepeatsItsAnswerInsteadOfTheChange) {
    Login();
    const int gems = Play().playCurrency->diaFree;
    const std::string coupon = R"({"code":"HELLOHERO"})";
    requestId_ = "first";
    const HttpAnswer answer = Post("coupon/use", coupon);
    ASSERT_TRUE(answer.IsOk());
    // The restart empties the server's memory, so the repeated answer has to come from the
    // database.
    StartServer();
    // Carried out again, the request would get code 103, as the one with a new id does below.
    EXPECT_EQ(Post("coupon/use", coupon).body, answer.body);
    EXPECT_EQ(Play().playCurrency->diaFree, gems + 500) << "the coupon's gems came once";
    requestId_ = "second";
    EXPECT_EQ(ErrorCodeOf(Post("coupon/use", coupon)), 103) << "another request can't use it again";

    // Forty requests with ids of their own, far more than the 16 answers that are kept.
    for (int i = 0; i < 40; i++) {
        requestId_ = std::to_string(i);
        Post("user/preset/save", Json::Write(nPreset(1, 1, 1, 1, 1)));
    }
    EXPECT_EQ(OpenDatabase().Run("SELECT count(*) FROM answers")[0].Number(0), 16)
        << "only the latest answers are kept";
    // This request still has the id "39" of the last save. It is carried out nevertheless, and its
    // own answer isn't left behind.
    EXPECT_TRUE(Post("game/removeaccount", "{}").IsOk());
    EXPECT_EQ(OpenDatabase().Run("SELECT count(*) FROM answers")[0].Number(0), 0);
}

TEST_F(GameServerTest, UndoesAChangeIfItsAnswerCantBeStored) {
    Login();
    const int gems = Play().playCurrency->diaFree;
    // Stands for a disk that is full at the worst moment: the coupon's change can still be
    // written, but its answer can't.
    OpenDatabase().Run("CREATE TRIGGER full BEFORE INSERT ON answers BEGIN SELECT RAISE(FAIL, 'full'); END");
    requestId_ = "first";
    const int errorsBefore = Log::ErrorCount();
    // All 30 requests fail, but they may add at most 20 errors to the log.
    for (int i = 0; i < 30; i++) EXPECT_EQ(ErrorCodeOf(Post("coupon/use", R"({"code":"HELLOHERO"})")), 50001);
    EXPECT_LE(Log::ErrorCount(), errorsBefore + 20) << "a full disk fills the log";
    // The gems and the record of the used coupon are undone together with the answer, so the same
    // request succeeds once the trigger is gone.
    EXPECT_EQ(Play().playCurrency->diaFree, gems);
    OpenDatabase().Run("DROP TRIGGER full");
    EXPECT_TRUE(Post("coupon/use", R"({"code":"HELLOHERO"})").IsOk());
}

TEST_F(GameServerTest, RefusesInvalidRequests) {
    Login();
    // Each bracket opens another level. A parser that calls itself for each of them would run out
    // of stack unless it limits the depth.
    const std::string deep(60'000, '[');
    struct Case {
        const char* path;
        std::string body;
        int code;
    };
    // The codes mean: 102 nothing to claim, 103 no such coupon, 201 an invalid number, 302 a forbidden name,
    // 404 no such path, 40000 a malformed request, and 40022 no such stage.
    const Case cases[] = {
        {"user/save", "", 40000},
        {"user/save", "no json", 40000},
        {"user/save", "{\"playUser\":" + deep, 40000},
        {"user/save", R"({"playUser":{"userCode":"SOMEBODY"}})", 200},
        {"user/stage", R"({"clearStage":199})", 40022},
        {"user/stage", R"({"clearStage":"101"})", 40000},
        {"attend/info", R"({"attendType":9})", 201},
        {"attend/get", R"({"attendType":2,"attendDay":5})", 102},
        {"user/preset/save", R"({"idx":-1})", 201},
        {"user/rename", R"({"id":"<b>x</b>"})", 302},
        {"user/rename", R"({"id":"x"})", 302},
        {"coupon/use", R"({"code":"nothing"})", 103},
        {"mail/readone", R"({"id":"77"})", 102},
        {"game/login", R"({"server":0})", 201},
        {"nobody/there", "{}", 404},
    };
    // The message shows only the start of a body, because one of them has 60,000 brackets.
    for (auto& [path, body, code] : cases)
        EXPECT_EQ(ErrorCodeOf(Post(path, body)), code) << path << ' ' << body.substr(0, 40);
    token_.clear();
    EXPECT_EQ(ErrorCodeOf(Get("game/play")), 40101);
    // Looks like a path to the file beside the downloads, but it is only the name of an account
    // that has no player.
    token_ = "../../secret.1";
    EXPECT_EQ(ErrorCodeOf(Get("game/play")), 200);
    for (std::string* header : {&token_, &device_, &requestId_}) {
        // Only one header is too long at a time, and the old value is put back afterwards. With
        // that value the request got code 200 above, so 40000 comes from the length.
        const std::string before = std::exchange(*header, std::string(200, 'x'));
        EXPECT_EQ(ErrorCodeOf(Get("game/play")), 40000) << "the header is too long";
        *header = before;
    }
}

TEST_F(GameServerTest, ServesContentAndNothingElse) {
    EXPECT_EQ(Send("marmot-live/Localization.xml").body, "<texts/>");
    EXPECT_EQ(Send("marmot-live/event/sale.png").body, "png");
    // The fixture hasn't written this file. The server itself lists the pictures in it.
    EXPECT_NE(Send("marmot-live/ImgList.txt").body.find("sale.png"), std::string::npos);
    // %2e is a dot and %2f a slash, so a path has to be checked after it is decoded. The last two
    // are an absolute path and a folder instead of a file.
    for (const char* path :
         {"marmot-live/nothing", "marmot-live/%2e%2e/secret", "marmot-live/event/%2e%2e%2f%2e%2e%2fsecret",
          "marmot-live//etc/passwd", "marmot-live/event"}) {
        const HttpAnswer answer = Send(path);
        EXPECT_EQ(answer.status, 404) << path;
        EXPECT_EQ(answer.body, "") << path;
    }
}

TEST_F(GameServerTest, CompressesDownloadsForClientsThatAcceptThat) {
    Login();
    // Spaces compress very well, so the packed size is clearly below a fifth. The server is
    // running and has to notice the new file.
    Files::Write(settings_.downloadsFolder + "/Localization.xml",
                 "<texts>" + std::string(100'000, ' ') + "</texts>");
    for (const std::string path : {"api/game/system", "marmot-live/Localization.xml"}) {
        const std::string plain = Send(path).body;
        // Asks for compression by hand. The client doesn't unpack the answer then, so its length
        // is the one that was sent.
        encoding_ = "deflate, gzip";
        const std::string packed = Send(path).body;
        encoding_.clear();
        EXPECT_GT(plain.size(), 100'000u);
        EXPECT_LT(packed.size(), plain.size() / 5);
        // The client accepts compressed answers from every host except 127.0.0.1, and unpacks them.
        host_ = "localhost";
        // EXPECT_EQ would print both texts if they differed, each with more than 100,000
        // characters.
        EXPECT_TRUE(Send(path).body == plain);
        host_ = "127.0.0.1";
    }
    // The old content has already been sent in packed form. It must not be used for the changed
    // file.
    Files::Write(settings_.downloadsFolder + "/Localization.xml", "<new/>");
    EXPECT_EQ(Send("marmot-live/Localization.xml").body, "<new/>");
}

// Everybody who reaches the server could use the paths for tests, so they are off by default.
TEST_F(GameServerTest, AnswersTestPathsOnlyIfTheSettingsAllowIt) {
    Login();
    // The game has no request "test/give". This simulated fault answers it if test paths are allowed.
    server_.SetFaults({.paths = {{.path = "test/give", .body = "given"}}});
    EXPECT_EQ(ErrorCodeOf(Post("test/give", "{}")), 404);
    EXPECT_EQ(ErrorCodeOf(Post("test/resetproperty", "{}")), 404);
    EXPECT_EQ(Send("faults", R"({"maintenance":true})", true).status, 404) << "clients can't set faults";
    EXPECT_TRUE(Get("game/play").IsOk());
    settings_.testPaths = true;
    // Settings are passed at the start, so the change needs a new one.
    StartServer();
    server_.SetFaults({.paths = {{.path = "test/give", .body = "given"}}});
    EXPECT_EQ(Post("test/give", "{}").body, "given");
}

TEST_F(GameServerTest, SimulatesFaults) {
    Login();
    // Puts a single fault on "game/play" and asks for that path. SetFaults replaces the earlier
    // faults, so the cases don't add up.
    const auto playWith = [&](PathFault fault) {
        ServerFaults faults;
        fault.path = "game/play";
        faults.paths = {fault};
        server_.SetFaults(faults);
        return Get("game/play");
    };
    EXPECT_EQ(ErrorCodeOf(playWith({.code = 50099})), 50099);
    EXPECT_EQ(playWith({.status = 503, .body = "busy"}).body, "busy");
    EXPECT_EQ(playWith({.empty = true}).body, "");
    // The connection ends without an answer, whereas the empty answer above does arrive.
    EXPECT_FALSE(playWith({.drop = true}).arrived);
    const HttpAnswer broken = playWith({.broken = true});
    // The status is fine and only the body is damaged, so a client has to check the body as well.
    EXPECT_TRUE(broken.IsOk());
    EXPECT_FALSE(Json::Read<nPlayData>(broken.body));
    EXPECT_FALSE(playWith({.drop = true, .times = 1}).arrived);
    EXPECT_TRUE(Get("game/play").IsOk()) << "the fault was for one request";

    server_.SetFaults({.maintenance = true});
    // "game/info" still answers during maintenance and announces it, while other requests are
    // refused.
    EXPECT_TRUE(Read<dGame>(Get("game/info")).isUpdate);
    EXPECT_EQ(ErrorCodeOf(Get("game/play")), 40313);
    // Asks for a version above the one that the client sends. The maintenance has ended, because
    // these faults replace the earlier ones.
    server_.SetFaults({.versionMin = ProtocolVersion + 1});
    EXPECT_EQ(ErrorCodeOf(Get("game/play")), 40312);
    server_.SetFaults({.expireTokens = true});
    EXPECT_EQ(ErrorCodeOf(Get("game/play")), 40102);
    token_ = "anna.2";  // The player has signed in again.
    // Only the old token has expired. The one with the new number works while the fault is still
    // set.
    EXPECT_TRUE(Get("game/play").IsOk());
}

TEST_F(GameServerTest, CountsLoadoutsFromOne) {
    Login();
    // There are six loadouts. Each names its sets of armor, skills, pets and awakening abilities, from 0.
    for (const int number : {1, 6})
        EXPECT_TRUE(Post("user/preset/save", Json::Write(nPreset(number, 1, number - 1, 3, 2))).IsOk())
            << number;
    for (const int number : {0, 7})
        EXPECT_EQ(ErrorCodeOf(Post("user/preset/save", Json::Write(nPreset(number, 1, 1, 1, 1)))), 201)
            << number;
    // Copied out of the answer, which is gone at the end of this line.
    const auto presets = *Play().playPreset;
    EXPECT_EQ(presets.front().useArmorPreset, 1);
    // Loadout 6 was saved with skill set 5. The refused saves had skill set 1, so they haven't
    // changed the last loadout.
    EXPECT_EQ(presets.back().useSkillPreset, 5);
}

// An expired letter that still counts would keep the red dot on the mailbox forever.
TEST_F(GameServerTest, DoesntCountExpiredLetters) {
    Login();
    EXPECT_EQ(Play().mailCount, 1);
    const std::string welcome = Read<nMailRefreshReturn>(Get("mail/info")).playMail->at(0).id;
    // The welcome letter has expired by then.
    Clock::Advance(31 * 86400);
    // Meanwhile the month's unclaimed rewards have come as letters.
    const auto letters = *Read<nMailRefreshReturn>(Get("mail/info")).playMail;
    EXPECT_EQ(std::ranges::count(letters, welcome, &dMail::id), 0);
    EXPECT_EQ(Play().mailCount, int(letters.size()));
    // An empty save changes nothing, but its answer has a count as well, which must agree with the
    // others.
    EXPECT_EQ(Read<nSaveReturn>(Post("user/save", Json::Write(nSaveData()))).mailCount, int(letters.size()));
}

TEST_F(GameServerTest, GivesEachGiftOnce) {
    Login();
    // Asks the server each time, so a comparison sees the stored value.
    const auto gems = [&] { return Play().playCurrency->diaFree; };
    int before = gems();
    // Type 2 is the attendance board with fourteen daily gifts.
    EXPECT_TRUE(Read<AttendInfoReturn>(Post("attend/info", R"({"attendType":2})")).attend);
    const auto claimed = Read<AttendInfoReturn>(Post("attend/get", R"({"attendType":2,"attendDay":1})"));
    EXPECT_EQ(claimed.playAttend->day, 1);
    EXPECT_GT(gems(), before);
    EXPECT_FALSE(Read<AttendInfoReturn>(Post("attend/info", R"({"attendType":2})")).attend);
    // The second gift isn't due until the next day.
    EXPECT_EQ(ErrorCodeOf(Post("attend/get", R"({"attendType":2,"attendDay":2})")), 102);

    // Fourteen days later the board starts over.
    for (int day = 2; day <= 14; day++) {
        // Each gift needs a new day, so the clock moves before the claim and not after it. The
        // doubled braces below are single ones in the request.
        Clock::Advance(86400);
        EXPECT_TRUE(Post("attend/get", fmt::format(R"({{"attendType":2,"attendDay":{}}})", day)).IsOk())
            << day;
    }
    Clock::Advance(86400);
    const auto again = Read<AttendInfoReturn>(Post("attend/info", R"({"attendType":2})"));
    EXPECT_TRUE(again.attend);
    // The board waits for its first gift again, and `clearCnt` counts the finished round.
    EXPECT_EQ(again.playAttend->day, 0);
    EXPECT_EQ(again.playAttend->clearCnt, 1);

    before = gems();
    const auto mails = Read<nMailRefreshReturn>(Get("mail/info"));
    // The welcome, and the rewards of the quest that each of the fourteen gifts has finished.
    ASSERT_EQ(mails.playMail->size(), 15u);
    const std::string id = Json::Write(nIdStr{mails.playMail->front().id});
    // The answer has the letters that remain: 15 without the one just read.
    EXPECT_EQ(Read<nMailGetReturn>(Post("mail/readone", id)).playMail->size(), 14u);
    EXPECT_GT(gems(), before);
    EXPECT_EQ(ErrorCodeOf(Post("mail/readone", id)), 102);

    // Spaces around a code and the case of its letters don't matter. The other spelling below is
    // therefore the same coupon, and it is used up.
    EXPECT_FALSE(Read<nGoodsGet>(Post("coupon/use", R"({"code":" HelloHero "})")).result.empty());
    EXPECT_EQ(ErrorCodeOf(Post("coupon/use", R"({"code":"HELLOHERO"})")), 103);
}

TEST_F(GameServerTest, ResetsDailyValuesEachDay) {
    Login();
    nPlayData play = Play();
    const int tickets = play.playDgGold->ticket;
    EXPECT_GT(tickets, 0);
    EXPECT_EQ(play.playQuestEventAttend->day, 1);
    // Holds only the daily record. Parts that a save leaves out stay as they are.
    nSaveData save{.playRecordDaily = cDailyRecord{.monsterKill = 50}};
    Post("user/save", Json::Write(save));
    EXPECT_EQ(Play().playRecordDaily->monsterKill, 50);
    Clock::Advance(86400);
    play = Play();
    EXPECT_EQ(play.playRecordDaily->monsterKill, 0);
    EXPECT_EQ(play.playDgGold->ticket, tickets) << "unused ones don't pile up";
    // The day of this event goes on counting while the daily values start over.
    EXPECT_EQ(play.playQuestEventAttend->day, 2);
}

TEST_F(GameServerTest, RenamesForAPriceAndKeepsNamesUnique) {
    Login();
    const int gems = Play().playCurrency->diaFree;
    // The forbidden word is in the middle of the name and in mixed case, and it is still found.
    EXPECT_EQ(ErrorCodeOf(Post("user/rename", R"({"id":"aDumbAss1"})")), 302);
    EXPECT_EQ(Read<nNameChangeReturn>(Post("user/rename", R"({"id":"Nemo"})")).playCurrency->diaFree, gems)
        << "the first change is free";
    // The name is free and allowed, so only the price can be the reason.
    EXPECT_EQ(ErrorCodeOf(Post("user/rename", R"({"id":"Dory"})")), 100)
        << "the second change costs more gems than she has";
    token_ = "bert.1";
    Login();
    // For this player it is the first change, which is free, so only the name that is already
    // taken stands in the way.
    EXPECT_EQ(ErrorCodeOf(Post("user/rename", R"({"id":"Nemo"})")), 301);
}

TEST_F(GameServerTest, DeletesPlayersForEver) {
    Login();
    const std::string before = Play().playUser->userCode;
    EXPECT_TRUE(Post("game/removedata", R"({"accessToken":"x"})").IsOk());
    EXPECT_EQ(ErrorCodeOf(Get("game/play")), 200);
    server_.Stop();
    // A player deleted only in memory would be back after this restart.
    StartServer();
    EXPECT_EQ(ErrorCodeOf(Get("game/play")), 200);
    Login();
    // The login has made a new player and hasn't brought back the deleted one.
    EXPECT_NE(Play().playUser->userCode, before);
}

TEST_F(GameServerTest, TellsWhyItCantStart) {
    GameServer other;
    std::string error;
    // The fixture's server still runs and holds its port and its players. Each copy of its
    // settings collides with one of the two.
    ServerSettings samePlayers = settings_, samePort = settings_;
    // Port 0 lets the system choose a free one, so only the shared data folder is left as a
    // reason.
    samePlayers.port = 0;
    EXPECT_EQ(other.Start(samePlayers, error), 0);
    EXPECT_NE(error.find("Another server"), std::string::npos) << error;
    samePort.dataFolder = (folder_ / "others").string();
    EXPECT_EQ(other.Start(samePort, error), 0);
    EXPECT_NE(error.find("Port"), std::string::npos) << error;
    // The port has to be taken before the database is created, so that a failed start leaves no
    // trace in the folder.
    EXPECT_FALSE(Files::Exists(samePort.dataFolder + "/game.db")) << "it has touched the players";
    ServerSettings lost = settings_;
    lost.contentFolder = "/nowhere";
    EXPECT_EQ(other.Start(lost, error), 0);
    // The port and the players are in use here too, but the error names the content, so that is
    // loaded first.
    EXPECT_NE(error.find("sysArea"), std::string::npos) << error;
    // Frees the port and the players, so that the file written next, which isn't a database, is
    // the only reason to fail.
    server_.Stop();
    Files::Write(settings_.dataFolder + "/game.db", std::string(4096, 'x'));
    EXPECT_EQ(other.Start(settings_, error), 0);
    EXPECT_NE(error.find("can't be opened"), std::string::npos) << error;
}

}  // namespace
