/*
 * Shows the stored letters of the selected tab and claims one or all of the unclaimed ones.
 * Selecting a tab draws what is stored at once, and then fetches the list if it is stale. Refresh
 * does the drawing for all these paths: it runs after a fetch, every minute and when the language
 * changes. Both kinds of claim pass their answer to HandleAnswer, which updates the store.
 */
#include "liveops/mail/mail_screen.h"

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/answers/mail.h"
#include "data/records/api.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "liveops/mail/mail_row.h"
#include "session/claim.h"
#include "store/families/mail.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/recycling_view.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/tabs.h"
#include "ui/popups/message_popup.h"

REGISTER_COMPONENT(MailScreen)

using namespace DataHandler;

namespace {

// Stores the remaining letters and returns the goods of the claimed ones.
std::vector<nGoods> HandleAnswer(const nMailGetReturn& answer) {
    // An answer without a list leaves the stored letters as they are.
    if (answer.playMail) SetMails(*answer.playMail);
    UpdateMailReadTime();  // The list of claimed letters has changed, so it is fetched again.
    return answer.result;
}

}  // namespace

void MailScreen::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("window/tabs", tabs_);
    bind.Part("window/list", list_);
    bind.Part("window/empty", empty_);
    bind.Part("window/hint", hint_);
    bind.Part("window/claimAll", claimAll_);
    bind.On("ClaimAll", this, &MailScreen::ClaimAll);
    if (!tabs_) return;  // `bind` has reported that they are missing.
    tabs_->canSelect = [this](int) { return !IsBusy(); };
    tabs_->onSelect = [this](int) { ShowTab(); };
}

bool MailScreen::HasBadge() const {
    return CountMails() > 0;
}

void MailScreen::Opened(const ScreenArguments&) {
    ShowTab();
}

void MailScreen::ShowTab() {
    const bool isClaimedTab = tabs_->Selected() == Claimed;
    // Empties the list so that Refresh fills it anew. Otherwise it would only change the count and
    // keep the scroll position of the other tab.
    list_->Show(0, {});
    Refresh();
    if ((isClaimedTab ? mail.claimedStaleAt : mail.unclaimedStaleAt) <= TimeUtils::Now()) Fetch();
}

Routine MailScreen::Fetch() {
    // Read before the request is sent, because this decides both what is asked for and which list
    // the answer replaces.
    const bool isClaimedTab = tabs_->Selected() == Claimed;
    Request request(*this);
    const auto answer = co_await request.Send(isClaimedTab ? Api::PastMails : Api::Mails);
    if (!answer || !answer->playMail) co_return;
    if (isClaimedTab)
        SetReadMails(*answer->playMail);
    else
        SetMails(*answer->playMail);
    Refresh();
}

void MailScreen::Refresh() {
    if (!IsOpen()) return;
    // Must come before the letters are counted, so that the count and the row indexes fit the
    // remaining letters.
    RemoveExpiredMails();
    const bool isClaimedTab = tabs_->Selected() == Claimed;
    const Rows<dMail>& letters = isClaimedTab ? GetMailReads() : GetMails();
    const int count = letters ? int(letters->size()) : 0;
    if (list_->Count() > 0)
        list_->SetCount(count);  // Keeps the scroll position.
    else
        list_->Show<MailRow>(count, [this](MailRow& row, int index) {
            // The list calls this function whenever it needs a row, so the tab is read again here
            // instead of using the value from the surrounding call.
            const bool isClaimed = tabs_->Selected() == Claimed;
            row.onClaim = [this, index] { ClaimOne(index); };
            if (const dMail* letter = GetMailByIndex(isClaimed, index)) row.Show(*letter, isClaimed);
        });
    empty_->SetKey(isClaimedTab ? "mail_readempty" : "mail_unreadempty");
    // Doesn't say that there are no letters until the list is loaded.
    empty_->object->SetActive(letters && count == 0 && (isClaimedTab || !HasBadge()));
    hint_->SetKey(isClaimedTab ? "mail_msgread" : "mail_msgunread");
    claimAll_->object->SetActive(!isClaimedTab);
    claimAll_->SetPrice();
    if (!HasBadge()) claimAll_->SetLockReason(LocalizationText::GetText("msg_nomail"));
}

// If the letter has expired meanwhile, it only disappears.
void MailScreen::ClaimOne(int index) {
    // The index is looked up again at the tap, because the stored letters may have changed since
    // the row was drawn.
    const dMail* letter = GetMailByIndex(Unclaimed, index);
    if (!letter || letter->endAt <= TimeUtils::Now()) return Refresh();
    Claim(*this, Api::ReadMail, {letter->id}, HandleAnswer, LocalizationText::GetText("mail_get"));
}

void MailScreen::ClaimAll() {
    if (IsBusy()) return;
    ButtonSound::Play();
    // Expired letters go first, so that HasBadge counts only those that can still be claimed. If
    // none is left, no request is sent.
    if (RemoveExpiredMails()) Refresh();
    if (!HasBadge()) return MessagePopup::OpenByKey("msg_nomail");
    Claim(*this, Api::ReadAllMails, {}, HandleAnswer, LocalizationText::GetText("mail_get"));
}
