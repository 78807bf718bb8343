/*
 * Exercises sending, reading and reporting chat messages, with several accounts taking turns on
 * one server. Tests advance the clock by hand to pass rate limits, days and the age at which
 * messages vanish. The first fixture names no folder for the database by default. The second one
 * does, so that its tests can read the tables with SQL or change them behind the server's back.
 */
#include "data/records/chat.h"
#include "data/records/answers/player.h"

#include <filesystem>

#include "data/records/currency.h"
#include "data/records/profile.h"
#include "server/database.h"
#include "tests/server/handler_fixture.h"

namespace {

using enum eErrorCode;

class ChatServerTest : public HandlerFixture {
protected:
    explicit ChatServerTest(const std::string& folder = {}) : HandlerFixture(folder) {
        // The word is loaded before the restart, so that the restarted server begins with it.
        bannedWords_.Load("<words><word>darn</word></words>");
        Restart();
    }

    // Signs in and lifts the account to the stage that opens the chat. Without that stage, sending
    // and reporting are refused.
    void Enter(const std::string& account) {
        SignIn(account);
        Give({.stage = Data().constData->chatOpenStage});
    }
    static nChatMessageRequest MessageRequest(std::string text) {
        return {.lang = eLanguage::Korean, .msg = std::move(text)};
    }
    // Sends a message after ten seconds, because the chat refuses frequent ones.
    nChatMessage Say(const std::string& text) {
        // Ten seconds also keep long loops below ten messages a minute, so Say stays within both
        // limits.
        Wait(10);
        return Ask(Api::SendChatMessage, MessageRequest(text)).messages->back();
    }
    // The number is the id of the last message that the reader knows. The answer has the later
    // ones, oldest first, and 0 asks for the history.
    std::vector<nChatMessage> Read(int since = 0) {
        return *Ask(Api::NewChatMessages.WithNumber(since)).messages;
    }
    static void Wait(double seconds) { Clock::Advance(seconds); }
};

TEST_F(ChatServerTest, OthersReadAMessageWithItsAuthorAsHeLookedThen) {
    Enter("anna");
    Give(GoodsType::Currency, Currency::Gems, 9000);
    Ask(Api::Rename, {"Anna"});
    const nChatMessage first = Say("Hello!");
    Ask(Api::Rename, {"Annika"});
    Edit([](Player& player) {
        player.play.playUser->playerIcon = 7;
        player.play.playUser->playerTitle = 3;
    });
    Say("It's me again");

    Enter("late");
    const std::vector<nChatMessage> read = Read();
    ASSERT_EQ(read.size(), 2u);
    const auto looks = [](const nChatMessage& message) {
        return std::tuple(message.msg, message.playerName, message.playerIcon, message.playerTitle);
    };
    // The first message keeps the name and icon of its sending, though both have changed since.
    // Its title is compared with the one in the answer to the sender.
    EXPECT_EQ(looks(read[0]), std::tuple("Hello!", "Anna", 1, first.playerTitle));
    EXPECT_EQ(looks(read[1]), std::tuple("It's me again", "Annika", 7, 3));
    EXPECT_EQ(read[1].lang, eLanguage::Korean);
    EXPECT_FALSE(read[1].userCode.empty());
    EXPECT_EQ(Read(first.id).size(), 1u);
    EXPECT_TRUE(Read(read[1].id).empty());
}

TEST_F(ChatServerTest, NobodyReadsWhatWasSaidLongAgo) {
    Enter("anna");
    Say("Hello!");
    // After six days the message is still there, and after eight it is gone, so the limit lies
    // between the two.
    Wait(6 * 24 * 60 * 60);
    EXPECT_EQ(Read().size(), 1u);
    Wait(2 * 24 * 60 * 60);
    EXPECT_TRUE(Read().empty());
}

TEST_F(ChatServerTest, MessagesAreTrimmedThenCensoredAndNeverTooLong) {
    const std::string fifty(50, 'x');
    Enter("anna");
    // Markup passes unchanged. In the third case a zero-width space, a line break and mixed case
    // hide the word, yet it is found, and the four stars show that the two extra characters are
    // gone.
    const struct {
        std::string sent, expected;
    } cases[] = {
        {"<size=99><color=red>big", "<size=99><color=red>big"},
        {" \n darn it \t", "**** it"},
        {"D\u200bA\nRN", "****"},
        {fifty, fifty},
    };
    for (const auto& [sent, expected] : cases) EXPECT_EQ(Say(sent).msg, expected);
    // A minute's pause makes sure that the refusals below are due to the messages and not to their
    // frequency.
    Wait(60);
    for (const std::string& refused : {std::string(), std::string("  \n"), fifty + "x"})
        EXPECT_EQ(Refusal(Api::SendChatMessage, MessageRequest(refused)), INVALID_DATA) << refused;
    EXPECT_EQ(Refusal(Api::SendChatMessage, {.lang = eLanguage{7}, .msg = "Hello"}), INVALID_DATA);
    // SignIn, unlike Enter, leaves the player below the chat's stage. The stage is checked for
    // reports too.
    SignIn("newcomer");
    EXPECT_EQ(Refusal(Api::SendChatMessage, MessageRequest("Hello")), NOT_MATCHED_STAGE);
    EXPECT_EQ(Refusal(Api::ReportMessage, {.id = 1, .reason = "SPAM"}), NOT_MATCHED_STAGE);
}

TEST_F(ChatServerTest, APlayerCanSendAMessageEveryTwoSecondsAndTenAMinute) {
    Enter("anna");
    Ask(Api::SendChatMessage, MessageRequest("one"));
    // 1.9 and 2.1 seconds lie on either side of the limit of two.
    Wait(1.9);
    EXPECT_EQ(Refusal(Api::SendChatMessage, MessageRequest("too soon")), CHAT_TOO_OFTEN);
    // The limits count for each player separately, so bert can write at once.
    Enter("bert");
    EXPECT_EQ(Refusal(Api::SendChatMessage, MessageRequest("I haven't said anything yet")), NONE);
    SignIn("anna");
    // With "one" these make ten accepted messages. The refused one doesn't count, or the tenth
    // would fail here.
    for (int n = 2; n <= 10; n++) {
        Wait(2.1);
        EXPECT_EQ(Refusal(Api::SendChatMessage, MessageRequest("more")), NONE) << n;
    }
    // Only about 23 seconds have passed since "one", so it is the limit per minute that refuses
    // the next message.
    Wait(2.1);
    EXPECT_EQ(Refusal(Api::SendChatMessage, MessageRequest("the eleventh")), CHAT_TOO_OFTEN);
    Wait(60);
    EXPECT_EQ(Refusal(Api::SendChatMessage, MessageRequest("a new minute")), NONE);
}

TEST_F(ChatServerTest, HistoryBringsTheNewestFiftyAndFiveHundredAreKept) {
    Enter("bert");
    const int first = Say("first").id;
    Enter("anna");
    // Together with "first" these are 500 messages. They take less than an hour and a half, so age
    // removes none of them.
    for (int n = 0; n < 499; n++) Say(std::to_string(n));
    const nChatReport early{.id = first, .reason = "ETC"};
    EXPECT_EQ(Refusal(Api::ReportMessage, early), NONE) << "it is the oldest of 500";
    const int last = Say("last").id;
    EXPECT_EQ(Refusal(Api::ReportMessage, early), EMPTY_DATA) << "it is gone";
    const std::vector<nChatMessage> read = Read();
    ASSERT_EQ(read.size(), 50u);
    // The fifty newest are "last" and the 49 numbers from 450 to 498.
    EXPECT_EQ(read.front().msg, "450");
    EXPECT_EQ(read.back().msg, "last");
    // Ids are consecutive, so three messages follow the id last - 3.
    EXPECT_EQ(Read(last - 3).size(), 3u);
}

// Keeps the database in a folder, where tests can read it.
class ChatArchiveTest : public ChatServerTest {
protected:
    // Folder is static, so it can be called before the base class is constructed.
    ChatArchiveTest() : ChatServerTest(Folder()) {}
    // Removes the folder after each test, so the next one begins with an empty database at the
    // same path.
    ~ChatArchiveTest() override { std::filesystem::remove_all(Folder()); }
    static std::string Folder() {
        static const std::string folder = testing::TempDir() + "chat_archive";
        return folder;
    }
    // Opens a connection of its own for each statement, so it sees what the server has committed
    // and can change it without the server's rules.
    static std::vector<Database::Row> Query(std::string_view statement) {
        return Database(Folder() + "/game.db", false).Run(statement);
    }
};

TEST_F(ChatArchiveTest, ReportsOutliveTheirMessageItsAuthorAndTheServer) {
    Enter("rascal");
    const nChatMessage rude = Say("You smell");
    Enter("anna");
    const nChatMessage ownMessage = Say("Not nice");
    const nChatReport report{.id = rude.id, .reason = "CONFLICT", .msg = " again\n "};
    Ask(Api::ReportMessage, report);
    Ask(Api::ReportMessage, report);  // A repeated report changes nothing.
    // In order: the player's own message, an unknown reason, a note of 101 characters, and a
    // message that doesn't exist.
    const std::pair<nChatReport, eErrorCode> refused[] = {
        {{.id = ownMessage.id, .reason = "SPAM"}, INVALID_DATA},
        {{.id = rude.id, .reason = "BORING"}, INVALID_DATA},
        {{.id = rude.id, .reason = "ETC", .msg = std::string(101, 'x')}, INVALID_DATA},
        {{.id = 999, .reason = "ETC"}, EMPTY_DATA},
    };
    for (const auto& [invalid, code] : refused) EXPECT_EQ(Refusal(Api::ReportMessage, invalid), code);
    SignIn("rascal");
    // The author goes first and the server restarts next, so the report must hold its own copy of
    // the author's code and the text.
    Ask(Api::RemovePlayer, {.server = 1});
    Restart();
    const auto stored = Query("SELECT author, text, reason, note FROM chat_reports");
    // A single row also proves that neither the repeated report nor the refused ones were stored.
    ASSERT_EQ(stored.size(), 1u);
    EXPECT_EQ(stored[0].Text(0), rude.userCode);
    EXPECT_EQ(stored[0].Text(1) + "/" + stored[0].Text(2) + "/" + stored[0].Text(3),
              "You smell/CONFLICT/again");
}

TEST_F(ChatArchiveTest, APlayerCanSendTwentyReportsADay) {
    Enter("rascal");
    std::vector<int> sent;
    // Each report needs a message of its own, because repeating one changes nothing. The 21st
    // message is for the report beyond the limit.
    for (int n = 0; n < 21; n++) sent.push_back(Say("blah").id);
    Enter("anna");
    for (int n = 0; n < 20; n++) Ask(Api::ReportMessage, {.id = sent[n], .reason = "SPAM"});
    EXPECT_EQ(Refusal(Api::ReportMessage, {.id = sent.back(), .reason = "SPAM"}), CHAT_TOO_OFTEN);
    Wait(24 * 60 * 60);
    EXPECT_EQ(Refusal(Api::ReportMessage, {.id = sent.back(), .reason = "SPAM"}), NONE);
}

TEST_F(ChatArchiveTest, ReadingMessagesLoadsAndSavesNoPlayer) {
    Enter("anna");
    Say("Hello");
    // A request that loaded the player would fail on this text, and one that saved him would
    // overwrite it.
    Query("UPDATE players SET document = 'unreadable'");
    EXPECT_EQ(Read().back().msg, "Hello");
    EXPECT_EQ(Query("SELECT document FROM players")[0].Text(0), "unreadable");
}

TEST_F(ChatArchiveTest, MessagesCountForAMembersGuildQuestUntilTheNextDay) {
    Enter("anna");
    Say("Hello");
    EXPECT_EQ(Stored().play.playRecordDaily->guildChatUse, 0) << "without a guild";
    // The guild and its member are written directly into the tables. The second statement refers
    // to the guild as 1, so this must be the first guild.
    Query(R"(INSERT INTO guilds (server, name, lower_name, notice, icon, color, join_type)
             VALUES (1, 'Owls', 'owls', '', 1, 1, 0))");
    Query(
        "INSERT INTO guild_members (player, guild, role, joined_at) SELECT player, 1, 2, 0 FROM "
        "player_cards");
    Say("Hello, owls");
    Say("Anybody here?");
    // The count is two and not three, because the message sent before joining isn't added later.
    EXPECT_EQ(Stored().play.playRecordDaily->guildChatUse, 2);
    Wait(24 * 60 * 60);
    EXPECT_EQ(Stored().play.playRecordDaily->guildChatUse, 0);
}

}  // namespace
