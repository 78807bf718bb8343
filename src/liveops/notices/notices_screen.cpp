#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "session/language.h"
#include "session/net/request.h"
#include "store/families/notices.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/level_row.h"
#include "ui/plan/lines.h"

// Lists the notices for players and shows the selected one.
class NoticesScreen : public GameScreen {
public:
    void Bind(Binder& bind) override {
        GameScreen::Bind(bind);
        bind.Part("window/shelf", shelf_);
        bind.Part("window/pane/lines", lines_);
        shelf_->onSelect = [this](int) { Draw(); };
    }
    void Refresh() override {
        if (IsOpen()) Fill();
    }
    void NewDay() override {
        if (IsOpen()) Fetch();
    }
    void LanguageChanged() override { Refresh(); }

private:
    // Shows the notices from the sign-in at once, and new ones when they are loaded.
    void Opened(const Opening&) override {
        Fill();
        shelf_->Select(0);
        Draw();
        Fetch();
    }

    Routine Fetch() {
        Request request({.cover = false});
        const auto answer = co_await request.Send(Api::Notices);
        if (!answer || !answer->sysNotice) co_return;
        DataHandler::LoadNotice(*answer->sysNotice);
        Refresh();
    }

    void Fill() {
        const DateTime now = TimeUtils::Now();
        notices_.clear();
        for (const dNotice& notice : DataHandler::GetNotices())
            if (notice.startAt <= now) notices_.push_back(notice);
        const int selected = std::max(shelf_->Selected(), 0);
        shelf_->Show<LevelRow>(int(notices_.size()), [this](LevelRow& row, int n) {
            const dNotice& notice = notices_[n];
            row.Show(notice.GetTitle(Language::Saved()), EndOf(notice), LevelRow::State::Open);
        });
        shelf_->Select(selected < std::ssize(notices_) ? selected : 0);
        Draw();
    }

    static std::string EndOf(const dNotice& notice) {
        constexpr int endlessYear = 2099;
        return notice.endAt.Year() < endlessYear ? FormatString::TextDate(notice.endAt)
                                                 : LocalizationText::GetText("event_time_no_limit");
    }

    void Draw() {
        lines_->Clear();
        const auto selected = size_t(shelf_->Selected());
        if (selected >= notices_.size()) return;
        const dNotice& notice = notices_[selected];
        lines_->HeadingText(notice.GetTitle(Language::Saved())).Text(notice.GetMsg(Language::Saved()));
    }

    Shelf* shelf_ = nullptr;
    Lines* lines_ = nullptr;
    std::vector<dNotice> notices_;
};

REGISTER_COMPONENT(NoticesScreen)
