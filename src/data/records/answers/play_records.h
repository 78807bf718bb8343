#pragma once

#include "data/records/play_records.h"

// The answer to nRecordRequest, which is never sent. This record has no fields that are sent.
struct RecordReturn {
    cDailyRecord playRecordDaily;
    cTotalRecord playRecordTotal;
    FIELDS()
};
