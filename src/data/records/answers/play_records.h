#pragma once

#include "data/records/play_records.h"

// The answer to nRecordRequest, and not used either. Its fields are never sent.
struct RecordReturn {
    cDailyRecord playRecordDaily;
    cTotalRecord playRecordTotal;
    FIELDS()
};
