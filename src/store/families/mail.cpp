/*
 * Keeps the lists of unclaimed and claimed letters, each with a time from which it counts as
 * outdated. The server's count of unclaimed letters is stored separately, because it can change
 * without a new list, and such a mismatch is what marks the list as outdated.
 */
#include "store/families/mail.h"

#include <algorithm>

#include "core/time_utils.h"
#include "store/rows.h"

namespace DataHandler {

namespace {

constexpr double RefreshMinutes = 5;  // After this time, a list from the server is fetched again.

const dMail* MailAt(const Rows<dMail>& mails, int index) {
    return mails ? RowAt(*mails, index) : nullptr;
}

bool HasExpired(const dMail& letter) {
    return letter.endAt <= TimeUtils::Now();
}

}  // namespace

void SetMails(std::vector<dMail> mails) {
    mail.unclaimed = std::move(mails);
    mail.unclaimedStaleAt = TimeUtils::Now().AddMinutes(RefreshMinutes);
    SetMailCount(int(mail.unclaimed->size()));
}

void SetReadMails(std::vector<dMail> mails) {
    mail.claimed = std::move(mails);
    mail.claimedStaleAt = TimeUtils::Now().AddMinutes(RefreshMinutes);
}

void SetMailCount(int count) {
    mail.unclaimedCount = count;
    // SetMails stores the list and its time before it calls this function with the list's own
    // size, so a fresh list is not marked as outdated here.
    if (mail.unclaimed && int(mail.unclaimed->size()) != count) mail.unclaimedStaleAt = TimeUtils::Now();
}

void UpdateMailReadTime() {
    if (mail.claimed) mail.claimedStaleAt = TimeUtils::Now();
}

bool RemoveExpiredMails() {
    if (!mail.unclaimed || std::ranges::none_of(*mail.unclaimed, HasExpired)) return false;
    std::erase_if(*mail.unclaimed, HasExpired);
    SetMailCount(int(mail.unclaimed->size()));
    return true;
}

// Subtracts expired letters from the server's count, unless the list is outdated.
int CountMails() {
    // An outdated list may not match the count, so nothing is subtracted then. With a current
    // list, a count of 7 and 2 expired letters give 5.
    if (!mail.unclaimed || mail.unclaimedStaleAt <= TimeUtils::Now()) return mail.unclaimedCount;
    return mail.unclaimedCount - int(std::ranges::count_if(*mail.unclaimed, HasExpired));
}

const Rows<dMail>& GetMails() {
    return mail.unclaimed;
}

const Rows<dMail>& GetMailReads() {
    return mail.claimed;
}

const dMail* GetMailByIndex(int type, int index) {
    return MailAt(type == 0 ? mail.unclaimed : mail.claimed, index);
}

}  // namespace DataHandler
