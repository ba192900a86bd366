#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Orvanta {

// Converts a parameter's value to the text for players. A tag selects the parser: [value:radius_to_diameter].
class IStatParser {
public:
    virtual ~IStatParser() = default;

    virtual std::string_view PropName() const { return {}; }  // the part of the tag after "value:"
    virtual std::optional<std::string> TryGetParsedString(std::string_view value) const = 0;
};

// Rounds numbers to two decimal places. Returns other texts unchanged.
class DefaultStatParser final : public IStatParser {
public:
    std::optional<std::string> TryGetParsedString(std::string_view value) const override;
};

// Converts a velocity to the distance that an object moves in one second. Ignores z, which is no direction in
// the level: "(3, 4, 12)" becomes "5".
class VelocityToDistance final : public IStatParser {
public:
    std::string_view PropName() const override { return "velocity_to_distance"; }
    std::optional<std::string> TryGetParsedString(std::string_view value) const override;
};

class RadiusToDiameter final : public IStatParser {
public:
    std::string_view PropName() const override { return "radius_to_diameter"; }
    std::optional<std::string> TryGetParsedString(std::string_view value) const override;
};

}  // namespace Orvanta
