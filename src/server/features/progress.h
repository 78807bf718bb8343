#pragma once

#include "data/records/answers/char_stats.h"
#include "data/records/answers/stages.h"
#include "data/records/books.h"
#include "data/records/char_stats.h"
#include "data/records/stages.h"
#include "server/call.h"

// Handles saves, and reports of cleared stages, training and kills.
namespace Progress {

Reply<nSaveReturn> Save(Call& call, const nSaveData& request);
Reply<nStageReturn> ClearStage(Call& call, const nStageRequest& request);
// These two check whether a stat can be trained to a level, for gold or for level points.
Reply<nCharEnhanceGoldReturn> CheckGoldLevel(Call& call, const nIdEnhance& request);
Reply<nCharEnhancePointReturn> CheckPointLevel(Call& call, const nIdEnhance& request);
// Stores how many of each monster the player has killed, for the Monster Book.
Reply<nIdLv> SaveBooks(Call& call, const nBookSaveRequest& request);

}  // namespace Progress
