#pragma once

#include <vector>

#include "data/records/goods.h"
#include "engine/base/fields.h"

// The boards of daily gifts: values of attendType.
namespace GiftBoards {

constexpr int TenDays = 1;    // Starts over each month.
constexpr int Fortnight = 2;  // Starts over after its last day.
constexpr int FirstWeek = 3;  // Ends after its last day.

}  // namespace GiftBoards

struct AttendReward {
    int day = 0;
    std::vector<nReward> rewards;
    FIELDS(day, rewards)
};

// A board of daily gifts.
struct dAttend {
    int attendType = 0;
    bool isRepeat = false;  // Starts over after its last day.
    std::vector<AttendReward> rewards;
    DateTime endAt;
    bool isBuiltIn = false;  // The server doesn't have this board, so nobody can claim its gifts.
    FIELDS(attendType, isRepeat, rewards, endAt)

    static dAttend BuiltIn(int board = GiftBoards::TenDays);
    static std::vector<dAttend> BuiltInRows() {
        return {BuiltIn(GiftBoards::TenDays), BuiltIn(GiftBoards::Fortnight)};
    }
};

// The player's state on one board.
struct cAttend {
    int attendType = 0;
    int day = 0;          // The number of claimed gifts. It is 0 again when the board starts over.
    int clearCnt = 0;     // How often a repeating board has started over.
    DateTime attendAt;    // When the last gift was claimed.
    bool attend = false;  // In an answer: today's gift can be claimed.
    FIELDS(attendType, day, clearCnt, attendAt, attend)

    static std::vector<cAttend> BuiltIn();
};

struct AttendTypeRequest {
    int attendType = 0;
    int attendDay = 0;  // The day of the gift to claim, from 1.
    FIELDS(attendType, attendDay)
};
