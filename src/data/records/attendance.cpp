#include "data/records/attendance.h"

static const DateTime FarEnd(2099, 12, 31, 10);

dAttend dAttend::BuiltIn(int board) {
    return {.attendType = board,
            .isRepeat = board == GiftBoards::Fortnight,
            .rewards = {{.day = 1, .rewards = {{.rewardId = 11, .rewardCount = 10000}}}},
            .endAt = FarEnd};
}

// The last claim lies in the future, so no gift can be claimed until the player's own state is loaded.
std::vector<cAttend> cAttend::BuiltIn() {
    return {{.attendType = GiftBoards::TenDays, .attendAt = FarEnd},
            {.attendType = GiftBoards::Fortnight, .attendAt = FarEnd}};
}
