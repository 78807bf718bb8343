#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "liveops/attendance/gift_board.h"
#include "store/families/conditions.h"
#include "store/families/events.h"
#include "ui/screens/game_screen.h"

// The daily gifts for fourteen days, which start again after the last one.
class AttendanceScreen : public GameScreen {
public:
    void Bind(Binder& bind) override {
        GameScreen::Bind(bind);
        bind.Part("window/gifts", gifts_);
    }
    bool Badge() const override { return DataHandler::GiftWaits(GiftBoards::Fortnight); }
    void Refresh() override {
        if (IsOpen()) gifts_->Show(*this, GiftBoards::Fortnight);
    }
    void NewDay() override { Refresh(); }
    void LanguageChanged() override { Refresh(); }

private:
    void Opened(const Opening&) override {
        DataHandler::AddRecord(eCondition::OpenAttend, 1);
        Refresh();
    }

    GiftBoard* gifts_ = nullptr;
};

REGISTER_COMPONENT(AttendanceScreen)
