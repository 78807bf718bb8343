/*
 * Decodes and encodes UTF-8, and fills placeholders in texts with formatted values. Functions that
 * go through a text by characters take them off the front of a view with ReadCharacter, and
 * ToLower builds its result with Append. Fill passes the value and code of a placeholder to
 * WriteValue, which picks a writer by the type of the value. Numbers that need rounding or
 * grouping become a Decimal, which Write and WritePattern change only in their own copy. A writer
 * that can't use a code returns nothing, and Fill then leaves the placeholder in the text. No
 * state is kept between calls.
 */
#include "engine/base/text.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <optional>

namespace {

constexpr char32_t ReplacementCharacter = 0xFFFD;

// UTF-16 stores characters above U+FFFF as a pair of units, so an emoji such as U+1F600 counts as
// 2.
int Utf16Length(char32_t character) {
    return character > 0xFFFF ? 2 : 1;
}

// A number as decimal digits, so that rounding has no binary errors.
struct Decimal {
    bool negative = false;
    std::string digits;  // Has no leading zeros and is empty for 0.
    int pointIndex = 0;  // Index of the first digit after the decimal point; may be negative.

    // Expects an optional minus sign and decimal digits. "-120" gives the digits "120" and
    // pointIndex 3. "0" has nothing but skipped characters, so min turns npos into the size and
    // digits stays empty.
    explicit Decimal(std::string_view whole) {
        negative = whole.starts_with('-');
        whole.remove_prefix(std::min(whole.find_first_not_of("-0"), whole.size()));
        digits = whole;
        pointIndex = int(digits.size());
    }

    // The value must be finite, because the text of an infinity has no exponent to find.
    // WriteValue checks that first. 125 is written as "1.25e+02" and gives "125" with pointIndex
    // 3, and 0.05 gives "5" with pointIndex -1.
    explicit Decimal(double value) {
        negative = value < 0;
        if (value == 0) return;
        char text[40];  // The shortest text such as "1.25e+02" that parses to the same number.
        const auto end =
            std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific).ptr;
        const char* exponent = std::find(text, end, 'e');
        for (const char c : std::string_view(text, exponent))
            if (c != '.') digits += c;
        // from_chars accepts a minus sign but no plus sign, so "e+" is skipped whole and "e-" only
        // up to the sign.
        exponent += exponent[1] == '+' ? 2 : 1;
        std::from_chars(exponent, end, pointIndex);
        // The scientific form has one digit before its point, so the point lies one place further
        // right than the exponent says.
        pointIndex++;
    }

    // Works on the digits without the sign, so halves move away from zero for negative numbers
    // too.
    void Round(int decimals) {
        // The number of digits that stay. It is 0 or less if the number begins behind the last
        // decimal: 0.005 with two decimals keeps 0 digits, and its "5" still rounds up to 0.01.
        // For 0.0009 it is -1, which can't round up.
        const int keep = pointIndex + decimals;
        if (keep >= int(digits.size())) return;
        const bool up = keep >= 0 && digits[keep] >= '5';
        digits.resize(size_t(std::max(keep, 0)));
        if (!up) return;
        size_t index = digits.size();
        while (index > 0 && digits[index - 1] == '9') digits[--index] = '0';
        // The loop has turned the nines at the end into zeros. If a digit is left before them, it
        // takes the carry. Otherwise the number grows by a digit: 9.96 with one decimal becomes
        // "99", then "00", then "100" with pointIndex 2, which is 10.0.
        if (index > 0) {
            digits[index - 1]++;
        } else {
            digits.insert(digits.begin(), '1');
            pointIndex++;
        }
    }

    // Also true without digits, as Round leaves 0.001 with two decimals. The writers ask this
    // after rounding, so that -0.001 becomes "0.00" and not "-0.00".
    bool IsZero() const { return digits.find_first_not_of('0') == std::string::npos; }

    // Returns the digit for a power of ten: 0 for the ones, -1 for the tenths.
    char DigitAt(int power) const {
        // Places outside the stored digits read as '0', so callers needn't pad. For 0.05,
        // pointIndex is -1: the tenths give index -1 and so '0', and the hundredths give index 0
        // and so '5'.
        const int index = pointIndex - 1 - power;
        return index < 0 || index >= int(digits.size()) ? '0' : digits[index];
    }
};

struct NumberFormat {
    int minWholeDigits = 1;
    int decimals = 0;
    bool grouped = false;
};

std::string Write(Decimal number, const NumberFormat& format) {
    number.Round(format.decimals);
    std::string out;
    if (number.negative && !number.IsZero()) out += '-';
    // Goes from the highest power down to the ones. A comma follows each power that is a multiple
    // of three except 0, so 1234567 gets one after the powers 6 and 3.
    for (int power = std::max(number.pointIndex, format.minWholeDigits) - 1; power >= 0; power--) {
        out += number.DigitAt(power);
        if (format.grouped && power > 0 && power % 3 == 0) out += ',';
    }
    if (format.decimals > 0) out += '.';
    for (int decimal = 1; decimal <= format.decimals; decimal++) out += number.DigitAt(-decimal);
    return out;
}

// Replaces "#" and "0" in a pattern such as "#,00" or "0.0%" by digits. A comma groups them by thousands. All
// other characters are copied, and "%" also multiplies the number by 100.
std::optional<std::string> WritePattern(Decimal number, std::string_view pattern) {
    const auto isDigit = [](char c) { return c == '0' || c == '#'; };
    const auto point = std::min(pattern.find('.'), pattern.size());
    const auto whole = pattern.substr(0, point), fraction = pattern.substr(point);
    const int wholeDigits = int(std::count_if(whole.begin(), whole.end(), isDigit));
    const int decimals = int(std::count_if(fraction.begin(), fraction.end(), isDigit));
    // Without a "#" or "0" there is no place for the number, so this isn't a pattern.
    if (wholeDigits + decimals == 0) return {};
    const bool grouped = whole.find(',') != std::string_view::npos;

    // Moving the point by two places multiplies by 100 exactly. It has to happen before rounding,
    // so that 0.125 in "0.0%" keeps its last digit and becomes "12.5%". Zero stays at pointIndex
    // 0, as it would otherwise count as a number with two whole digits.
    number.pointIndex += number.digits.empty() ? 0 : 2 * int(std::ranges::count(pattern, '%'));
    number.Round(decimals);

    std::string out;
    if (number.negative && !number.IsZero()) out += '-';
    // Counts the placeholders still to be filled, which is also one more than the power of the
    // next one.
    int remaining = wholeDigits;
    // Becomes true at the first "0" or the first digit of the number. Until then "#" writes
    // nothing, and afterwards every place is written: 5 in "#,00" becomes "05".
    bool shown = false;
    for (const char c : whole) {
        if (!isDigit(c)) {
            if (c != ',') out += c;
            continue;
        }
        // If the number has more digits than the pattern, the first "#" or "0" is replaced by several digits.
        const int digits = remaining == wholeDigits ? std::max(number.pointIndex, wholeDigits) : remaining;
        // The loop below writes the powers from digits - 1 down to the new remaining. With 1234567
        // in "#,00", the "#" writes the powers 6 to 2 as "1,234,5", and each "0" writes one more
        // digit.
        remaining--;
        for (int power = digits - 1; power >= remaining; power--) {
            shown = shown || c == '0' || power < number.pointIndex;
            if (!shown) continue;
            out += number.DigitAt(power);
            if (grouped && power > 0 && power % 3 == 0) out += ',';
        }
    }

    // Leaves out zeros at the end that stand for a "#".
    const auto requiredPattern = fraction.substr(0, fraction.rfind('0') + 1);
    // Every decimal up to the last "0" is required, even a "#" before it. Without a "0", rfind
    // returns npos, which plus 1 is 0, so nothing is required. In "0.0#", 1.5 becomes "1.5" and
    // 1.25 stays "1.25".
    const auto requiredDecimals = std::count_if(requiredPattern.begin(), requiredPattern.end(), isDigit);
    int visible = decimals;
    while (visible > requiredDecimals && number.DigitAt(-visible) == '0') visible--;
    // The point is written only if a decimal follows, so 3 in "#.#" becomes "3". Other characters,
    // such as "%", are kept even when the decimals before them are left out.
    for (int decimal = 0; const char c : fraction) {
        if (isDigit(c)) {
            ++decimal;
            if (decimal <= visible) out += number.DigitAt(-decimal);
        } else if (c != '.' || (decimal == 0 && visible > 0)) {
            out += c;
        }
    }
    return out;
}

std::string WriteHex(int64_t value, int minDigits) {
    // Exactly enough for 64 bits, as to_chars writes no terminating zero.
    char text[16];
    // Negative numbers have 8 digits if they fit into 32 bits, and otherwise 16.
    const auto bits = value >= INT32_MIN && value < 0 ? uint32_t(value) : uint64_t(value);
    const auto end = std::to_chars(text, std::end(text), bits, 16).ptr;
    std::string out(text, end);
    for (char& c : out)
        if (c >= 'a') c -= 'a' - 'A';
    // A minDigits of -1, from a code without a number, adds no zeros. With 2, the value 10 becomes
    // "0A".
    if (int(out.size()) < minDigits) out.insert(0, size_t(minDigits) - out.size(), '0');
    return out;
}

std::string WriteDate(const DateTime& date, std::string_view pattern) {
    struct Part {
        std::string_view name;
        int (*value)(const DateTime&);
    };
    // The first match wins, so "yyyy" must stand before "yy". Otherwise the year 2024 would be
    // written as "2424". The hour "h" runs from 1 to 12: 0 gives 11 % 12 + 1 = 12, and 13 gives 24
    // % 12 + 1 = 1.
    static constexpr Part parts[] = {
        {"yyyy", [](const DateTime& d) { return d.Year(); }},
        {"yy", [](const DateTime& d) { return d.Year() % 100; }},
        {"MM", [](const DateTime& d) { return d.Month(); }},
        {"dd", [](const DateTime& d) { return d.Day(); }},
        {"HH", [](const DateTime& d) { return d.Hour(); }},
        {"h", [](const DateTime& d) { return (d.Hour() + 11) % 12 + 1; }},
        {"mm", [](const DateTime& d) { return d.Minute(); }},
        {"ss", [](const DateTime& d) { return d.Second(); }},
    };
    std::string out;
    while (!pattern.empty()) {
        if (pattern.starts_with("tt")) {
            out += date.Hour() < 12 ? "AM" : "PM";
            pattern.remove_prefix(2);
            continue;
        }
        const auto part =
            std::ranges::find_if(parts, [&](const Part& p) { return pattern.starts_with(p.name); });
        // Characters that begin no part, such as "/" or ":", are copied.
        if (part == std::end(parts)) {
            out += pattern.front();
            pattern.remove_prefix(1);
            continue;
        }
        const auto number = std::to_string(part->value(date));
        // Pads to the length of the name, so month 3 becomes "03" for "MM". The min keeps the
        // unsigned subtraction from wrapping when "h" yields two digits.
        out.append(part->name.size() - std::min(number.size(), part->name.size()), '0') += number;
        pattern.remove_prefix(part->name.size());
    }
    return out;
}

// Formats a number by a code such as "N0" or a pattern such as "#,00". Returns nothing for an unknown code.
std::optional<std::string> WriteNumber(const Decimal& number, int64_t whole, std::string_view code) {
    // Stays -1 for a code without a number. N, F and P then write two decimals, D at least one
    // digit, and X adds no zeros.
    int digits = -1;
    const char* end = code.data() + code.size();
    // The code must not be empty, which WriteValue ensures. A code is one letter and at most two
    // more characters that parse as a number; everything else is tried as a pattern.
    const bool isCode = std::isalpha(uint8_t(code.front())) && code.size() <= 3 &&
                        (code.size() == 1 || std::from_chars(code.data() + 1, end, digits).ptr == end);
    if (!isCode) return WritePattern(number, code);
    const int decimals = digits < 0 ? 2 : digits;
    switch (code.front()) {
        case 'N': return Write(number, {.decimals = decimals, .grouped = true});
        case 'F': return Write(number, {.decimals = decimals});
        case 'D': return Write(number, {.minWholeDigits = std::max(digits, 1)});
        case 'X': return WriteHex(whole, digits);
        case 'P': {
            Decimal percent = number;
            // As in WritePattern, zero keeps its point, or it would be written as "00.00%". With
            // P0, 0.256 becomes 25.6 and then "26%".
            if (!percent.digits.empty()) percent.pointIndex += 2;
            return Write(percent, {.decimals = decimals, .grouped = true}) + "%";
        }
        default: return {};
    }
}

std::optional<std::string> WriteValue(const Text::Value& value, std::string_view code) {
    if (auto* text = std::get_if<std::string>(&value)) return *text;
    if (auto* date = std::get_if<DateTime>(&value))
        return code.empty() ? date->ToString() : WriteDate(*date, code);
    if (auto* whole = std::get_if<int64_t>(&value)) {
        auto digits = std::to_string(*whole);
        return code.empty() ? digits : WriteNumber(Decimal(digits), *whole, code);
    }
    if (auto* big = std::get_if<BigInt>(&value)) {
        auto digits = big->ToString();
        return code.empty() ? digits : WriteNumber(Decimal(digits), big->ToInt64(), code);
    }
    const double number = std::get<double>(value);
    if (!std::isfinite(number)) return "-";
    const Decimal decimal(number);
    if (!code.empty()) return WriteNumber(decimal, BigInt(number).ToInt64(), code);
    // Writes as many decimals as the shortest digits need and no exponent. For 0.05 that is 1 -
    // (-1) = 2, and for 1e21 it is 0.
    return Write(decimal, {.decimals = std::max(int(decimal.digits.size()) - decimal.pointIndex, 0)});
}

}  // namespace

// The text must not be empty. At least one byte is removed even if it is invalid, so loops that
// read until the text is empty come to an end.
char32_t Text::ReadCharacter(std::string_view& text) {
    const auto first = uint8_t(text.front());
    const size_t expectedBytes = first < 0x80    ? 1
                                 : first >= 0xF0 ? 4
                                 : first >= 0xE0 ? 3
                                 : first >= 0xC0 ? 2
                                                 : 0;
    // The mask removes the length bits of the first byte: 0x1F, 0x0F and 0x07 remain for 2, 3 and
    // 4 bytes. The bytes E2 82 AC give 2, then 0x82, then 0x20AC.
    char32_t character = expectedBytes == 1 ? first : first & (0xFF >> (expectedBytes + 1));
    size_t bytes = 1;
    for (; bytes < expectedBytes && bytes < text.size(); bytes++) {
        const auto byte = uint8_t(text[bytes]);
        // A byte that doesn't continue the character is left for the next call, so a broken
        // character before an "A" doesn't swallow the "A".
        if ((byte & 0xC0) != 0x80) break;
        character = character << 6 | (byte & 0x3F);
    }
    text.remove_prefix(bytes);
    // The smallest characters that need 2, 3 and 4 bytes. Smaller ones in so many bytes are invalid.
    constexpr char32_t minCharacter[] = {0, 0, 0x80, 0x800, 0x10000};
    // These values are halves of UTF-16 pairs, which are not valid in UTF-8.
    const bool surrogate = character >= 0xD800 && character <= 0xDFFF;
    if (expectedBytes == 0 || bytes < expectedBytes || character < minCharacter[expectedBytes] ||
        character > 0x10FFFF || surrogate)
        return ReplacementCharacter;
    return character;
}

int Text::Length(std::string_view text) {
    int length = 0;
    while (!text.empty()) length += Utf16Length(ReadCharacter(text));
    return length;
}

std::string Text::Cut(std::string_view text, int maxLength) {
    auto remaining = text;
    size_t kept = 0;
    while (!remaining.empty()) {
        maxLength -= Utf16Length(ReadCharacter(remaining));
        if (maxLength < 0) break;
        // Moves only after a character has fitted completely. If "a" and an emoji are cut to 2
        // units, the emoji would need a third, so only "a" is kept. A limit of 0 or less gives an
        // empty text.
        kept = text.size() - remaining.size();
    }
    return std::string(text.substr(0, kept));
}

std::u32string Text::Characters(std::string_view text) {
    std::u32string characters;
    // A character takes at least one byte, so this is always enough.
    characters.reserve(text.size());
    while (!text.empty()) characters.push_back(ReadCharacter(text));
    return characters;
}

void Text::Append(std::string& text, char32_t character) {
    if (character > 0x10FFFF || (character >= 0xD800 && character <= 0xDFFF))
        character = ReplacementCharacter;
    // Writes the highest bits behind the lead and then six bits per byte. U+20AC with shift 12
    // gives E2, 82 and AC. With shift 0 the loop doesn't run and a single byte is written.
    const auto put = [&](char32_t lead, int shift) {
        text += char(lead | character >> shift);
        for (shift -= 6; shift >= 0; shift -= 6) text += char(0x80 | (character >> shift & 0x3F));
    };
    if (character < 0x80)
        put(0, 0);
    else if (character < 0x800)
        put(0xC0, 6);
    else if (character < 0x10000)
        put(0xE0, 12);
    else
        put(0xF0, 18);
}

std::string Text::ToLower(std::string_view text) {
    struct Range {
        char32_t first, last, distance;
    };
    // Each range is moved by its distance, so U+0401 becomes U+0451. The gap at 0xD7 is the
    // multiplication sign, which has no small form.
    static constexpr Range capitals[] = {{'A', 'Z', 32},      {0xC0, 0xD6, 32},   {0xD8, 0xDE, 32},
                                         {0x391, 0x3A9, 32},  {0x400, 0x40F, 80}, {0x410, 0x42F, 32},
                                         {0xFF21, 0xFF3A, 32}};
    std::string lower;
    lower.reserve(text.size());
    while (!text.empty()) {
        const char32_t character = ReadCharacter(text);
        const auto range = std::ranges::find_if(
            capitals, [&](const Range& r) { return character >= r.first && character <= r.last; });
        Append(lower, range == std::end(capitals) ? character : character + range->distance);
    }
    return lower;
}

bool Text::IsSpace(char32_t character) {
    return (character >= 0x09 && character <= 0x0D) || character == ' ' || character == 0x85 ||
           character == 0xA0 || character == 0x1680 || (character >= 0x2000 && character <= 0x200A) ||
           character == 0x2028 || character == 0x2029 || character == 0x202F || character == 0x205F ||
           character == 0x3000;
}

// Returns a part of the given text without copying it, so the result is valid only as long as that
// text.
std::string_view Text::Trim(std::string_view text) {
    auto remaining = text;
    size_t first = text.size(), end = 0;
    while (!remaining.empty()) {
        const size_t start = text.size() - remaining.size();
        if (IsSpace(ReadCharacter(remaining))) continue;
        // Only characters that aren't spaces get here. The first one fixes the start, and each one
        // moves the end behind itself, so spaces between words stay.
        first = std::min(first, start);
        end = text.size() - remaining.size();
    }
    // Any character that isn't a space sets end to at least 1, so 0 means an empty text or nothing
    // but spaces.
    return end == 0 ? std::string_view() : text.substr(first, end - first);
}

int Text::LineAt(std::string_view text, ptrdiff_t offset) {
    // Offsets outside the text count as its start or end. A line break belongs to the line that it
    // ends.
    const auto end = text.begin() + std::clamp<ptrdiff_t>(offset, 0, std::ssize(text));
    return 1 + int(std::count(text.begin(), end, '\n'));
}

std::vector<std::string> Text::Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    // The "<=" yields the empty part behind a final separator, so "a," gives "a" and "". An empty
    // text gives one empty part. After the last part, start is size + 1 and the loop ends.
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find(separator, start), text.size());
        parts.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

bool Text::ToInt(std::string_view text, int& out) {
    int value = 0;
    const char* end = text.data() + text.size();
    const auto [last, error] = std::from_chars(text.data(), end, value);
    // The whole text must be a number in range, without spaces or a plus sign. On failure, out
    // keeps its value.
    if (error != std::errc() || last != end) return false;
    out = value;
    return true;
}

bool Text::ToFloat(std::string_view text, float& out) {
    float value = 0;
    const char* end = text.data() + text.size();
    const auto [last, error] = std::from_chars(text.data(), end, value);
    // from_chars also accepts "inf" and "nan", which are refused here.
    if (error != std::errc() || last != end || !std::isfinite(value)) return false;
    out = value;
    return true;
}

Text::Value Text::Arg(float value) {
    char text[32];
    // Writes the shortest digits that identify the float and reads them again as a double, so the
    // digits of the binary error never reach Decimal.
    const auto end = std::to_chars(text, std::end(text), value).ptr;
    double exact = value;
    std::from_chars(text, end, exact);
    return exact;
}

std::string Text::Fill(std::string_view format, const std::vector<Value>& values) {
    std::string out;
    out.reserve(format.size() + 16);
    for (size_t offset = 0; offset < format.size();) {
        const char c = format[offset];
        // Must come before the search for a placeholder, so that "{{0}}" becomes "{0}" and isn't
        // filled.
        if ((c == '{' || c == '}') && format.substr(offset + 1).starts_with(c)) {
            out += c;
            offset += 2;
            continue;
        }
        const size_t close = c == '{' ? format.find('}', offset) : std::string_view::npos;
        if (close != std::string_view::npos) {
            const auto inside = format.substr(offset + 1, close - offset - 1);
            const auto colon = std::min(inside.find(':'), inside.size());
            // Without a colon, colon + 1 would lie behind the end, where substr throws. The min
            // gives an empty code instead.
            const auto code = inside.substr(std::min(colon + 1, inside.size()));
            size_t index = 0;
            const auto [last, error] = std::from_chars(inside.data(), inside.data() + colon, index);
            // The index must fill all the space before the colon, so "{0 }" and "{-1}" are not
            // placeholders.
            if (error == std::errc() && last == inside.data() + colon && index < values.size()) {
                if (const auto text = WriteValue(values[index], code)) {
                    // The inserted text isn't searched again, so braces in a value stay as they
                    // are.
                    out += *text;
                    offset = close + 1;
                    continue;
                }
            }
        }
        // Copies only the brace and goes on behind it, so a valid placeholder further inside is
        // still found: "{a{0}" keeps "{a" and fills "{0}".
        out += c;
        offset++;
    }
    return out;
}

std::string Text::EscapeMarkup(std::string_view text) {
    // With this invisible character behind it, a "<" begins no tag. Unlike a zero-width space, it adds no
    // place where a line can break.
    constexpr std::string_view wordJoiner = "\u2060";
    std::string escaped;
    escaped.reserve(text.size());
    // Going by bytes is enough, because in UTF-8 the byte of "<" never occurs inside a longer
    // character. Each "<" makes the text three bytes and one UTF-16 unit longer.
    for (const char c : text) {
        escaped += c;
        if (c == '<') escaped += wordJoiner;
    }
    return escaped;
}
