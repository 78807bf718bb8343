#pragma once

#include "data/records/play_records.h"

// The answer to nRecordRequest. The game uses neither of them, and their fields are never sent.
struct RecordReturn {
    cDailyRecord playRecordDaily;
    cTotalRecord playRecordTotal;
    FIELDS()
};
