#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Orvanta {

// Turns a parameter into what players read of it: [value:radius_to_diameter]
class IStatParser {
public:
    virtual ~IStatParser() = default;

    virtual std::string_view PropName() const { return {}; }  // what follows "value:"
    virtual std::optional<std::string> TryGetParsedString(std::string_view value) const = 0;
};

// Numbers with up to two places; all else as it is.
class DefaultStatParser final : public IStatParser {
public:
    std::optional<std::string> TryGetParsedString(std::string_view value) const override;
};

// "(3, 4, 0)" is 5.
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
