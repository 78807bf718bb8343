#pragma once

#include "social/chat/blocked_panel.h"
#include "social/chat/chat_panel.h"
#include "social/chat/languages_panel.h"
#include "social/chat/report_form.h"
#include "ui/plan/panel_screen.h"

class ChatNotices;

// The window of the chat beside the fight. Its tabs are the messages, the blocked players and the languages.
class ChatScreen : public PanelScreen {
public:
    void Bind(Binder& bind) override;
    void LateFrame() override;
    void NewDay() override;
    void LanguageChanged() override;
    std::string LockedText(const Opening&) const override;

private:
    void Opened(const Opening& opening) override;
    void Closed() override;
    void Present(bool present) override;
    int InnerView() const override;
    void CloseInnerView() override;

    Routine FetchNotices();

    ReportForm report_;
    ChatPanel messages_{*this, report_};
    BlockedPanel blocked_{*this};
    LanguagesPanel languages_{*this};
    ChatNotices* notices_ = nullptr;
    bool noticesAreOld_ = false;
    int drawn_ = 0;  // WorldChat::Revision of the shown messages.
};
