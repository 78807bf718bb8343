#pragma once

#include <vector>

#include "data/records/goods.h"
#include "data/records/move_type.h"
#include "data/records/shapes.h"

// A picture on the main screen that leads somewhere.
struct dBanner {
    int id = 0;
    std::string path;
    eMoveType moveType = eMoveType::None;
    DateTime startAt;
    DateTime endAt;
    FIELDS(id, path, moveType, startAt, endAt)
};

// A running event.
struct dEvent {
    int id = 0;
    std::string title;
    std::string path;
    std::vector<int> bgColor;  // red, green, blue from 0 to 255
    eMoveType moveType = eMoveType::None;
    int scale1 = 0;  // hot time: gold, experience and chest factors; else the chance and the counts of coins
    int scale2 = 0;
    int scale3 = 0;
    DateTime startAt;
    DateTime endAt;
    TimeSpan startTime;  // daily window
    TimeSpan endTime;
    std::vector<int> eventType;
    FIELDS(id, title, path, bgColor, moveType, scale1, scale2, scale3, startAt, endAt, startTime, endTime,
           eventType)
};

// The rewards of the exchange, roulette or raise event.
struct dEventInfo {
    int id = 0;  // 0: none runs
    std::string title;
    std::string item;  // name of its coin
    int price = 0;     // coins a turn
    std::vector<nRewardLimit> rewards;
    std::vector<nRewardLimit> props;  // the roulette's prizes
    DateTime startAt;
    DateTime endAt;
    DateTime closeAt;  // of the exchange
    FIELDS(id, title, item, price, rewards, props, startAt, endAt, closeAt)
};

// The player's state in one of these events.
struct cEventItem {
    int id = 0;
    int sid = 0;   // the event
    int item = 0;  // coins
    int itemUsed = 0;
    std::vector<nIdBuyCnt> rewards;  // how often each was taken
    FIELDS(id, sid, item, itemUsed, rewards)
};

// A gift that can be taken once.
struct dRewardEvent {
    int id = 0;
    std::string path;
    std::vector<nReward> rewards;
    DateTime startAt;
    DateTime endAt;
    FIELDS(id, path, rewards, startAt, endAt)
};

struct cRewardEvent {
    int sid = 0;  // 0 or less: not taken yet
    FIELDS(sid)
};
