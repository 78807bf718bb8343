/*
 * Sends the kill counts of entries above level 0 to the server. Both game events start the same
 * routine, which returns early while an upload runs, before the stored time, or with nothing to
 * send.
 */
#include "growth/book/kill_upload.h"

#include "core/time_utils.h"
#include "data/records/api.h"
#include "data/records/save_files.h"
#include "session/net/request.h"
#include "store/families/books.h"
#include "store/families/player.h"

namespace {

constexpr const char* NextUploadKey = "nextsave";

}  // namespace

Routine KillUpload::Send() {
    const DateTime nextUpload = Saves().Load(NextUploadKey, DateTime(), SaveFiles::book);
    if (sending_ || TimeUtils::Now() < nextUpload) co_return;
    nBookSaveRequest kills;
    for (const auto& [monster, book] : DataHandler::GetBooks())
        if (book.lv > 0) kills.playBook.push_back({book.id, book.cnt});
    if (kills.playBook.empty()) co_return;

    Request request({.coversInput = false});
    sending_ = true;
    const auto answer = co_await request.Send(Api::SaveBooks, kills);
    sending_ = false;
    if (!answer) co_return;
    // Stored after a successful answer alone, so a failed upload leaves the old time in place.
    SaveFiles::Save(NextUploadKey, TimeUtils::Now().AddMinutes(DataHandler::Const->bookSaveTime),
                    SaveFiles::book);
}
