#include "social/guild/requests_panel.h"

#include <algorithm>

#include "assets/assets.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/guild.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/widgets.h"
#include "session/net/request.h"
#include "social/guild/guild_screen.h"
#include "social/guild/guild_texts.h"
#include "social/guild/member_row.h"
#include "store/families/guild.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using DataHandler::guild;
using LocalizationText::GetText;

void RequestsPanel::Bind(Binder& bind) {
    bind.Part("sheet/lobby/left/requests", rows_);
    bind.Part("sheet/lobby/applicant/person", person_);
    bind.Part("sheet/lobby/applicant/person/face", face_);
    bind.Part("sheet/lobby/applicant/person/nameText", name_);
    bind.Part("sheet/lobby/applicant/person/levelText", level_);
    bind.Part("sheet/lobby/applicant/person/buttons/accept", accept_);
    bind.Part("sheet/lobby/applicant/person/buttons/decline", decline_);
    bind.Part("stage/managing/declineAll", declineAll_);
    rows_->onSelect = [this](int) { Draw(); };
    for (CostButton* button : {accept_, decline_})
        button->object->Get<Button>()->subject = [this] { return name_->Text(); };
    OnTap(bind, "AcceptRequest", [this] { DecideChosen(Accept); });
    OnTap(bind, "DeclineRequest", [this] { DecideChosen(Decline); });
    OnTap(bind, "DeclineAllRequests", [this] { AskToDeclineAll(); });
}

// Fetches the list again after a minute, or if the number of requests has changed.
void RequestsPanel::Enter(eMoveType) {
    rows_->Show<MemberRow>(int(requests_.size()),
                           [this](MemberRow& row, int index) { row.Show(requests_.at(size_t(index))); });
    rows_->Select(0);
    if (TimeUtils::Now() >= staleAt_ || guild.joined->joinListCnt != std::ssize(requests_)) Fetch();
}

void RequestsPanel::Leave() {
    staleAt_ = DateTime();
    requests_.clear();
    rows_->SetCount(0);
}

bool RequestsPanel::Badge() const {
    return IsOfficer() && guild.joined->joinListCnt > 0;
}

const dGuildJoin* RequestsPanel::Chosen() const {
    const auto chosen = size_t(rows_->Selected());
    return chosen < requests_.size() ? &requests_[chosen] : nullptr;
}

void RequestsPanel::Draw() {
    const dGuildJoin* request = Chosen();
    person_->SetActive(request);
    declineAll_->Offer();
    if (requests_.empty()) declineAll_->Refuse(GetText("guild_req_empty"));
    if (!request) return;
    face_->SetSprite(Assets::GetPlayerIcon(request->playerIcon));
    name_->SetText(request->playerName);
    level_->SetText(FormatString::TextLevel(request->playerLv));
    accept_->Offer();
    decline_->Offer();
    if (guild.joined->memberCnt >= GuildTexts::Places(guild.joined->lv))
        accept_->Refuse(GetText("guild_full_join"));
}

void RequestsPanel::Take(std::vector<dGuildJoin> requests) {
    requests_ = std::move(requests);
    const int count = int(requests_.size());
    guild.joined->joinListCnt = count;
    rows_->SetCount(count);
    rows_->Select(std::clamp(rows_->Selected(), 0, std::max(count - 1, 0)));
}

void RequestsPanel::Forget(int id) {
    auto remaining = requests_;
    std::erase_if(remaining, [id](const dGuildJoin& request) { return request.id == id; });
    Take(std::move(remaining));
}

Routine RequestsPanel::Fetch() {
    if (requests_.empty()) rows_->Wait();
    Request request(screen_);
    auto answer = co_await request.Send(Api::JoinRequests, {});
    request.Finish();
    if (!answer) co_return guild_.ProcessError(request.Error());
    staleAt_ = TimeUtils::Now() + TimeSpan::Minutes(1);
    Take(std::move(answer->joinList));
    screen_.Refresh();
}

void RequestsPanel::DecideChosen(Decision decision) {
    if (const dGuildJoin* request = Chosen()) Decide({request->id}, decision);
}

void RequestsPanel::AskToDeclineAll() {
    std::vector<int> ids;
    for (const dGuildJoin& request : requests_) ids.push_back(request.id);
    if (ids.empty()) return;
    QuestionPopup::Open({.message = GetText("guild_refuseall_confirm"),
                         .yes = [this, ids] { Decide(ids, Decline); },
                         .yesText = GetText("all_refuseall"),
                         .destroys = true});
}

Routine RequestsPanel::Decide(std::vector<int> ids, Decision decision) {
    if (Busy()) co_return;
    const nIdsStatRequest decided(decision, std::move(ids));
    Request request(screen_);
    auto answer = co_await request.Send(Api::DecideJoins, decided);
    request.Finish();
    if (!answer) co_return guild_.ProcessError(request.Error(), {.id = decided.ids.front()});
    if (decision == Accept) DataHandler::AddGuildMember(std::move(answer->member));
    Toast::Say(decision == Accept ? "guild_accepted" : "guild_refused");
    Take(std::move(answer->joinList));
    screen_.Refresh();
}
