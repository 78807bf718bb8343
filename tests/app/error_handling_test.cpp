// What the game does, and tells the player, when answers get lost, the server is dead, the disk is full or
// files are damaged.

#include "core/global.h"
#include "core/localization_text.h"
#include "data/records/answers/player.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/base/files.h"
#include "engine/base/save_store.h"
#include "server/database.h"
#include "server/goods.h"
#include "session/net/request.h"
#include "session/net/server_client.h"
#include "session/save_service.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "tests/app/test_device.h"

namespace {

namespace fs = std::filesystem;
using DataHandler::Goods;
using DataHandler::PlayData;
using LocalizationText::GetText;

// Redeems a coupon for 500 gems, with a request as the game's screens send it.
class CouponRequest : public Component {
public:
    std::optional<bool> redeemed;  // Set when the request has ended.

    // While the answer is awaited `redeemed` stays empty, so the tests can tell three cases apart:
    // still waiting (nullopt), failed (false) and succeeded (true).
    Routine Redeem() {
        Request request;
        const nCoupon body{"HELLOHERO"};
        const auto answer = co_await request.Send(Api::UseCoupon, body);
        redeemed = answer.has_value();
    }
};

// Collects the steps that these tests share: reading the message on screen, sending a coupon
// request, earning gold, and taking the server or the disk away and giving it back.
class ErrorHandlingTest : public DeviceFixture {
protected:
    static std::string Message() { return Says("messagePopup/message"); }
    // Plays on until the message appears. Returns false if that takes longer than `seconds`.
    static bool MessageAppears(const char* key, double seconds = 30) {
        // Compares translated texts, so the key is looked up in the language that the game has at
        // that moment.
        return Until([key] { return Message() == GetText(key); }, seconds);
    }
    // Each call adds a new component, whose `redeemed` starts empty. The routine goes on while the
    // test runs the game, and the test reads the result through the reference.
    static CouponRequest& RedeemCoupon() {
        auto* coupon = World::SceneRoot()->AddChild("coupon")->Add<CouponRequest>();
        coupon->Redeem();
        return *coupon;
    }
    // Returns the player's gold afterwards.
    static BigInt EarnGold() {
        DataHandler::AddGold(1'000'000);
        return Goods->gold;
    }
    void BringServerBack() {
        std::string error;
        ASSERT_TRUE(client.StartServer(error)) << error;
    }
    // Reads the balance on the server's side, to compare with the one the game shows. The callback
    // overwrites `gems` for each player, so the result is only clear with a single player.
    BigInt GemsOnServer() {
        BigInt gems;
        client.Server().EditPlayers(
            [&gems](Player& player) { gems = HeldAmount(player, GoodsType::Currency, Currency::Gems); });
        return gems;
    }
    fs::path SaveFolder() const { return folder / "device/saves"; }
    // Replaces the folder of the save files by a file, so that nothing can be saved.
    void BlockDisk() {
        // The folder must exist before it can be renamed. It is kept under another name, so
        // FreeDisk can bring the earlier saves back.
        fs::create_directories(SaveFolder());
        fs::rename(SaveFolder(), folder / "kept");
        Files::Write(SaveFolder(), "");
    }
    // Undoes BlockDisk and needs it to have run. The file has to go first, as it occupies the
    // folder's name.
    void FreeDisk() {
        fs::remove(SaveFolder());
        fs::rename(folder / "kept", SaveFolder());
    }
};

TEST_F(ErrorHandlingTest, ALostAnswerIsRequestedTwiceMoreWithoutAMessage) {
    EnterNew();
    const int gems = DataHandler::GetGems();
    // Builds a fault that replaces the answer by another status and page, such as an HTML page
    // with status 502 or 200 in place of the expected data.
    const auto replacedBy = [](int status, const char* page) {
        return PathFault{.status = status, .body = page, .late = true};
    };
    // Each fault is copied, because `times` is changed below.
    for (PathFault fault : {PathFault{.drop = true},
                            {.broken = true},
                            {.empty = true},
                            replacedBy(200, "<html>"),
                            replacedBy(500, "<html>"),
                            replacedBy(502, ""),
                            replacedBy(503, "<html>"),
                            replacedBy(504, "<html>"),
                            replacedBy(520, "<html>"),
                            replacedBy(524, "<html>")}) {
        SCOPED_TRACE(fault.status);
        // Lets the player redeem the same coupon again.
        client.Server().EditPlayers([gems](Player& player) {
            player.coupons.clear();
            // Puts the balance back too, so each round expects the same gems + 500 and not a
            // growing sum.
            player.play.playCurrency->diaFree = gems;
        });
        // Spoils the first answer and that of the first repeat; the second repeat gets through.
        fault.times = 2;
        SetFault(fault);
        const CouponRequest& coupon = RedeemCoupon();
        Run(3);
        EXPECT_EQ(coupon.redeemed, true);
        EXPECT_EQ(DataHandler::GetGems(), gems + 500);
        // Game and server must agree on a gain of exactly 500, so the repeats may not be credited
        // again.
        EXPECT_EQ(GemsOnServer(), gems + 500);
        EXPECT_EQ(Message(), "");
    }
}

TEST_F(ErrorHandlingTest, ARequestWaitsForAServerThatStoppedBeforeItsAnswer) {
    EnterNew();
    const int gems = DataHandler::GetGems();
    SetFault({.drop = true});
    const CouponRequest& coupon = RedeemCoupon();
    // Lets the request reach the server before it stops. A server that is gone from the start is a
    // different case, in which the request fails at once.
    Run(0.2);
    client.Server().Stop();
    ASSERT_TRUE(MessageAppears("msg_answerlost"));
    ASSERT_TRUE(script.Do("tap messagePopup/yes"))
        << script.Error();  // The button can be tapped although the request covers the screen.
    Run(40);
    // Still undecided after 40 more seconds: the game can't know whether the server has carried
    // out the request, so it reports neither success nor failure.
    EXPECT_EQ(coupon.redeemed, std::nullopt);
    EXPECT_EQ(Message(), GetText("msg_answerlost"));

    // The limit of 11 seconds below leaves one second beyond a full interval between two repeats.
    BringServerBack();
    // By now the request is repeated every ten seconds.
    ASSERT_TRUE(Until([&] { return coupon.redeemed.has_value(); }, 11));
    EXPECT_EQ(coupon.redeemed, true);
    EXPECT_EQ(DataHandler::GetGems(), gems + 500);
    EXPECT_EQ(GemsOnServer(), gems + 500);
    // The message about the lost answer must go away by itself once the answer has arrived.
    EXPECT_NE(Message(), GetText("msg_answerlost"));
    EXPECT_FALSE(InputCover::IsOn());
}

TEST_F(ErrorHandlingTest, ARequestThatCantReachTheServerFailsAtOnce) {
    EnterNew();
    // The server stops before the request is sent, so the coupon can't have been redeemed and the
    // request may end with false instead of waiting.
    client.Server().Stop();
    const CouponRequest& coupon = RedeemCoupon();
    Run(0.2);
    EXPECT_EQ(coupon.redeemed, false);
    EXPECT_EQ(Message(), GetText("error_unstablenetwork"));
}

TEST_F(ErrorHandlingTest, AnAnswerThatStaysUnreadableEndsTheGame) {
    EnterNew();
    const int gems = DataHandler::GetGems();
    // The path limits the fault to the coupon's answers; other requests work as usual.
    SetFault({.path = "coupon/use", .broken = true});
    const CouponRequest& coupon = RedeemCoupon();
    Run(70);
    EXPECT_EQ(Message(), GetText("msg_answerlost")) << "a proxy may be in trouble for a minute";
    // Waits up to 30 seconds more, so the game must give up between about 70 and 100 seconds after
    // the request.
    ASSERT_TRUE(MessageAppears("msg_outofstep"));
    EXPECT_EQ(coupon.redeemed, std::nullopt);
    Tap("messagePopup/yes");
    EXPECT_TRUE(World::IsQuitting());
    EnterAgain();
    // The server had redeemed the coupon although its answer was unreadable. The gems show up when
    // the game loads the player anew.
    EXPECT_EQ(DataHandler::GetGems(), gems + 500);
}

TEST_F(ErrorHandlingTest, UnreadableAnswersDontCountWhileThePlayerIsAway) {
    EnterNew();
    SetFault({.path = "coupon/use", .broken = true});
    ServerClient::Instance().SetUnattended(true);
    const CouponRequest& coupon = RedeemCoupon();
    // Plays half an hour in steps of 0.05 seconds, far longer than the time after which the game
    // gives up with the player present.
    GameLoop::StepVirtual(1800, 0.05f);
    ServerClient::Instance().SetUnattended(false);
    Run(65);
    // After 65 seconds with the player back, the game still waits. Had the failures of the half
    // hour counted, it would have given up by now.
    EXPECT_EQ(Message(), GetText("msg_answerlost"));
    client.Server().SetFaults({});
    ASSERT_TRUE(Until([&] { return coupon.redeemed.has_value(); }));
    EXPECT_EQ(coupon.redeemed, true);
}

TEST_F(ErrorHandlingTest, OnlyUnreadableAnswersInARowEndTheGame) {
    EnterNew();
    const int gems = DataHandler::GetGems();
    // Eleven unreadable answers, one that is dropped and eleven more: 22 in all, but never more
    // than 11 in a row, one short of the limit.
    const PathFault broken{.path = "coupon/use", .broken = true, .times = 11};
    const PathFault dropped{.path = "coupon/use", .drop = true, .times = 1};
    // Twelve repeats in a row with unreadable answers would end the game.
    client.Server().SetFaults({.paths = {broken, dropped, broken}});
    const CouponRequest& coupon = RedeemCoupon();
    // At one repeat every ten seconds, the 23 spoiled answers take 230 seconds, which fits into
    // the limit of 240.
    ASSERT_TRUE(Until([&] { return coupon.redeemed.has_value(); }, 240));
    EXPECT_EQ(coupon.redeemed, true);
    EXPECT_EQ(DataHandler::GetGems(), gems + 500);
}

TEST_F(ErrorHandlingTest, AnOutdatedGameOffersToQuit) {
    EnterNew();
    // Demands a version one above the game's own, which makes the running game outdated.
    client.Server().SetFaults({.versionMin = Global::GameVersion + 1});
    // Any request would do here; its result doesn't matter, only the message that follows.
    RedeemCoupon();
    Run(1);
    EXPECT_EQ(Says("messagePopup/yes/label"), GetText("all_quit"))
        << "this device has no app store with a newer version";
    Tap("messagePopup/yes");
    EXPECT_TRUE(World::IsQuitting());
}

TEST_F(ErrorHandlingTest, TheHeartbeatNeverCoversTheScreenWhileNoAnswerArrives) {
    EnterNew();
    for (const bool dead : {true, false}) {
        SCOPED_TRACE(dead ? "the server is dead" : "answers get lost");
        const BigInt gold = EarnGold();
        // Each round causes the trouble in its own way: first there is no server to reach, then a
        // server whose answers never arrive.
        dead ? client.Server().Stop() : SetFault({.drop = true});
        // The heartbeat saves every five minutes.
        for (double end = Time::RealSeconds() + 330; Time::RealSeconds() < end;) {
            // Advances in small steps, so that even a cover shown for a moment is noticed. The 330
            // seconds include one save after 300 and half a minute for its failure.
            GameLoop::StepVirtual(0.1, 0.1f);
            ASSERT_FALSE(InputCover::IsOn());
        }
        EXPECT_EQ(Message(), GetText("error_unstablenetwork"));
        EnterAgain();
        // The gold was earned just before the trouble began, so it must survive although the
        // heartbeat couldn't deliver it.
        EXPECT_GE(Goods->gold, gold);
    }
}

TEST_F(ErrorHandlingTest, ASaveCoversTheScreenOnlyIfAnActionWaitsForIt) {
    EnterNew();
    SaveService::StartSave();
    EXPECT_FALSE(InputCover::IsOn());
    // Only now does something wait for the save that is already running, and the cover appears at
    // once.
    SaveService::RunAfterSave(AfterSave::Claim, [] {});
    EXPECT_TRUE(InputCover::IsOn());
    // One second is enough for the save to end, which must also lift the cover.
    Run(1);
    EXPECT_FALSE(InputCover::IsOn());
}

TEST_F(ErrorHandlingTest, ASecondWindowIsRefusedInThePlayersLanguage) {
    device->language = "ko";
    EnterNew();
    const std::string code = PlayData->userCode;
    std::string error;
    // Starts a second client with the same options while the first is still open.
    EXPECT_FALSE(GameClient().Start(options, error));
    // GetText follows the current language, so without this check the next comparison would also
    // pass if both texts were in another language.
    EXPECT_EQ(LocalizationText::GetLanguage(), "KO");
    EXPECT_EQ(error, GetText("msg_secondwindow"));
    EnterAgain();
    // The refused start must have left the first window's player as he was.
    EXPECT_EQ(PlayData->userCode, code);
}

TEST_F(ErrorHandlingTest, TheReplacementOfADamagedPlayerEntersOnlyAfterConfirmation) {
    EnterNew();
    const std::string code = PlayData->userCode;
    // The server has to be closed before its database is edited from outside.
    client.Close();
    // Keeps the first 100 characters of each document, so the player's row still exists but its
    // content is cut off.
    Database(options.playersFolder + "/game.db", false)
        .Run("UPDATE players SET document = substr(document, 1, 100)");
    Open();
    Tap("main/start");
    ASSERT_TRUE(Until([] { return Message().ends_with(GetText("error_damagedplayer")); }));

    Reopen();  // The server has set the damaged player aside, so this start creates a new one.
    Tap("main/start");
    // The message must name the code of the player who was replaced, so he can still be
    // identified.
    ASSERT_TRUE(Until([&] { return Message().find(code) != std::string::npos; }));
    // Nobody confirms for ten seconds, and the game has to stay outside all that time.
    Run(10);
    EXPECT_FALSE(InGame()) << "the game begins only when the player has confirmed the message";
    ASSERT_TRUE(script.Do("tap messagePopup/yes")) << script.Error();
    ASSERT_TRUE(Until(InGame));
    EXPECT_NE(PlayData->userCode, code);
}

TEST_F(ErrorHandlingTest, APlayerContinuesAfterTheServersDatabaseIsRestored) {
    // If the restored hero had cleared no stage, the game would take him for a new one and show a message.
    options.headStart = {.stage = 105};
    EnterNew();
    // Clears the head start so that the later starts don't ask for it again.
    options.headStart = {};
    const std::string code = PlayData->userCode;
    client.Close();
    // Without its folder the server knows no players, as if its data were lost. The renamed folder
    // serves as the backup.
    fs::rename(options.playersFolder, folder / "backup");
    Open();
    Tap("main/start");
    ASSERT_TRUE(Until([&] { return Message().find(code) != std::string::npos; }));
    ASSERT_TRUE(script.Do("tap messagePopup/yes")) << script.Error();
    ASSERT_TRUE(Until(InGame));

    client.Close();
    // The replacement's data must be removed first, because a folder can't be renamed onto one
    // that has content.
    fs::remove_all(options.playersFolder);
    fs::rename(folder / "backup", options.playersFolder);
    Open();
    Tap("main/start");
    // This time no message is confirmed: the game has to accept the restored player by itself.
    ASSERT_TRUE(Until(InGame)) << Message();
    EXPECT_EQ(PlayData->userCode, code);
}

TEST(Client, TheServersAddressIsNormalized) {
    for (const char* written : {"https://play.example.com", "HTTPS://Play.example.com//"}) {
        ClientOptions options;
        // The choices write into `options`, so it must outlive them.
        const auto choices = MakeProgramOptions(options);
        EXPECT_TRUE(std::ranges::find(choices, "--server", &ProgramOption::name)->set(written));
        // Both spellings give the same address: scheme and host become lower case and the slashes
        // at the end are dropped.
        EXPECT_EQ(options.server, "https://play.example.com");
    }
}

TEST_F(ErrorHandlingTest, ADamagedDatabaseIsReportedInThePlayersLanguageAndKept) {
    device->language = "ja";
    const std::string file = options.playersFolder + "/game.db", junk(8192, 'x');
    // No server has run yet, so the folder may not exist.
    fs::create_directories(options.playersFolder);
    Files::Write(file, junk);
    std::string error, content;
    EXPECT_FALSE(client.Start(options, error));
    // Checked before the text, because GetText would otherwise compare within whatever language is
    // set.
    EXPECT_EQ(LocalizationText::GetLanguage(), "JA");
    EXPECT_EQ(error, GetText("msg_savesdamaged"));
    Files::Read(file, content);
    // The damaged file must keep its bytes, so the failed start may neither repair it nor put a
    // new database in its place.
    EXPECT_EQ(content, junk);
}

TEST_F(ErrorHandlingTest, AnswersThatTheGameCantLiveWithAreRejected) {
    EnterNew();
    const BigInt gold = EarnGold();
    // These bodies are all well-formed JSON, so reading them succeeds; they must be refused for
    // what they lack.
    const std::pair<const char*, const char*> cases[] = {
        {"game/play", "{}"},
        {"game/play", R"({"mailCount":1})"},
        {"game/play", R"({"playUser":{"playerLv":1}})"},
        {"game/system", R"({"sysBox":[]})"},
        {"game/system",
         R"({"constData":{},"sysCharEnhanceGold":[]})"}};  // The hero's training would be lost.
    for (const auto& [path, body] : cases) {
        SCOPED_TRACE(body);
        // Starts afresh for each case and sets the fault before the tap, so that the answers
        // loaded on entering are the ones replaced.
        Reopen();
        SetFault({.path = path, .body = body});
        Tap("main/start");
        Run(5);
        // The failed request may have opened a message of its own first.
        EXPECT_TRUE(Message() == GetText("msg_loaddatarestart") ||
                    Says("messagePopup (1)/message") == GetText("msg_loaddatarestart"));
        EXPECT_FALSE(InGame());
    }
    EnterAgain();
    // Refusing an answer must not touch the saved progress, so the gold earned before the first
    // case is still there.
    EXPECT_GE(Goods->gold, gold);
}

TEST_F(ErrorHandlingTest, AFullDiskIsReportedOnceAndProgressIsSavedLater) {
    EnterNew();
    BlockDisk();
    const BigInt gold = EarnGold();
    // No save is requested here: earning gold alone must lead to the failed write and its message.
    ASSERT_TRUE(MessageAppears("msg_diskfull", 3));
    Tap("messagePopup/yes");
    EarnGold();
    // The second gain can't be written either, but the player has already been told, so no message
    // may return.
    Run(5);
    EXPECT_EQ(Message(), "");
    FreeDisk();
    // Gives the game time to notice by itself that the disk can be written again.
    Run(2);
    EXPECT_TRUE(Saves().CanWrite());
    EnterAgain();
    // `gold` was read before the second gain of 1,000,000. A strictly greater amount therefore
    // proves that progress made while the disk was full was saved as well.
    EXPECT_GT(Goods->gold, gold);
}

TEST_F(ErrorHandlingTest, NoAccountIsCreatedWhileItsKeyCantBeSaved) {
    // Blocks the disk before the game opens, so there is no moment at which a key could be stored.
    BlockDisk();
    Open();
    ASSERT_TRUE(MessageAppears("msg_diskfull", 3));
    for (const char* path : {"messagePopup/yes", "terms/acceptAll", "terms/confirm", "main/firstStart"})
        Tap(path);
    // The tap on the first start must bring the message back instead of creating an account.
    EXPECT_TRUE(MessageAppears("msg_diskfull", 3));
    int players = 0;
    // The callback changes nothing; it only counts the players that the server has.
    client.Server().EditPlayers([&players](Player&) { ++players; });
    EXPECT_EQ(players, 0);

    FreeDisk();
    // Continues in the same run without a restart. The terms don't come up again, as they were
    // accepted above.
    for (const char* path : {"messagePopup/yes", "main/firstStart", "serverChoice/confirm"}) Tap(path);
    EXPECT_TRUE(Until(InGame));
}

TEST_F(ErrorHandlingTest, ProgressIsKeptWhenTheDevicesIdChanges) {
    EnterNew();
    SaveService::StartSave();
    Run(1);
    // Earned after the save above, so the server's copy is older than the device's.
    const BigInt gold = EarnGold();
    client.Server().Stop();  // So only the device has this gold.
    client.Close();
    // The files written under the old id must still be readable under the new one.
    device->id = "another";
    EnterAgain();
    EXPECT_GE(Goods->gold, gold);
}

TEST_F(ErrorHandlingTest, TheAccountIsFoundWithoutItsFilesAndReportedLostIfTheServerDoesntKnowIt) {
    EnterNew();
    const std::string code = PlayData->userCode;
    for (const char* file : {"identity.save", "identity_copy.save"}) {
        client.Close();
        // Damages one of the two files per round, with the game closed so that it can't write over
        // the damage.
        Files::Write(SaveFolder() / file, "save 1 torn");
        EnterAgain();
        EXPECT_EQ(PlayData->userCode, code);
    }
    // Closes the game before it empties both files, so the caller only has to start it again.
    const auto loseBoth = [this] {
        client.Close();
        for (const char* file : {"identity.save", "identity_copy.save"})
            Files::Write(SaveFolder() / file, "");
    };
    loseBoth();
    EnterAgain();  // The local server has only this account, so it must be the player's.
    EXPECT_EQ(PlayData->userCode, code);

    client.Close();
    // Goes further than emptying two files: no save is left at all, and the game starts as on a
    // new device. It must still find the old account instead of creating one.
    fs::remove_all(SaveFolder());
    EnterNew();
    EXPECT_EQ(PlayData->userCode, code);

    loseBoth();
    // Now the server has no account to offer either, so the game must report the loss.
    fs::remove_all(options.playersFolder);
    Open();
    EXPECT_TRUE(MessageAppears("msg_accountlost", 5));
}

TEST_F(ErrorHandlingTest, TheGameRefusesToStartIfItCantOpenASaveFile) {
    fs::create_directories(SaveFolder() / "pd1.save");  // A folder in place of the player's save file.
    std::string error;
    // Calls Start directly, as the test needs the error text of a start that fails.
    EXPECT_FALSE(client.Start(options, error));
    EXPECT_EQ(error, GetText("msg_savesunreadable"));
}

}  // namespace
