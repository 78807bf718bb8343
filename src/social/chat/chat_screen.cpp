/*
 * Joins the three tabs, the report form and the notices into one screen. It polls WorldChat's
 * revision in each frame and refreshes itself when the number has changed, so the panels needn't
 * be told of new messages. The notices are fetched separately, when a new day has made them
 * outdated.
 */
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

constexpr int OtherTabViewCode = 85, ReportViewCode = 84;

}  // namespace

void ChatScreen::Bind(Binder& bind) {
    TabPanelScreen::Bind(bind);
    reportForm_.Bind(bind);
    BindPanels(bind, {&messages_, &blocked_, &languages_});
    bind.Part("sheet/messages/notice", notices_);
}

std::string ChatScreen::LockReason(const ScreenArguments&) const {
    const int stage = DataHandler::Const->chatOpenStage;
    return DataHandler::IsStageCleared(stage) ? "" : FormatString::TextOpenStageClear(stage);
}

void ChatScreen::LateFrame() {
    const int revision = WorldChat::Current()->Revision();
    // While the screen is closed the drawn revision stays behind, so changes made meanwhile are
    // caught up after it opens.
    if (!IsOpen() || drawnRevision_ == revision) return;
    drawnRevision_ = revision;
    Refresh();
}

void ChatScreen::NewDay() {
    // The mark stays until a fetch succeeds. If the screen is closed now or the request fails, the
    // next opening fetches the notices.
    noticesOutdated_ = true;
    if (IsOpen()) FetchNotices();
}

void ChatScreen::LanguageChanged() {
    TabPanelScreen::LanguageChanged();
    if (IsOpen()) notices_->Restart();
}

void ChatScreen::Opened(const ScreenArguments& arguments) {
    TabPanelScreen::Opened(arguments);
    if (noticesOutdated_) FetchNotices();
}

void ChatScreen::Closed() {
    TabPanelScreen::Closed();
    // Otherwise the form would still count as open when the screen is opened again.
    reportForm_.Close();
}

void ChatScreen::SetPresent(bool present) {
    TabPanelScreen::SetPresent(present);
    BattleCamera::CenterOnStage(present ? object->Child("stage") : nullptr);
}

int ChatScreen::InnerViewCode() const {
    // The report form comes before the tabs, and CloseInnerView follows the same order: with the
    // form open on the first tab, it closes the form and leaves the tab alone.
    return reportForm_.IsOpen() ? ReportViewCode : CurrentTab() > 0 ? OtherTabViewCode : 0;
}

void ChatScreen::CloseInnerView() {
    if (reportForm_.IsOpen()) return reportForm_.Close();
    rail->Select(0);
}

Routine ChatScreen::FetchNotices() {
    Request request(WorldChat::BackgroundRequest);
    const auto answer = co_await request.Send(Api::ChatNotices);
    if (!answer || !answer->sysNoticeChat) co_return;
    noticesOutdated_ = false;
    DataHandler::LoadChatNoticeTable(*answer->sysNoticeChat);
    // The running rotation works on the notices it read at its start, so it must begin again to
    // show the new table.
    if (IsOpen()) notices_->Restart();
}
