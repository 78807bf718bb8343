/*
 * Holds the answers about mail. Both bring letters under the same name, playMail.
 */
#pragma once

#include "data/records/answers/player.h"
#include "data/records/common_records.h"
#include "data/records/mail.h"

struct nMailRefreshReturn {
    Rows<dMail> playMail;
    FIELDS(playMail)
};

// Claiming grants goods, so this extends nGoodsGet: one answer has both the goods and the mailbox.
struct nMailGetReturn : nGoodsGet {
    Rows<dMail> playMail;  // The remaining unclaimed letters.
    FIELDS_AFTER(nGoodsGet, playMail)
};
