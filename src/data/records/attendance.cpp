#include "data/records/attendance.h"

static const DateTime farEnd(2099, 12, 31, 10);

dAttend dAttend::BuiltIn(int board) {
    return {board, board == 2, {{1, {{0, 11, 10000}}}}, farEnd};
}

std::vector<cAttend> cAttend::BuiltIn() {
    return {{.attendType = 1, .attendAt = farEnd}, {.attendType = 2, .attendAt = farEnd}};
}
