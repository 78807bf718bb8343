/*
 * Adds the unspent points and a paid reset to the shared stat rows. A tap asks for confirmation;
 * Reset then saves the current levels, asks the server for the reset and refreshes the screen. If
 * the save or the request fails, it ends there, without the message of success.
 */
#include "growth/enhance/points_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/char_stats.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "session/save_service.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

bool HasSpentPoints() {
    for (const auto& [id, stat] : charStats.pointStats)
        if (stat.level > 1) return true;  // Level 1 is free.
    return false;
}

}  // namespace

void PointsPanel::Bind(Binder& bind) {
    StatUpgradesPanel::Bind(bind);
    bind.Part("sheet/points/account/pointsText", remainingPoints_);
    bind.Part("sheet/points/account/reset", reset_);
    BindTap(bind, "AskReset", [this] {
        QuestionPopup::Open(
            {.message = GetText("reset_level_q"), .yes = [this] { Reset(); }, .isDestructive = true});
    });
}

void PointsPanel::Draw() {
    StatUpgradesPanel::Draw();
    remainingPoints_->SetText(FormatString::TextInt(Goods->point));
    reset_->SetPrice({GoodsType::Currency, Currency::Gems, Const->lvPointResetPrice});
    // With no stat above level 1 there are no points to return, so the button gets a reason
    // instead of a reset that would cost gems for nothing.
    if (!HasSpentPoints()) reset_->SetLockReason(GetText("reset_level_no"));
}

Routine PointsPanel::Reset() {
    if (IsBusy()) co_return;
    // Created before the save, so that it spans both the save and the call that resets the points.
    Request request(screen_);
    // The server can only reset levels that are saved there.
    const bool saved = co_await SaveService::SaveNow(AfterSave::PointEnhance);
    if (!saved) co_return;
    const auto answer = co_await request.Send(Api::ResetPoints);
    if (!answer) co_return;
    if (!inventory.ledger) ResetPointStats();  // Otherwise the ledger has reset them.
    Toast::OpenByKey("reset_level_confirm");
    screen_.Refresh();
}
