/*
 * Builds texts for amounts, rates, levels, ranks, times and dates, and keeps no state between
 * calls. Most functions fill a fixed pattern or one looked up by its localisation key, and longer
 * texts are composed from shorter ones. Time spans are measured against a clock, split into days,
 * hours, minutes and seconds, and then worded by their size. Functions that take a deadline give
 * "-" once it has passed.
 */
#include "core/format_string.h"

#include <algorithm>
#include <cmath>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "engine/base/geometry.h"

using LocalizationText::GetText;

namespace FormatString {

std::string Combine(const std::vector<Part>& parts) {
    std::string text;
    for (const Part& part : parts)
        if (part) text += Text::Fill("{0}", {*part});
    return text;
}

std::string CombineLines(std::string_view a, std::string_view b) {
    std::string text(a);
    // An empty `a` leaves no blank first line; an empty `b` still leaves the line break at the
    // end.
    if (!a.empty()) text += '\n';
    return text += b;
}

std::string AppendZeros(std::string_view text, int count) {
    // A negative count becomes 0, because converting it to size_t directly would ask for a huge
    // string.
    return std::string(text) + std::string(size_t(std::max(count, 0)), '0');
}

std::string CutEllipsis(std::string_view text, int maxLength) {
    // The dots don't count towards the limit, so a shortened text can be longer than `maxLength`.
    return maxLength >= Text::Length(text) ? std::string(text) : Text::Cut(text, maxLength) + "...";
}

std::string RemoveBlank(std::string_view text) {
    std::string result;
    // Goes by whole characters, not bytes, so a character of several bytes is never split.
    for (char32_t c : Text::Characters(text))
        if (!Text::IsSpace(c)) Text::Append(result, c);
    return result;
}

std::string TextInt(int64_t value) {
    return Text::Format("{0:N0}", value);
}

std::string TextInt(const BigInt& value) {
    return Text::Format("{0:N0}", value);
}

std::string TextTwoDigits(int value) {
    return Text::Format("{0:D2}", value);
}

// Cuts the number off after four digits, and then rounds it to one decimal.
std::string TextBigNumber(const BigInt& value) {
    // 12345 has 5 digits, so cut is 1 and leading is 1234. A tenth is then 10, (1234 + 5) / 10 is
    // 123, and the text is 12.3A. Numbers of up to three digits are written in full.
    const int cut = value.DigitCount() - 4;
    if (cut < 0) return value.ToString();
    const int64_t leading = std::abs((value / BigInt::PowerOfTen(cut)).ToInt64());
    // How much of `leading` makes a tenth if 1, 2 or 3 of its digits are before the point.
    constexpr int64_t tenth[] = {100, 10, 1};
    // Adding half a tenth rounds halves up, and a carry needs no special case: 9999 gives 100
    // tenths, or 10.0A. With three digits before the point a tenth is 1, so nothing is left to
    // round.
    const int64_t tenths = (leading + tenth[cut % 3] / 2) / tenth[cut % 3];

    std::string text = value.Sign() < 0 ? "-" : "";
    text += std::to_string(tenths / 10) + '.' + std::to_string(tenths % 10);
    const int letter = cut / 3;
    // Every 26 letters the text gets one letter longer: 25 is Z, 26 is AA.
    return text.append(size_t(letter / 26 + 1), char('A' + letter % 26));
}

std::string TextPlus(int value) {
    return "+" + std::to_string(value);
}

std::string TextRange(std::string_view min, std::string_view max) {
    return Text::Format(GetText("all_range"), min, max);
}

std::string TextColorCode(const Color& color) {
    // Clamping keeps a channel within two hex digits. Fractions go up: 0.5 gives 127.5, then 128,
    // written as 80.
    auto channel = [](float c) { return int(std::ceil(std::clamp(c, 0.f, 1.f) * 255)); };
    return Text::Format("#{0:X2}{1:X2}{2:X2}", channel(color.r), channel(color.g), channel(color.b));
}

std::string TextPriceCash(int price) {
    // The cents are padded, so 1205 gives $ 12.05 and not $ 12.5.
    return Text::Format("$ {0}.{1:D2}", price / 100, price % 100);
}

std::string TextPercent(int64_t rate, int decimals) {
    std::string text = rate < 0 ? "-" : "";
    // Negating as unsigned also works for the lowest int64_t, whose magnitude doesn't fit the
    // signed type.
    const uint64_t magnitude = rate < 0 ? 0 - uint64_t(rate) : uint64_t(rate);
    constexpr uint64_t onePercent = 10000;
    text += std::to_string(magnitude / onePercent);
    if (decimals > 0) text += '.';
    // Writes one digit per pass: 123456 with 2 decimals gives 12, then 3 and 4, so 12.34%.
    // `decimals` must be at most 4, because the divisor goes through 1000, 100, 10 and 1 and would
    // then be 0.
    for (uint64_t digitValue = onePercent / 10; decimals > 0; decimals--, digitValue /= 10)
        text += char('0' + magnitude / digitValue % 10);
    return text + '%';
}

std::string TextPercentExact(int rate) {
    int decimals = 4;
    // Drops trailing zeros: for 123400 the fraction 3400 shrinks to 34, which leaves 2 decimals
    // and 12.34%. A fraction of 0 ends at no decimals.
    for (int fraction = rate % 10000; decimals > 0 && fraction % 10 == 0; fraction /= 10) decimals--;
    return TextPercent(rate, decimals);
}

std::string TextPercentInBrackets(int rate) {
    return '(' + TextPercentExact(rate) + ')';
}

std::string TextPercentGrouped(const BigInt& rate) {
    return TextInt(rate / 10000) + '%';
}

static float ToFraction(int64_t rate) {
    // Gives the share of one whole, as the percent format in TextPercentRounded multiplies by 100
    // itself: 123456 becomes 0.123456 and then 12%.
    return float(rate) / 1000000;
}

std::string TextPercentRounded(int64_t rate, int decimals) {
    const std::string decimalFormat = decimals > 0 ? AppendZeros(".", decimals) : "";
    return Text::Format("{0:0" + decimalFormat + "%}", ToFraction(rate));
}

std::string TextCountPer(std::string_view a, std::string_view b) {
    return Text::Format("{0}/{1}", a, b);
}

std::string TextCountPer(int a, int b) {
    return Text::Format("{0}/{1}", a, b);
}

std::string TextCountPerBlank(std::string_view a, std::string_view b) {
    return Text::Format("{0} / {1}", a, b);
}

std::string TextCountPerBlank(int a, int b) {
    return Text::Format("{0} / {1}", a, b);
}

std::string TextCountPerBracket(std::string_view a, std::string_view b) {
    return Text::Format("({0}/{1})", a, b);
}

std::string TextCountPerBracket(int a, int b) {
    return Text::Format("({0}/{1})", a, b);
}

std::string TextCountPerOrangeBlank(std::string_view a, std::string_view b) {
    return Text::Format("<color=#F95E00>{0}</color> / {1}", a, b);
}

std::string TextCountPerRed(int have, int need) {
    // A negative count is red whatever `need` is, even if that is negative too.
    if (have < 0) return Text::Format("<color=#FF7272>{0}</color>/{1}", "-", need);
    return Text::Format(have < need ? "<color=#FF7272>{0}</color>/{1}" : "{0}/{1}", have, need);
}

std::string TextLevel(int level) {
    return "Lv." + std::to_string(level);
}

std::string TextLevelPerMax(int level, int max) {
    return TextLevel(level) + " / " + std::to_string(max);
}

std::string TextLevelName(int level, std::string_view name) {
    return CombineAll(TextLevel(level), " ", name);
}

std::string TextNameLevel(int level, std::string_view name) {
    return CombineAll(name, " ", TextLevel(level));
}

std::string TextRank(int rank) {
    return Text::Format(GetText("all_rankvalue"), rank <= 0 ? "-" : std::to_string(rank));
}

std::string TextRanks(int first, int last, bool percent) {
    const auto text = [percent](int rank) {
        return percent ? std::to_string(rank) + "%" : Text::Format(GetText("all_ranksimple"), rank);
    };
    if (first == last) return text(first);
    // Without a last rank the range stays open, as in "31% ~ ".
    return text(first) + " ~ " + (last > 0 ? text(last) : std::string());
}

std::string TextRankChange(int change) {
    if (change == 0) return "-";
    // A higher number is a worse rank.
    return (change > 0 ? "▼ " : "▲ ") + std::to_string(std::abs(int64_t{change}));
}

std::string TextRankPoints(int points) {
    return std::to_string(points) + " RP";
}

std::string TextVersion(int version) {
    return "Ver." + std::to_string(version);
}

std::string TextSeconds(int seconds) {
    return Text::Format(GetText("time_seconds"), seconds);
}

std::string TextSeconds(float seconds) {
    return Text::Format(GetText("time_seconds"), seconds);
}

std::string TextTime(int seconds) {
    // 3725 seconds give 1, 2 and 5, so 01:02:05. Hours don't roll over into days: 90000 seconds
    // give 25:00:00.
    return Text::Format("{0:#,00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

std::string TextClockTime(DateTime utc) {
    const DateTime time = TimeUtils::ToPlayersTime(utc);
    // Full hours have their own pattern, which can leave out the minutes. The translation supplies
    // only the inside of the placeholder, so the braces are added here.
    const std::string pattern = GetText(time.Minute() == 0 ? "time_hour" : "time_clock");
    return Text::Format("{0:" + pattern + '}', time);
}

std::string TextTimeOfDay(DateTime utc) {
    // The zone in the text is a fixed label; ToShowTime has to supply the matching time.
    return Text::Format("{0:HH:mm} (UTC-4)", TimeUtils::ToShowTime(utc));
}

std::string TextDate(DateTime utc) {
    return Text::Format("{0:yy-MM-dd} (UTC-4)", TimeUtils::ToShowTime(utc));
}

std::string TextDateAndTime(DateTime utc) {
    return Text::Format("{0:yy-MM-dd HH:mm}\n(UTC-4)", TimeUtils::ToShowTime(utc));
}

namespace {

// A time span as days, hours, minutes and seconds.
struct TimeParts {
    // Each field holds what the larger units leave over, not a total: 90061 seconds are 1 day, 1
    // hour, 1 minute and 1 second.
    explicit TimeParts(TimeSpan span)
        : days(span.WholeSeconds() / 86400),
          hours(span.WholeSeconds() / 3600 % 24),
          minutes(span.WholeSeconds() / 60 % 60),
          seconds(span.WholeSeconds() % 60) {}
    int64_t days, hours, minutes, seconds;
};

std::string RemainingTimeText(TimeSpan remaining, const char* minutesKey, const char* hoursKey) {
    const TimeParts parts(remaining);
    // The last minute is shown as 1, so a running deadline never reads as 0 minutes.
    if (remaining <= TimeSpan::Minutes(1)) return Text::Format(GetText(minutesKey), 1);
    if (remaining < TimeSpan::Hours(1)) return Text::Format(GetText(minutesKey), parts.minutes);
    if (remaining < TimeSpan::Days(1)) return Text::Format(GetText(hoursKey), parts.hours, parts.minutes);
    return Text::Format(GetText("dtleft_d"), parts.days, parts.hours);
}

}  // namespace

std::string TextTimeLeft(DateTime utc) {
    const TimeSpan remaining = utc - TimeUtils::Now();
    if (remaining <= TimeSpan{}) return "-";
    // A deadline this far away counts as no deadline at all.
    if (remaining > TimeSpan::Days(5000)) return GetText("event_time_no_limit");
    return RemainingTimeText(remaining, "dtleft_m", "dtleft_h");
}

std::string TextTimeLeftShort(DateTime scheduled) {
    // Both sides of the subtraction must be on the schedule clock; Now() would shift the result by
    // the difference between the clocks.
    const TimeSpan remaining = scheduled - TimeUtils::ScheduleNow();
    return remaining <= TimeSpan{} ? "-" : RemainingTimeText(remaining, "dtleft_m_noleft", "dtleft_h_noleft");
}

std::string TextTimeLeftExact(DateTime utc) {
    const TimeSpan remaining = utc - TimeUtils::Now();
    return remaining <= TimeSpan{} ? "-" : TextTimeLeftExact(remaining);
}

std::string TextTimeLeftExact(TimeSpan remaining) {
    // Doesn't check for a span that has run out; the overload for a deadline does so before it
    // calls this one.
    const TimeParts parts(remaining);
    if (parts.days < 1) return Text::Format(GetText("dtleft_hms"), parts.hours, parts.minutes, parts.seconds);
    return Text::Format(GetText("dtleft_dhms"), parts.days, parts.hours, parts.minutes, parts.seconds);
}

// Names hours if it was less than a day ago, and days otherwise.
static std::string TimeAgoText(const TimeParts& elapsed) {
    return elapsed.days < 1 ? Text::Format(GetText("dtago_h"), elapsed.hours)
                            : Text::Format(GetText("dtago_d"), elapsed.days);
}

std::string TextTimeAgo(DateTime utc) {
    const TimeSpan elapsed = TimeUtils::Now() - utc;
    // Also covers a time slightly in the future, which would otherwise give negative minutes.
    if (elapsed <= TimeSpan{}) return GetText("dtago_now");
    const TimeParts parts(elapsed);
    return elapsed < TimeSpan::Hours(1) ? Text::Format(GetText("dtago_m"), parts.minutes)
                                        : TimeAgoText(parts);
}

std::string TextLastSeen(TimeSpan sinceVisit) {
    // The limits are tested from the shortest up: 5 minutes count as online, 30 as within the
    // hour. A negative span counts as online too.
    if (sinceVisit < TimeSpan::Minutes(10)) return GetText("dtago_con");
    if (sinceVisit < TimeSpan::Hours(1)) return GetText("dtago_inh");
    return TimeAgoText(TimeParts(sinceVisit));
}

}  // namespace FormatString
