#pragma once

#include "data/records/play_records.h"

// The answer to nRecordRequest, which no request uses. It has no fields that are sent.
struct RecordReturn {
    cDailyRecord playRecordDaily;
    cTotalRecord playRecordTotal;
    FIELDS()
};
