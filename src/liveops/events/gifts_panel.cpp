/*
 * Shows one gift board, chosen by boardType_, and answers for its badge, its end and its progress
 * from the attendance store.
 */
#include "liveops/events/gifts_panel.h"

#include "core/localization_text.h"
#include "data/rules/attendance_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "liveops/attendance/gift_board.h"
#include "store/families/events.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;

void GiftsPanel::Bind(Binder& bind) {
    EventPanel::Bind(bind);
    bind.Part(Path(), giftBoard_);
}

void GiftsPanel::Draw() {
    giftBoard_->Show(screen_, boardType_);
}

bool GiftsPanel::HasBadge() const {
    return CanClaimGift(boardType_);
}

bool GiftsPanel::IsOncePerPlayer() const {
    return boardType_ == GiftBoards::FirstWeek;
}

// A missing board counts as over, and that test comes first because the next one reads the board.
bool GiftsPanel::IsOver() const {
    const dAttend* board = GetGiftBoard(boardType_);
    return !board ||
           (IsOncePerPlayer() && AttendanceRules::IsComplete(*board, GetGiftBoardState(boardType_)));
}

// Counts today's gift while it still waits: with day at 2 and a gift to claim it says 3, and
// claiming need not change the number.
std::string GiftsPanel::ProgressText() const {
    if (!IsOncePerPlayer()) return {};
    const int day = GetGiftBoardState(boardType_).day + (CanClaimGift(boardType_) ? 1 : 0);
    return Text::Format(LocalizationText::GetText("event_day_of"), day,
                        int(GetGiftBoard(boardType_)->rewards.size()));
}
