/*
 * Shows the fourteen-day gift board in a window and draws it again when the window opens, a day
 * begins or the language changes. The claim itself is left to the board.
 */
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
        bind.Part("window/gifts", giftBoard_);
    }
    bool HasBadge() const override { return DataHandler::CanClaimGift(GiftBoards::Fortnight); }
    void Refresh() override {
        // Show also hands this screen to the board, which needs it to send a claim, so it must run
        // before the first tap on a gift.
        if (IsOpen()) giftBoard_->Show(*this, GiftBoards::Fortnight);
    }
    void NewDay() override { Refresh(); }
    void LanguageChanged() override { Refresh(); }

private:
    void Opened(const ScreenArguments&) override {
        DataHandler::AddRecord(eCondition::OpenAttend, 1);
        Refresh();
    }

    GiftBoard* giftBoard_ = nullptr;
};

REGISTER_COMPONENT(AttendanceScreen)
