#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/format_constants.h"
#include "engine/base/text.h"

struct Color;

// Everything that a player reads of numbers, rates, levels, times and dates. Rates are whole numbers in
// millionths. Texts of goods, effects and conditions build on this.
namespace FormatString {

// Fills "{0}", "{1:N0}" and so on. The format may come from outside.
template <class... Args>
std::string StringFormat(std::string_view format, const Args&... args) {
    return Text::Format(format, args...);
}

// The values' texts one after another; std::nullopt and null are absent ones and add nothing.
using Part = std::optional<Text::Value>;
std::string Combine(const std::vector<Part>& parts, std::string_view between = {});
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
template <class... Args>
std::string CombineAllString(const Args&... texts) {
    return Combine({ToPart(texts)...});
}
template <class... Args>
std::string CombineAllWithSharp(const Args&... values) {
    return Combine({ToPart(values)...}, "#");
}
std::string CombineStringWithBreakLine(std::string_view a, std::string_view b);
std::string CombineStringNumeric(std::string_view text, int n);  // with n zeros behind
std::string CutEllipsis(std::string_view text, int n);
std::string RemoveBlank(std::string_view text);
bool IsValidName(std::string_view name);  // only letters and digits of the game's languages

void PrintLog(std::string_view text);  // long texts take several lines
void PrintLogWarning(std::string_view text);

std::string TextInt(int64_t value);  // 1,234,567
std::string TextInt(const BigInt& value);
std::string TextInt2(int value);  // 05
std::string TextHex(int value);
std::string TextHex2(int value);
// Big numbers with letters: A for thousands, B for millions … Z, AA, BB …
std::string BigIntString1(const BigInt& value);  // 12.3A
std::string BigIntString2(const BigInt& value);  // letters for ten thousands: 12.345A
std::string BigIntString3(const BigInt& value);  // 12.34A
std::string TextAddInt(int value);               // +5
std::string TextColorCode(const Color& color);   // #FF8000
std::string TextPriceCash(int price);            // $ 12.99, from hundredths

std::string TextIntPer(int rate);         // 12.3456%
std::string TextIntPerBracket(int rate);  // (12.3456%)
std::string TextIntPer0(int64_t rate);    // 12%, cut off like those below
std::string TextIntPer0Comma(int64_t rate);
std::string TextIntPer0CommaBi(const BigInt& rate);
std::string TextIntPer1(int64_t rate);
std::string TextIntPer2(int64_t rate);
std::string TextIntPer3(int64_t rate);
std::string TextIntSmallPer3(int64_t value);  // of hundred-thousandths
std::string TextFloatPer0(int64_t rate);      // 12%, rounded like those below
std::string TextFloatPer1(int64_t rate);
std::string TextFloatPer2(int64_t rate);
std::string TextFloatPer3(int64_t rate);

std::string TextCountPer(std::string_view a, std::string_view b);
std::string TextCountPer(int a, int b);
std::string TextCountPerBlank(std::string_view a, std::string_view b);
std::string TextCountPerBlank(int a, int b);
std::string TextCountPerBracket(std::string_view a, std::string_view b);
std::string TextCountPerBracket(int a, int b);
std::string TextCountPerRed2Blank(std::string_view a, std::string_view b);
std::string TextCountPerRed(int have, int need);  // red where it isn't enough
std::string TextCountPerRedBlank(int have, int need);
std::string TextLevel(int lv);
std::string TextLevelPerMax(int lv, int max);
std::string TextLevelName(int lv, std::string_view name);
std::string TextNameLevel(int lv, std::string_view name);
std::string TextRank(int rank);
std::string TextRankChange(int change);
std::string TextRp(int n);
std::string TextVer(int n);

std::string TextTimeSec(int seconds);
std::string TextTimeSec(float seconds);
std::string TextTime(int seconds);       // 01:02:05
std::string TextTimeSpace(int seconds);  // 01 : 02 : 05
std::string TextDateTimeShowClock1(DateTime utc);
std::string TextDateTimeShowLine1(DateTime utc);
std::string TextDateTimeShowLine2(DateTime utc);
std::string TextLeftTimeDH(DateTime utc);           // until then
std::string TextLeftTimeDH_NoLeft(DateTime local);  // until then on the UTC+9 clock, in short
std::string TextLeftTimeDHMS(DateTime utc);
std::string TextLeftTimeDHMS(TimeSpan left);
std::string TextPastTimeNDH(DateTime utc);
std::string TextConnectTimeDH(TimeSpan sinceConnected);

std::string FileSize(int64_t bytes);    // 4MB
std::string FileSizeF1(int64_t bytes);  // 4.8MB

}  // namespace FormatString
