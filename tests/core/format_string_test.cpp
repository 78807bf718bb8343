/*
 * Compares the texts of the format functions with written-out results. Plain tests with tables
 * cover the numbers, rates and other texts that are the same in every language. The translated
 * ones run once per language code: the fixture first sets a virtual clock, selects the language
 * and loads the game's common texts, and only then does the test body build its table. That order
 * matters, because the rows are formatted while the table is built, from the clock and language of
 * that moment.
 */
#include "core/format_string.h"

#include <gtest/gtest.h>

#include "core/localization_text.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/geometry.h"

using namespace FormatString;

namespace {

// Numbers are cut off after four digits and then rounded to one decimal.
TEST(FormatString, BigNumbers) {
    // The cut comes before the rounding: 123456 becomes 123.4A, since four digits leave no more to
    // round, while 1999999 becomes 1.999 and then 2.0B. Rounding up doesn't move on to the next
    // letter, so 99999 is 99.99 and then 100.0A.
    const std::pair<const char*, const char*> cases[] = {
        {"0", "0"},
        {"999", "999"},
        {"1000", "1.0A"},
        {"1234", "1.2A"},
        {"1250", "1.3A"},
        {"9999", "10.0A"},
        {"12345", "12.3A"},
        {"99999", "100.0A"},
        {"123456", "123.4A"},
        {"999999", "999.9A"},
        {"1234567", "1.2B"},
        {"1999999", "2.0B"},
        {"12345678", "12.3B"},
        {"123456789", "123.4B"},
        {"-999", "-999"},
        {"-1000", "-1.0A"},
        {"-1234567", "-1.2B"},
    };
    for (auto& [text, shown] : cases) {
        BigInt value;
        ASSERT_TRUE(BigInt::Parse(text, value));
        EXPECT_EQ(TextBigNumber(value), shown);
    }
    // After Z the letter is repeated, not counted on as AB: 10^81 is step 27 and gives AA, 10^84
    // gives BB. Step 53, 10^159, starts three letters, and 10^161 is a hundred of those.
    const std::pair<int, const char*> powers[] = {{78, "1.0Z"},   {81, "1.0AA"},   {84, "1.0BB"},
                                                  {156, "1.0ZZ"}, {159, "1.0AAA"}, {161, "100.0AAA"}};
    for (auto& [power, text] : powers) EXPECT_EQ(TextBigNumber(BigInt::PowerOfTen(power)), text);
}

TEST(FormatString, Rates) {
    // A rate of 10000 is one percent, so a rate has up to four decimals. Zeros at the end are
    // dropped: 120040 gives 12.004%.
    const std::pair<int, const char*> rates[] = {{0, "0%"},         {10000, "1%"},        {15000, "1.5%"},
                                                 {100, "0.01%"},    {1, "0.0001%"},       {120040, "12.004%"},
                                                 {1000000, "100%"}, {123456, "12.3456%"}, {-15000, "-1.5%"}};
    for (auto& [rate, text] : rates) EXPECT_EQ(TextPercentExact(rate), text);

    // The second argument is the number of decimals, and here zeros at the end stay, as in
    // 100.00%. TextPercent cuts off and TextPercentRounded rounds: with two decimals 12.3456
    // becomes 12.34 in the one and 12.35 in the other.
    const std::pair<std::string, const char*> texts[] = {
        {TextPercentInBrackets(123456), "(12.3456%)"},
        {TextPercent(123456, 0), "12%"},
        {TextPercentGrouped(123456789), "12,345%"},
        {TextPercentGrouped(BigInt::PowerOfTen(12)), "100,000,000%"},
        {TextPercent(123456, 1), "12.3%"},
        {TextPercent(123456, 2), "12.34%"},
        {TextPercent(1000000, 2), "100.00%"},
        {TextPercent(99, 2), "0.00%"},
        {TextPercent(123456, 3), "12.345%"},
        {TextPercent(10050, 3), "1.005%"},
        {TextPercentRounded(123456, 0), "12%"},
        {TextPercentRounded(123456, 1), "12.3%"},
        {TextPercentRounded(123456, 2), "12.35%"},
        {TextPercentRounded(123456, 3), "12.346%"},
    };
    for (auto& [text, expected] : texts) EXPECT_EQ(text, expected);
}

// Covers edge cases next to plain ones: a null text adds nothing in CombineAll, an empty first
// line brings no line break in CombineLines, and CutEllipsis counts characters rather than bytes,
// so two Korean letters stay whole.
TEST(FormatString, OtherTextsThatNeedNoTranslation) {
    // Prices are given in cents, and times in seconds with hours that run past a day: 3600000
    // seconds are 1,000 hours. A count turns red while it is below the needed one, and -1 shows as
    // a dash. A negative rank change means a rise.
    const std::pair<std::string, const char*> texts[] = {
        {TextInt(1234567), "1,234,567"},
        {TextTwoDigits(5), "05"},
        {TextPlus(5), "+5"},
        {TextColorCode({1, 0.5f, 0, 1}), "#FF8000"},
        {TextPriceCash(1299), "$ 12.99"},
        {TextPriceCash(5), "$ 0.05"},
        {TextCountPerRed(-1, 5), "<color=#FF7272>-</color>/5"},
        {TextCountPerRed(4, 5), "<color=#FF7272>4</color>/5"},
        {TextCountPerRed(5, 5), "5/5"},
        {TextCountPerBracket("1", "2"), "(1/2)"},
        {TextLevelPerMax(12, 50), "Lv.12 / 50"},
        {TextNameLevel(3, "고양이"), "고양이 Lv.3"},
        {TextRankChange(0), "-"},
        {TextRankChange(3), "▼ 3"},
        {TextRankChange(-3), "▲ 3"},
        {TextRankPoints(7), "7 RP"},
        {TextTime(0), "00:00:00"},
        {TextTime(3725), "01:02:05"},
        {TextTime(3600000), "1,000:00:00"},
        {CombineAll("a", static_cast<const char*>(nullptr), std::string("b")), "ab"},
        {CombineAll('(', 12, '%', ')'), "(12%)"},
        {CombineLines("", "b"), "b"},
        {CombineLines("a", "b"), "a\nb"},
        {AppendZeros("1", 3), "1000"},
        {CutEllipsis("abcdef", 3), "abc..."},
        {CutEllipsis("abc", 3), "abc"},
        {CutEllipsis("고양이들", 2), "고양..."},
        {RemoveBlank(" a\t b\n\u3000c "), "abc"},
        // Four hours before this time it is still the evening of February 29.
        {TextTimeOfDay({2024, 3, 1, 2, 5}), "22:05 (UTC-4)"},
        {TextDate({2024, 3, 1, 2}), "24-02-29 (UTC-4)"},
        {TextDateAndTime({2024, 3, 1, 2, 5}), "24-02-29 22:05\n(UTC-4)"},
    };
    for (auto& [text, expected] : texts) EXPECT_EQ(text, expected);
}

// Uses the game's own texts, in each language.
class LocalizedTextsTest : public testing::TestWithParam<const char*> {
protected:
    // Runs before the test body for each language. If reading or loading fails, the assertion ends
    // the setup and the body is not run.
    void SetUp() override {
        Clock::UseVirtual(now, TimeSpan::Hours(1));
        std::string texts;
        ASSERT_TRUE(Files::Read(SOURCE_FOLDER "/content/text/common.xml", texts));
        // Takes the Texts element with both its tags, without what stands before it. The 8 is the
        // length of the closing tag, which rfind leaves out. A new declaration and a Root are then
        // put around it, so that the entries lie one level deeper.
        const size_t start = texts.find("<Texts>"), end = texts.rfind("</Texts>") + 8;
        LocalizationText::SetLanguage(GetParam());
        ASSERT_TRUE(LocalizationText::CreateContent("<?xml version=\"1.0\"?><Root>" +
                                                    texts.substr(start, end - start) + "</Root>"));
    }
    // The virtual clock is shared by the whole process, so tests that run later would otherwise
    // still get this time.
    void TearDown() override { Clock::UseDeviceClock(); }
    // Set when the fixture is constructed, so SetUp can already use it. It is 2:00 in UTC and 3:00
    // for the player.
    const DateTime now{2024, 3, 1, 2, 0, 0};
};

// One result and what it should be in each language. The text is made in the current language
// only, so each run checks a single column.
struct LocalizedText {
    std::string text;
    const char *english, *korean, *japanese, *chinese;
};

TEST_P(LocalizedTextsTest, ReadRightInEveryLanguage) {
    // Negative seconds give a time in the past, as the "ago" rows need.
    auto after = [&](double seconds) { return now.AddSeconds(seconds); };
    // Time left is cut to whole units, but never below a minute: 30 seconds show 1 min, and 3599
    // show 59 min. In TextTimeLeftShort the extra 9 hours cancel out, which leaves 7500 seconds,
    // or 2h 5m. A last rank of 0 leaves the range open.
    const LocalizedText texts[] = {
        {TextTimeLeft(now), "-", "-", "-", "-"},
        {TextTimeLeft(after(30)), "1 min left", "1분 남음", "残り1分", "剩餘 1 分鐘"},
        {TextTimeLeft(after(60)), "1 min left", "1분 남음", "残り1分", "剩餘 1 分鐘"},
        {TextTimeLeft(after(90)), "1 min left", "1분 남음", "残り1分", "剩餘 1 分鐘"},
        {TextTimeLeft(after(3599)), "59 min left", "59분 남음", "残り59分", "剩餘 59 分鐘"},
        {TextTimeLeft(after(7500)), "2h 5m left", "2시간 5분 남음", "残り2時間5分", "剩餘 2 小時 5 分鐘"},
        {TextTimeLeft(after(180000)), "2d 2h left", "2일 2시간 남음", "残り2日2時間", "剩餘 2 天 2 小時"},
        {TextTimeLeft(after(5001 * 86400.0)), "No time limit", "기간 제한 없음", "期間制限なし", "無期限"},
        // This function takes a time on the UTC+9 clock.
        {TextTimeLeftShort(after(9 * 3600 + 7500)), "2h 5m", "2시간 5분", "2時間5分", "2 小時 5 分鐘"},
        {TextTimeLeftExact(after(3725)), "01:02:05", "01:02:05", "01:02:05", "01:02:05"},
        {TextTimeLeftExact(TimeSpan::Seconds(90125)), "1d 01:02:05", "1일 01:02:05", "1日と01:02:05",
         "1 天 01:02:05"},
        {TextTimeAgo(now), "Just now", "방금", "たった今", "剛剛"},
        {TextTimeAgo(after(-125)), "2 min ago", "2분 전", "2分前", "2 分鐘前"},
        {TextTimeAgo(after(-7200)), "2h ago", "2시간 전", "2時間前", "2 小時前"},
        {TextLastSeen(TimeSpan::Minutes(9)), "Online", "접속 중", "オンライン", "上線中"},
        {TextLastSeen(TimeSpan::Minutes(10)), "Less than 1h ago", "1시간 이내", "1時間以内", "1 小時內"},
        {TextLastSeen(TimeSpan::Days(3)), "3d ago", "3일 전", "3日前", "3 天前"},
        {TextSeconds(45), "45s", "45초", "45秒", "45 秒"},
        {TextSeconds(1.5f), "1.5s", "1.5초", "1.5秒", "1.5 秒"},
        {TextRanks(2, 3, false), "#2 ~ #3", "2위 ~ 3위", "2位 ~ 3位", "第 2 名 ~ 第 3 名"},
        {TextRanks(4, 4, false), "#4", "4위", "4位", "第 4 名"},
        {TextRanks(11, 0, false), "#11 ~ ", "11위 ~ ", "11位 ~ ", "第 11 名 ~ "},
        {TextRanks(31, 100, true), "31% ~ 100%", "31% ~ 100%", "31% ~ 100%", "31% ~ 100%"},
        {TextRanks(1, 1, true), "1%", "1%", "1%", "1%"},
        {TextRank(0), "Rank -", "-위", "-位", "第 - 名"},
        {TextRank(1204), "Rank 1204", "1204위", "1204位", "第 1204 名"},
        // The player's clock is an hour ahead of UTC.
        {TextClockTime(now), "3 AM", "03:00", "03:00", "03:00"},
        {TextClockTime(after(10 * 3600 + 5 * 60)), "1:05 PM", "13:05", "13:05", "13:05"},
    };
    // A string_view compares the characters; comparing two char pointers would compare addresses.
    const std::string_view language = GetParam();
    for (auto& row : texts)
        EXPECT_EQ(row.text, language == "KO"   ? row.korean
                            : language == "JA" ? row.japanese
                            : language == "TW" ? row.chinese
                                               : row.english);
}

// Each code becomes a test of its own with a new fixture. A new language also needs a column and a
// case in the comparison, or it is checked against the English texts.
INSTANTIATE_TEST_SUITE_P(Languages, LocalizedTextsTest, testing::Values("EN", "KO", "JA", "TW"));

}  // namespace
