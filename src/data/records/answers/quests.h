#pragma once

#include <vector>

#include "data/records/currencies.h"
#include "data/records/play_records.h"
#include "data/records/quests.h"
#include "data/records/supply.h"

// The fields that all answers to claims of quests have. The answers below add the state of what was claimed.
struct QuestClaimReturn {
    std::optional<cGoodsData> playCurrency;
    std::optional<cSupplyData> playSupply;
    FIELDS(playCurrency, playSupply)
};

struct QuestDailyReturn : QuestClaimReturn {
    std::optional<cQuestDaily> playQuestDaily;
    FIELDS_AFTER(QuestClaimReturn, playQuestDaily)
};

struct QuestRepeatReturn : QuestClaimReturn {
    std::optional<cQuestRepeat> playQuestRepeat;
    FIELDS_AFTER(QuestClaimReturn, playQuestRepeat)
};

struct QuestDailyAllReturn : QuestClaimReturn {
    std::vector<cQuestDaily> playQuestDaily;
    FIELDS_AFTER(QuestClaimReturn, playQuestDaily)
};

struct QuestRepeatAllReturn : QuestClaimReturn {
    std::vector<cQuestRepeat> playQuestRepeat;
    FIELDS_AFTER(QuestClaimReturn, playQuestRepeat)
};

struct QuestEventReturn : QuestClaimReturn {
    std::optional<cQuestEvent> playQuestEvent;
    FIELDS_AFTER(QuestClaimReturn, playQuestEvent)
};

struct QuestEventAllReturn : QuestClaimReturn {
    std::vector<cQuestEvent> playQuestEvents;
    FIELDS_AFTER(QuestClaimReturn, playQuestEvents)
};

struct cQuestMissionReturn : QuestClaimReturn {
    std::optional<cTotalRecord> playRecordTotal;  // Its missionLv is the guide's next mission.
    FIELDS_AFTER(QuestClaimReturn, playRecordTotal)
};
