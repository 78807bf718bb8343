/*
 * Turns big numbers, counts, times and file sizes into display text without keeping any state. The
 * two big-number formats share one helper and differ in how many digits a letter stands for. File
 * sizes step by 1024 and come either truncated or with one decimal.
 */
#include "core/extra_number_formats.h"

namespace FormatString {

namespace {

constexpr int64_t Kilo = 1024, Mega = Kilo * Kilo, Giga = Kilo * Mega;

// Writes the first `digitsPerLetter` + 1 digits and a letter for the power of ten. With 3 digits per letter,
// A means thousands and B millions.
std::string ShortNumber(const BigInt& value, int digitsPerLetter) {
    constexpr int64_t powers[] = {1, 10, 100, 1000, 10000};
    // 1234567 with 3 digits per letter: cut is 3, decimals 3 and leading 1234, which gives 1.234B.
    // For 12345, cut is 1 and decimals 2, which gives 12.34A.
    const int cut = value.DigitCount() - (digitsPerLetter + 1);
    if (value.Sign() < 0 || cut < 0) return TextInt(value);
    const int decimals = digitsPerLetter - cut % digitsPerLetter;
    const int64_t leading = (value / BigInt::PowerOfTen(cut)).ToInt64(), unit = powers[decimals];
    const int letter = cut / digitsPerLetter;
    // After Z the letter is repeated: index 26 gives AA.
    return Text::Format("{0:N0}.{1:D" + std::to_string(decimals) + "}", leading / unit, leading % unit) +
           std::string(size_t(letter / 26 + 1), char('A' + letter % 26));
}

}  // namespace

std::string TextBigNumberToFour(const BigInt& value) {
    return ShortNumber(value, 3);
}

std::string TextBigNumberToFive(const BigInt& value) {
    return ShortNumber(value, 4);
}

std::string TextHex(int value) {
    return Text::Format("{0:X}", value);
}

std::string TextHexTwoDigits(int value) {
    return Text::Format("{0:X2}", value);
}

std::string TextTimeSpaced(int seconds) {
    return Text::Format("{0:#,00} : {1:00} : {2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

std::string TextSmallPercent(int64_t hundredThousandths) {
    return Text::Format("{0}.{1:D3}%", hundredThousandths / 1000, hundredThousandths % 1000);
}

std::string TextCountPerRedBlank(int have, int need) {
    // A negative count is shown as a hyphen, but the comparison below still uses the number, so it
    // turns red whenever `need` is larger.
    const std::string left = have < 0 ? "-" : std::to_string(have);
    return TextCountPerBlank(have < need ? "<color=#FF7272>" + left + "</color>" : left,
                             std::to_string(need));
}

std::string CombineWithSharps(const std::vector<Part>& parts) {
    std::string text;
    // The separator depends on the position alone, so a missing part still keeps its place.
    for (size_t i = 0; i < parts.size(); ++i) text += (i > 0 ? "#" : "") + Combine({parts[i]});
    return text;
}

std::string TextFileSize(int64_t bytes) {
    // Integer division drops the rest: 1023 bytes give 0KB and 1536 give 1KB.
    if (bytes < Mega) return std::to_string(bytes / Kilo) + "KB";
    if (bytes < Giga) return std::to_string(bytes / Mega) + "MB";
    return std::to_string(bytes / Giga) + "GB";
}

std::string TextFileSizeExact(int64_t bytes) {
    if (bytes < Kilo) return Text::Format("{0:#,0}bytes", bytes);
    const auto format = [bytes](int64_t unit, const char* name) {
        return Text::Format("{0:#,0.0}", float(bytes) / float(unit)) + name;
    };
    return bytes < Mega ? format(Kilo, "KB") : bytes < Giga ? format(Mega, "MB") : format(Giga, "GB");
}

}  // namespace FormatString
