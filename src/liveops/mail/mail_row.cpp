/*
 * Draws one letter of the mailbox. Show fills the whole row from a record and a claimed flag, and
 * sets every part for both states, so the same row can be used again for another letter. The
 * number of goods tiles in the layout decides how many rewards are visible. A tap on the claim
 * button only calls onClaim, which the owner of the row supplies.
 */
#include "liveops/mail/mail_row.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/mail.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/widgets/button_sound.h"

REGISTER_COMPONENT(MailRow)

void MailRow::Bind(Binder& bind) {
    bind.Part("envelope", envelope_);
    bind.Part("title", title_);
    bind.Part("header", sender_);
    bind.Part("clock", clock_);
    bind.Part("timeLeft", timeLeft_);
    bind.Parts("goods", tiles_);
    bind.Part("more", hiddenGoodsCount_);
    bind.Part("claim", claim_);
    bind.Part("claimedAt", claimedAt_);
    bind.On("Claim", [this](const HandlerValue&) {
        ButtonSound::Play();
        if (const auto claim = onClaim) claim();  // A copy, because the claim may redraw the row.
    });
}

void MailRow::Show(const dMail& letter, bool claimed) {
    envelope_->SetSprite(claimed ? "ui/mailOpen" : "ui/mail");
    title_->SetText(LocalizationText::GetText(letter.title));
    sender_->SetText(LocalizationText::GetText(letter.header));
    ShowGoods(letter);
    clock_->SetActive(!claimed);
    claim_->SetActive(!claimed);
    // Of the two time texts, one is always set to empty, so nothing remains from an earlier
    // letter.
    timeLeft_->SetText(claimed ? "" : FormatString::TextTimeLeft(letter.endAt));
    claimedAt_->SetText(claimed ? FormatString::TextDateAndTime(letter.readAt) : "");
}

// Shows as many goods as there are tiles, and a number for the others.
void MailRow::ShowGoods(const dMail& letter) {
    // With 4 tiles and 6 rewards, 4 are shown and TextPlus gets 2. With 3 rewards, the fourth tile
    // is hidden and the number is empty.
    const size_t count = letter.rewards.size(), shownCount = tiles_.size();
    for (size_t index = 0; index < shownCount; ++index) {
        tiles_[index]->object->SetActive(index < count);
        if (index < count) tiles_[index]->SetData(letter.rewards[index]);
    }
    hiddenGoodsCount_->SetText(count > shownCount ? FormatString::TextPlus(int(count - shownCount)) : "");
}
