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
    mail.Mails = mails ? std::move(*mails) : std::vector<dMail>();
    if (updateCount) MailCount = static_cast<int>(mail.Mails->size());
    if (fromServer) MailRefreshTime = TimeUtils::Now().AddMinutes(minutes);
}

void LoadMailRead(Rows<dMail> mails, bool fromServer) {
    mail.MailReads = mails ? std::move(*mails) : std::vector<dMail>();
    if (fromServer) MailReadRefreshTime = TimeUtils::Now().AddMinutes(minutes);
}

void SetMailCount(int icnt) {
    MailCount = icnt;
    if (mail.Mails && static_cast<int>(mail.Mails->size()) != icnt) MailRefreshTime = TimeUtils::Now();
}

void UpdateMailReadTime() {
    if (mail.MailReads) MailReadRefreshTime = TimeUtils::Now();
}

const Rows<dMail>& GetMails() {
    return mail.Mails;
}

const Rows<dMail>& GetMailReads() {
    return mail.MailReads;
}

const dMail* GetMailByIndex(int itype, int index) {
    return At(itype == 0 ? mail.Mails : mail.MailReads, index);
}

const dMail* GetMailByIndex(int index) {
    return At(mail.Mails, index);
}

const dMail* GetMailReadByIndex(int index) {
    return At(mail.MailReads, index);
}

}  // namespace DataHandler
