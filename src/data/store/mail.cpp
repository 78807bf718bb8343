/*
 * Keeps the unread and the read mails, each with the time from which its list is out of date. A
 * load from the server is good for five minutes. SetMailCount and UpdateMailReadTime end that
 * early when something has changed.
 */
#include "data/store/mail.h"

#include "core/time_utils.h"
#include "data/store/rows.h"

namespace DataHandler {

namespace {

constexpr double minutes = 5;  // a list from the server is good that long

const dMail* At(const Rows<dMail>& mails, int index) {
    return mails ? RowAt(*mails, index) : nullptr;
}

}  // namespace

void LoadMail(Rows<dMail> mails, bool updateCount, bool fromServer) {
    // No rows still make an empty list, so the mails count as loaded.
    mail.unread = mails ? std::move(*mails) : std::vector<dMail>();
    if (updateCount) mail.unreadCount = static_cast<int>(mail.unread->size());
    if (fromServer) mail.unreadStaleAt = TimeUtils::Now().AddMinutes(minutes);
}

void LoadMailRead(Rows<dMail> mails, bool fromServer) {
    mail.read = mails ? std::move(*mails) : std::vector<dMail>();
    if (fromServer) mail.readStaleAt = TimeUtils::Now().AddMinutes(minutes);
}

void SetMailCount(int count) {
    mail.unreadCount = count;
    // A count of 4 against 3 held mails means the list is old. Without a list there is nothing to
    // outdate.
    if (mail.unread && static_cast<int>(mail.unread->size()) != count) mail.unreadStaleAt = TimeUtils::Now();
}

void UpdateMailReadTime() {
    if (mail.read) mail.readStaleAt = TimeUtils::Now();
}

const Rows<dMail>& GetMails() {
    return mail.unread;
}

const Rows<dMail>& GetMailReads() {
    return mail.read;
}

// Any type but 0 means the read mails.
const dMail* GetMailByIndex(int type, int index) {
    return At(type == 0 ? mail.unread : mail.read, index);
}

}  // namespace DataHandler
