#include "store/families/mail.h"

#include <algorithm>

#include "core/time_utils.h"
#include "store/changes.h"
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

void LoadMail(Rows<dMail> mails, bool updateCount, bool fromServer) {
    mail.unread = mails ? std::move(*mails) : std::vector<dMail>();
    if (fromServer) mail.unreadStaleAt = TimeUtils::Now().AddMinutes(RefreshMinutes);
    if (updateCount) SetMailCount(int(mail.unread->size()));
}

void LoadMailRead(Rows<dMail> mails, bool fromServer) {
    mail.read = mails ? std::move(*mails) : std::vector<dMail>();
    if (fromServer) mail.readStaleAt = TimeUtils::Now().AddMinutes(RefreshMinutes);
}

void SetMailCount(int count) {
    mail.unreadCount = count;
    if (mail.unread && int(mail.unread->size()) != count) mail.unreadStaleAt = TimeUtils::Now();
    Changes::Report(Change::MailCount, count);
}

void UpdateMailReadTime() {
    if (mail.read) mail.readStaleAt = TimeUtils::Now();
}

bool RemoveExpiredMails() {
    if (!mail.unread || std::ranges::none_of(*mail.unread, HasExpired)) return false;
    std::erase_if(*mail.unread, HasExpired);
    SetMailCount(int(mail.unread->size()));
    return true;
}

// Subtracts expired letters from the server's count, unless the list is outdated.
int CountMails() {
    if (!mail.unread || mail.unreadStaleAt <= TimeUtils::Now()) return mail.unreadCount;
    return mail.unreadCount - int(std::ranges::count_if(*mail.unread, HasExpired));
}

const Rows<dMail>& GetMails() {
    return mail.unread;
}

const Rows<dMail>& GetMailReads() {
    return mail.read;
}

const dMail* GetMailByIndex(int type, int index) {
    return MailAt(type == 0 ? mail.unread : mail.read, index);
}

}  // namespace DataHandler
