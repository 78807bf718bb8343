#pragma once

#include "data/records/attendance.h"
#include "data/records/books.h"
#include "data/records/stages.h"
#include "server/call.h"

// What the client sends by itself while it plays.
namespace Progress {

Reply<nSaveReturn> Save(Call& call, const nSaveData& request);
Reply<nStageReturn> Stage(Call& call, const nStageRequest& request);
Reply<nIdLv> BookSave(Call& call, const nBookSaveRequest& request);
Reply<AttendInfoReturn> AttendInfo(Call& call, const AttendTypeRequest& request);

}  // namespace Progress
