#include "liveops/events/gifts_panel.h"

#include "core/localization_text.h"
#include "data/rules/attend_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "liveops/attendance/gift_board.h"
#include "store/families/events.h"
#include "ui/plan/plan_screen.h"

using namespace DataHandler;

void GiftsPanel::Bind(Binder& bind) {
    EventPanel::Bind(bind);
    bind.Part(Path(), gifts_);
}

void GiftsPanel::Draw() {
    gifts_->Show(screen_, board_);
}

bool GiftsPanel::Badge() const {
    return GiftWaits(board_);
}

bool GiftsPanel::OncePerPlayer() const {
    return board_ == GiftBoards::FirstWeek;
}

bool GiftsPanel::Over() const {
    const dAttend* table = GetGiftBoard(board_);
    return !table || (OncePerPlayer() && AttendRules::IsFull(*table, GetAttend(board_)));
}

std::string GiftsPanel::Progress() const {
    if (!OncePerPlayer()) return {};
    const int day = GetAttend(board_).day + GiftWaits(board_);
    return Text::Format(LocalizationText::GetText("event_day_of"), day,
                        int(GetGiftBoard(board_)->rewards.size()));
}
