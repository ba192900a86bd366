#include "data/skills/stats/StatParser.h"

#include <cmath>

#include "core/Text.h"
#include "core/Vector.h"
#include "foundations/Decimal.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {
// Rounds to two decimal places. A number exactly between two results is rounded to the result whose last
// digit is even.
std::string RoundedText(double number) {
    return Format("{0}", std::nearbyint(number * 100) / 100);
}
}  // namespace

std::optional<std::string> DefaultStatParser::TryGetParsedString(std::string_view value) const {
    constexpr int decimalPlaces = 2;
    const auto number = Decimal::Parse(value);
    return number ? ToText(number->Rounded(decimalPlaces)) : std::string(value);
}

std::optional<std::string> VelocityToDistance::TryGetParsedString(std::string_view value) const {
    Vector3 velocity;
    if (!TryParseVector3(value, velocity)) return std::nullopt;
    return RoundedText(std::hypot(double(velocity.x), double(velocity.y)));
}

std::optional<std::string> RadiusToDiameter::TryGetParsedString(std::string_view value) const {
    const auto radius = ParseNumber<double>(value);
    if (!radius) return std::nullopt;
    return RoundedText(*radius * 2);
}

}  // namespace Orvanta
