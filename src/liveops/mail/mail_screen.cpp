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
#include "ui/popups/toast.h"

REGISTER_COMPONENT(MailScreen)

using namespace DataHandler;

namespace {

// The letters that are left, and what the claimed ones have brought.
std::vector<nGoods> Take(const nMailGetReturn& answer) {
    if (answer.playMail) LoadMail(answer.playMail, true, true);
    UpdateMailReadTime();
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
    // Every save tells how many letters wait: a new one joins those that the player is looking at.
    count_ = Changes::Listen(Change::MailCount, [this](int count) {
        const bool looks = IsOpen() && !Busy() && tabs_->Chosen() == New;
        if (looks && GetMails() && std::ssize(*GetMails()) != count) Fetch();
    });
    if (!tabs_) return;
    tabs_->mayChoose = [this](int) { return !Busy(); };
    tabs_->onChoose = [this](int) { ShowTab(); };
}

bool MailScreen::Badge() const {
    return CountMails() > 0;
}

void MailScreen::Opened(const Opening&) {
    ShowTab();
}

void MailScreen::ShowTab() {
    const bool claimed = tabs_->Chosen() == Claimed;
    list_->Show(0, {});
    Refresh();
    if ((claimed ? mail.readStaleAt : mail.unreadStaleAt) <= TimeUtils::Now()) Fetch();
}

Routine MailScreen::Fetch() {
    const bool claimed = tabs_->Chosen() == Claimed;
    Request request(*this);
    const auto answer = co_await request.Send(claimed ? Api::PastMails : Api::Mails);
    if (!answer || !answer->playMail) co_return;
    if (claimed)
        LoadMailRead(answer->playMail, true);
    else
        LoadMail(answer->playMail, true, true);
    Refresh();
}

void MailScreen::Refresh() {
    if (!IsOpen()) return;
    DropExpiredMails();
    const bool claimed = tabs_->Chosen() == Claimed;
    const Rows<dMail>& letters = claimed ? GetMailReads() : GetMails();
    const int count = letters ? int(letters->size()) : 0;
    if (list_->Count() > 0)
        list_->SetCount(count);  // it stays where the player was reading
    else
        list_->Show<MailRow>(count, [this](MailRow& row, int n) {
            const bool past = tabs_->Chosen() == Claimed;
            row.onClaim = [this, n] { ClaimOne(n); };
            if (const dMail* letter = GetMailByIndex(past, n)) row.Show(*letter, past);
        });
    empty_->SetKey(claimed ? "mail_readempty" : "mail_unreadempty");
    // Letters that wait for their answer, or couldn't be fetched, aren't "none".
    empty_->object->SetActive(letters && count == 0 && (claimed || !Badge()));
    hint_->SetKey(claimed ? "mail_msgread" : "mail_msgunread");
    tabs_->At(New).SetBadge(Badge());
    claimAll_->object->SetActive(!claimed);
    claimAll_->Offer();
    claimAll_->SetBadge(Badge());
    if (!Badge()) claimAll_->Refuse(LocalizationText::GetText("msg_nomail"));
}

// A letter that has expired meanwhile only disappears.
void MailScreen::ClaimOne(int index) {
    const dMail* letter = GetMailByIndex(New, index);
    if (!letter || letter->endAt <= TimeUtils::Now()) return Refresh();
    Claim(*this, Api::ReadMail, {letter->id}, Take, LocalizationText::GetText("mail_get"));
}

void MailScreen::ClaimAll() {
    if (Busy()) return;
    ButtonSound::Play();
    if (DropExpiredMails()) Refresh();
    if (!Badge()) return Toast::Say("msg_nomail");
    Claim(*this, Api::ReadAllMails, Take, LocalizationText::GetText("mail_get"));
}
