#include "core/format_string.h"

#include <algorithm>
#include <cmath>

#include "core/localization_text.h"
#include "core/time_utils.h"
#include "engine/base/geometry.h"
#include "engine/base/log.h"

using LocalizationText::GetText;

namespace FormatString {

std::string Combine(const std::vector<Part>& parts, std::string_view between) {
    std::string text;
    for (size_t i = 0; i < parts.size(); i++) {
        if (i > 0) text += between;
        if (parts[i]) text += Text::Fill("{0}", {*parts[i]});
    }
    return text;
}

std::string CombineLines(std::string_view a, std::string_view b) {
    std::string text(a);
    if (!a.empty()) text += '\n';
    return text += b;
}

std::string AppendZeros(std::string_view text, int n) {
    return std::string(text) + std::string(static_cast<size_t>(std::max(n, 0)), '0');
}

std::string CutEllipsis(std::string_view text, int n) {
    return n >= Text::Length(text) ? std::string(text) : Text::Cut(text, n) + Ellipsis;
}

std::string RemoveBlank(std::string_view text) {
    std::string out;
    for (char32_t c : Text::Characters(text))
        if (!Text::IsSpace(c)) Text::Append(out, c);
    return out;
}

bool IsNameCharacter(char32_t c) {
    static constexpr std::pair<char32_t, char32_t> allowed[] = {
        {'0', '9'},       {'A', 'Z'},       {'a', 'z'}, {0x00C4, 0x00F1},  // Latin letters with marks
        {0x0410, 0x044F},                                                  // Cyrillic
        {0x3040, 0x30FF}, {0x31F0, 0x31FF},                                // kana
        {0x3400, 0x4DBF}, {0x4E00, 0x9FBF},                                // ideographs
        {0xAC00, 0xD7A3},                                                  // Hangul
        {0xF900, 0xFAFF},                                                  // compatibility ideographs
    };
    return std::ranges::any_of(allowed, [c](auto& range) { return c >= range.first && c <= range.second; });
}

bool IsValidName(std::string_view name) {
    return std::ranges::all_of(Text::Characters(name), IsNameCharacter);
}

static void WriteLines(LogLevel level, std::string_view text) {
    constexpr int longest = 512, line = 500;
    int left = Text::Length(text);
    if (left >= longest)
        while (left > line) {
            const auto start = Text::Cut(text, line);
            Log::Write(level, start);
            text.remove_prefix(start.size());
            left -= Text::Length(start);
        }
    if (!text.empty()) Log::Write(level, text);
}

void PrintLog(std::string_view text) {
    WriteLines(LogLevel::Debug, text);
}

void PrintLogWarning(std::string_view text) {
    WriteLines(LogLevel::Warning, text);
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

std::string TextHex(int value) {
    return Text::Format("{0:X}", value);
}

std::string TextHexByte(int value) {
    return Text::Format("{0:X2}", value);
}

// The leading digits of a big number with at most so many decimals, and a letter for each `places` places
// that were left out.
static std::string Shorten(const BigInt& value, int leadingDigits, int places, int mostDecimals) {
    const int cut = value.Digits() - leadingDigits;
    const int64_t leading = std::abs((value / BigInt::PowerOfTen(cut)).ToInt64());
    int decimals = places - cut % places;
    int64_t rest = 1, one = 1;
    for (; decimals > mostDecimals; decimals--) rest *= 10;
    for (int i = 0; i < decimals; i++) one *= 10;
    const int64_t shown = (leading + rest / 2) / rest;

    std::string text = value.Sign() < 0 ? "-" : "";
    const int64_t whole = shown / one;
    text += whole < 1000 ? std::to_string(whole) : TextInt(whole);  // hits come many a second
    text += '.';
    const auto fraction = std::to_string(shown % one);
    text.append(static_cast<size_t>(decimals) - fraction.size(), '0') += fraction;
    const int letter = cut / places;
    return text.append(static_cast<size_t>(letter / 26 + 1), static_cast<char>('A' + letter % 26));
}

std::string TextBigNumber(const BigInt& value) {
    return value.Digits() < 4 ? value.ToString() : Shorten(value, 4, 3, 1);
}

std::string TextBigNumberByTenThousands(const BigInt& value) {
    return value < 10000 ? TextInt(value) : Shorten(value, 5, 4, 4);
}

std::string TextBigNumberFine(const BigInt& value) {
    return value < 1000 ? TextInt(value) : Shorten(value, 4, 3, 3);
}

std::string TextPlus(int value) {
    return Plus + std::to_string(value);
}

std::string TextColorCode(const Color& color) {
    auto channel = [](float c) { return static_cast<int>(std::ceil(std::clamp(c, 0.f, 1.f) * 255)); };
    return Text::Format("#{0:X2}{1:X2}{2:X2}", channel(color.r), channel(color.g), channel(color.b));
}

std::string TextPriceCash(int price) {
    return Text::Format("$ {0}.{1:D2}", price / 100, price % 100);
}

// A rate as a percentage whose decimals are cut off: `one` is one percent.
static std::string Percent(int64_t rate, int64_t one, int decimals) {
    std::string text = rate < 0 ? "-" : "";
    const uint64_t size = rate < 0 ? 0 - static_cast<uint64_t>(rate) : static_cast<uint64_t>(rate);
    const auto unit = static_cast<uint64_t>(one);
    text += std::to_string(size / unit);
    if (decimals > 0) text += '.';
    for (uint64_t place = unit, rest = size % unit; decimals > 0; decimals--, rest %= place)
        text += static_cast<char>('0' + rest / (place /= 10));
    return text + '%';
}

std::string TextPercentExact(int rate) {
    int decimals = 4;
    for (int rest = rate % 10000; decimals > 0 && rest % 10 == 0; rest /= 10) decimals--;
    return Percent(rate, 10000, decimals);
}

std::string TextPercentInBrackets(int rate) {
    return '(' + TextPercentExact(rate) + ')';
}

std::string TextPercent(int64_t rate, int decimals) {
    return Percent(rate, 10000, decimals);
}

std::string TextPercentGrouped(const BigInt& rate) {
    return TextInt(rate / 10000) + '%';
}

std::string TextSmallPercent(int64_t value) {
    return Percent(value, 1000, 3);
}

static float Ratio(int64_t rate) {
    return static_cast<float>(rate) / 1000000;
}

std::string TextPercentRounded(int64_t rate, int decimals) {
    const std::string places = decimals > 0 ? AppendZeros(".", decimals) : "";
    return Text::Format("{0:0" + places + "%}", Ratio(rate));
}

std::string TextCountPer(std::string_view a, std::string_view b) {
    return Text::Format(CountPer, a, b);
}

std::string TextCountPer(int a, int b) {
    return Text::Format(CountPer, a, b);
}

std::string TextCountPerBlank(std::string_view a, std::string_view b) {
    return Text::Format(CountPerBlank, a, b);
}

std::string TextCountPerBlank(int a, int b) {
    return Text::Format(CountPerBlank, a, b);
}

std::string TextCountPerBracket(std::string_view a, std::string_view b) {
    return Text::Format(CountPerBracket, a, b);
}

std::string TextCountPerBracket(int a, int b) {
    return Text::Format(CountPerBracket, a, b);
}

std::string TextCountPerOrangeBlank(std::string_view a, std::string_view b) {
    return Text::Format(CountPerOrangeBlank, a, b);
}

static std::string Enough(int have, int need, const char* enough, const char* tooFew) {
    if (have < 0) return Text::Format(tooFew, Hyphen, need);
    return Text::Format(have < need ? tooFew : enough, have, need);
}

std::string TextCountPerRed(int have, int need) {
    return Enough(have, need, CountPer, CountPerRed);
}

std::string TextCountPerRedBlank(int have, int need) {
    return Enough(have, need, CountPerBlank, CountPerRedBlank);
}

std::string TextLevel(int lv) {
    return LevelPrefix + std::to_string(lv);
}

std::string TextLevelPerMax(int lv, int max) {
    return TextLevel(lv) + Slash + std::to_string(max);
}

std::string TextLevelName(int lv, std::string_view name) {
    return CombineAll(TextLevel(lv), Blank, name);
}

std::string TextNameLevel(int lv, std::string_view name) {
    return CombineAll(name, Blank, TextLevel(lv));
}

std::string TextRank(int rank) {
    return Text::Format(GetText("all_rankvalue"), rank <= 0 ? Hyphen : std::to_string(rank));
}

std::string TextRankChange(int change) {
    if (change == 0) return Hyphen;
    return (change > 0 ? Fallen : Risen) + std::to_string(std::abs(int64_t{change}));
}

std::string TextRankPoints(int n) {
    return std::to_string(n) + RankPoints;
}

std::string TextVersion(int n) {
    return VersionPrefix + std::to_string(n);
}

std::string TextSeconds(int seconds) {
    return std::to_string(seconds) + SecondsSuffix;
}

std::string TextSeconds(float seconds) {
    return Text::Format("{0}", seconds) + SecondsSuffix;
}

std::string TextTime(int seconds) {
    return Text::Format(TimeFormat, seconds / 3600, seconds / 60 % 60, seconds % 60);
}

std::string TextTimeSpaced(int seconds) {
    return Text::Format(SpacedTimeFormat, seconds / 3600, seconds / 60 % 60, seconds % 60);
}

static std::string Show(DateTime utc, std::string_view pattern) {
    return Text::Format(std::string("{0:").append(pattern) + '}', TimeUtils::ToShowTime(utc));
}

std::string TextClockTime(DateTime utc) {
    return Show(utc, ClockTimeFormat);
}

std::string TextDate(DateTime utc) {
    return Show(utc, DateFormat);
}

std::string TextDateAndTime(DateTime utc) {
    return Show(utc, DateAndTimeFormat);
}

namespace {

// A span cut into the parts that its texts name.
struct Parts {
    explicit Parts(TimeSpan span)
        : days(span.WholeSeconds() / 86400),
          hours(span.WholeSeconds() / 3600 % 24),
          minutes(span.WholeSeconds() / 60 % 60),
          seconds(span.WholeSeconds() % 60) {}
    int64_t days, hours, minutes, seconds;
};

std::string Left(TimeSpan left, const char* inMinutes, const char* inHours) {
    const Parts parts(left);
    if (left <= TimeSpan::Minutes(1)) return Text::Format(GetText(inMinutes), 1);
    if (left < TimeSpan::Hours(1)) return Text::Format(GetText(inMinutes), parts.minutes);
    if (left < TimeSpan::Days(1)) return Text::Format(GetText(inHours), parts.hours, parts.minutes);
    return Text::Format(GetText(DaysLeftKey), parts.days, parts.hours);
}

}  // namespace

std::string TextTimeLeft(DateTime utc) {
    const TimeSpan left = utc - TimeUtils::Now();
    if (left <= TimeSpan{}) return Hyphen;
    if (left > TimeSpan::Days(5000)) return GetText("event_time_no_limit");
    return Left(left, MinutesLeftKey, HoursLeftKey);
}

std::string TextTimeLeftShort(DateTime local) {
    const TimeSpan left = local - TimeUtils::NowLocal();
    return left <= TimeSpan{} ? Hyphen : Left(left, MinutesShortKey, HoursShortKey);
}

std::string TextTimeLeftExact(DateTime utc) {
    const TimeSpan left = utc - TimeUtils::Now();
    return left <= TimeSpan{} ? Hyphen : TextTimeLeftExact(left);
}

std::string TextTimeLeftExact(TimeSpan left) {
    const Parts parts(left);
    if (parts.days < 1)
        return Text::Format(GetText(ExactHoursLeftKey), parts.hours, parts.minutes, parts.seconds);
    return Text::Format(GetText(ExactDaysLeftKey), parts.days, parts.hours, parts.minutes, parts.seconds);
}

// Hours below a day, days from then on.
static std::string Ago(const Parts& past) {
    return past.days < 1 ? Text::Format(GetText(HoursAgoKey), past.hours)
                         : Text::Format(GetText(DaysAgoKey), past.days);
}

std::string TextTimeAgo(DateTime utc) {
    const TimeSpan past = TimeUtils::Now() - utc;
    if (past <= TimeSpan{}) return GetText(JustNowKey);
    const Parts parts(past);
    return past < TimeSpan::Hours(1) ? Text::Format(GetText(MinutesAgoKey), parts.minutes) : Ago(parts);
}

std::string TextLastSeen(TimeSpan sinceConnected) {
    if (sinceConnected < TimeSpan::Minutes(10)) return GetText(OnlineKey);
    if (sinceConnected < TimeSpan::Hours(1)) return GetText(WithinAnHourKey);
    return Ago(Parts(sinceConnected));
}

std::string FileSize(int64_t bytes) {
    constexpr int64_t kilo = 1024, mega = kilo * kilo, giga = mega * kilo;
    if (bytes < mega) return std::to_string(bytes / kilo) + "KB";
    if (bytes < giga) return std::to_string(bytes / mega) + "MB";
    return std::to_string(bytes / giga) + "GB";
}

std::string FileSizeFine(int64_t bytes) {
    if (bytes < 1024) return Text::Format("{0:#,0}bytes", bytes);
    float size = static_cast<float>(bytes) / 1024;
    const char* unit = "KB";
    for (const char* larger : {"MB", "GB"}) {
        if (size < 1024) break;
        size /= 1024;
        unit = larger;
    }
    return Text::Format("{0:#,0.0}", size) + unit;
}

}  // namespace FormatString
