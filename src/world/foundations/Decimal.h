#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Orvanta {

// A decimal number that keeps its number of decimal places: "1.50" remains "1.50". Subtraction is exact,
// so players see no rounding errors: 0.3 - 0.1 is 0.2.
class Decimal {
public:
    Decimal() = default;

    // Returns nothing if the text isn't a number, or has more than nine digits before the decimal point.
    // Ignores all places after the ninth.
    static std::optional<Decimal> Parse(std::string_view text);

    // Rounds halves to the even neighbour: 1.005 becomes 1.00, 1.015 becomes 1.02.
    Decimal Rounded(int places) const;

    int Sign() const { return (_units > 0) - (_units < 0); }
    friend Decimal operator-(Decimal a, Decimal b);
    friend std::string ToText(Decimal number);

private:
    Decimal(int64_t units, int places) : _units(units), _places(places) {}

    int64_t _units = 0;  // all digits as a whole number: 150 for "1.50"
    int _places = 0;     // how many of these digits are behind the decimal point
};

}  // namespace Orvanta
