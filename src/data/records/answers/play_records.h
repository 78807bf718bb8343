#pragma once

#include "data/records/play_records.h"

// The answer to nRecordRequest. No request uses these two records, and none of their fields is sent.
struct RecordReturn {
    cDailyRecord playRecordDaily;
    cTotalRecord playRecordTotal;
    FIELDS()
};
