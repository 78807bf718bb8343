#pragma once

#include "data/records/play_records.h"

struct RecordReturn {
    cDailyRecord playRecordDaily;
    cTotalRecord playRecordTotal;
    FIELDS()
};
