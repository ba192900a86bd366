#include "foundations/Numbers.h"

#include <charconv>

#include "core/Text.h"
#include "core/Vector.h"

namespace Orvanta {

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
    const std::string trimmed = Trim(text);
    std::string_view digits = trimmed;
    // std::from_chars accepts "-5", but not "+5". The text "+-5" must remain invalid.
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
    Number number{};
    const char* const textEnd = digits.data() + digits.size();
    const auto [numberEnd, error] = std::from_chars(digits.data(), textEnd, number);
    if (error != std::errc() || numberEnd != textEnd) return {};
    if (!std::isfinite(double(number))) return {};  // std::from_chars also accepts "nan" and "inf"
    return number;
}

template std::optional<int32_t> ParseNumber(std::string_view);
template std::optional<int64_t> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

int32_t GetIntValue(std::string_view text) {
    return ParseNumber<int32_t>(text).value_or(0);
}
float GetFloatValue(std::string_view text) {
    return ParseNumber<float>(text).value_or(0);
}

bool TryParseVector3(std::string_view text, Vector3& value) {
    value = {};
    std::string numbers(text);
    std::erase_if(numbers, [](char c) { return c == '(' || c == ')'; });
    const std::vector<std::string> parts = Split(numbers, ",");
    if (parts.size() != 3) return false;
    const auto x = ParseNumber<float>(parts[0]);
    const auto y = ParseNumber<float>(parts[1]);
    const auto z = ParseNumber<float>(parts[2]);
    // Set the value even if some of the parts aren't numbers, because GetVector3 uses it without a check.
    value = {x.value_or(0), y.value_or(0), z.value_or(0)};
    return x && y && z;
}

}  // namespace Orvanta
