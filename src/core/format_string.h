#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/text.h"

struct Color;

// Writes numbers, rates, levels, times and dates as players read them. Rates are whole numbers in millionths.
// The texts of goods, effects and conditions (store/derived/texts.h) build on this.
namespace FormatString {

// Joins the texts of the values. std::nullopt and null add nothing.
using Part = std::optional<Text::Value>;
std::string Combine(const std::vector<Part>& parts);
template <class T>
Part ToPart(const T& value) {
    return Text::Arg(value);
}
inline Part ToPart(std::nullopt_t) {
    return {};
}
inline Part ToPart(const char* text) {
    return text ? Part(std::string(text)) : Part();
}
template <class... Args>
std::string CombineAll(const Args&... values) {
    return Combine({ToPart(values)...});
}
std::string CombineLines(std::string_view a, std::string_view b);
std::string AppendZeros(std::string_view text, int n);  // "12" and 2 give "1200"
std::string CutEllipsis(std::string_view text, int n);
std::string RemoveBlank(std::string_view text);

std::string TextInt(int64_t value);  // 1,234,567
std::string TextInt(const BigInt& value);
std::string TextTwoDigits(int value);  // 05
// Big numbers with letters: A for thousands, B for millions … Z, AA, BB …
std::string TextBigNumber(const BigInt& value);                        // 12.3A
std::string TextPlus(int value);                                       // +5
std::string TextRange(std::string_view least, std::string_view most);  // 2–3
std::string TextColorCode(const Color& color);                         // #FF8000
std::string TextPriceCash(int price);                                  // $ 12.99, from hundredths

std::string TextPercentExact(int rate);               // 12.3456%
std::string TextPercentInBrackets(int rate);          // (12.3456%)
std::string TextPercent(int64_t rate, int decimals);  // 12%, cut off
std::string TextPercentGrouped(const BigInt& rate);
std::string TextPercentRounded(int64_t rate, int decimals);  // 12%, rounded

std::string TextCountPer(std::string_view a, std::string_view b);
std::string TextCountPer(int a, int b);
std::string TextCountPerBlank(std::string_view a, std::string_view b);
std::string TextCountPerBlank(int a, int b);
std::string TextCountPerBracket(std::string_view a, std::string_view b);
std::string TextCountPerBracket(int a, int b);
std::string TextCountPerOrangeBlank(std::string_view a, std::string_view b);
std::string TextCountPerRed(int have, int need);  // red where it isn't enough
std::string TextLevel(int level);
std::string TextLevelPerMax(int level, int max);
std::string TextLevelName(int level, std::string_view name);
std::string TextNameLevel(int level, std::string_view name);
std::string TextRank(int rank);
std::string TextRanks(int first, int last, bool percent);  // Rank 2–3, or Top 30%
std::string TextRankChange(int change);
std::string TextRankPoints(int n);
std::string TextVersion(int n);

std::string TextSeconds(int seconds);  // 45s
std::string TextSeconds(float seconds);
std::string TextTime(int seconds);        // 01:02:05
std::string TextClockTime(DateTime utc);  // 2:05 PM, or 14:05
std::string TextDate(DateTime utc);       // 24-02-29
std::string TextDateAndTime(DateTime utc);
std::string TextTimeLeft(DateTime utc);         // until then
std::string TextTimeLeftShort(DateTime local);  // the same for a time on the UTC+9 clock, in short
std::string TextTimeLeftExact(DateTime utc);
std::string TextTimeLeftExact(TimeSpan left);
std::string TextTimeAgo(DateTime utc);
std::string TextLastSeen(TimeSpan sinceConnected);

}  // namespace FormatString
