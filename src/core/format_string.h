#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/text.h"

struct Color;

// Writes numbers, rates, levels, times and dates as texts for players. Rates are whole numbers in millionths.
// store/derived/texts.h has the texts for goods, effects and conditions. AppendZeros, TextPercentRounded,
// TextCountPer, TextCountPerBracket, TextRankChange, TextRankPoints and TextTimeAgo aren't used by the game
// today.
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
std::string AppendZeros(std::string_view text, int count);      // "12" and 2 give "1200".
std::string CutEllipsis(std::string_view text, int maxLength);  // "Wizard" and 3 give "Wiz...".
std::string RemoveBlank(std::string_view text);                 // Removes all spaces.

std::string TextInt(int64_t value);  // 1,234,567
std::string TextInt(const BigInt& value);
std::string TextTwoDigits(int value);  // 05
// Big numbers with letters: A for thousands, B for millions … Z, AA, BB …
std::string TextBigNumber(const BigInt& value);                     // 12.3A
std::string TextPlus(int value);                                    // +5
std::string TextRange(std::string_view min, std::string_view max);  // 2–3
std::string TextColorCode(const Color& color);                      // #FF8000
std::string TextPriceCash(int price);                               // $ 12.99, from a price in cents

std::string TextPercentExact(int rate);                      // 12.3456%
std::string TextPercentInBrackets(int rate);                 // (12.3456%)
std::string TextPercent(int64_t rate, int decimals);         // 12%, rounded down
std::string TextPercentGrouped(const BigInt& rate);          // 1,234%
std::string TextPercentRounded(int64_t rate, int decimals);  // 12%, rounded

std::string TextCountPer(std::string_view a, std::string_view b);  // 3/10
std::string TextCountPer(int a, int b);
std::string TextCountPerBlank(std::string_view a, std::string_view b);  // 3 / 10
std::string TextCountPerBlank(int a, int b);
std::string TextCountPerBracket(std::string_view a, std::string_view b);  // (3/10)
std::string TextCountPerBracket(int a, int b);
std::string TextCountPerOrangeBlank(std::string_view a, std::string_view b);  // 3 / 10, with an orange 3
// 3/10, with a red 3 if it isn't enough. Shows a negative `have` as "-".
std::string TextCountPerRed(int have, int need);
std::string TextLevel(int level);                             // Lv.5
std::string TextLevelPerMax(int level, int max);              // Lv.5 / 10
std::string TextLevelName(int level, std::string_view name);  // Lv.5 Slime
std::string TextNameLevel(int level, std::string_view name);  // Slime Lv.5
std::string TextRank(int rank);                               // Rank 2
std::string TextRanks(int first, int last, bool percent);     // #2 ~ #3, or 31% ~ 100%; 0 is no last one.
std::string TextRankChange(int change);                       // ▲ 3 for -3, because rank 1 is the best.
std::string TextRankPoints(int points);                       // 120 RP
std::string TextVersion(int version);                         // Ver.4

std::string TextSeconds(int seconds);  // 45s
std::string TextSeconds(float seconds);
std::string TextTime(int seconds);        // 01:02:05
std::string TextClockTime(DateTime utc);  // 2:05 PM, or 14:05, on the player's own clock.
// These are the same for everybody, as in mail and in news from the makers.
std::string TextTimeOfDay(DateTime utc);  // 14:05 (UTC-4)
std::string TextDate(DateTime utc);       // 24-02-29 (UTC-4)
std::string TextDateAndTime(DateTime utc);
std::string TextTimeLeft(DateTime utc);             // 5 min left
std::string TextTimeLeftShort(DateTime scheduled);  // 5 min. Takes a time on the UTC+9 clock.
std::string TextTimeLeftExact(DateTime utc);        // 01:02:05, or 3d 01:02:05
std::string TextTimeLeftExact(TimeSpan remaining);
std::string TextTimeAgo(DateTime utc);          // 5 min ago
std::string TextLastSeen(TimeSpan sinceVisit);  // Online, or 5h ago

}  // namespace FormatString
