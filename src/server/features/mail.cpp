/*
 * Moves gifts from the server's tables and from other features into a player's mailbox, and from
 * there to his goods. Unclaimed mails are in `mails`, newest first, and claimed ones in
 * `pastMails`. The handlers that list or claim unclaimed mails call UpdateMails first, so that
 * they work on the current mailbox. Both ways of reading end in ClaimGifts, which grants the gifts
 * and moves the mails. Coupons skip the mailbox and are granted at once.
 */
#include "server/features/mail.h"

#include <algorithm>

#include "data/records/answers/mail.h"
#include "data/records/answers/player.h"
#include "engine/base/text.h"
#include "server/answers.h"
#include "server/tables/master_tables.h"

namespace {

constexpr int DaysToRead = 30;
constexpr size_t MaxPastMails = 100;
constexpr const char* UnclaimedTitle = "mail_unclaimed";

// Puts new mails to all players into the caller's mailbox, and removes expired ones. A plain GET doesn't save
// this, so the next request does it again.
void UpdateMails(Call& call) {
    Player& player = call.player();
    for (const MailToEveryone& letter : call.tables.ServerData().mails) {
        const bool isCurrent = letter.startAt <= call.now && letter.endAt > call.now;
        // `letters` keeps the ids of the letters that were delivered, so a letter doesn't come
        // again after its mail was claimed or has expired.
        if (!isCurrent || std::ranges::count(player.letters, letter.id) > 0) continue;
        player.letters.push_back(letter.id);
        Mail::Send(player, letter.header.c_str(), letter.title.c_str(), letter.rewards, call.now);
        // Send puts the new mail at the front, so this is the one just added.
        dMail& added = player.mails.front();
        // The mail ends with its letter if that is sooner. A letter that runs for 5 more days
        // gives a mail of 5 days, not of 30.
        added.endAt = std::min(added.endAt, letter.endAt);
    }
    // An expired mail is lost with its gifts, and doesn't go to the past mails.
    std::erase_if(player.mails, [now = call.now](const dMail& mail) { return mail.endAt <= now; });
}

// Returns the unclaimed mails as the player sees them: no mail lasts more than DaysToRead from now, even if
// it was sent while the server's clock was ahead. The stored dates stay, because the clock may be behind now.
std::vector<dMail> ShownMails(const Call& call) {
    std::vector<dMail> mails = call.player().mails;
    for (dMail& mail : mails) mail.endAt = std::min(mail.endAt, call.now.AddDays(DaysToRead));
    return mails;
}

// Grants the gifts of these mails, and moves the mails to the past ones.
nMailGetReturn ClaimGifts(Call& call, const std::vector<std::string>& ids) {
    Player& player = call.player();
    std::vector<nGoods> gifts;
    for (const auto& id : ids) {
        const auto mail =
            std::find_if(player.mails.begin(), player.mails.end(), [&](auto& m) { return m.id == id; });
        // Skips an unknown id, and also the second of two equal ones, because the first has
        // already moved the mail away.
        if (mail == player.mails.end()) continue;
        // The gifts must be copied before the mail is moved below, which takes its rewards along.
        for (auto& reward : mail->rewards) gifts.emplace_back(reward);
        mail->readAt = call.now;
        player.pastMails.insert(player.pastMails.begin(), std::move(*mail));
        player.mails.erase(mail);
    }
    // The latest claimed mails are at the front, so this drops the oldest. With 100 past mails and
    // 3 new ones, the last 3 go.
    if (player.pastMails.size() > MaxPastMails) player.pastMails.resize(MaxPastMails);
    auto answer = GrantAndAnswer<nMailGetReturn>(player, std::move(gifts));
    answer.playMail = ShownMails(call);
    return answer;
}

}  // namespace

void Mail::Send(Player& player, const char* header, const char* title, const std::vector<nReward>& rewards,
                DateTime now) {
    // The counter only grows here, so an id isn't used again after its mail is gone.
    player.mails.insert(player.mails.begin(), {.id = std::to_string(++player.mailsSent),
                                               .header = header,
                                               .title = title,
                                               .rewards = rewards,
                                               .endAt = now.AddDays(DaysToRead)});
}

void Mail::SendUnclaimed(Call& call, const char* header, const std::vector<nGoods>& goods) {
    if (goods.empty() || call.card.standIn) return;
    std::vector<nReward> rewards;
    for (const auto& [type, id, count] : goods) rewards.push_back({type, id, count});
    Send(call.player(), header, UnclaimedTitle, rewards, call.now);
}

eErrorCode Mail::ClaimError(const Call& call, std::string_view header, eErrorCode reason) {
    const auto wasJustSent = [&](const dMail& mail) {
        // The time of sending is worked out from the end, which relies on Send giving each mail
        // the full DaysToRead. A mail sent at 00:00:00 makes a claim at 00:00:40 return
        // REWARD_MAILED, while one at 00:01:00 gets `reason`. A mail sent while the clock was
        // ahead doesn't count.
        const DateTime sentAt = mail.endAt.AddDays(-DaysToRead);
        return mail.title == UnclaimedTitle && mail.header == header && sentAt <= call.now &&
               call.now < sentAt.AddMinutes(1);
    };
    const Player& player = call.player();
    // The past mails count too, because the player may have read the mail within that minute.
    const bool mailed =
        std::ranges::any_of(player.mails, wasJustSent) || std::ranges::any_of(player.pastMails, wasJustSent);
    return mailed ? eErrorCode::REWARD_MAILED : reason;
}

int Mail::CountUnclaimed(Call& call) {
    UpdateMails(call);
    return int(call.player().mails.size());
}

Reply<nMailRefreshReturn> Mail::List(Call& call) {
    UpdateMails(call);
    return nMailRefreshReturn{ShownMails(call)};
}

Reply<nMailRefreshReturn> Mail::ListPast(Call& call) {
    return nMailRefreshReturn{call.player().pastMails};
}

Reply<nMailGetReturn> Mail::ReadOne(Call& call, const nIdStr& request) {
    // The request that listed the mails may not have saved them, so they are created again here.
    // They get the same ids if nothing else was sent in between.
    UpdateMails(call);
    // ClaimGifts would skip a missing mail silently, so the error must be found here.
    if (std::ranges::count(call.player().mails, request.id, &dMail::id) == 0)
        return eErrorCode::UNABLE_REWARD;
    return ClaimGifts(call, {request.id});
}

Reply<nMailGetReturn> Mail::ReadAll(Call& call) {
    UpdateMails(call);
    // The ids are copied, because ClaimGifts removes the mails while it goes through them. An
    // empty mailbox gives an answer without gifts, not an error.
    std::vector<std::string> ids;
    for (auto& mail : call.player().mails) ids.push_back(mail.id);
    return ClaimGifts(call, ids);
}

Reply<nGoodsGet> Mail::UseCoupon(Call& call, const nCoupon& request) {
    Player& player = call.player();
    // This form is also the one that is saved as used, so a code can't be used again in other
    // letters or with spaces around it.
    const std::string code = Text::ToLower(Text::Trim(request.code));
    const auto& coupons = call.tables.ServerData().coupons;
    const auto coupon = std::find_if(coupons.begin(), coupons.end(),
                                     [&](auto& row) { return Text::ToLower(row.code) == code; });
    const bool used = std::find(player.coupons.begin(), player.coupons.end(), code) != player.coupons.end();
    if (coupon == coupons.end() || used || coupon->endAt <= call.now) return eErrorCode::COUPON_INVALID;
    player.coupons.push_back(code);
    return GrantAndAnswer(player, coupon->rewards);
}

Reply<dNoticeDatas> Mail::Notices(Call& call) {
    // A copy, because the table is shared by all calls and must keep its other notices.
    std::vector<dNotice> notices = *call.tables.Data().sysNotice;
    std::erase_if(notices, [&](const dNotice& notice) {
        return notice.startAt > call.now || notice.endAt <= call.now;
    });
    return dNoticeDatas{std::move(notices)};
}

Reply<dChatNoticeDatas> Mail::ChatNotices(Call& call) {
    return dChatNoticeDatas{call.tables.Data().sysNoticeChat};
}
