/*
 * Chooses the notation from the sign and digit count, so negative scores give a dash too.
 */
#include "store/derived/arcade_score.h"

#include "core/format_string.h"

std::string FormatString::TextScore(const BigInt& score) {
    constexpr int maxDigits = 12;
    if (score.Sign() <= 0) return "-";
    return score.DigitCount() <= maxDigits ? TextInt(score) : TextBigNumber(score);
}
