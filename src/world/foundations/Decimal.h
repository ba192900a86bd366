#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Orvanta {

// A number as it was written: "1.50" keeps its two places, and 0.1 + 0.2 is 0.3. For what players compare by eye.
class Decimal {
public:
    Decimal() = default;

    // Nothing for what is no number, and for a billion and more. Of the places, the first nine count.
    static std::optional<Decimal> Parse(std::string_view text);

    // Halves go to the even neighbour: 1.005 becomes 1.00, 1.015 becomes 1.02.
    Decimal Rounded(int places) const;

    int Sign() const { return (_units > 0) - (_units < 0); }
    friend Decimal operator-(Decimal a, Decimal b);
    friend std::string ToText(Decimal number);

private:
    Decimal(int64_t units, int places) : _units(units), _places(places) {}

    int64_t _units = 0;
    int _places = 0;  // how many of the units' digits stand behind the point
};

}  // namespace Orvanta
