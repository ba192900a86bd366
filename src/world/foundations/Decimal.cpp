#include "foundations/Decimal.h"

#include <algorithm>
#include <cstdlib>

#include "core/Text.h"

namespace Orvanta {

namespace {

constexpr size_t mostDigits = 9;  // on either side of the decimal point, so that no difference overflows

int64_t TenTo(int power) {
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

    const size_t point = std::min(digits.find('.'), digits.size());
    const std::string_view whole = digits.substr(0, point);
    const std::string_view part = digits.substr(std::min(point + 1, digits.size()));
    if (whole.empty() && part.empty()) return std::nullopt;
    if (!AreDigits(whole) || !AreDigits(part) || whole.size() > mostDigits) return std::nullopt;

    const std::string_view places = part.substr(0, mostDigits);
    int64_t units = 0;
    for (const std::string_view all : {whole, places})
        for (const char digit : all) units = units * 10 + (digit - '0');
    return Decimal(isNegative ? -units : units, int(places.size()));
}

Decimal Decimal::Rounded(int places) const {
    if (_places <= places) return *this;
    const int64_t step = TenTo(_places - places), rest = std::abs(_units % step);
    int64_t units = _units / step;
    if (rest * 2 > step || (rest * 2 == step && units % 2 != 0)) units += Sign();
    return {units, places};
}

Decimal operator-(Decimal a, Decimal b) {
    const int places = std::max(a._places, b._places);
    return {a._units * TenTo(places - a._places) - b._units * TenTo(places - b._places), places};
}

std::string ToText(Decimal number) {
    std::string digits = std::to_string(std::abs(number._units));
    const auto places = size_t(number._places);
    if (digits.size() <= places) digits.insert(0, places + 1 - digits.size(), '0');
    if (places > 0) digits.insert(digits.size() - places, ".");
    return number._units < 0 ? "-" + digits : digits;
}

}  // namespace Orvanta
