#pragma once

#include <vector>

#include "data/records/mail.h"
#include "data/records/shapes.h"

// The mailbox.
namespace DataHandler {

struct MailState {
    int unreadCount = 0;  // unread ones
    Rows<dMail> unread;
    Rows<dMail> read;
    DateTime unreadStaleAt;  // from then on the list is fetched again
    DateTime readStaleAt;
};
extern MailState mail;

void LoadMail(Rows<dMail> mails, bool updateCount, bool fromServer);
void LoadMailRead(Rows<dMail> mails, bool fromServer);
void SetMailCount(int count);
void UpdateMailReadTime();
bool DropExpiredMails();  // from the list; true where there were some
int CountMails();         // that wait and haven't expired
const Rows<dMail>& GetMails();
const Rows<dMail>& GetMailReads();
const dMail* GetMailByIndex(int type, int index);  // 0 unread ones

}  // namespace DataHandler
