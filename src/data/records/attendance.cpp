/*
 * Makes gift boards that have a single reward, on day 1, and player states for two boards.
 */
#include "data/records/attendance.h"

dAttend dAttend::BuiltIn(int board) {
    return {.attendType = board,
            .isRepeat = board == GiftBoards::Fortnight,
            .rewards = {{.day = 1, .rewards = {{.rewardId = 11, .rewardCount = 10000}}}},
            .endAt = DateTime(2099, 12, 31, 10),
            .isBuiltIn = true};
}

std::vector<cAttend> cAttend::BuiltIn() {
    // The other fields keep their defaults, so no gift counts as claimed.
    return {{.attendType = GiftBoards::TenDays}, {.attendType = GiftBoards::Fortnight}};
}
