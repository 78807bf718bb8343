#pragma once

#include <string>
#include <vector>

#include "data/records/chat.h"
#include "data/records/move_type.h"
#include "ui/plan/tab_panel.h"

class ChatRow;
class Label;
class RecyclingView;
class ReportForm;
class TextField;

// The messages of the chat, and the field in which the player writes his own. The list scrolls to new
// messages if it shows the last one and no message is selected.
class ChatPanel : public TabPanel {
public:
    ChatPanel(PlanScreen& screen, ReportForm& report) : TabPanel(screen), reportForm_(report) {}

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    void ScreenClosed() override;

private:
    static constexpr int None = -1;

    void DrawEmptyText();
    void DrawRow(ChatRow& row, const nChatMessage& message);
    void ConfirmBlock(const nChatMessage& message);
    void OnTyped(const std::string& text);
    Routine Send();

    ReportForm& reportForm_;
    RecyclingView* list_ = nullptr;
    TextField* field_ = nullptr;
    Label *emptyText_ = nullptr, *lengthText_ = nullptr;
    std::vector<nChatMessage> messages_;
    int selectedId_ = None;  // The id of the message that shows its buttons.
    bool sending_ = false;
};
