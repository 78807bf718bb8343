#pragma once

#include <vector>

#include "data/records/common_records.h"
#include "data/records/goods.h"
#include "data/records/move_type.h"

// A picture on the main screen that opens another screen.
struct dBanner {
    int id = 0;
    std::string path;
    eMoveType moveType = eMoveType::None;
    DateTime startAt;
    DateTime endAt;
    FIELDS(id, path, moveType, startAt, endAt)
};

// An event, such as Happy Hour or the exchange.
struct dEvent {
    int id = 0;
    std::string title;  // Not used.
    std::string path;
    std::vector<int> bgColor;  // Not used.
    eMoveType moveType = eMoveType::None;
    // Happy Hour: the bonuses to gold, experience and boxes. Events with coins: the chance that a stage gives
    // some, and how many. content/tables/events.xml has the details.
    int scale1 = 0;
    int scale2 = 0;
    int scale3 = 0;
    DateTime startAt;
    DateTime endAt;
    TimeSpan startTime;  // The hours of each day in which Happy Hour runs, on the UTC+9 clock.
    TimeSpan endTime;
    std::vector<int> eventType;  // Not used.
    FIELDS(id, title, path, bgColor, moveType, scale1, scale2, scale3, startAt, endAt, startTime, endTime,
           eventType)
};

// The rewards of an event with coins: exchange, roulette or seedling.
struct dEventInfo {
    int id = 0;         // 0 if no event is running.
    std::string title;  // Not used, and neither is `item`.
    std::string item;
    int price = 0;  // The coins for one spin of the roulette or one watering of the seedling.
    std::vector<nRewardLimit> rewards;  // Roulette: the rewards for a number of spins.
    std::vector<nRewardLimit> props;    // The prizes of the roulette.
    DateTime startAt;
    DateTime endAt;
    DateTime closeAt;  // Until then, coins can be spent.
    FIELDS(id, title, item, price, rewards, props, startAt, endAt, closeAt)
};

// The player's state in an event with coins.
struct cEventItem {
    int id = 0;    // The kind of the event: the id of its dEvent.
    int sid = 0;   // The id of its dEventInfo.
    int item = 0;  // Coins.
    int itemUsed = 0;
    // What the player has got of each reward. Exchange: `buyCnt` purchases. Seedling: `cnt` gifts. Roulette:
    // `cond` is 1 if the reward was claimed.
    std::vector<nIdBuyCnt> rewards;
    FIELDS(id, sid, item, itemUsed, rewards)
};

// A gift that can be claimed once.
struct dRewardEvent {
    int id = 0;
    std::string path;  // Not used.
    std::vector<nReward> rewards;
    DateTime startAt;
    DateTime endAt;
    FIELDS(id, path, rewards, startAt, endAt)
};

struct cRewardEvent {
    int sid = 0;  // The last gift that was claimed, or 0 or less if none was.
    FIELDS(sid)
};
