/*
 * Lets the player fill in a new guild and creates it on the server. Each change of the form goes
 * to guild_.Feature. The button leads to AskFirst, which checks the texts and asks for consent,
 * and then to Found, which sends the request and passes the result or the error to guild_.
 */
#include "social/guild/found_panel.h"

#include <utility>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "session/net/request.h"
#include "social/guild/emblem_form.h"
#include "social/guild/guild_screen.h"
#include "store/families/guild.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using DataHandler::guild;
using LocalizationText::GetText;

void FoundPanel::Bind(Binder& bind) {
    bind.Part("sheet/found/form", form_);
    bind.Part("sheet/found/form/texts/buttons/found", found_);
    form_->onChange = [this] { guild_.Feature(form_->Filled()); };
    OnTap(bind, "FoundGuild", [this] { AskFirst(); });
}

void FoundPanel::Enter(eMoveType) {
    // A second Begin would replace what the player has typed with an empty form.
    if (begun_) return;
    begun_ = true;
    form_->Begin();
}

void FoundPanel::Draw() {
    guild_.Feature(form_->Filled());
    found_->Offer({GoodsType::Currency, Currency::Gems, guild.rules->price});
    // An open join request comes before the waiting time, so one reason is shown if both apply.
    if (guild.membership->reqGuildLv > 0)
        found_->Refuse(GetText("guild_join_cancel"));
    else if (guild.membership->rejoinAt > TimeUtils::Now())
        found_->Refuse(GetText("guild_join_leave"));
}

void FoundPanel::AskFirst() {
    if (std::string problem = form_->Obstacle(); !problem.empty()) return Toast::Open(std::move(problem));
    // The form is read when the player agrees, not when the question opens.
    QuestionPopup::Open({.message = GetText("guild_create_confirm"),
                         .yes = [this] { Found(form_->Filled()); },
                         .yesText = GetText("all_create")});
}

Routine FoundPanel::Found(cGuild newGuild) {
    if (Busy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::CreateGuild, newGuild);
    request.Finish();
    if (!answer) co_return guild_.ProcessError(request.Error());
    if (answer->playGuild && answer->guild) guild_.Joined(*answer, "guild_created");
}
