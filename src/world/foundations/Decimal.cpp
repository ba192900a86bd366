/*
 * Does decimal arithmetic on whole numbers: a value is its digits as an integer, together with its
 * number of decimal places. Parse limits the digits, on which the scaling in the subtraction
 * relies, and ToText puts the point back in.
 */
#include "foundations/Decimal.h"

#include <algorithm>
#include <cstdlib>

#include "core/Text.h"

namespace Orvanta {

namespace {

// Parsed units stay below 10^18, and the difference of two such numbers below 2 * 10^18, while
// int64_t reaches about 9.2 * 10^18.
constexpr size_t maxDigitsPerPart = 9;  // before and after the decimal point, so that no difference overflows

int64_t PowerOfTen(int power) {
    int64_t result = 1;
    while (power-- > 0) result *= 10;
    return result;
}

bool AreDigits(std::string_view text) {
    return std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

}  // namespace

std::optional<Decimal> Decimal::Parse(std::string_view text) {
    const std::string trimmed = Trim(text);
    std::string_view digits = trimmed;
    const bool isNegative = digits.starts_with('-');
    if (isNegative || digits.starts_with('+')) digits.remove_prefix(1);

    const size_t pointIndex = digits.find('.');
    const bool hasPoint = pointIndex != digits.npos;
    const std::string_view wholePart = digits.substr(0, pointIndex);
    const std::string_view fraction = hasPoint ? digits.substr(pointIndex + 1) : "";
    // "-" and "." have no digits and are rejected here, since AreDigits accepts empty text. ".5"
    // and "5." are valid.
    if (wholePart.empty() && fraction.empty()) return std::nullopt;
    if (!AreDigits(wholePart) || !AreDigits(fraction) || wholePart.size() > maxDigitsPerPart)
        return std::nullopt;

    const std::string_view usedFraction = fraction.substr(0, maxDigitsPerPart);
    int64_t units = 0;  // 150 for "1.50"
    for (const std::string_view part : {wholePart, usedFraction})
        for (const char digit : part) units = units * 10 + (digit - '0');
    return Decimal(isNegative ? -units : units, int(usedFraction.size()));
}

Decimal Decimal::Rounded(int places) const {
    if (_places <= places) return *this;
    // -1.015 to two places: the divisor is 10, the remainder 5 and the units -101. This is a half
    // and odd, so Sign() moves it away from zero to -102, which is -1.02.
    const int64_t divisor = PowerOfTen(_places - places);
    const int64_t remainder = std::abs(_units % divisor);
    int64_t units = _units / divisor;
    const bool isMoreThanHalf = remainder * 2 > divisor;
    const bool isHalf = remainder * 2 == divisor;
    const bool isOdd = units % 2 != 0;  // halves are rounded to the even neighbour
    if (isMoreThanHalf || (isHalf && isOdd)) units += Sign();
    return {units, places};
}

Decimal operator-(Decimal a, Decimal b) {
    // Both numbers need the same places before their units can be subtracted: 1.5 - 0.25 becomes
    // 150 - 25 = 125, which is 1.25.
    const int places = std::max(a._places, b._places);
    const int64_t unitsOfA = a._units * PowerOfTen(places - a._places);
    const int64_t unitsOfB = b._units * PowerOfTen(places - b._places);
    return {unitsOfA - unitsOfB, places};
}

std::string ToText(Decimal number) {
    std::string digits = std::to_string(std::abs(number._units));
    const auto places = size_t(number._places);
    // Zeros ensure a digit before the point: 5 units with two places become "005", then "0.05".
    // The minus sign comes last, so it isn't counted as a digit.
    if (digits.size() <= places) digits.insert(0, places + 1 - digits.size(), '0');
    if (places > 0) digits.insert(digits.size() - places, ".");
    return number._units < 0 ? "-" + digits : digits;
}

}  // namespace Orvanta
