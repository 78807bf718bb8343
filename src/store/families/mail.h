#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/mail.h"

// The mailbox. "Read" in the name of a function means the claimed letters.
namespace DataHandler {

struct MailState {
    int unclaimedCount = 0;
    Rows<dMail> unclaimed;
    Rows<dMail> claimed;
    DateTime unclaimedStaleAt;  // After this time, the list is fetched again.
    DateTime claimedStaleAt;
};
extern MailState mail;

void SetMails(std::vector<dMail> mails);
void SetReadMails(std::vector<dMail> mails);
void SetMailCount(int count);
void UpdateMailReadTime();  // Marks the list of claimed letters as outdated, so that it is fetched again.
bool RemoveExpiredMails();  // Returns true if there were any.
int CountMails();           // Returns the number of unclaimed letters, without those known to have expired.
const Rows<dMail>& GetMails();
const Rows<dMail>& GetMailReads();
// Type 0 stands for the unclaimed letters, any other for the claimed ones.
const dMail* GetMailByIndex(int type, int index);

}  // namespace DataHandler
