/*
 * Lets the player design a guild, see it on the stage and found it for gems. Each change in the
 * form updates the stage. A tap on the button checks the texts, asks for confirmation and only
 * then sends the request, whose result goes to GuildScreen.
 */
#include "social/guild/create_panel.h"

#include <utility>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "session/net/request.h"
#include "social/guild/guild_form.h"
#include "social/guild/guild_screen.h"
#include "store/families/guild.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using DataHandler::guild;
using LocalizationText::GetText;

void CreatePanel::Bind(Binder& bind) {
    bind.Part("sheet/found/form", form_);
    bind.Part("sheet/found/form/texts/buttons/found", createButton_);
    form_->onChange = [this] { guildScreen_.ShowOnStage(form_->EnteredGuild()); };
    BindTap(bind, "FoundGuild", [this] { ConfirmCreation(); });
}

void CreatePanel::Enter(eMoveType) {
    form_->Begin();
}

void CreatePanel::Draw() {
    guildScreen_.ShowOnStage(form_->EnteredGuild());
    createButton_->SetPrice({GoodsType::Currency, Currency::Gems, guild.rules->price});
    // An open join request takes precedence over the waiting time after leaving a guild, so only
    // one reason is shown.
    if (guild.membership->HasJoinRequest())
        createButton_->SetLockReason(GetText("guild_join_cancel"));
    else if (guild.membership->rejoinAt > TimeUtils::Now())
        createButton_->SetLockReason(GetText("guild_join_leave"));
}

void CreatePanel::ConfirmCreation() {
    // A problem with the texts ends the attempt before the question appears.
    if (std::string problem = form_->TextProblem(); !problem.empty()) return Toast::Open(std::move(problem));
    QuestionPopup::Open({.message = GetText("guild_create_confirm"),
                         .yes = [this] { CreateGuild(form_->EnteredGuild()); },
                         .yesText = GetText("all_create")});
}

// The guild is passed by value, so the routine keeps its own copy while it waits for the answer.
Routine CreatePanel::CreateGuild(cGuild newGuild) {
    if (IsBusy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::CreateGuild, newGuild);
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error());
    if (answer->playGuild && answer->guild) guildScreen_.OnJoined(*answer, "guild_created");
}
