#include "tests/ui/ui_fixture.h"
#include "ui/popups/help_popup.h"
#include "ui/popups/input_popup.h"
#include "ui/popups/notice_toast.h"
#include "ui/popups/popup_layer.h"
#include "ui/popups/toast.h"

namespace {

class PopupTest : public UiFixture {
protected:
    void SetUp() override {
        UiFixture::SetUp();
        layer = canvas->Add<PopupLayer>();
    }
    bool Drawn() { return canvas->Get<Canvas>()->Enabled(); }
    PopupLayer* layer = nullptr;
    std::string log;
};

TEST_F(PopupTest, AQuestionClosesBeforeItsAnswerActs) {
    auto& popup = Make<QuestionPopup>("Popup2Button");
    Step();
    EXPECT_FALSE(Drawn());
    const auto note = [&](const char* what) {
        return [&, what] {
            log += what;
            if (popup.IsOpen() || Drawn()) log += " too early";
        };
    };
    const PopupText question{.message = "?", .yes = note("yes "), .no = note("no ")};
    popup.Open(question);
    Step(0.5);
    EXPECT_TRUE(Drawn());
    EXPECT_TRUE(Tap(popup.object->Child("btnYes")));
    popup.Open(question);
    Step(0.5);
    EXPECT_TRUE(Tap(popup.object->Child("btnNo")));
    popup.Open(question);
    popup.Back();
    EXPECT_EQ(log, "yes no no ");
}

TEST_F(PopupTest, AnActionMayOpenThePopupAgain) {
    auto& popup = Make<MessagePopup>("Popup1Button");
    popup.Open({.message = "1", .yes = [&] { popup.Open({.message = "2", .yes = [&] { log += "2"; }}); }});
    Step(0.5);
    Tap(popup.object->Child("btnYes"));
    EXPECT_TRUE(popup.IsOpen() && Drawn());
    Step(0.5);
    Tap(popup.object->Child("btnYes"));
    EXPECT_EQ(log, "2");
    EXPECT_FALSE(popup.IsOpen() || Drawn());
}

TEST_F(PopupTest, ClosesItselfWithoutAnAnswer) {
    auto& popup = Make<MessagePopup>("Popup1Button");
    const PopupText text{.yes = [&] { log += "yes"; }};
    popup.Open(text, {.seconds = 3});
    Step(2);
    popup.Open(text, {.seconds = 3});  // gets its own full time
    Step(2);
    EXPECT_TRUE(popup.IsOpen());
    Step(1.1);
    EXPECT_FALSE(popup.IsOpen());
    EXPECT_EQ(log, "");

    popup.Open(text, {.seconds = 3});
    popup.BtnYesPressed();
    popup.Open(text);
    Step(5);
    EXPECT_TRUE(popup.IsOpen());  // nothing is left of the old time
}

TEST_F(PopupTest, WithdrawsOneGroup) {
    auto& message = Make<MessagePopup>("Popup1Button");
    auto& question = Make<QuestionPopup>("Popup2Button");
    auto& other = Make<QuestionPopup>("Popup2Button");
    const PopupText text{.yes = [&] { log += "yes "; }, .no = [&] { log += "no "; }};
    message.Open(text, {.close = false, .group = 5});
    question.Open(text, 5);
    other.Open(text);
    message.BtnYesPressed();
    EXPECT_TRUE(message.IsOpen());  // a press doesn't close this one
    for (MessagePopup* popup : std::initializer_list<MessagePopup*>{&message, &question, &other}) {
        popup->CloseGroup(5);
        popup->CloseGroup(5);  // closed ones don't answer again
    }
    EXPECT_EQ(log, "yes yes no ");
    EXPECT_FALSE(message.IsOpen() || question.IsOpen());
    EXPECT_TRUE(other.IsOpen() && Drawn());
}

TEST_F(PopupTest, HandsOverWhatWasTyped) {
    auto& popup = Make<InputPopup>("PopupInput");
    const PopupText text{.yes = [&] { log += "[" + popup.txtInput + "]"; }};
    popup.Open(text, -1, 4);
    Step(0.5);
    Tap(popup.object->Child("inputName"));
    Input::Type(" abcdef");
    Step();
    Tap(popup.object->Child("btnYes"));
    popup.Open(text);
    EXPECT_EQ(popup.txtInput, "");
    popup.BtnYesPressed();
    EXPECT_EQ(log, "[ abc][]");
    popup.Open(text);
    popup.object->Child("inputName")->Get<TextField>()->SetText("x");
    popup.BtnNoPressed();
    EXPECT_EQ(popup.txtInput, "");
}

TEST_F(PopupTest, AToastStaysForItsTimeAlsoWhileTheGameStands) {
    auto& toast = Make<Toast>("PopupToast");
    const auto frozen = Time::Freeze::Hold();
    toast.Open("first", 2);
    Step(1.5);
    toast.Open("second", 2);
    Step(1.9);
    EXPECT_FLOAT_EQ(toast.object->Get<Group>()->alpha, 1);
    Step(0.25);
    EXPECT_LT(toast.object->Get<Group>()->alpha, 1);
    EXPECT_TRUE(Drawn());
    Step(0.25);
    EXPECT_FALSE(toast.IsOpen() || Drawn());
    toast.Open("third", 0);
    EXPECT_FLOAT_EQ(toast.object->Get<Group>()->alpha, 1);
    Step(0.4);
    EXPECT_FALSE(toast.IsOpen());
}

TEST_F(PopupTest, TheLayerFollowsWhatIsOpen) {
    auto& notice = Make<NoticeToast>("PopupNotice");
    auto& help = Make<HelpPopup>("PopupHelp");
    notice.ServerNoticeClose();
    EXPECT_FALSE(Drawn());
    notice.ServerNoticeOpen("soon");
    notice.ServerNoticeOpen("now");
    help.Open("a");
    help.Open("b");
    layer->SetVisible(false);
    EXPECT_FALSE(Drawn());
    layer->SetVisible(true);
    EXPECT_TRUE(Drawn());
    notice.ServerNoticeClose();
    EXPECT_TRUE(Drawn());
    Step(0.5);
    Tap(help.object->Child("btnClose"));
    EXPECT_FALSE(Drawn());

    help.Open("c");
    help.object->Destroy();
    EXPECT_FALSE(Drawn());
}

}  // namespace
