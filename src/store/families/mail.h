#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/mail.h"

// The mailbox.
namespace DataHandler {

struct MailState {
    int unreadCount = 0;
    Rows<dMail> unread;
    Rows<dMail> read;
    DateTime unreadStaleAt;  // After this time, the list is fetched again.
    DateTime readStaleAt;
};
extern MailState mail;

// `fromServer` is false only for the empty lists that stand in until the first fetch.
void LoadMail(Rows<dMail> mails, bool updateCount, bool fromServer);
void LoadMailRead(Rows<dMail> mails, bool fromServer);
void SetMailCount(int count);
void UpdateMailReadTime();  // Marks the list of read letters as outdated, so that it is fetched again.
bool RemoveExpiredMails();  // Returns true if there were any.
int CountMails();           // Returns the number of unread letters that haven't expired.
const Rows<dMail>& GetMails();
const Rows<dMail>& GetMailReads();
const dMail* GetMailByIndex(int type, int index);  // Type 0 is unread letters, all others are read ones.

}  // namespace DataHandler
