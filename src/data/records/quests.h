#pragma once

#include <vector>

#include "data/records/conditions.h"
#include "data/records/goods.h"
#include "data/records/move_type.h"
#include "engine/base/fields.h"

struct dIcon;
struct dTitle;

// A daily, repeat or event quest.
struct dQuest {
    int id = 0;
    eCondition condType = eCondition::None;
    int condValue = 0;
    int day = 0;  // of the event
    std::vector<nReward> rewards;
    FIELDS(id, condType, condValue, day, rewards)

    static std::vector<dQuest> BuiltInDaily();
    static std::vector<dQuest> BuiltInRepeat();
};

struct cQuestDaily {
    int sid = 0;
    int cond = 0;  // 2: the reward was taken
    int limitCnt = 0;
    int totalCnt = 0;
    FIELDS(sid, cond, limitCnt, totalCnt)

    static std::vector<cQuestDaily> BuiltIn();
};

struct cQuestRepeat {
    int sid = 0;
    int totalCnt = 0;  // claims
    FIELDS(sid, totalCnt)

    static std::vector<cQuestRepeat> BuiltIn();
};

struct cQuestEvent {
    int sid = 0;
    int cond = 0;  // above 0 cleared, 2 taken
    FIELDS(sid, cond)

    static std::vector<cQuestEvent> BuiltIn();
};

struct cQuestAttend {
    int day = 0;  // days attended in the event
    DateTime attendAt;
    FIELDS(day, attendAt)

    static cQuestAttend BuiltIn();
};

// The guide's next step.
struct dMission {
    int id = 0;
    eCondition condType = eCondition::None;
    int condValue = 0;
    std::vector<nReward> rewards;
    eMoveType moveType = eMoveType::None;
    int step = 0;  // stays the same when rows before this one come or go
    FIELDS(id, condType, condValue, rewards, moveType, step)

    static std::vector<dMission> BuiltIn();
};

// One condition to evaluate.
struct nAchievement {
    nAchievement() = default;
    nAchievement(eContentType contentType, eCondition condition, int condValue, int id)
        : contentType(contentType), condition(condition), id(id), condValue(condValue) {}
    nAchievement(const dQuest& quest, eContentType contentType)
        : nAchievement(contentType, quest.condType, quest.condValue, quest.id) {}
    explicit nAchievement(const dMission& mission)
        : nAchievement(eContentType::QuestMission, mission.condType, mission.condValue, mission.id) {}
    explicit nAchievement(const dTitle& title);
    explicit nAchievement(const dIcon& icon);

    eContentType contentType = eContentType::None;
    eCondition condition = eCondition::None;
    int id = 0;  // of the row that it comes from
    int condValue = 0;
};
