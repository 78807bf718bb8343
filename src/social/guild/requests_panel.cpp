/*
 * Lists the requests to join the guild and sends the decisions about them to the server. Enter
 * shows what is held and starts Fetch if needed; the selected row determines the applicant that
 * Draw shows and DecideSelected answers. Fetch, Decide and RemoveRequest all pass their new list
 * through SetRequests, which keeps the rows, the selection and the guild's count of requests in
 * step.
 */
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
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using DataHandler::guild;
using LocalizationText::GetText;

void RequestsPanel::Bind(Binder& bind) {
    bind.Part("sheet/lobby/left/requests", list_);
    bind.Part("sheet/lobby/applicant/person", applicant_);
    bind.Part("sheet/lobby/applicant/person/face", face_);
    bind.Part("sheet/lobby/applicant/person/nameText", name_);
    bind.Part("sheet/lobby/applicant/person/levelText", level_);
    bind.Part("sheet/lobby/applicant/person/buttons/accept", acceptButton_);
    bind.Part("sheet/lobby/applicant/person/buttons/decline", declineButton_);
    bind.Part("stage/managing/declineAll", declineAllButton_);
    list_->onSelect = [this](int) { Draw(); };
    // Tells DoubleTapFilter when the next player is shown, so that a double tap doesn't decide twice.
    for (CostButton* button : {acceptButton_, declineButton_})
        button->object->Get<Button>()->describeAction = [this] { return name_->Text(); };
    BindTap(bind, "AcceptRequest", [this] { DecideSelected(Accept); });
    BindTap(bind, "DeclineRequest", [this] { DecideSelected(Decline); });
    BindTap(bind, "DeclineAllRequests", [this] { ConfirmDeclineAll(); });
}

// Fetches the list if it is older than a minute, or if the number of requests has changed.
void RequestsPanel::Enter(eMoveType) {
    list_->Show<MemberRow>(int(requests_.size()),
                           [this](MemberRow& row, int index) { row.Show(requests_.at(size_t(index))); });
    list_->Select(0);
    if (TimeUtils::Now() >= staleAt_ || guild.joined->joinListCnt != std::ssize(requests_)) Fetch();
}

void RequestsPanel::Leave() {
    // Resetting the time along with the list makes the next visit start empty and fetch again. The
    // requests are cleared before the count changes, as in SetRequests.
    staleAt_ = DateTime();
    requests_.clear();
    list_->SetCount(0);
}

bool RequestsPanel::HasBadge() const {
    return IsOfficer() && guild.joined->joinListCnt > 0;
}

const dGuildJoin* RequestsPanel::SelectedRequest() const {
    // A selection of -1 becomes a huge unsigned number and fails the comparison, so it gives null
    // just like an index past the end. The pointer is valid only until requests_ is replaced.
    const auto selected = size_t(list_->Selected());
    return selected < requests_.size() ? &requests_[selected] : nullptr;
}

void RequestsPanel::Draw() {
    const dGuildJoin* request = SelectedRequest();
    applicant_->SetActive(request);
    declineAllButton_->SetPrice();
    // This is handled before the return below, because the button for declining all needs its lock
    // when no applicant is shown.
    if (requests_.empty()) declineAllButton_->SetLockReason(GetText("guild_req_empty"));
    if (!request) return;
    face_->SetSprite(Assets::GetPlayerIcon(request->playerIcon));
    name_->SetText(request->playerName);
    level_->SetText(FormatString::TextLevel(request->playerLv));
    acceptButton_->SetPrice();
    declineButton_->SetPrice();
    // Only accepting is locked in a full guild; declining remains possible. With a limit of 30,
    // the lock appears at 30 members but not at 29.
    if (guild.joined->memberCnt >= GuildTexts::MaxMembers(guild.joined->lv))
        acceptButton_->SetLockReason(GetText("guild_full_join"));
}

void RequestsPanel::SetRequests(std::vector<dGuildJoin> requests) {
    requests_ = std::move(requests);
    const int count = int(requests_.size());
    guild.joined->joinListCnt = count;
    list_->SetCount(count);
    // Keeps the selection within the shorter list: if index 4 is selected and 4 requests remain,
    // index 3 is selected. The inner max keeps the upper bound at 0 for an empty list, since clamp
    // needs a range that isn't reversed.
    list_->Select(std::clamp(list_->Selected(), 0, std::max(count - 1, 0)));
}

void RequestsPanel::RemoveRequest(int id) {
    auto remaining = requests_;
    std::erase_if(remaining, [id](const dGuildJoin& request) { return request.id == id; });
    SetRequests(std::move(remaining));
}

Routine RequestsPanel::Fetch() {
    // Rows that are already shown stay visible during the fetch.
    if (requests_.empty()) list_->ClearUntilLoaded();
    Request request(screen_);
    auto answer = co_await request.Send(Api::JoinRequests, {});
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error());
    staleAt_ = TimeUtils::Now() + TimeSpan::Minutes(1);
    SetRequests(std::move(answer->joinList));
    screen_.Refresh();
}

void RequestsPanel::DecideSelected(Decision decision) {
    if (const dGuildJoin* request = SelectedRequest()) Decide({request->id}, decision);
}

void RequestsPanel::ConfirmDeclineAll() {
    // The ids are copied when the question opens, so a request that arrives before the player
    // confirms isn't declined unseen.
    std::vector<int> ids;
    for (const dGuildJoin& request : requests_) ids.push_back(request.id);
    if (ids.empty()) return;
    QuestionPopup::Open({.message = GetText("guild_refuseall_confirm"),
                         .yes = [this, ids] { Decide(ids, Decline); },
                         .yesText = GetText("all_refuseall"),
                         .isDestructive = true});
}

Routine RequestsPanel::Decide(std::vector<int> ids, Decision decision) {
    if (IsBusy()) co_return;
    // Owns the ids until the routine ends. After the move, the error handling below must read them
    // here, and it takes the first one, so callers must pass at least one id.
    const nIdsStatRequest decided(decision, std::move(ids));
    Request request(screen_);
    auto answer = co_await request.Send(Api::AnswerJoinRequests, decided);
    request.Finish();
    if (!answer) co_return guildScreen_.ProcessError(request.Error(), {.id = decided.ids.front()});
    // Accept is only sent with the single selected id, so one member in the answer is enough.
    if (decision == Accept) DataHandler::AddGuildMember(std::move(answer->member));
    Toast::OpenByKey(decision == Accept ? "guild_accepted" : "guild_refused");
    SetRequests(std::move(answer->joinList));
    screen_.Refresh();
}
