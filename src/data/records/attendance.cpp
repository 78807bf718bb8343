#include "data/records/attendance.h"

static const DateTime FarEnd(2099, 12, 31, 10);

dAttend dAttend::BuiltIn(int board) {
    return {board, board == 2, {{1, {{0, 11, 10000}}}}, FarEnd};
}

std::vector<cAttend> cAttend::BuiltIn() {
    return {{.attendType = 1, .attendAt = FarEnd}, {.attendType = 2, .attendAt = FarEnd}};
}
