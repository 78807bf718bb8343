/*
 * Shows a list of notices with the text of the selected one beside it. Opening draws the stored
 * notices first and then requests new ones without blocking input; the answer goes into the store,
 * and Refresh draws it from there. The rows and the text pane both read notices_, so an index in
 * the list is also an index in that vector.
 */
#include "core/format_string.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "session/language.h"
#include "session/net/request.h"
#include "store/families/notices.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/level_row.h"

// Lists the notices for players and shows the selected one.
class NoticesScreen : public GameScreen {
public:
    void Bind(Binder& bind) override {
        GameScreen::Bind(bind);
        bind.Part("window/shelf", noticeList_);
        bind.Part("window/pane/lines", lines_);
        noticeList_->onSelect = [this](int) { ShowSelected(); };
    }
    void Refresh() override {
        if (IsOpen()) ShowNotices();
    }
    void LanguageChanged() override { Refresh(); }

private:
    // Shows the notices from the sign-in at once, and new ones when they are loaded.
    void Opened(const ScreenArguments&) override {
        ShowNotices();
        // ShowNotices keeps an earlier selection, so the first notice is selected explicitly on
        // opening.
        noticeList_->Select(0);
        ShowSelected();
        Fetch();
    }

    Routine Fetch() {
        Request request({.coversInput = false});
        const auto answer = co_await request.Send(Api::Notices);
        // Without an answer, the notices already shown stay.
        if (!answer || !answer->sysNotice) co_return;
        DataHandler::LoadNoticeTable(*answer->sysNotice);
        // The player may have closed the screen meanwhile; Refresh then draws nothing.
        Refresh();
    }

    void ShowNotices() {
        notices_ = DataHandler::GetNotices();
        // A negative index, meaning no selection, becomes 0.
        const int selected = std::max(noticeList_->Selected(), 0);
        noticeList_->Show<LevelRow>(int(notices_.size()), [this](LevelRow& row, int n) {
            const dNotice& notice = notices_[n];
            row.Show(notice.GetTitle(Language::Saved()), FormatString::TextDate(notice.endAt),
                     LevelRow::State::Available);
        });
        // If index 2 was selected and only two notices remain, the selection returns to 0.
        noticeList_->Select(selected < std::ssize(notices_) ? selected : 0);
        ShowSelected();
    }

    void ShowSelected() {
        lines_->Clear();
        // A negative index becomes a huge number here, so the check below covers it as well as an
        // empty list. The pane then stays empty.
        const auto selected = size_t(noticeList_->Selected());
        if (selected >= notices_.size()) return;
        const dNotice& notice = notices_[selected];
        lines_->AddHeadingText(notice.GetTitle(Language::Saved())).AddText(notice.GetMsg(Language::Saved()));
    }

    SelectableList* noticeList_ = nullptr;
    InfoLines* lines_ = nullptr;
    std::vector<dNotice> notices_;
};

REGISTER_COMPONENT(NoticesScreen)
