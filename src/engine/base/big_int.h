#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// A whole number of any size. Numbers of up to 77 digits are stored inside the object, without an allocation.
// Division truncates toward zero. A division by zero gives zero and logs an error.
class BigInt {
public:
    BigInt() noexcept;
    BigInt(int value) noexcept;
    BigInt(long value) noexcept;
    BigInt(long long value) noexcept;
    BigInt(unsigned value) noexcept;
    BigInt(unsigned long value) noexcept;
    BigInt(unsigned long long value) noexcept;
    explicit BigInt(double value);  // Truncates; NaN and infinity give zero.
    BigInt(const BigInt& other);
    BigInt(BigInt&& other) noexcept;
    BigInt& operator=(const BigInt& other);
    BigInt& operator=(BigInt&& other) noexcept;
    ~BigInt();

    // Parses up to 600 digits with an optional leading "-". Any other text leaves `out` unchanged and returns
    // false.
    static bool Parse(std::string_view text, BigInt& out);
    static BigInt PowerOfTen(int exponent);
    std::string ToString() const;  // A number of more than 600 digits gives 600 nines.

    BigInt& operator+=(const BigInt& other);
    BigInt& operator-=(const BigInt& other);
    BigInt& operator*=(const BigInt& other);
    BigInt& operator/=(const BigInt& other);
    BigInt& operator%=(const BigInt& other);
    BigInt operator-() const;
    friend BigInt operator+(BigInt a, const BigInt& b) { return a += b; }
    friend BigInt operator-(BigInt a, const BigInt& b) { return a -= b; }
    friend BigInt operator*(BigInt a, const BigInt& b) { return a *= b; }
    friend BigInt operator/(BigInt a, const BigInt& b) { return a /= b; }
    friend BigInt operator%(BigInt a, const BigInt& b) { return a %= b; }

    int Sign() const noexcept;  // -1, 0 or 1
    int DigitCount() const;     // Number of decimal digits, 1 for zero.
    bool operator==(const BigInt& other) const noexcept;
    std::strong_ordering operator<=>(const BigInt& other) const noexcept;

    // Conversions saturate: an amount that is too large for the type gives the type's largest value.
    int ToInt() const noexcept;
    int64_t ToInt64() const noexcept;
    float ToFloat() const noexcept;
    double ToDouble() const noexcept;

private:
    template <class T>
    void Construct(T&& value);

    alignas(16) std::byte storage_[48];
};
