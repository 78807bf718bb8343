#pragma once

#include "data/records/play_records.h"

// The answer to nRecordRequest. Neither of them is used, and their fields are never sent.
struct RecordReturn {
    cDailyRecord playRecordDaily;
    cTotalRecord playRecordTotal;
    FIELDS()
};
