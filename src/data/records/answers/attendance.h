/*
 * Holds the answer about the daily gift, with the player's attendance and currencies.
 */
#pragma once

#include "data/records/attendance.h"
#include "data/records/currencies.h"

struct AttendInfoReturn {
    // Stays false if the answer lacks it, so no gift is offered by mistake.
    bool attend = false;  // Today's gift can be claimed.
    std::optional<cAttend> playAttend;
    std::optional<cGoodsData> playCurrency;
    FIELDS(attend, playAttend, playCurrency)
};
