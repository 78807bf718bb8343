/*
 * Declares the one mailbox that the whole program shares and the functions that fill and read it.
 * The lists may be unset, which differs from empty: nothing was loaded yet.
 */
#pragma once

#include <vector>

#include "data/records/mail.h"

// The mailbox.
namespace DataHandler {

struct MailState {
    int MailCount = 0;  // unread ones
    Rows<dMail> Mails;
    Rows<dMail> MailReads;
    DateTime MailRefreshTime;  // from then on the list is fetched again
    DateTime MailReadRefreshTime;
};
extern MailState mail;

// References into the shared state, not copies: writing through them changes mail itself.
inline auto& MailCount = mail.MailCount;
inline auto& MailRefreshTime = mail.MailRefreshTime;
inline auto& MailReadRefreshTime = mail.MailReadRefreshTime;

void LoadMail(Rows<dMail> mails, bool updateCount, bool fromServer);
void LoadMailRead(Rows<dMail> mails, bool fromServer);
void SetMailCount(int icnt);
void UpdateMailReadTime();
const Rows<dMail>& GetMails();
const Rows<dMail>& GetMailReads();
const dMail* GetMailByIndex(int itype, int index);  // 0 unread ones
const dMail* GetMailByIndex(int index);
const dMail* GetMailReadByIndex(int index);

}  // namespace DataHandler
