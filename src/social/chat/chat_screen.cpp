#include "social/chat/chat_screen.h"

#include "battle/field/battle_camera.h"
#include "core/format_string.h"
#include "data/records/api.h"
#include "data/records/constants.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "session/net/request.h"
#include "social/chat/chat_notices.h"
#include "social/chat/world_chat.h"
#include "store/derived/texts.h"
#include "store/families/notices.h"
#include "store/families/player.h"
#include "store/families/stages.h"

REGISTER_COMPONENT(ChatScreen)

namespace {

constexpr int OptionsCode = 85, ReportCode = 84;  // View codes for the back key.

}  // namespace

void ChatScreen::Bind(Binder& bind) {
    PanelScreen::Bind(bind);
    report_.Bind(bind);
    BindPanels(bind, {&messages_, &blocked_, &languages_});
    bind.Part("sheet/messages/notice", notices_);
}

std::string ChatScreen::LockedText(const Opening&) const {
    const int stage = DataHandler::Const->chatOpenStage;
    return DataHandler::IsStageCleared(stage) ? "" : FormatString::TextOpenStageClear(stage);
}

void ChatScreen::LateFrame() {
    const int revision = WorldChat::Current()->Revision();
    if (!IsOpen() || drawn_ == revision) return;
    drawn_ = revision;
    Refresh();
}

void ChatScreen::NewDay() {
    noticesAreOld_ = true;
    if (IsOpen()) FetchNotices();
}

void ChatScreen::LanguageChanged() {
    PanelScreen::LanguageChanged();
    if (IsOpen()) notices_->Restart();
}

void ChatScreen::Opened(const Opening& opening) {
    PanelScreen::Opened(opening);
    if (noticesAreOld_) FetchNotices();
}

void ChatScreen::Closed() {
    PanelScreen::Closed();
    report_.Close();
}

void ChatScreen::Present(bool present) {
    PanelScreen::Present(present);
    BattleCamera::ShowOn(present ? object->Child("stage") : nullptr);
}

int ChatScreen::InnerView() const {
    return report_.IsOpen() ? ReportCode : Tab() > 0 ? OptionsCode : 0;
}

void ChatScreen::CloseInnerView() {
    if (report_.IsOpen()) return report_.Close();
    rail->Choose(0);
}

Routine ChatScreen::FetchNotices() {
    Request request(WorldChat::Quietly);
    const auto answer = co_await request.Send(Api::ChatNotices);
    if (!answer || !answer->sysNoticeChat) co_return;
    noticesAreOld_ = false;
    DataHandler::LoadChatNotice(*answer->sysNoticeChat);
    if (IsOpen()) notices_->Restart();
}
