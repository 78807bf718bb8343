/*
 * Plays the world chat through its screen against a local server, with other players who send
 * their requests directly. A friend's message goes to the server, the client fetches it into
 * WorldChat, and the list then builds its rows from there. The tests therefore first wait until
 * Log() shows a text and then run the game for a moment before they read or tap widgets. Game time
 * and the server's clock matter throughout, because sending is limited by pauses and the chat
 * fetches at intervals. The last test takes the server and the network away.
 */
#include "data/records/chat.h"
#include "core/localization_text.h"
#include "data/records/api.h"
#include "server/database.h"
#include "social/chat/world_chat.h"
#include "store/families/guild.h"
#include "store/families/notices.h"
#include "store/families/player.h"
#include "tests/app/player_fixture.h"
#include "tests/app/test_device.h"
#include "tests/social/friend.h"
#include "ui/kit/widgets/recycling_view.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

class ChatFriend : public Friend {
public:
    using Friend::Friend;
    // Sends a message after the pause that the server demands between two messages.
    void Say(const std::string& text, eLanguage language = eLanguage::English) {
        // Moving the clock replaces real waiting, so friends can speak in quick succession.
        // Without it the second of two calls would be refused as too fast.
        Clock::Advance(2.1);
        Ask(Api::SendChatMessage, {.lang = language, .msg = text});
    }
    // Asks the server itself, not the client's store, so it shows what other players receive. At
    // least one message must have been sent before, because back() needs an element.
    std::string Newest() { return Ask(Api::NewChatMessages).messages->back().msg; }
};

class ChatTest : public PlayerFixture {
protected:
    void SetUp() override {
        PlayerFixture::SetUp();
        // The player enters before mossy is created, so mossy's login and messages meet a running
        // game.
        EnterAs({.stage = 214});
        mossy.emplace("mossy");
    }
    // Returns the texts of all messages, the oldest first.
    static std::vector<std::string> Log() {
        std::vector<std::string> log;
        for (const nChatMessage& message : WorldChat::Current()->Messages()) log.push_back(message.msg);
        return log;
    }
    // Looks at the store and not at the widgets, so a row may still be missing when this returns
    // true. An empty log counts as "not yet", which keeps back() from being called on it.
    static bool LastMessageBecomes(const std::string& text, double seconds) {
        return Until([&text] { return !Log().empty() && Log().back() == text; }, seconds);
    }
    // Rows count from 0 in the order of Log(), so Row(0, "message") reads
    // "messages/list/content/cell0/message", the oldest text.
    static std::string Row(int n, const std::string& part) {
        return Says("messages/list/content/cell" + std::to_string(n) + "/" + part);
    }
    static bool ToastAppears(const char* key) {
        return Until([key] { return Toast() == GetText(key); }, 2);
    }

    // Optional because the constructor of a friend already sends requests, which has to wait until
    // SetUp.
    std::optional<ChatFriend> mossy;
};

TEST_F(ChatTest, InTheOpenChatPlayersReadEachOtherWithinTwoSeconds) {
    OpenScreen("Chat");
    // The tag and the placeholder must come through as plain characters. Only the seven letters of
    // the last word turn into seven asterisks.
    mossy->Say("<size=99>You {0} BASTARD");
    ASSERT_TRUE(LastMessageBecomes("<size=99>You {0} *******", 2));
    Run(0.1);
    EXPECT_EQ(Row(0, "message"), "<size=99>You {0} *******");
    EXPECT_FALSE(InputCover::IsOn());

    // Without the full-width "１ｂ" the word shrinks to "astard", which the word filter then lets
    // pass.
    Do("type messages/field \"Come, １ｂastard and join!\"");
    Run(0.1);
    EXPECT_EQ(Says("messages/field/label"), "Come, astard and join!")
        << "full-width letters and digits are left out";
    // Typing appends to what the field holds, so the text sent is "Come, astard and join!
    // Bastard", and its last word comes back masked.
    Do("type messages/field \" Bastard\"");
    Tap("messages/send");
    ASSERT_TRUE(LastMessageBecomes("Come, astard and join! *******", 1));
    // The sender's own list could be masked by the client alone. Asking as mossy proves that
    // others get the masked text as well.
    EXPECT_EQ(mossy->Newest(), "Come, astard and join! *******");
    EXPECT_EQ(Says("messages/field/label"), "");

    Do("back");
    Run(0.5);
    mossy->Say("Bye!");
    ASSERT_TRUE(LastMessageBecomes("Bye!", 10.5));  // The closed chat asks the server every ten seconds.
    Run(0.1);
    EXPECT_TRUE(Says("chat/line/text").ends_with(": Bye!")) << Says("chat/line/text");
    Tap("openChat");
    EXPECT_TRUE(Until([] { return Screens::IsOpen("Chat"); }, 1));
}

TEST_F(ChatTest, MessagesOfTheMakersCantBeBlocked) {
    // The message is put straight into the store, without the server. It has an id and a text but
    // no sender, and the chat line shows it as coming from "GM".
    WorldChat::Current()->AddNews({{{{.id = 1, .msg = "Happy Hour at noon!"}}}});
    Run(0.1);
    EXPECT_EQ(Says("chat/line/text"), "GM: Happy Hour at noon!");
    OpenScreen("Chat");
    EXPECT_EQ(Row(0, "message"), "Happy Hour at noon!");
    Tap("messages/list/content/cell0");
    EXPECT_FALSE(Seen("cell0/actions"));
}

TEST_F(ChatTest, ATooFastMessageStaysInTheField) {
    OpenScreen("Chat");
    // The line break at the end of the typed text sends it, as the Return key would.
    Do("type messages/field \"First\\n\"");
    ASSERT_TRUE(LastMessageBecomes("First", 1));
    Do("type messages/field \"Second\\n\"");
    EXPECT_TRUE(ToastAppears("chat_toofast"));
    EXPECT_EQ(Says("messages/field/label"), "Second");
    // Lets the server's pause pass. The text is still in the field, so a tap on the button is
    // enough to send it.
    Run(2);
    Tap("messages/send");
    EXPECT_TRUE(LastMessageBecomes("Second", 1));
}

TEST_F(ChatTest, AnswersThatGetLostAreAskedForAgain) {
    // The server handles the request, but its first two answers are dropped and the third gets
    // through. The client must repeat itself without causing the action twice.
    const auto loseAnswers = [this](const char* path) { SetFault({.path = path, .drop = true, .times = 2}); };
    mossy->Say("You smell");
    OpenScreen("Chat");
    loseAnswers("chat/say");
    Do("type messages/field \"Really?\\n\"");
    // The field keeps its text until an answer arrives, so an empty field shows that the third
    // attempt has succeeded.
    ASSERT_TRUE(Until([] { return Says("messages/field/label").empty(); }, 5));
    EXPECT_EQ(Log(), (std::vector<std::string>{"You smell", "Really?"}))
        << "the repeated request adds no second message";

    loseAnswers("chat/report");
    Tap("messages/list/content/cell0");
    Tap("messages/list/content/cell0/actions/report");
    Tap("Chat/report/send");
    EXPECT_TRUE(Until([] { return Toast() == GetText("chat_report_success"); }, 5));
    EXPECT_FALSE(Seen("messagePopup"));
}

TEST_F(ChatTest, BlocksAndReportsOutliveARestart) {
    ChatFriend rascal("rascal");
    mossy->Say("Hello");
    rascal.Say("You smell");
    mossy->Say("Do you?");
    OpenScreen("Chat");
    ASSERT_TRUE(LastMessageBecomes("Do you?", 2));
    Run(0.1);
    // The log is "Hello", "You smell", "Do you?", so cell1 holds the rascal's message.
    Tap("messages/list/content/cell1");
    Tap("messages/list/content/cell1/actions/report");
    Tap("Chat/report/reasons/reason3");
    EXPECT_TRUE(Heard("BtnPress"));
    Do("type Chat/report/note \"Twice already\"");
    Tap("Chat/report/send");
    EXPECT_TRUE(ToastAppears("chat_report_success"));
    Tap("messages/list/content/cell1/actions/block");
    Tap("questionPopup/yes");
    const std::vector<std::string> withoutRascal = {"Hello", "Do you?"};
    EXPECT_EQ(Log(), withoutRascal) << "the blocked player's earlier messages disappear, too";

    ComeBack();
    rascal.Say("Anybody?");
    // Sent after the rascal's message on purpose: once this one is in the log, the earlier one
    // must have been fetched too, and its absence proves the block and not a delay.
    mossy->Say("Quiet here");
    const std::vector<std::string> history = {"Hello", "Do you?", "Quiet here"};
    EXPECT_TRUE(Until([&history] { return Log() == history; }, 11));
    // Reads the server's own table, because the client's toast doesn't tell which reason and note
    // were stored. The third reason is kept as "CONFLICT".
    const auto reports = Database((folder / "players/game.db").string(), false)
                             .Run("SELECT text, reason, note FROM chat_reports");
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].Text(0) + "/" + reports[0].Text(1) + "/" + reports[0].Text(2),
              "You smell/CONFLICT/Twice already");

    OpenScreen("Chat");
    Tap("tabBlocked");
    Tap("blocked/list/content/cell0/unblock");
    EXPECT_TRUE(Seen("blocked/empty"));
    // Loading replaces the list in memory with the saved one. If unblocking had changed only the
    // memory, the rascal would be back now.
    WorldChat::Current()->filter.Load();
    EXPECT_TRUE(WorldChat::Current()->filter.BlockedPlayers().empty()) << "the device has saved the change";
    Do("back");
    Run(0.2);
    // Blocking hides messages without discarding them. They return to their old places, even
    // "Anybody?", which arrived during the block.
    EXPECT_EQ(Log(), (std::vector<std::string>{"Hello", "You smell", "Do you?", "Anybody?", "Quiet here"}));
    EXPECT_TRUE(Seen("messages/list"));
}

// The message vanishes between opening the form and sending it, so the client learns of it only
// from the answer to the report.
TEST_F(ChatTest, TheReportFormClosesIfTheMessageWasDeleted) {
    mossy->Say("You smell");
    OpenScreen("Chat");
    ASSERT_TRUE(LastMessageBecomes("You smell", 2));
    Run(0.1);
    Tap("messages/list/content/cell0");
    Tap("messages/list/content/cell0/actions/report");
    mossy->Ask(Api::RemovePlayer, {.server = 1});  // Deletes his messages, too.
    Tap("Chat/report/send");
    EXPECT_TRUE(ToastAppears("chat_report_gone"));
    EXPECT_FALSE(Seen("Chat/report"));
}

TEST_F(ChatTest, FiftyPlayersCanBeBlocked) {
    // Fills the list to its limit directly, with distinct codes from "code0" to "code49" and wide
    // names for the view check at the end. Mossy would be the 51st.
    for (int n = 0; n < 50; ++n)
        WorldChat::Current()->filter.Block({"code" + std::to_string(n), "WWWWWWWWWW"});
    mossy->Say("One more");
    OpenScreen("Chat");
    ASSERT_TRUE(LastMessageBecomes("One more", 2));
    Run(0.1);
    Tap("messages/list/content/cell0");
    Tap("messages/list/content/cell0/actions/block");
    Tap("questionPopup/yes");
    EXPECT_EQ(Says("messagePopup/message"), "You can block up to 50 players.");
    // The refused block must not hide the message either.
    EXPECT_EQ(Log().back(), "One more");
    Tap("messagePopup/yes");
    Tap("tabBlocked");
    ExpectViewFits("chat_all_blocked");
}

TEST_F(ChatTest, AMessageCountsForTheGuildsQuest) {
    OpenScreen("Chat");
    Do("type messages/field \"Alone\\n\"");
    ASSERT_TRUE(LastMessageBecomes("Alone", 1));
    EXPECT_EQ(GetGuildRecord(eCondition::GuildChat), 0);
    // Membership is set in the client alone, which suffices for the count. The message sent before
    // it must stay uncounted, hence 0 first and 1 afterwards.
    guild.membership->guildId = 1;
    Run(2);
    Do("type messages/field \"Together\\n\"");
    ASSERT_TRUE(LastMessageBecomes("Together", 1));
    EXPECT_EQ(GetGuildRecord(eCondition::GuildChat), 1);
}

TEST_F(ChatTest, NoticesTakeTurnsAndATapOnALinkIsLogged) {
    // Two notices of the test's own make the order predictable. After the opening, the text
    // changes at about 4.5 seconds (four to read, half to fade out) and then every five, so the
    // checks at 4.6 and 9.7 seconds fall just behind a change.
    LoadChatNoticeTable({{.contentEN = "Be kind"}, {.contentEN = "Be brief"}});
    mossy->Say("https://example.com is a page");
    OpenScreen("Chat");
    EXPECT_EQ(Says("messages/notice/text"), "Be kind");
    // A notice can be read for four seconds. Fading it out and in takes half a second each.
    Run(4.6);
    EXPECT_EQ(Says("messages/notice/text"), "Be brief");
    Run(5.1);
    EXPECT_EQ(Says("messages/notice/text"), "Be kind");
    Do("back");
    Run(0.5);
    OpenScreen("Chat");
    EXPECT_EQ(Says("messages/notice/text"), "Be brief") << "each opening shows the next notice";
    // The new day makes the client load the server's table, which replaces the two notices from
    // above.
    GameListener::NotifyAll(&GameListener::NewDay);
    Run(0.5);
    EXPECT_TRUE(Says("messages/notice/text").starts_with("Be kind to each other"))
        << "the server's notices are loaded again";

    const auto log = [] { return World::Find("effects/log")->Get<Label>()->Text(); };
    const Rect text = World::Find("messages/list/content/cell0/message")->WorldRect();
    // The first tap is beside the link, the second one on it.
    for (const float x : {text.x + 300, text.x + 30}) {
        // Checked before each tap, so in the second round it proves that the tap beside the link
        // has logged nothing.
        EXPECT_EQ(log().find("Click"), std::string::npos);
        Input::PressTouch({x, text.y + text.height / 2});
        Run(0.05);
        Input::ReleaseTouch();
        Run(0.05);
    }
    EXPECT_NE(log().find("Click https://example.com"), std::string::npos) << log();
}

TEST_F(ChatTest, MessagesShowUntilTheirLanguageIsSwitchedOff) {
    mossy->Say("안녕하세요", eLanguage::Korean);
    OpenScreen("Chat");
    ASSERT_TRUE(LastMessageBecomes("안녕하세요", 2));
    Tap("tabLanguages");
    Tap("switches/korean");
    EXPECT_TRUE(Log().empty());
    Do("back");
    Run(0.2);
    // The empty list must tell the player where to look, so its text has to contain the name of
    // the language setting.
    const std::string shown = Says("messages/empty");
    EXPECT_NE(shown.find(GetText("set_text_lang")), std::string::npos) << shown;
    ExpectViewFits("chat_hidden");
    mossy->Say("Hello");
    ASSERT_TRUE(LastMessageBecomes("Hello", 2));
    Tap("tabLanguages");
    ASSERT_TRUE(script.Do("tap switches/english"));
    EXPECT_EQ(Log(), std::vector<std::string>{"Hello"}) << "one's own language stays on";
}

TEST_F(ChatTest, NewMessagesDontScrollAwayFromEarlierOnes) {
    // With the 2.1 seconds from Say, messages are 7.1 seconds apart, so at most nine fall within a
    // minute.
    for (int n = 0; n < 12; ++n) {
        mossy->Say("Message " + std::to_string(n));
        Clock::Advance(5);  // The server accepts only ten messages a minute.
    }
    OpenScreen("Chat");
    ASSERT_TRUE(LastMessageBecomes("Message 11", 2));
    Run(0.1);
    EXPECT_TRUE(Seen("messages/list/content/cell11"));
    Do("drag messages/list/content/cell8 0 -400");
    Run(1);
    EXPECT_FALSE(Seen("messages/list/content/cell11"));
    auto* list = World::Find("messages/list")->Get<RecyclingView>();
    // The place in the list is compared exactly from here on: neither a new message nor closing
    // and opening the screen may move it.
    const float before = list->Offset();
    mossy->Say("News");
    ASSERT_TRUE(LastMessageBecomes("News", 2));
    Run(0.1);
    EXPECT_EQ(list->Offset(), before);
    Do("back");
    Run(0.5);
    mossy->Say("More news");
    ASSERT_TRUE(LastMessageBecomes("More news", 10.5));
    OpenScreen("Chat");
    EXPECT_EQ(list->Offset(), before) << "the chat keeps its place while it is closed";
    Do("type messages/field \"Mine\\n\"");
    ASSERT_TRUE(LastMessageBecomes("Mine", 2));
    Run(0.1);
    // Twelve messages, "News", "More news" and "Mine" make fifteen, so the last row is cell14.
    EXPECT_TRUE(Seen("messages/list/content/cell14")) << "the list scrolls to the player's own message";

    // The player selects a message. Then a hundred new ones displace all others.
    Tap("messages/list/content/cell13");
    nChatNews flood;
    flood.messages.emplace(100, WorldChat::Current()->Messages().back());
    // The copies need ids of their own, higher than the last known one. If that is 15, they get 16
    // to 115.
    for (int n = 0; n < 100; ++n) flood.messages->at(size_t(n)).id += n + 1;
    WorldChat::Current()->AddNews(flood);
    Run(0.1);
    // The list follows new messages only from its end, so it is put there first. A selection that
    // still counted would hold it back.
    list->SetOffset(list->MaxOffset());
    flood.messages->resize(1);
    // The front copy had the lowest id of the flood. Adding 100 puts it right behind the highest,
    // 116 in the example, so it counts as new.
    flood.messages->front().id += 100;
    WorldChat::Current()->AddNews(flood);
    Run(0.1);
    EXPECT_EQ(list->Offset(), list->MaxOffset())
        << "the list scrolls to new messages again, because the selected one is gone";
}

TEST_F(ChatTest, ItsViewsFitWithTheLongestMessagesAndTheKeyboardUp) {
    Clock::Advance(10);
    mossy->Say(
        "長いメッセージは五十文字までで、一行には入りきらないので二行になります。読めますか？はい、読めます"
        "！");
    Clock::Advance(10);
    mossy->Say("WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW");
    OpenScreen("Chat");
    ASSERT_TRUE(Until([] { return Log().size() == 2; }, 2));
    Run(0.1);
    ExpectViewFits("chat");
    Tap("messages/list/content/cell0");
    ExpectViewFits("chat_chosen");
    Tap("messages/list/content/cell0/actions/report");
    ExpectViewFits("chat_report");
    Do("type Chat/report/note Again and again");
    Do("keyboard 380");
    ExpectViewFits("chat_report_keyboard");
    Do("keyboard 0");
    Do("key return");
    Tap("Chat/report/cancel");
    Do("type messages/field Hello");
    Do("keyboard 380");
    Run(0.2);
    // Heights count from the bottom of the screen, so a field at 380 or more stands clear of a
    // keyboard 380 high.
    EXPECT_GE(World::Find("messages/field")->WorldRect().y, 380);
    ExpectViewFits("chat_keyboard");
    Do("keyboard 0");
    Tap("tabBlocked");
    ExpectViewFits("chat_blocked");
    Tap("tabLanguages");
    ExpectViewFits("chat_languages");
}

TEST_F(ChatTest, NoMessagesAreFetchedWhileTheGameSleepsOrIsPaused) {
    Screens::Open("Sleep");
    Run(1);
    // The revision changes when messages arrive. The closed chat normally asks every ten seconds,
    // so two minutes without a change mean that a dozen requests were left out.
    const int before = WorldChat::Current()->Revision();
    mossy->Say("Good night");
    Run(120);
    EXPECT_EQ(WorldChat::Current()->Revision(), before);
    Screens::ForceClose("Sleep");
    EXPECT_TRUE(LastMessageBecomes("Good night", 1));

    World::SetPaused(true);
    mossy->Say("Are you there?");
    Run(30);
    EXPECT_NE(Log().back(), "Are you there?");
    World::SetPaused(false);
    EXPECT_TRUE(LastMessageBecomes("Are you there?", 1));
}

class OfflineChatTest : public DeviceFixture {};

TEST_F(OfflineChatTest, WithoutServerOrNetworkNoPopupShowsAndTheTextIsKept) {
    options.headStart = {.stage = 214};
    EnterNew();
    Views::CloseAll();
    Run(1);
    // Returns whether the game runs on, and neither a popup nor the input cover appears.
    const auto undisturbed = [](double seconds) {
        // Two things are measured: that nothing covers the game, and that its time passes. For 90
        // seconds, game time must advance by more than 81, which a frozen game would miss.
        const double began = Time::GameSeconds();
        const bool disturbed =
            Until([] { return Seen("messagePopup") || Seen("networkPopup") || InputCover::IsOn(); }, seconds);
        return !disturbed && Time::GameSeconds() > began + seconds * 0.9;
    };
    Screens::Open("Chat");
    Run(2);
    client.Server().Stop();
    EXPECT_TRUE(undisturbed(90));
    Do("type messages/field \"Hello?\\n\"");
    EXPECT_TRUE(Until([] { return Toast() == GetText("chat_reconnecting"); }, 1));
    EXPECT_EQ(Says("messages/field/label"), "Hello?");
    std::string error;
    ASSERT_TRUE(client.StartServer(error)) << error;
    EXPECT_TRUE(Until([] { return WorldChat::Current()->IsConnected(); }, 4))
        << "after the attempt to send, the chat doesn't wait a minute to connect";

    // Here the server runs but the device has no network, a different failure from the stopped
    // server above.
    device->online = false;
    EXPECT_TRUE(undisturbed(30));
    device->online = true;
    // After several failures, the chat may wait up to a minute.
    EXPECT_TRUE(Until([] { return WorldChat::Current()->IsConnected(); }, 61));
    // The text typed while the server was down is still in the field and goes out without being
    // typed again.
    Tap("messages/send");
    const auto isSent = [] {
        return std::ranges::count(WorldChat::Current()->Messages(), "Hello?", &nChatMessage::msg);
    };
    EXPECT_TRUE(Until(isSent, 2));

    client.Server().SetFaults({.maintenance = true});
    EXPECT_TRUE(Until([] { return Says("messagePopup/message").ends_with(GetText("msg_inspect")); }, 2))
        << "a message that ends the game still shows";
}

}  // namespace
