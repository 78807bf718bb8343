/*
 * Tests the popups for messages, questions and typed text as well as the toasts, on the popup
 * layer alone. The callbacks given to the popups append words to the string log, so comparing it
 * with one expected text checks which actions ran, how often and in what order. Popups are
 * answered by pressing their buttons, by Return, by the back key or through their group, and time
 * passes only through Step.
 */
#include "ui/popups/message_popup.h"

#include <utility>

#include "tests/ui/popup_fixture.h"
#include "ui/popups/help_popup.h"
#include "ui/popups/input_popup.h"
#include "ui/popups/toast.h"
#include "ui/screens/views.h"

namespace {

using MessagePopupTest = PopupFixture;

TEST_F(MessagePopupTest, AQuestionClosesBeforeItsActionRuns) {
    EXPECT_FALSE(Drawn());
    const auto logOnceClosed = [&](const char* what) {
        // The word is copied, since the parameter is gone when the popup runs this action. Drawn
        // is asked only at that moment and tells whether the popup has already closed.
        return [&, what] { log += Drawn() ? "too early " : what; };
    };
    const PopupText question{.message = "?", .yes = logOnceClosed("yes "), .no = logOnceClosed("no ")};
    for (const char* button : {"questionPopup/yes", "questionPopup/no"}) {
        QuestionPopup::Open(question);
        EXPECT_TRUE(Drawn());
        Press(button);
    }
    QuestionPopup::Open(question);
    // For a question, the back key counts as "no", hence the second "no " in the log.
    Views::Back();
    EXPECT_EQ(log, "yes no no ");
}

// The popup closes before its action runs. In the other order, the closing would take away the
// message that the action has just opened.
TEST_F(MessagePopupTest, AnActionMayOpenThePopupAgain) {
    MessagePopup::Open(
        {.message = "1", .yes = [&] { MessagePopup::Open({.message = "2", .yes = LogText("2")}); }});
    Press("messagePopup/yes");
    EXPECT_EQ(Text("messagePopup/message"), "2");
    Press("messagePopup/yes");
    EXPECT_EQ(log, "2");
    EXPECT_FALSE(Drawn());
}

TEST_F(MessagePopupTest, OnlyADestructiveQuestionHasARedButton) {
    const auto color = [this] { return Part("questionPopup/yes").Get<Image>()->GetSprite()->name; };
    // The comma opens the question first and reads the color after that. The name is copied into a
    // string, because the same button gets another sprite below.
    const std::string usual = (QuestionPopup::Open({.message = "Go on?"}), color());
    Views::Back();
    QuestionPopup::Open({.message = "Delete it?", .isDestructive = true});
    EXPECT_EQ(color(), "buttonRed");
    Views::Back();
    // A third question shows that the red doesn't stick to the popup when it is used again.
    QuestionPopup::Open({.message = "Go on?"});
    EXPECT_EQ(color(), usual);
    // Without this check, the test would also pass if the button were always red.
    EXPECT_NE(usual, "buttonRed");
}

TEST_F(MessagePopupTest, ReturnConfirmsTheTopmostPopupOnceItHasBeenSeen) {
    // Releasing the key makes the next call a stroke of its own. The exchange returns what this
    // stroke has logged and empties the log for the next one.
    const auto press = [this] {
        Input::PressKey(Input::Return);
        Step();
        Input::ReleaseKey(Input::Return);
        Step();
        return std::exchange(log, "");
    };
    constexpr double secondsUntilSeen = 0.55;
    QuestionPopup::Open(LogAnswers());
    // This message lies over the question, so Return goes to the message and the question waits.
    // Its action opens another message, whose time on the screen starts from zero.
    MessagePopup::Open({.yes = [&] {
        log += "ok ";
        MessagePopup::Open({.yes = LogText("next ")});
    }});
    Step(secondsUntilSeen / 2);
    EXPECT_EQ(press(), "");
    // Both halves together make up the full time, so the stroke counts now.
    Step(secondsUntilSeen / 2);
    EXPECT_EQ(press(), "ok ");
    EXPECT_EQ(press(), "") << "the second stroke was meant for the first message";
    Step(secondsUntilSeen);
    EXPECT_EQ(press(), "next ");
    EXPECT_EQ(press(), "") << "the question was covered until now";
    Step(secondsUntilSeen);
    EXPECT_EQ(press(), "yes ");

    PopupText destructive = LogAnswers();
    destructive.isDestructive = true;
    QuestionPopup::Open(destructive);
    Step(secondsUntilSeen);
    EXPECT_EQ(press(), "") << "Return doesn't confirm a destructive question";
    Views::Back();
    // Back has answered the question with "no", and that word must not get into the next result.
    log.clear();

    InputPopup::Open({}, {.maxLength = 4, .onSubmit = [&](const std::string& text) { log += text; }});
    Press("inputPopup/field");
    Input::Type("abc");
    Step(secondsUntilSeen);
    EXPECT_EQ(press(), "") << "the first stroke only ends the typing";
    EXPECT_EQ(press(), "abc");
}

// Running out of time is no answer: unlike the back key, it runs neither action.
TEST_F(MessagePopupTest, AMessageThatClosesItselfRunsNoAction) {
    MessagePopup::Open(LogAnswers(), {.closeAfterSeconds = 3});
    Step(2.9);
    EXPECT_TRUE(Drawn());
    Step(0.2);
    EXPECT_FALSE(Drawn());
    EXPECT_EQ(log, "");

    MessagePopup::Open(LogAnswers(), {.closeAfterSeconds = 3});
    Press("messagePopup/yes");
    // Takes the place of a message that was closed before its three seconds were over. This one
    // has no limit, so it must still be there after five seconds.
    MessagePopup::Open(LogAnswers());
    Step(5);
    EXPECT_TRUE(Drawn());  // The old time limit is gone.
}

TEST_F(MessagePopupTest, AMessageWithoutAnActionIsNotOpenedTwice) {
    for (int i = 0; i < 2; ++i) {
        MessagePopup::Open({.message = "The connection is shaky."});
        MessagePopup::Open({.message = "Go on?", .yes = LogText("on ")});
    }
    constexpr int messageCode = 11;  // The view code of message popups.
    int closed = 0;
    while (Views::Back() == messageCode) ++closed;
    // The shaky connection is reported once and the question twice, which makes three. The back
    // key confirms a message, as the log shows.
    EXPECT_EQ(closed, 3);
    EXPECT_EQ(log, "on on ");  // The same message with an action opens again.
}

TEST_F(MessagePopupTest, AllPopupsOfAGroupCloseTogether) {
    constexpr int group = 5, noGroup = -1;
    MessagePopup::Open(LogAnswers(), {.closesOnYes = false, .group = group});
    // Runs the action, but the message stays open until its group is confirmed.
    Press("messagePopup/yes");
    EXPECT_TRUE(Shown("messagePopup"));
    // There are three question popups, so only the first three questions open.
    for (int i = 0; i < 9; ++i) QuestionPopup::Open(LogAnswers(), i % 2 ? group : noGroup);
    // The second round finds nothing left in the group and must not run an action again.
    for (int twice = 0; twice < 2; ++twice) {
        MessagePopup::ConfirmGroup(group);
        QuestionPopup::DeclineGroup(group);
    }
    // The first "yes" comes from the button and the second from ConfirmGroup. The "no" belongs to
    // the one open question of the group, and the two questions without a group remain.
    EXPECT_EQ(log, "yes yes no ");
    EXPECT_EQ(PopupLayer::OpenPopups().size(), 2u);
}

TEST_F(MessagePopupTest, TheTypedTextIsPassedToTheCallback) {
    const auto logTyped = [&](const std::string& text) { log += "[" + text + "]"; };
    InputPopup::Open({}, {.maxLength = 4, .onSubmit = logTyped});
    Press("inputPopup/field");
    // Only four characters fit, and the leading space is one of them, so " abc" is kept.
    Input::Type(" abcdef");
    InputPopup::Open({}, {});  // The first one stays.
    Press("inputPopup/yes");
    InputPopup::Open({}, {.maxLength = 4, .onSubmit = logTyped});
    Press("inputPopup/yes");
    InputPopup::Open(LogAnswers(), {.maxLength = 4, .onSubmit = logTyped});
    InputPopup::Decline();
    // The second popup starts empty and submits an empty text. The third is declined, so it runs
    // "no" and submits nothing.
    EXPECT_EQ(log, "[ abc][]no ");
}

TEST_F(MessagePopupTest, AToastStaysForItsTimeAlsoWhileTheGameIsFrozen) {
    // A reference, so each check below sees the current value.
    const float& alpha = Part("toastTop").Get<Group>()->alpha;
    const auto frozen = Time::Freeze();
    Toast::Open("first");
    Step(1.5);
    Toast::Open("second");  // Begins to fade after 2 seconds, the default.
    Toast::Open("low", 1, Toast::Bottom);
    // By now 3.4 seconds have passed since the first toast opened, but only 1.9 since the second,
    // whose time counts from its own opening. The lower toast had one second and is gone.
    Step(1.9);
    EXPECT_EQ(Text("toastTop/message"), "second");
    EXPECT_FLOAT_EQ(alpha, 1);
    EXPECT_FALSE(Shown("toastBottom"));
    // Toasts aren't views, so the back key has nothing to close here.
    EXPECT_EQ(Views::TopCode(), 0);
    Step(0.25);
    EXPECT_LT(alpha, 1);
    EXPECT_TRUE(Drawn());
    Step(0.25);
    EXPECT_FALSE(Drawn());
    Toast::Open("third", 0);
    // The toast has faded out before, so opening it again must restore its full alpha.
    EXPECT_FLOAT_EQ(alpha, 1);
}

TEST_F(MessagePopupTest, TheLayerIsDrawnOnlyWithAPopupAndTheBackKeyDoesNotCloseTheNetworkPopup) {
    HelpPopup::Open("a");
    HelpPopup::Open("b");  // Replaces the first text in the same popup.
    PopupLayer::SetVisible(false);
    EXPECT_FALSE(Drawn());
    PopupLayer::SetVisible(true);
    Press("helpPopup/close");
    // One press is enough, although the help was opened twice.
    EXPECT_FALSE(Drawn());

    EXPECT_TRUE(NetworkPopup::Open({}));
    EXPECT_EQ(Views::Back(), 0);  // Only its button closes it.
    // Has to come last, as the popups are gone with the scene.
    World::Reset();
    EXPECT_FALSE(NetworkPopup::Open({}));  // Without a scene there is no popup to open.
}

}  // namespace
