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
    int day = 0;  // Event quests unlock when the player has attended on this many days.
    std::vector<nReward> rewards;
    FIELDS(id, condType, condValue, day, rewards)

    static std::vector<dQuest> BuiltInDaily();
    static std::vector<dQuest> BuiltInRepeat();
};

struct cQuestDaily {
    int sid = 0;
    int cond = 0;      // 2 if the reward was claimed.
    int limitCnt = 0;  // Sent and saved, but never used.
    int totalCnt = 0;  // How often it was claimed.
    FIELDS(sid, cond, limitCnt, totalCnt)

    static std::vector<cQuestDaily> BuiltIn();
};

struct cQuestRepeat {
    int sid = 0;
    int totalCnt = 0;  // How often it was claimed.
    FIELDS(sid, totalCnt)

    static std::vector<cQuestRepeat> BuiltIn();
};

struct cQuestEvent {
    int sid = 0;
    int cond = 0;  // 2 if the reward was claimed.
    FIELDS(sid, cond)

    static std::vector<cQuestEvent> BuiltIn();  // Not used.
};

// The player's attendance, which unlocks event quests.
struct cQuestAttend {
    int day = 0;        // The number of days on which the player has attended.
    DateTime attendAt;  // Sent and saved, but never used.
    FIELDS(day, attendAt)

    static cQuestAttend BuiltIn();
};

// A mission of the guide.
struct dMission {
    int id = 0;
    eCondition condType = eCondition::None;
    int condValue = 0;
    std::vector<nReward> rewards;
    eMoveType moveType = eMoveType::None;
    int step = 0;  // Identifies the mission, even if rows before it are added or removed.
    FIELDS(id, condType, condValue, rewards, moveType, step)

    static std::vector<dMission> BuiltIn();
};

// The condition of a quest, mission, title or icon.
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
    int id = 0;  // The id of the quest, mission, title or icon.
    int condValue = 0;
};
