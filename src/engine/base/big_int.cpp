/*
 * Wraps a Boost integer that lives in the raw bytes of storage_, which keeps Boost out of the
 * header. Constructors create the number there with Construct, the other methods reach it through
 * NumberIn, and the destructor ends its life. Parse, PowerOfTen and DigitCount share a table of
 * powers of ten.
 */
#include "engine/base/big_int.h"

#include <algorithm>
#include <array>
#include <cfloat>
#include <charconv>
#include <climits>
#include <cmath>
#include <new>

#include <boost/multiprecision/cpp_int.hpp>

#include "engine/base/log.h"

namespace {

namespace mp = boost::multiprecision;
using Number = mp::number<
    mp::cpp_int_backend<256, 0, mp::signed_magnitude, mp::unchecked, std::allocator<mp::limb_type>>,
    mp::et_off>;

constexpr size_t MaxDigits = 600;  // Parsing time grows with the square of the length.
constexpr int ChunkDigits = 18;    // Any 18 digits fit into 64 bits.

Number& NumberIn(std::byte* storage) {
    return *std::launder(reinterpret_cast<Number*>(storage));
}
const Number& NumberIn(const std::byte* storage) {
    return *std::launder(reinterpret_cast<const Number*>(storage));
}

// The exponent must be from 0 to 127, since it isn't checked here. The first call fills the table.
const Number& CachedPowerOfTen(int exponent) {
    static const auto powers = [] {
        std::array<Number, 128> powers;
        powers[0] = 1;
        for (size_t i = 1; i < powers.size(); i++) powers[i] = powers[i - 1] * 10;
        return powers;
    }();
    return powers[exponent];
}

// Compares before the cast, while the value still has its full size. As an int, 3000000000 becomes
// 2147483647.
template <class T>
T Saturated(const Number& value) {
    if (value > std::numeric_limits<T>::max()) return std::numeric_limits<T>::max();
    if (value < std::numeric_limits<T>::min()) return std::numeric_limits<T>::min();
    return static_cast<T>(value);
}

}  // namespace

// Each constructor must call this once before anything uses NumberIn. The assertion stops the
// build if a Number doesn't fit into the bytes that the header reserves.
template <class T>
void BigInt::Construct(T&& value) {
    static_assert(sizeof(Number) <= sizeof(storage_) && alignof(Number) <= alignof(BigInt));
    new (storage_) Number(std::forward<T>(value));
}

BigInt::BigInt() noexcept {
    Construct(0);
}
BigInt::BigInt(int value) noexcept {
    Construct(value);
}
BigInt::BigInt(long value) noexcept {
    Construct(value);
}
BigInt::BigInt(long long value) noexcept {
    Construct(value);
}
BigInt::BigInt(unsigned value) noexcept {
    Construct(value);
}
BigInt::BigInt(unsigned long value) noexcept {
    Construct(value);
}
BigInt::BigInt(unsigned long long value) noexcept {
    Construct(value);
}
BigInt::BigInt(double value) {
    Construct(std::isfinite(value) ? Number(std::trunc(value)) : Number(0));
}
BigInt::BigInt(const BigInt& other) {
    Construct(NumberIn(other.storage_));
}
BigInt::BigInt(BigInt&& other) noexcept {
    Construct(std::move(NumberIn(other.storage_)));
}
BigInt::~BigInt() {
    // An array of bytes doesn't destroy the Number in it, and a large Number owns allocated
    // memory.
    NumberIn(storage_).~Number();
}

BigInt& BigInt::operator=(const BigInt& other) {
    NumberIn(storage_) = NumberIn(other.storage_);
    return *this;
}

BigInt& BigInt::operator=(BigInt&& other) noexcept {
    if (this != &other) NumberIn(storage_) = std::move(NumberIn(other.storage_));
    return *this;
}

// Reads chunks of 18 digits, of which the last may be shorter. For 20 digits, the value of the
// first 18 is multiplied by 10^2 before the last two are added. The sign doesn't count toward the
// limit, but leading zeros do. A lone "-" is refused.
bool BigInt::Parse(std::string_view text, BigInt& out) {
    const bool negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);
    if (text.size() > MaxDigits) return false;
    if (text.empty() || !std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; }))
        return false;
    Number value = 0;
    while (!text.empty()) {
        const auto chunk = text.substr(0, ChunkDigits);
        uint64_t digits = 0;
        std::from_chars(chunk.data(), chunk.data() + chunk.size(), digits);
        if (!value.is_zero()) value *= CachedPowerOfTen(int(chunk.size()));
        value += digits;
        text.remove_prefix(chunk.size());
    }
    NumberIn(out.storage_) = negative ? Number(-value) : std::move(value);
    return true;
}

// A negative exponent gives zero. 10^130 is made from the last table entry, 10^127, times 10^3.
BigInt BigInt::PowerOfTen(int exponent) {
    BigInt power;
    if (exponent < 0) return power;
    constexpr int maxCached = 127;
    NumberIn(power.storage_) = CachedPowerOfTen(std::min(exponent, maxCached));
    if (exponent > maxCached) NumberIn(power.storage_) *= mp::pow(Number(10), unsigned(exponent - maxCached));
    return power;
}

std::string BigInt::ToString() const {
    const auto& value = NumberIn(storage_);
    if (value.backend().size() > 1) {
        std::string text = value.str();
        const size_t signLength = value.sign() < 0;
        // Parse refuses longer texts. The largest number that it accepts takes their place.
        if (text.size() - signLength > MaxDigits) text.replace(signLength, std::string::npos, MaxDigits, '9');
        return text;
    }
    // The limb holds the magnitude without a sign, so the "-" stands ready in front and is skipped
    // unless the number is negative. A 64-bit limb has at most 20 digits, which fit behind it.
    char digits[24] = "-";
    const auto end = std::to_chars(digits + 1, std::end(digits), *value.backend().limbs()).ptr;
    return {value.sign() < 0 ? digits : digits + 1, end};
}

BigInt& BigInt::operator+=(const BigInt& other) {
    NumberIn(storage_) += NumberIn(other.storage_);
    return *this;
}

BigInt& BigInt::operator-=(const BigInt& other) {
    NumberIn(storage_) -= NumberIn(other.storage_);
    return *this;
}

BigInt& BigInt::operator*=(const BigInt& other) {
    NumberIn(storage_) *= NumberIn(other.storage_);
    return *this;
}

BigInt& BigInt::operator/=(const BigInt& other) {
    // Boost would throw an exception for a zero divisor.
    if (other.Sign() == 0) {
        Log::Error("a big number was divided by zero");
        return *this = BigInt();
    }
    NumberIn(storage_) /= NumberIn(other.storage_);
    return *this;
}

// The remainder takes the sign of the dividend: -7 % 3 gives -1, which matches the truncated
// quotient -2.
BigInt& BigInt::operator%=(const BigInt& other) {
    if (other.Sign() == 0) {
        Log::Error("a big number was divided by zero");
        return *this = BigInt();
    }
    NumberIn(storage_) %= NumberIn(other.storage_);
    return *this;
}

BigInt BigInt::operator-() const {
    BigInt negated(*this);
    NumberIn(negated.storage_).backend().negate();
    return negated;
}

int BigInt::Sign() const noexcept {
    return NumberIn(storage_).sign();
}

// For 1000 the highest set bit is bit 9, and 9 * 0.301 leads to an estimate of 3 digits. Since
// 1000 reaches 10^3 the result is 4, while 999 stays at 3. Zero has no highest bit and must return
// early. Estimates above 127 lie past the table, so the text is counted instead.
int BigInt::DigitCount() const {
    const Number value = mp::abs(NumberIn(storage_));
    if (value.is_zero()) return 1;
    // Counts the digits of the largest power of two up to the value. The value may have one digit more.
    constexpr double log10Of2 = 0.30102999566398120;
    const int digits = int(double(mp::msb(value)) * log10Of2) + 1;
    if (digits > 127) return int(value.str().size());
    return value >= CachedPowerOfTen(digits) ? digits + 1 : digits;
}

bool BigInt::operator==(const BigInt& other) const noexcept {
    return NumberIn(storage_) == NumberIn(other.storage_);
}

std::strong_ordering BigInt::operator<=>(const BigInt& other) const noexcept {
    return NumberIn(storage_).compare(NumberIn(other.storage_)) <=> 0;
}

int BigInt::ToInt() const noexcept {
    return Saturated<int>(NumberIn(storage_));
}
int64_t BigInt::ToInt64() const noexcept {
    return Saturated<int64_t>(NumberIn(storage_));
}

double BigInt::ToDouble() const noexcept {
    return std::clamp(double(NumberIn(storage_)), -DBL_MAX, DBL_MAX);
}

float BigInt::ToFloat() const noexcept {
    // Clamps before narrowing, because converting a double beyond the range of float is undefined.
    return float(std::clamp(ToDouble(), -double{FLT_MAX}, double{FLT_MAX}));
}
