#pragma once

#include "social/chat/blocked_panel.h"
#include "social/chat/chat_panel.h"
#include "social/chat/languages_panel.h"
#include "social/chat/report_form.h"
#include "ui/plan/tab_panel_screen.h"

class ChatNotices;

// The chat's screen, beside which the fight stays visible. Its tabs are the messages, the blocked players and
// the languages.
class ChatScreen : public TabPanelScreen {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;
    void NewDay() override;
    void LanguageChanged() override;
    std::string LockReason(const ScreenArguments&) const override;

private:
    void Opened(const ScreenArguments& arguments) override;
    void Closed() override;
    void SetPresent(bool present) override;
    int InnerViewCode() const override;
    void CloseInnerView() override;

    Routine FetchNotices();

    ReportForm reportForm_;
    ChatPanel messages_{*this, reportForm_};
    BlockedPanel blocked_{*this};
    LanguagesPanel languages_{*this};
    ChatNotices* notices_ = nullptr;
    bool noticesOutdated_ = false;
    int drawnRevision_ = 0;  // WorldChat::Revision of the shown messages.
};
